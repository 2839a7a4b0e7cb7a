/*
 * Sends clicks to the plugin manager or the ads control, and runs the button for more games. That
 * button has two separate jobs: OnFrame waits for the shelf to be ready and slides the button in,
 * while the DisplayImage routine changes its icons, in view or not. OnStarted must set the target,
 * image and icons before either can work.
 */
#include "studio/widgets/MivoPageButtons.h"

#include <algorithm>
#include <utility>

#include "engine/assets/Resources.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "studio/screens/MivoAdsControl.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoPluginManager.h"

namespace Tamsel {

void MivoPrivacyPolicyButton::OnClick() {
  MivoMainController::PluginManager()->showPrivacyPolicy();
}

void MivoTermsOfUseButton::OnClick() {
  MivoMainController::PluginManager()->showTermsOfUse();
}

// ---- MivoMoreAppButton

void MivoMoreAppButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("iconRawTexture", iconRawTexture_);
  list("iconTexturesList", iconTexturesList_);
  list("iconPathPrefix", iconPathPrefix_);
  list("iconNumLimit", iconNumLimit_);
  list("showPosVec", showPosVec_);
  list("hidePosVec", hidePosVec_);
  list("targetTransform", targetTransform_);
}

void MivoMoreAppButton::OnStarted() {
  MivoUINormalButton::OnStarted();
  if (!targetTransform_) targetTransform_ = Host().Transform();
  targetTransform_->SetLocalPosition(hidePosVec_);
  if (!iconRawTexture_) iconRawTexture_ = Host().Get<TextureImage>();
  if (iconTexturesList_.empty()) LoadIcons();
  isStarted_ = true;
  displayImage_ = Run(DisplayImage());
}

// Tries the numbers from 0 up to the limit, with the defaults icon_moreapps_0 to icon_moreapps_9.
// A gap is skipped and does not end the search.
void MivoMoreAppButton::LoadIcons() {
  for (int i = 0; i < iconNumLimit_; ++i) {
    auto icon = Resources::Load<Texture>(iconPathPrefix_ + std::to_string(i));
    if (icon) iconTexturesList_.push_back(std::move(icon));
  }
}

// Switching it off has ended the show.
void MivoMoreAppButton::OnActivated() {
  MivoUINormalButton::OnActivated();
  // The first test keeps the routine from running before OnStarted has loaded the icons, the
  // second keeps two from fading the same image.
  if (isStarted_ && displayImage_.Ended()) displayImage_ = Run(DisplayImage());
}

void MivoMoreAppButton::OnFrame() {
  if (!isNeedShow_ || !isWaiting_ || Time::Now() <= checkTime_) return;
  // Asks at most once a second. Once the shelf is ready, isWaiting_ stays false and the polling is
  // over.
  checkTime_ = Time::Now() + 1;
  isWaiting_ = !MivoMainController::AdsControl()->IsMoreAppsReady();
  if (!isWaiting_) Tween::MoveLocal(targetTransform_->Host(), showPosVec_, 0.5f).Ease(Ease::ElasticOut);
}

void MivoMoreAppButton::OnClick() {
  MivoMainController::AdsControl()->showMoreApps();
}

// Showing only sets the flag, and OnFrame does the move; hiding moves the button at once.
void MivoMoreAppButton::OnMoreAppsButtonShowOrHide(bool isShow) {
  isNeedShow_ = isShow;
  if (!isShow) Tween::MoveLocal(targetTransform_->Host(), hidePosVec_, 0.5f).Ease(Ease::BackIn);
}

Routine MivoMoreAppButton::DisplayImage() {
  if (!iconRawTexture_) {
    Log::Error("MivoAppShelfFadeDisplay -> DisplayImage : mIconRawTexture is NULL");
    co_return;
  }
  if (iconTexturesList_.empty()) {
    Log::Error("MivoAppShelfFadeDisplay -> DisplayImage : icon Textures num is 0");
    co_return;
  }
  const auto count = iconTexturesList_.size();
  iconRawTexture_->SetTexture(
      iconTexturesList_[static_cast<std::size_t>(Random::Int(0, static_cast<int>(count)))]);
  while (true) {
    // Taken and advanced before the waits. The index is a member, so a restarted routine goes on
    // through the list: three icons come as 0, 1, 2, 0.
    const std::size_t next = std::exchange(nextIcon_, (nextIcon_ + 1) % count);
    co_await Seconds(Random::Float(1, 3));
    co_await ChangColor(true);
    // Changed between the two fades, while the image is fully transparent, so the swap is not
    // seen.
    iconRawTexture_->SetTexture(iconTexturesList_[next]);
    co_await ChangColor(false);
    co_await Seconds(Random::Float(1, 3));
  }
}

Routine MivoMoreAppButton::ChangColor(bool isClear) {
  constexpr float kTime = 0.25f;
  // Starts from the present colour, so a fade begun halfway does not jump.
  const Colour from = iconRawTexture_->Colour(), to(1, 1, 1, isClear ? 0.0f : 1.0f);
  for (float share = 0; share < 1;) {
    // The cap makes the last step land exactly on the target: frames of 0.1 seconds give shares of
    // 0.4, 0.8 and 1.
    share = std::min(share + Time::Delta() / kTime, 1.0f);
    iconRawTexture_->SetColour(Lerp(from, to, share));
    co_await NextFrame();
  }
}

}  // namespace Tamsel
