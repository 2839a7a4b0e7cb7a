#include "game/common/ChallengePanel.h"

#include <string>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Layout.h"
#include "game/common/ChallengeTrophyButton.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/MivoAudio.h"
#include "studio/MivoLocalization.h"
#include "studio/MivoSprite.h"
#include "studio/MivoUINormalButton.h"

namespace Game {
namespace {

constexpr float kGrowTime = 0.5f;
constexpr float kStay = 4;  // until it goes by itself

std::shared_ptr<ChallengeData> Current() {
  const auto control = GameChallengeControl::Instance();
  return control ? control->CurrentChallengeData() : nullptr;
}

std::string IconOf(MivoSceneID scene) {
  switch (scene) {
    case MivoSceneID::DressUp:
      return "ui/discs/dressup";
    case MivoSceneID::Makeup:
      return "ui/discs/makeup";
    case MivoSceneID::Photo:
      return "ui/discs/photo";
    case MivoSceneID::Spa:
      return "ui/discs/spa";
    case MivoSceneID::Clinic:
      return "ui/discs/clinic";
    case MivoSceneID::TeamClub:
      return "ui/discs/team";
    default:
      return "ui/discs/dance";
  }
}

}  // namespace

// ---- ChallengeTaskUI

void ChallengeTaskUI::Members(MemberList& list) {
  GameView::Members(list);
  list("card", card_);
  list("icon", icon_);
  list("taskName", m_taskNmae);
  list("isDone", m_isDone);
  list("go", m_go);
  list("button", m_normalButton);
  list("particle", m_particle);
  list("mapPopup", m_mapPopup);
}

void ChallengeTaskUI::SetTaskData(int index, const std::shared_ptr<GameTaskData>& data) {
  m_complete = data->m_complete;
  if (m_taskNmae) m_taskNmae->SetText(MivoLocalization::Get(data->m_taskName));
  if (icon_) MivoSprite::SetSprite(*icon_, IconOf(data->m_sceneID));
  ShowTick(data->m_taskComplete ? m_mapPopup : data->m_complete);
  const bool isHere = gameGlobalData->CurSceneID() == data->m_sceneID;
  if (m_go) m_go->SetActive(!data->m_complete && !isHere);
  if (m_normalButton) m_normalButton->SetButtonKey(std::to_string(index));
}

void ChallengeTaskUI::ShowTick(bool isShown) {
  if (m_isDone) m_isDone->SetActive(isShown);
  if (card_)
    MivoSprite::SetSprite(*card_, isShown ? "ui/panels/task-done-212x178" : "ui/panels/task-212x178");
}

Routine ChallengeTaskUI::PlayAnim(bool complete) {
  co_await Seconds(0.2f);
  ShowTick(complete);
  MivoAudio::PlaySound(MivoAudioID::Button_Click_03);
  if (!m_isDone) co_return;
  m_isDone->Transform().SetLocalScale(Vector3(2.5f));
  Tween::Scale(m_isDone, Vector3(1.5f), 0.5f).Ease(Ease::BackIn).OnEnd(this, &ChallengeTaskUI::EndAnim);
}

void ChallengeTaskUI::EndAnim() {
  if (m_complete && m_particle) m_particle->Play();
  if (const auto challenge = Current()) challenge->ResetTaskComplete();
}

// ---- ChallengeTasksView

void ChallengeTasksView::Members(MemberList& list) {
  BackButtonView::Members(list);
  list("battleEnable", m_battleEnable);
  list("battleUnEnable", m_battleUnEnable);
}

void ChallengeTasksView::AddListeners() {
  BackButtonView::AddListeners();
  buttonClickSignal->AddListener(this, &ChallengeTasksView::OnMivoUINormalButtonClick);
  SubscribeToBackButtonEvent();
}

void ChallengeTasksView::RemoveListeners() {
  buttonClickSignal->RemoveListener(this, &ChallengeTasksView::OnMivoUINormalButtonClick);
  UnSubscribeFromBackButtonEvent();
  BackButtonView::RemoveListeners();
}

void ChallengeTasksView::SetTasksData(const ListOf<GameTaskData>& tasks) {
  // Together they fill their side of the panel; one alone would be a giant.
  const float height = tasks.size() <= 1 ? 168.0f : tasks.size() == 2 ? 128.0f : 82.0f;
  for (std::size_t i = 0; i < m_tasks.size(); ++i) {
    const bool hasTask = i < tasks.size();
    m_tasks[i]->Host().SetActive(hasTask);
    if (!hasTask) continue;
    UiRect::Of(m_tasks[i]->Host())->SetHeight(height);
    m_tasks[i]->SetTaskData(static_cast<int>(i), tasks[i]);
  }
}

void ChallengeTasksView::ShowBattle(bool isReady) {
  if (m_battleUnEnable) m_battleUnEnable->SetActive(!isReady);
  if (!m_battleEnable) return;
  m_battleEnable->SetActive(isReady);
  Tween::CancelAll(m_battleEnable);
  m_battleEnable->Transform().SetLocalScale(Vector3(1));
  if (isReady) Tween::Scale(m_battleEnable, Vector3(1.1f), 0.5f).Ease(Ease::SineInOut).RealTime().PingPong();
}

// ---- ChallengePanel

void ChallengePanel::Members(MemberList& list) {
  ChallengeTasksView::Members(list);
  list("trophy", m_trophy);
  list("portrait", portrait_);
  list("parent", m_parent);
  list("title", m_title);
  list("grid", m_grid);
}

void ChallengePanel::OnCreated() {
  ChallengeTasksView::OnCreated();
  if (m_grid) m_tasks = m_grid->FindAll<ChallengeTaskUI>();
  if (m_parent) m_parent->Transform().SetLocalScale(Vector3(0));
}

void ChallengePanel::OnStarted() {
  ChallengeTasksView::OnStarted();
  FreshTrophy();
}

void ChallengePanel::FreshTrophy() {
  const auto challenge = Current();
  if (!m_trophy || !challenge) return;
  if (portrait_) {
    const bool isGirl = gameGlobalData->ConverseRoleGender() == RoleGender::Female;
    MivoSprite::SetSprite(*portrait_, isGirl ? "ui/plates/portrait-girl-124" : "ui/plates/portrait-boy-124");
  }
  m_trophy->m_action = {this, &ChallengePanel::OnTrophyButtonClick};
  m_trophy->SetChallengeData(0, challenge);
}

void ChallengePanel::OnTrophyButtonClick(int /*index*/, std::shared_ptr<ChallengeData> /*data*/,
                                         Vector3 position) {
  if (m_show) {
    HidePopup();
  } else {
    ShowPopup(position, kStay, nullptr, true);
  }
}

bool ChallengePanel::OnBackButtonPress() {
  if (!m_show || !gameGlobalData->FirstFtueEnd()) return false;
  HidePopup();
  return true;
}

void ChallengePanel::ScaleTo(float size, Callback<> then) {
  Tween::CancelAll(m_parent);
  Tween::Scale(m_parent, Vector3(size), kGrowTime).Ease(Ease::SineInOut).RealTime().OnEnd(std::move(then));
}

void ChallengePanel::ShowPopup(Vector3 /*position*/, float time, Callback<> action, bool needHide) {
  MivoAudio::PlaySound("showPopupAudio");
  StopAll();
  m_show = true;
  m_parent->Transform().SetLocalScale(Vector3(0));
  Fresh();
  if (!m_show) return;
  const Ref<ChallengePanel> self = this;
  ScaleTo(1, [self, time, action, needHide] {
    if (time > 0) self->Run(self->DelayFresh(time, action, needHide));
  });
}

void ChallengePanel::HidePopup() {
  if (!m_show) return;
  m_show = false;
  StopAll();
  ScaleTo(0, nullptr);
}

Routine ChallengePanel::DelayFresh(float time, Callback<> action, bool needHide) {
  co_await Seconds(time);
  action();
  FreshTaskAnim();
  co_await Seconds(kStay);
  if (needHide) HidePopup();
}

void ChallengePanel::FreshTask() {
  const auto challenge = Current();
  if (!challenge) return;
  SetTasksData(challenge->Tasks());
  // Once: a card may be lifted out, and the others stay where they are.
  if (const Ref<Layout> layout = m_grid->Get<Layout>()) layout->Arrange();
}

void ChallengePanel::FreshBasePanel() {
  const auto challenge = Current();
  if (!challenge) {
    HidePopup();
    return;
  }
  FreshTrophy();
  if (m_title && challenge->GetChallengerData()) {
    const std::string& name =
        challenge->GetChallengerData()->challengerName(gameGlobalData->ConverseRoleGender());
    m_title->SetText(MivoLocalization::Format("txt_challenge_popup_titel", name));
  }
  ShowBattle(challenge->CheckTaskComplete());
}

void ChallengePanel::FreshTaskAnim() {
  const auto challenge = Current();
  if (!challenge) return;
  // With its task the battle may have become ready.
  FreshBasePanel();
  const auto tasks = challenge->Tasks();
  for (std::size_t i = 0; i < m_tasks.size() && i < tasks.size(); ++i) {
    if (tasks[i]->m_taskComplete && m_tasks[i]) m_tasks[i]->FreshAnim();
  }
}

void ChallengePanel::OnMivoUINormalButtonClick(Ref<MivoUINormalButton> button) {
  const auto challenge = Current();
  if (challenge && button) GameChallengeControl::Follow(*challenge, button->ButtonKey());
}

}  // namespace Game
