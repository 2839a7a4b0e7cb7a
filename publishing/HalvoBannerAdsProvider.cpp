/*
 * Shows and hides banners through the publisher's banner service and reports what really happened
 * from the hub's events. Show and Hide only ask; the flag, the promises and the signals change
 * when the matching event arrives. Without a service the queries answer false or 0.
 */
#include "publishing/HalvoBannerAdsProvider.h"

#include <utility>

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/view/Screen.h"
#include "publishing/HalvoEventSystem.h"
#include "publishing/HalvoMgr.h"

namespace Orvane {

void HalvoBannerAdsProvider::OnInjected() {
  banners_ = HalvoMgr::Instance()->GetBannersService();
  HalvoEventSystem& hub = *HalvoEventSystem::Instance();
  hub.onBannerShownEvent.Add(this, &HalvoBannerAdsProvider::OnShown);
  hub.onBannerHiddenEvent.Add(this, &HalvoBannerAdsProvider::OnHidden);
  hub.onBannerWillDisplayEvent.Add(this, &HalvoBannerAdsProvider::OnWillDisplay);
  hub.onBannerCloseEvent.Add(this, &HalvoBannerAdsProvider::OnClosed);
}

Promise<> HalvoBannerAdsProvider::Show() {
  Log::Info("HalvoBannerAdsProvider: showing banner ads");
  // Taken before the service is called, since OnShown swaps in a new promise and may run before
  // Show returns. Calls made before the banner appears share one promise.
  const Promise<> shown = showBannersPromise_;
  if (banners_) banners_->Show();
  return shown;
}

Promise<> HalvoBannerAdsProvider::Hide() {
  Log::Info("HalvoBannerAdsProvider: hiding banner ads");
  const Promise<> hidden = hideBannersPromise_;
  if (banners_) banners_->Hide();
  return hidden;
}

void HalvoBannerAdsProvider::OnShown() {
  // Set first, so whoever hears the promise or the signal already finds IsShowing true.
  isShowingBanners_ = true;
  std::exchange(showBannersPromise_, {}).Resolve();
  bannerAdsShownSignal_->Dispatch();
}

void HalvoBannerAdsProvider::OnHidden() {
  isShowingBanners_ = false;
  std::exchange(hideBannersPromise_, {}).Resolve();
  bannerAdsHiddenSignal_->Dispatch();
}

bool HalvoBannerAdsProvider::IsAlignedToTop() const {
  return banners_ && banners_->IsAlignedToTop();
}

bool HalvoBannerAdsProvider::IsActive() const {
  return banners_ && banners_->IsActive();
}

float HalvoBannerAdsProvider::GetAdHeight() const {
  return banners_ ? banners_->GetAdHeight() : 0;
}

// Despite the name the result is a fraction, not a number up to 100. At 480 dpi the scale is 480 /
// 160 = 3, so a banner 50 high on a screen of 2400 gives 3 * 50 / 2400 = 0.0625.
float HalvoBannerAdsProvider::GetAdHeightInPercentage() const {
  constexpr float kUsualDpi = 160;
  const float height = GetAdHeight(), scale = Screen::Dpi() / kUsualDpi;
  const float result = scale * height / static_cast<float>(Screen::Height());
  Log::Info(
      Format(" ScreenDPI: {0} BannerScale: {1} Banner Height: {2} Screen Height: {3} Banner Percent:  {4}",
             Screen::Dpi(), scale, height, Screen::Height(), result));
  return result;
}

}  // namespace Orvane
