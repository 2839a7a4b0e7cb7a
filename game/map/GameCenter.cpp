#include "game/map/GameCenter.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/device/Application.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/MivoGcGpgsService.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

// ---- GameCenter

void GameCenter::Members(MemberList& list) {
  GameView::Members(list);
  list("gameCenterIOS", gameCenterIOS_);
  list("gameCenterGP", gameCenterGP_);
  list("leaderBoardGP", leaderBoardGP_);
}

void GameCenter::OnStarted() {
  GameView::OnStarted();
  InitStatus();
}

void GameCenter::InitStatus() {
  for (const auto& button : {gameCenterIOS_, gameCenterGP_, leaderBoardGP_}) button->SetActive(false);
  if (!MivoGcGpgsService::Instance()->IsGcGpgsAllowed()) return;
  if (Application::Platform() == RuntimePlatform::IPhone) gameCenterIOS_->SetActive(true);
  if (Application::Platform() != RuntimePlatform::Android) return;
  gameCenterGP_->SetActive(true);
  leaderBoardGP_->SetActive(true);
}

void GameCenter::AddListeners() {
  GameView::AddListeners();
  Listen(uiButtonClickSignal_, &GameCenter::OnUIButtonClick);
}

void GameCenter::OnUIButtonClick(Ref<MivoUINormalButton> button) {
  if (!Host().ActiveInHierarchy()) return;
  const std::string key = button->ButtonKey();
  if (key != "Profile_GameCenter" && key != "Profile_Achievement") return;
  Pointers::LetFingerRest();  // the page takes a moment to come, and is wanted once
  const auto service = MivoGcGpgsService::Instance();
  key == "Profile_GameCenter" ? service->ShowLeaderboard() : service->ShowAchievements();
}

// ---- ViewAchievementsPopup

void ViewAchievementsPopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  MivoGenericPopupBase::OnButtonClickWithButtonName(buttonName);
  if (buttonName != "showachievement") return;
  onClose = [] { MivoMainController::ShowPopup("AchievementPopup"); };
  CloseBtnClick();
}

// ---- AchievementCard

namespace {

// After the last goal there is nothing more to reach.
int NextGoal(const AchievementProgress& progress) {
  const auto next = std::ranges::upper_bound(progress.goals, progress.count);
  return next == progress.goals.end() ? progress.goals.back() : *next;
}

float ShareOf(const AchievementProgress& progress) {
  return std::min(static_cast<float>(progress.count) / static_cast<float>(NextGoal(progress)), 1.0f);
}

bool IsNearest(AchievementFamily family) {
  AchievementFamily nearest{};
  float most = -1;
  for (int i = 0; i <= static_cast<int>(AchievementFamily::Makeup); ++i) {
    const auto other = static_cast<AchievementFamily>(i);
    const float share = ShareOf(GameCenterData::Instance()->ProgressOf(other));
    if (share > most && share < 1) nearest = other, most = share;
  }
  return most >= 0 && nearest == family;
}

MivoSceneID PlaceOf(AchievementFamily family) {
  switch (family) {
    case AchievementFamily::Clothes:
      return MivoSceneID::DressUp;
    case AchievementFamily::Crew:
      return MivoSceneID::TeamClub;
    case AchievementFamily::Moves:
      return MivoSceneID::Contest;
    case AchievementFamily::Makeup:
      return MivoSceneID::Makeup;
    default:
      return MivoSceneID::DanceStudio;
  }
}

}  // namespace

void AchievementCard::Members(MemberList& list) {
  GameView::Members(list);
  list("family", family_);
  list("button", button_);
  list("bar", bar_);
  list("count", count_);
  list("stars", stars_);
  list("go", go_);
  list("done", done_);
  list("hint", hint_);
}

void AchievementCard::AddListeners() {
  GameView::AddListeners();
  button_->OnClickEvent().Add(this, &AchievementCard::Go);
}

void AchievementCard::OnStarted() {
  GameView::OnStarted();
  const AchievementProgress progress = GameCenterData::Instance()->ProgressOf(family_);
  const bool isDone = progress.count >= progress.goals.back();
  bar_->SetFill(ShareOf(progress));
  const std::string goal = isDone ? "" : "/" + std::to_string(NextGoal(progress));
  count_->SetText(std::to_string(progress.count) + goal);
  for (std::size_t i = 0; i < stars_.size() && i < progress.goals.size(); ++i)
    stars_[i]->SetActive(progress.count >= progress.goals[i]);
  // A new player is led by the story.
  const bool isFree = globalData_->FirstFtueEnd();
  go_->SetActive(isFree && !isDone);
  done_->SetActive(isDone);
  hint_->SetActive(isFree && IsNearest(family_));
}

void AchievementCard::Go(Ref<MivoUINormalButton> /*button*/) {
  if (!go_->Active()) return;
  const MivoSceneID place = PlaceOf(family_);
  if (place == globalData_->CurSceneID()) return removePopupSignal_->Dispatch();
  if (place == MivoSceneID::Contest) return GameChallengeControl::Instance()->FollowNext();
  MivoMainController::EnterScene(place);
}

}  // namespace Game
