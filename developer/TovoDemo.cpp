#include "developer/TovoDemo.h"

#include "engine/core/Members.h"
#include "publishing/IBannerAds.h"

namespace Orvane {

void TovoDemo::Members(MemberList& list) {
  GameView::Members(list);
  list.Operation("ShowBanners", &TovoDemo::ShowBanners);
  list.Operation("HideBanners", &TovoDemo::HideBanners);
  list.Operation("ShowInterstitial", &TovoDemo::ShowInterstitial);
}

void TovoDemo::ShowBanners() {
  bannersAds_->Show();
}

void TovoDemo::HideBanners() {
  bannersAds_->Hide();
}

}  // namespace Orvane
