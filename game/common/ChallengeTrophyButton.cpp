#include "game/common/ChallengeTrophyButton.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "game/common/CommonWidgets.h"
#include "studio/MivoLoad.h"
#include "studio/MivoTransformExtensions.h"
#include "studio/MivoTweens.h"

namespace Game {
namespace {

constexpr float kFlagX = 78, kHeadX = 26;  // towards the middle of the screen
constexpr float kHeadSize = 112;
constexpr float kRest = 6;                                    // between two waves
constexpr float kBubbleTime = 3;                              // that a hint stays
constexpr float kBubbleX = 291, kBubbleY[] = {-76, -20, 40};  // clear of faces and of the buttons below

}  // namespace

void ChallengeTrophyButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("newFlag", m_newFlag);
  list("trophy", m_trophy);
  list("background", m_bg);
  list("parent", m_parent);
}

// ---- Life

void ChallengeTrophyButton::OnStarted() {
  MivoUINormalButton::OnStarted();
  if (gameGlobalData->CurSceneID() != MivoSceneID::Map) return;
  dialog_ = MivoLoad::InstantiateOrCreate<TaskDialog>("TaskDialog", Host().Transform());
  dialog_->Host().Transform().SetLocalScale(Vector3(0));
  ResetRecordTime();
}

void ChallengeTrophyButton::AddListeners() {
  MivoUINormalButton::AddListeners();
  switchCharacterSignal->AddListener(this, &ChallengeTrophyButton::OnSwitchCharacter);
}

void ChallengeTrophyButton::RemoveListeners() {
  switchCharacterSignal->RemoveListener(this, &ChallengeTrophyButton::OnSwitchCharacter);
  MivoUINormalButton::RemoveListeners();
}

void ChallengeTrophyButton::OnDeactivated() {
  MivoUINormalButton::OnDeactivated();
  if (m_parent) m_parent->Transform().SetLocalAngles(Vector3(0));
}

void ChallengeTrophyButton::OnSwitchCharacter(const std::string& /*id*/, const std::string& /*name*/) {
  Fresh();
}

// ---- Looks

void ChallengeTrophyButton::SetChallengeData(int index, const Challenge& data) {
  m_index = index;
  m_data = data;
  Fresh();
}

void ChallengeTrophyButton::Fresh() {
  if (!m_data) return;
  if (m_newFlag) m_newFlag->SetActive(m_data->m_isNew || m_data->CheckTaskComplete());
  if (m_data->m_isNew) {
    PlayTweenRotate();
  } else {
    StopTweenRotate();
  }
  Stop(head_);
  if (Host().ActiveInHierarchy()) head_ = Run(FreshHead());
}

// One portrait a frame: each one takes a character to be dressed.
Routine ChallengeTrophyButton::FreshHead() {
  for (int i = Host().SiblingIndex(); i >= 0; --i) co_await EndOfFrame();
  if (!m_trophy || !m_data || !m_data->GetChallengerData()) co_return;
  m_trophy->SetSprite(
      m_data->GetChallengerData()->challengerHead(gameGlobalData->ConverseRoleGender(), true));
  UiRect::Of(m_trophy->Host())->SetExtraSize(Vector2(kHeadSize));
}

void ChallengeTrophyButton::SetSide(bool boy) {
  m_boy = boy;
  const float side = boy ? 1 : -1;
  if (m_newFlag) MivoTransformExtensions::SetLocal_X(m_newFlag->Transform(), kFlagX * side);
  if (m_trophy) MivoTransformExtensions::SetLocal_X(m_trophy->Host().Transform(), kHeadX * side);
  if (m_bg) m_bg->Host().Transform().SetLocalScale({-side, 1, 1});
  if (m_parent) m_parent->Transform().SetLocalAngles(Vector3(0));
}

void ChallengeTrophyButton::PlayTweenRotate() {
  const Ref<MivoTweenRotate> wave = m_parent ? m_parent->Get<MivoTweenRotate>() : nullptr;
  if (!wave || !Host().ActiveInHierarchy()) return;
  Stop(wave_);
  wave->SetEnabled(true);
  wave->TweenLoop(true, 2, true, {this, &ChallengeTrophyButton::StopTweenRotate});
}

void ChallengeTrophyButton::StopTweenRotate() {
  Stop(wave_);
  if (!m_parent) return;
  if (const Ref<MivoTweenRotate> wave = m_parent->Get<MivoTweenRotate>()) wave->SetEnabled(false);
  Tween::CancelAll(m_parent);
  Tween::RotateLocal(m_parent, Vector3(0), 0.2f);
  if (m_newFlag && m_newFlag->Active() && Host().ActiveInHierarchy()) wave_ = Run(WaveAgain());
}

Routine ChallengeTrophyButton::WaveAgain() {
  co_await Seconds(kRest);
  PlayTweenRotate();
}

// ---- Taps

void ChallengeTrophyButton::Click() {
  if (!m_action || !m_data) return;
  m_data->m_isNew = false;
  Fresh();
  const Ref<SceneObject> anchor = Host().Parent();
  const Vector3 place = anchor ? anchor->Transform().LocalPosition() : Vector3(0);
  m_action(m_index, m_data, place + Host().Transform().LocalPosition());
}

// ---- Hints

void ChallengeTrophyButton::ResetRecordTime() {
  recordTime = 0;
  interval = static_cast<float>(Random::Int(20, 30));
}

// One trophy shows a hint at a time, and the same one takes it away.
void ChallengeTrophyButton::OnFrame() {
  if (!dialog_) return;
  const bool isShowing = TaskDialog::Showing();
  recordTime += Time::UnscaledDelta();
  if (recordTime < (isShowing ? kBubbleTime : interval)) return;
  dialog_->SetPosition({m_boy ? kBubbleX : -kBubbleX, kBubbleY[std::clamp(m_index, 0, 2)], 0});
  const bool hasChanged = dialog_->ShowDialog(!isShowing, Host().Name());
  if (hasChanged && isShowing) StopTweenRotate();
  if (hasChanged && !isShowing) PlayTweenRotate();
  ResetRecordTime();
}

}  // namespace Game
