#include "game/map/GameCenter.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/device/Application.h"
#include "game/progress/MivoGcGpgsService.h"
#include "studio/MivoMainController.h"
#include "studio/MivoUINormalButton.h"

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
  if (!Host().ActiveInHierarchy() || !button) return;
  if (button->ButtonKey() == "Profile_GameCenter") MivoGcGpgsService::Instance()->ShowLeaderboard();
  if (button->ButtonKey() == "Profile_Achievement") MivoGcGpgsService::Instance()->ShowAchievements();
}

// ---- ViewAchievementsPopup

void ViewAchievementsPopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  MivoGenericPopupBase::OnButtonClickWithButtonName(buttonName);
  if (buttonName != "showachievement") return;
  onClose = [] { MivoMainController::ShowPopup("AchievementPopup"); };
  CloseBtnClick();
}

// ---- AchievementRow

void AchievementRow::Members(MemberList& list) {
  GameView::Members(list);
  list("family", family_);
  list("bar", bar_);
  list("count", count_);
  list("stars", stars_);
}

void AchievementRow::OnStarted() {
  GameView::OnStarted();
  const auto [count, goals] = GameCenterData::Instance()->ProgressOf(family_);
  // After the last one there is nothing more to reach.
  const auto next = std::ranges::upper_bound(goals, count);
  const int goal = next == goals.end() ? goals.back() : *next;
  if (bar_) bar_->SetFill(static_cast<float>(count) / static_cast<float>(goal));
  if (count_) count_->SetText(std::to_string(count) + "/" + std::to_string(goal));
  for (std::size_t i = 0; i < stars_.size() && i < goals.size(); ++i) stars_[i]->SetActive(count >= goals[i]);
}

}  // namespace Game
