#include "publishing/FeatureViews.h"

#include "data/GeneralParameterConfigModel.h"
#include "data/RateUsStateModel.h"
#include "engine/core/Members.h"
#include "engine/device/Application.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Groups.h"
#include "engine/view/Screen.h"
#include "kernel/SocialSignals.h"
#include "network/NetworkCheck.h"
#include "publishing/IBannerAds.h"
#include "publishing/ICrashTools.h"
#include "publishing/ILocationManager.h"
#include "publishing/IRateUsService.h"
#include "publishing/IRewardedAds.h"
#include "publishing/IShareService.h"
#include "publishing/ISocialService.h"
#include "scenes-ui/SoundManager.h"
#include "scenes-ui/SoundMapping.h"

namespace Orvane {
namespace {

void PlayClick(SoundManager& sounds) {
  sounds.PlaySound(SoundMapping::Map()->GeneralButtonClick, SoundLayer::Main, false);
}

void SetUsable(const SceneObject& object, bool isUsable) {
  if (const auto button = object.Get<Button>()) button->SetUsable(isUsable);
}

}  // namespace

// ---- MoreAppsButtonView

void MoreAppsButtonView::Members(MemberList& list) {
  MainView::Members(list);
  list("hideIfNotReady", hideIfNotReady);
  list("checkShowAvailabilityLoopLength", checkShowAvailabilityLoopLength);
  list.Operation("OnClick", &MoreAppsButtonView::OnClick);
}

void MoreAppsButtonView::OnRegister() {
  MainView::OnRegister();
  Refresh();
  if (checkShowAvailabilityLoopLength > 0) Run(CheckAvailability());
}

void MoreAppsButtonView::AddListeners() {
  MainView::AddListeners();
  Listen(locationClosedSignal_, &MoreAppsButtonView::OnLocationClosed);
}

Routine MoreAppsButtonView::CheckAvailability() {
  constexpr int kLooks = 4;
  for (int i = 0; i < kLooks; ++i) {
    co_await Seconds(checkShowAvailabilityLoopLength);
    Refresh();
  }
}

void MoreAppsButtonView::Refresh() {
  if (locationManager_->IsReady(ApplicationLocation::MoreApps)) {
    Show(true);
    SetUsable(Host(), true);
  } else if (hideIfNotReady) {
    Show(false);
    Log::Info("MoreAppsButtonView - Hiding more apps since it is not ready");
  } else {
    SetUsable(Host(), false);
    Log::Info("MoreAppsButtonView - More apps set to non-interactable since it is not ready");
  }
}

// It stays active, as its looks go on.
void MoreAppsButtonView::Show(bool isShown) {
  Ref<FadeGroup> group = Host().Get<FadeGroup>();
  if (!group) group = Host().Add<FadeGroup>();
  group->SetOpacity(isShown ? 1 : 0);
  group->SetTouchable(isShown);
}

void MoreAppsButtonView::OnLocationClosed(std::shared_ptr<LocationResult> result) {
  Log::Info("MoreAppsButtonView.OnLocationClosed " + result->location->Name() +
            " - Refreshing more apps button visibility");
  if (result->location != ApplicationLocation::MoreApps) Refresh();
}

void MoreAppsButtonView::OnClick() {
  PlayClick(*soundManager_);
  requestAppShelfSignal_->Dispatch();
}

void MoreAppsButtonView::OnFocus(bool hasFocus) {
  if (hasFocus) ShowWithInternet();
}
void MoreAppsButtonView::OnPause(bool isPaused) {
  if (!isPaused) ShowWithInternet();
}

void MoreAppsButtonView::ShowWithInternet() {
  if (!Registered() || !networkCheck_->HasInternetConnection()) return;
  Show(true);
  SetUsable(Host(), true);
}

// ---- RewardedAdsButtonView

void RewardedAdsButtonView::Members(MemberList& list) {
  MainView::Members(list);
  list("rewardType", rewardType);
  list("key", key);
  list("amount", amount);
  list("hideIfNoVideosAvalable", hideIfNoVideosAvalable);
  list.Operation("OnClick", &RewardedAdsButtonView::OnClick);
}

void RewardedAdsButtonView::OnRegister() {
  MainView::OnRegister();
  if (rewardedAds_->IsAdReady()) return;
  if (hideIfNoVideosAvalable) {
    Host().SetActive(false);
  } else {
    SetUsable(Host(), false);
  }
}

void RewardedAdsButtonView::OnClick() {
  PlayClick(*soundManager_);
  requestRewardedAdsSignal_->Dispatch(std::make_shared<GameElementData>(rewardType, key, amount));
}

// ---- Screens of the game service

void GameServiceButtonView::Members(MemberList& list) {
  MainView::Members(list);
  list.Operation("OnClick", &GameServiceButtonView::OnClick);
}

void GameServiceButtonView::OnClick() {
  Log::Info(name_ + ".OnClick");
  PlayClick(*soundManager_);
  if (!networkCheck_->HasInternetConnection()) return networkCheck_->ShowNoConnectionPopup();
  if (socialService_->IsAuthenticated()) return Open();
  socialService_->Authenticate();
  if (Application::Platform() == RuntimePlatform::IPhone) networkCheck_->ShowNoSocialServicePopup();
}

void AchievementsButtonView::Open() {
  showAchievementsSignal_->Dispatch();
}

// ---- ShareButtonView

void ShareButtonView::Members(MemberList& list) {
  MainView::Members(list);
  list.Operation("OnClick", &ShareButtonView::OnClick);
}

void ShareButtonView::OnClick() {
  logger_->Info(Tag(), "OnClick");
  if (!networkCheck_->HasInternetConnection()) return networkCheck_->ShowNoConnectionPopup();
  const bool isIPhone = Application::Platform() == RuntimePlatform::IPhone;
  const auto text = [this](const char* id) { return generalParameterConfigModel_->GetString(id, ""); };
  shareService_->ShareWithImage(text("ShareSubject"), text("ShareBodyText"),
                                text(isIPhone ? "iOSAppStoreUrl" : "GooglePlayAppStoreUrl"),
                                text("ShareHeadLine"));
}

// ---- AdjustToBannersHeightView

void AdjustToBannersHeightView::OnStarted() {
  GameView::OnStarted();
  originalY_ = Host().Transform().Position().y;
  UpdatePosition();
  Listen(bannerAdsShownSignal_, &AdjustToBannersHeightView::UpdatePosition);
  Listen(bannerAdsHiddenSignal_, &AdjustToBannersHeightView::UpdatePosition);
}

void AdjustToBannersHeightView::UpdatePosition() {
  Vector3 position = Host().Transform().Position();
  position.y = originalY_;
  if (bannerAds_->IsShowing())
    position.y += bannerAds_->GetAdHeightInPercentage() * static_cast<float>(Screen::Height());
  Host().Transform().SetPosition(position);
}

// ---- RateUsView

void RateUsView::Members(MemberList& list) {
  MainView::Members(list);
  list("neverShowToggle", neverShowToggle_);
  list.Operation("OnCloseClick", &RateUsView::OnCloseClick);
  list.Operation("OnLaterClick", &RateUsView::OnLaterClick);
  list.Operation("OnRateClick", &RateUsView::OnRateClick);
}

void RateUsView::OnStarted() {
  MainView::OnStarted();
  rateUsModel_->SetLastDisplayed(DateTime::Now());
}

void RateUsView::OnCloseClick() {
  rateUsService_->DialogResultEvent(RateUsDialogResult::Close, IsNever(), false);
}
void RateUsView::OnLaterClick() {
  rateUsService_->DialogResultEvent(RateUsDialogResult::Later, IsNever(), false);
}
void RateUsView::OnRateClick() {
  rateUsService_->DialogResultEvent(RateUsDialogResult::Rate, true, false);
}

// ---- OnSceneUnloadCrashTools

void OnSceneUnloadCrashTools::OnUnRegister() {
  if (crashTools_) crashTools_->AddBreadCrumb("On scene closing: " + Scenes::Name());
  GameView::OnUnRegister();
}

}  // namespace Orvane
