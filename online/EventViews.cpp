#include "online/EventViews.h"

#include "data/SocialStateModel.h"
#include "engine/assets/WebRequest.h"
#include "engine/core/Members.h"
#include "engine/core/Text.h"
#include "network/NetworkCheck.h"
#include "network/RemoteImageService.h"
#include "online/EventSystemService.h"

namespace Orvane {
namespace {

Routine ShowPicture(Ref<TextureImage> image, std::shared_ptr<WebRequest> download) {
  co_await download;
  const auto picture = download->Status() == 200 ? download->Picture() : nullptr;
  if (picture && image) image->SetTexture(picture);
}

}  // namespace

// ---- Banners

void EventBannerView::Members(MemberList& list) {
  MainView::Members(list);
  list("bannerImage", bannerImage);
  list("eventCounter", eventCounter);
}

void EventAvailableView::Members(MemberList& list) {
  EventBannerView::Members(list);
  list("prizeImage", prizeImage);
}

void EventAvailableView::OnStarted() {
  EventBannerView::OnStarted();
  if (!Registered()) return;
  const auto events = eventSystemService_->GetAvailableEvents();
  if (events.empty()) return;
  const auto& assets = events.front()->assets;
  const Ref<TextureImage> images[] = {bannerImage, prizeImage};
  for (std::size_t i = 0; i < std::min(assets.size(), std::size(images)); ++i) {
    if (assets[i]) Run(ShowPicture(images[i], remoteImageService_->LoadRemoteImage(*assets[i])));
  }
}

void EventCurentView::OnStarted() {
  EventBannerView::OnStarted();
  if (!Registered() || !eventSystemService_->HaveCurrentEvents()) return;
  // It may end at this very moment.
  const auto events = eventSystemService_->GetAvailableEvents();
  if (events.empty()) return;
  const auto& assets = events.front()->assets;
  if (!assets.empty() && assets.front())
    Run(ShowPicture(bannerImage, remoteImageService_->getCachedWWW(assets.front()->value)));
}

// ---- EventPlayerNameView

void EventPlayerNameView::Members(MemberList& list) {
  MainView::Members(list);
  list("nameTextInput", nameTextInput);
  list.Operation("OnClick", &EventPlayerNameView::OnClick);
}

void EventPlayerNameView::OnClick() {
  constexpr std::size_t kTooLong = 100;
  const std::string name = nameTextInput->Text();
  if (!networkCheck_->HasInternetConnection()) return;
  if (name.empty() || name == " " || Utf16Length(name) >= kTooLong) return;
  // The registration carries it.
  socialStateModel_->SetPlayerName(name);
  const auto events = eventSystemService_->GetAvailableEvents();
  if (!events.empty()) eventSystemService_->RegisterToEvent(events.front()->id);
}

// ---- EventExtendedView

void EventExtendedView::Members(MemberList& list) {
  GameView::Members(list);
  list.Operation("CheckEvents", &EventExtendedView::CheckEvents);
}

void EventExtendedView::CheckEvents() {
  switch (eventSystemService_->CheckEventState()) {
    case EventDispatch::noInternet:
      return Log::Warning("EventExtendedView No Internet Available");
    case EventDispatch::showCurrent:
      return Log::Warning("EventExtendedView Show Current Available");
    case EventDispatch::showAvailable:
      return Log::Warning("EventExtendedView Show Available events");
    case EventDispatch::noEvents:
      return Log::Warning("EventExtendedView No Events Available");
    case EventDispatch::requestFailed:
      return Log::Warning("EventExtendedView Request to server failed");
  }
}

}  // namespace Orvane
