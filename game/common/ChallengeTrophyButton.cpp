#include "game/common/ChallengeTrophyButton.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "game/common/CommonWidgets.h"
#include "studio/motion/MivoTweens.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/resources/MivoLoad.h"

namespace Game {
namespace {

constexpr float kFlagX = 86, kHeadX = 26;  // towards the middle of the screen
constexpr float kHeadSize = 112;
constexpr float kStepIn = 30;     // of a tab of twice the size, so that the whole head is seen
constexpr float kRest = 6;        // between two waves
constexpr float kBubbleTime = 3;  // that a hint stays
// Beside the tabs, and clear of whoever is played where there is room for that.
constexpr float kBubbleWidth = 386, kBesideTabs = 118, kBubbleY[] = {-190, -132, 134}, kSmallest = 0.8f;
constexpr float kRoomBeside = 0.375f, kTabs = 153, kHalfBody = 110;  // of the screen's width; of that

}  // namespace

void ChallengeTrophyButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("newFlag", newFlag_);
  list("battle", battle_);
  list("light", light_);
  list("trophy", trophy_);
  list("background", bg_);
  list("parent", parent_);
  list("body", body_);
}

// ---- Life

void ChallengeTrophyButton::OnStarted() {
  MivoUINormalButton::OnStarted();
  if (gameGlobalData_->CurSceneID() != MivoSceneID::Map) return;
  dialog_ = MivoLoad::InstantiateOrCreate<TaskDialog>("TaskDialog", Host().Transform());
  dialog_->Host().Transform().SetLocalScale(Vector3(0));
  ResetRecordTime();
}

void ChallengeTrophyButton::AddListeners() {
  MivoUINormalButton::AddListeners();
  Listen(switchCharacterSignal_, &ChallengeTrophyButton::OnSwitchCharacter);
}

void ChallengeTrophyButton::OnDeactivated() {
  MivoUINormalButton::OnDeactivated();
  if (parent_) parent_->Transform().SetLocalAngles(Vector3(0));
}

void ChallengeTrophyButton::OnSwitchCharacter(const std::string& /*id*/, const std::string& /*name*/) {
  Fresh();
}

// ---- Looks

void ChallengeTrophyButton::SetChallengeData(int index, const Challenge& data) {
  index_ = index;
  data_ = data;
  Fresh();
}

void ChallengeTrophyButton::Fresh() {
  if (!data_) return;
  const bool calls = data_->m_isNew || data_->CheckTaskComplete();
  for (const auto& sign : {newFlag_, light_})
    if (sign) sign->SetActive(calls);
  if (data_->m_isNew) {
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
  if (!trophy_ || !data_ || !data_->GetChallengerData()) co_return;
  trophy_->SetSprite(data_->GetChallengerData()->challengerHead(gameGlobalData_->ConverseRoleGender(), true));
  UiRect::Of(trophy_->Host())->SetExtraSize(Vector2(kHeadSize));
}

float ChallengeTrophyButton::Reach() const {
  const Transform& body = body_->Transform();
  return std::abs(body.LocalPosition().x) - UiRect::Of(bg_->Host())->Area().x * body.LocalScale().x;
}

void ChallengeTrophyButton::SetSide(bool boy) {
  boy_ = boy;
  const float side = boy ? 1 : -1;
  if (newFlag_) {
    MivoTransformExtensions::SetLocal_X(newFlag_->Transform(), kFlagX * side);
    newFlag_->Transform().SetLocalScale({-side, 1, 1});  // it points at the head
  }
  if (battle_) MivoTransformExtensions::SetLocal_X(battle_->Transform(), kHeadX * side);
  if (trophy_) MivoTransformExtensions::SetLocal_X(trophy_->Host().Transform(), kHeadX * side);
  if (bg_) bg_->Host().Transform().SetLocalScale({-side, 1, 1});
  if (parent_) parent_->Transform().SetLocalAngles(Vector3(0));
  if (!body_) return;
  const float growth = body_->Transform().LocalScale().x - 1;
  MivoTransformExtensions::SetLocal_X(body_->Transform(), kStepIn * growth * side);
}

void ChallengeTrophyButton::PlayTweenRotate() {
  const Ref<MivoTweenRotate> wave = parent_ ? parent_->Get<MivoTweenRotate>() : nullptr;
  if (!wave || !Host().ActiveInHierarchy()) return;
  Stop(wave_);
  wave->SetEnabled(true);
  wave->TweenLoop(true, 2, true, {this, &ChallengeTrophyButton::StopTweenRotate});
}

void ChallengeTrophyButton::StopTweenRotate() {
  Stop(wave_);
  if (!parent_) return;
  if (const Ref<MivoTweenRotate> wave = parent_->Get<MivoTweenRotate>()) wave->SetEnabled(false);
  Tween::CancelAll(parent_);
  Tween::RotateLocal(parent_, Vector3(0), 0.2f);
  if (newFlag_ && newFlag_->Active() && Host().ActiveInHierarchy()) wave_ = Run(WaveAgain());
}

Routine ChallengeTrophyButton::WaveAgain() {
  co_await Seconds(kRest);
  PlayTweenRotate();
}

// ---- Taps

void ChallengeTrophyButton::OnClick() {
  Pointers::LetFingerRest();  // the next tap would close what this one opens
  Click();
}

void ChallengeTrophyButton::Click() {
  if (!m_action || !data_) return;
  data_->m_isNew = false;
  Fresh();
  const Ref<SceneObject> anchor = Host().Parent();
  const Vector3 place = anchor ? anchor->Transform().LocalPosition() : Vector3(0);
  m_action(index_, data_, place + Host().Transform().LocalPosition());
}

// ---- Hints

void ChallengeTrophyButton::ResetRecordTime() {
  recordTime_ = 0;
  interval_ = static_cast<float>(Random::Int(20, 30));
}

void ChallengeTrophyButton::SetHints(bool areGiven) {
  if (!areGiven && dialog_) dialog_->ShowDialog(false, Host().Name());
  givesHints_ = areGiven;
}

// One trophy shows a hint at a time, and the same one takes it away.
void ChallengeTrophyButton::OnFrame() {
  if (!dialog_ || !givesHints_) return;
  const bool isShowing = TaskDialog::Showing();
  recordTime_ += Time::UnscaledDelta();
  if (recordTime_ < (isShowing ? kBubbleTime : interval_)) return;
  const float room = Canvas::ScreenWidth() * kRoomBeside - kTabs - kHalfBody;
  const float size = std::clamp(room / kBubbleWidth, kSmallest, 1.0f),
              x = size * kBubbleWidth / 2 + kBesideTabs;
  dialog_->SetPosition({boy_ ? x : -x, kBubbleY[std::clamp(index_, 0, 2)], 0}, size);
  const bool hasChanged = dialog_->ShowDialog(!isShowing, Host().Name());
  if (hasChanged) Host().SetSiblingIndex(Host().Parent()->ChildCount() - 1);  // what it says lies over others
  if (hasChanged && isShowing) StopTweenRotate();
  if (hasChanged && !isShowing) PlayTweenRotate();
  ResetRecordTime();
}

// The bubble goes: it has taken its place and size from the room that there was.
void ChallengeTrophyButton::OnResized() {
  if (TaskDialog::Showing()) recordTime_ = kBubbleTime;
}

}  // namespace Game
