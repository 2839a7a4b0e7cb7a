#include "game/activities/ActivitySceneBase.h"

#include <algorithm>
#include <utility>

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/Pointers.h"
#include "engine/view/Particles.h"
#include "game/common/GoldScoreBarView.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {
namespace {

constexpr float kReadyTime = 4;  // that it stays when nothing is left to do
constexpr float kHandsRestTime = 2.5f;

// One that the player has not seen yet.
bool HasNewTick() {
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  return challenge && std::ranges::any_of(challenge->m_taskDatas, &GameTaskData::m_taskComplete);
}

}  // namespace

void ActivitySceneBase::Members(MemberList& list) {
  GameGenericSceneBase::Members(list);
  list("challengePanel", challengePanel_);
  list("backButton", backButton_);
}

void ActivitySceneBase::AddListeners() {
  GameGenericSceneBase::AddListeners();
  Listen(goldScoreBarCompleteSignal_, &ActivitySceneBase::HandleGlodBarComplete);
}

void ActivitySceneBase::initScene() {
  GameGenericSceneBase::initScene();
  // It marks the tasks, so it has to be there before the first one is done.
  GameChallengeControl::Instance();
}

void ActivitySceneBase::initUI() {
  GameGenericSceneBase::initUI();
  if (backButton_) backButton_->SetActive(!IsTutorial());
}

void ActivitySceneBase::PlayEnd() {
  KeepEarned();
  GameGenericSceneBase::PlayEnd();
}

// A phone may end the game in the background without notice.
void ActivitySceneBase::OnPause(bool isPaused) {
  GameGenericSceneBase::OnPause(isPaused);
  if (isPaused) KeepEarned();
}

void ActivitySceneBase::OnQuit() {
  GameGenericSceneBase::OnQuit();
  KeepEarned();
}

void ActivitySceneBase::KeepEarned() {
  if (const auto bar = Host().Find<GoldScoreBarView>()) bar->Complete();
}

void ActivitySceneBase::OnLoadingFinished() {
  GameGenericSceneBase::OnLoadingFinished();
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  const MivoSceneID scene = gameGlobalData_->CurSceneID();
  // The end of the play may mark the task before the last gold is in the bar.
  hasOpenTask_ = challenge && challenge->CheckHasTask(scene) && !challenge->CheckTaskComplete(scene);
  if (!challenge) return;
  challenge->ResetTaskComplete();  // ticks land where the task was done, and stand there anywhere else
  if (challenge->CheckTaskComplete()) ShowChallengePanel(kReadyTime, nullptr);
}

void ActivitySceneBase::OnBackButtonClick() {
  if (backButton_ && !backButton_->Active()) return;
  MivoMainController::EnterScene(BackSceneID);
}

void ActivitySceneBase::OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& button,
                                                    const std::string& name) {
  GameGenericSceneBase::OnButtonClickWithButtonName(button, name);
  if (name == "ButtonNext") GameChallengeControl::Instance()->OnClickNextButton();
  // What the tasks have covered comes under it.
  if (challengePanel_ && button->Host().IsBelow(challengePanel_->Host())) Pointers::LetFingerRest();
  HideChallengePanel();
}

void ActivitySceneBase::HandleGlodBarComplete() {
  if (hasOpenTask_) CompleteTask();
}

void ActivitySceneBase::SceneComplete() {
  GameGenericSceneBase::SceneComplete();
  CountVisit();
}

void ActivitySceneBase::ReportTask() {
  hasOpenTask_ = false;
  sceneCompleteSignal_->Dispatch(gameGlobalData_->CurSceneID());
}

void ActivitySceneBase::CompleteTask(bool needHide) {
  ReportTask();
  ShowChallengePanel(kPanelTime, {this, &ActivitySceneBase::UpdateChallenge}, needHide);
}

void ActivitySceneBase::CompleteTaskAtRest() {
  ReportTask();
  Run(ShowTickAtRest());
}

Routine ActivitySceneBase::ShowTickAtRest() {
  const bool isNew = HasNewTick();
  for (float rest = 0; rest < kHandsRestTime; rest += Time::Delta()) {
    if (!Input::HandsRest()) rest = 0;
    co_await NextFrame();
  }
  // Whoever has opened the panel meanwhile has seen it there: the panel would close and open for nothing.
  if (isNew && !HasNewTick()) co_return;
  ShowChallengePanel(kPanelTime, {this, &ActivitySceneBase::UpdateChallenge});
}

void ActivitySceneBase::ShowChallengePanel(float delay, Callback<> action, bool needHide) {
  if (!challengePanel_) return;
  challengePanel_->Host().SetActive(true);
  challengePanel_->ShowPopup(Vector3(0), delay, std::move(action), needHide);
}

int ActivitySceneBase::Visits() const {
  return recordStateModel_->GetInt(EnumName(SceneID()));
}

void ActivitySceneBase::SetVisits(int count) {
  recordStateModel_->SetData(EnumName(SceneID()), count);
}

void ActivitySceneBase::CountVisit() {
  if (!std::exchange(isCounted_, true)) AddVisit();
}

void ActivitySceneBase::HideChallengePanel() {
  if (challengePanel_) challengePanel_->HidePopup();
}

void ActivitySceneBase::ThrowStars(Vector3 place) {
  if (!stars_) stars_ = MivoLoad::Instantiate("effects/reward", Host().Transform());
  stars_->Transform().SetPosition(place);
  for (const auto& shower : stars_->FindAll<Particles>()) shower->Play(false);
}

}  // namespace Game
