#include "publishing/HalvoLocations.h"

#include <cmath>
#include <optional>
#include <utility>

#include "engine/core/Format.h"
#include "engine/core/JsonWriter.h"
#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "foundation/DataElement.h"
#include "foundation/QvPlayerPrefs.h"
#include "publishing/HalvoEventSystem.h"
#include "publishing/HalvoMgr.h"
#include "publishing/IPopupHandle.h"
#include "publishing/QvPAds.h"

namespace Orvane {
namespace {

using Attributes = LocationMgrAttributes;

std::string LocationMessage(const std::string& location, std::int64_t attributes) {
  std::string text;
  JsonWriter out(text);
  out.StartObject();
  out.Name("location");
  out.Text(location);
  out.Name("attributes");
  out.Number(attributes);
  out.EndObject();
  return text;
}

void TellLoaded(const std::string& location, std::int64_t attributes) {
  HalvoEventSystem::Instance()->OnLocationLoaded(LocationMessage(location, attributes));
}

void TellFailed(const std::string& location, std::string_view error) {
  std::string text;
  JsonWriter out(text);
  out.StartObject();
  out.Name("location");
  out.Text(location);
  out.Name("halvoError");
  out.Text(error);
  out.EndObject();
  HalvoEventSystem::Instance()->OnLocationFailed(text);
}

// None where there is no publisher's side.
Ref<IHalvoLocationManagerService> LocationService() {
  const Ref<HalvoMgr> manager = HalvoMgr::Instance();
  return manager ? manager->GetLocationManagerService() : nullptr;
}

std::shared_ptr<LocationResult> Parse(const std::string& name, bool success, std::int64_t attributes) {
  auto result = std::make_shared<LocationResult>();
  result->location = ApplicationLocation::NameToEvent(name);
  result->sourceAssigned = (attributes & Attributes::LOCATION_MGR_ATTR_SOURCE_EXIST) != 0;
  result->playsMusic = (attributes & Attributes::LOCATION_MGR_ATTR_PLAYING_MUSIC) != 0;
  result->success = success;
  return result;
}

std::shared_ptr<LocationResult> Refusal(const ApplicationLocation::Shared& location,
                                        std::string_view message) {
  auto result = std::make_shared<LocationResult>();
  result->location = location;
  result->message = Format(message, location->Name());
  return result;
}

}  // namespace

// ---- HalvoLocationManagerService

bool HalvoLocationManagerService::Setup() {
  lastSessionNumber_ = static_cast<std::int64_t>(QvPlayerPrefs::GetValue(PLAYER_PREFS_SESSION_KEY, 0.0f));
  Guard(this, [&] { ReadLocations(); });
  QvP<QvPCrossPromotion>()->ReadyEvent.Add(this, &HalvoLocationManagerService::OnCrossPromotionReady);
  QvP<QvPPromotion>()->ReadyEvent.Add(this, &HalvoLocationManagerService::OnPromotionReady);
  QvP<QvPInterstitials>()->ReadyEvent.Add(this, &HalvoLocationManagerService::OnInterstitialReady);
  return true;
}

void HalvoLocationManagerService::ReadLocations() {
  const bool isIPhone = Application::Platform() == RuntimePlatform::IPhone;
  const auto text = QvPUtils::ReadStreamingAssetsFile(isIPhone ? "halvo_ios.json" : "halvo_google.json");
  if (!text) return;
  for (const auto& [name, settings] : DataElement::Parse(*text)["locationMgr"]["locations"].GetDataPairs()) {
    if (name != SESSION_START && name != MORE_APPS) interstitialLocations_.push_back(name);
  }
}

std::string HalvoLocationManagerService::GetLocations() const {
  std::string names;
  for (const std::string& name : interstitialLocations_) names += name + ",";
  return names + SESSION_START + "," + MORE_APPS;
}

std::int64_t HalvoLocationManagerService::LocationStatus(const std::string& location) {
  if (location == MORE_APPS)
    return QvP<QvPPromotion>()->IsReady() ? Attributes::LOCATION_MGR_ATTR_SOURCE_EXIST : 0;
  const bool isReady =
      location == SESSION_START ? QvP<QvPCrossPromotion>()->IsReady() : QvP<QvPInterstitials>()->IsReady();
  return isReady ? Attributes::LOCATION_MGR_ATTR_PLAYING_MUSIC : 0;
}

std::optional<std::int64_t> HalvoLocationManagerService::DetermineSessionStart() const {
  const std::int64_t number = QvPCore::Instance()->GetSessionNumber();
  Log::Info(
      Format("HalvoLocationManagerService:: DetermineSessionStart: {0}, {1}", number, lastSessionNumber_));
  return number == lastSessionNumber_ ? std::nullopt : std::optional(number);
}

std::int64_t HalvoLocationManagerService::Show(const std::string& location) {
  // The phone shows one at a time, and its refusal would end the one on the screen for the game.
  if (shown_) return 0;
  std::int64_t attributes = Attributes::LOCATION_MGR_ATTR_PLAYING_MUSIC;
  if (location == SESSION_START) {
    const auto session = DetermineSessionStart();
    if (!session) {
      Log::Warning(
          "HalvoLocationManagerService:: Show called for sessionStart but session hasnt pass. Blocking "
          "show.");
      return 0;
    }
    if (!QvP<QvPCrossPromotion>()->Show(location, CloseOf(location, attributes))) return 0;
    lastSessionNumber_ = *session;
    QvPlayerPrefs::SetValue(PLAYER_PREFS_SESSION_KEY, static_cast<float>(*session));
  } else if (location == MORE_APPS) {
    attributes = Attributes::LOCATION_MGR_ATTR_SOURCE_EXIST;
    if (!QvP<QvPPromotion>()->ShowStand(location, CloseOf(location, attributes))) return 0;
  } else if (!QvP<QvPInterstitials>()->Show(location, CloseOf(location, attributes))) {
    return 0;
  }
  HalvoEventSystem& hub = *HalvoEventSystem::Instance();
  // What is visible keeps the hub from hearing anybody about music.
  hub.PauseGameMusicEventNotification(attributes, true, HalvoEventSystem::MUSIC_PAUSE_CALLER_LOC_MGR);
  shown_ = true;
  hub.OnShown(LocationMessage(location, attributes));
  return attributes;
}

Callback<> HalvoLocationManagerService::CloseOf(const std::string& location, std::int64_t attributes) {
  return [self = Ref<HalvoLocationManagerService>(this), location, attributes] {
    if (!self) return;
    self->shown_ = false;
    HalvoEventSystem::Instance()->OnClosed(LocationMessage(location, attributes));
  };
}

void HalvoLocationManagerService::OnInterstitialReady(bool isReady) {
  for (const std::string& location : interstitialLocations_) {
    if (isReady) {
      TellLoaded(location, Attributes::LOCATION_MGR_ATTR_PLAYING_MUSIC);
    } else {
      TellFailed(location, "QvP Interstitial failed to load.");
    }
  }
}

void HalvoLocationManagerService::OnPromotionReady(bool isReady) {
  if (isReady) return TellLoaded(MORE_APPS, Attributes::LOCATION_MGR_ATTR_SOURCE_EXIST);
  TellFailed(MORE_APPS, "QvP Promotion failed to load.");
}

void HalvoLocationManagerService::OnCrossPromotionReady(bool isReady) {
  if (!isReady) return TellFailed(SESSION_START, "QvP Cross Promotion failed to load.");
  if (DetermineSessionStart()) return TellLoaded(SESSION_START, Attributes::LOCATION_MGR_ATTR_PLAYING_MUSIC);
  Log::Warning(
      "HalvoLocationManagerService:: QvPCrossPromotion_ReadyEvent called for sessionStart but session hasnt "
      "pass. Blocking call.");
  TellFailed(SESSION_START, "QvP Cross Promotion loaded but block because its the same session.");
}

// ---- HalvoLocationManagerProvider

void HalvoLocationManagerProvider::OnInjected() {
  HalvoEventSystem& hub = *HalvoEventSystem::Instance();
  hub.pauseGameMusicEvent.Add(this, &HalvoLocationManagerProvider::PauseMusic);
  hub.onLocationLoadedEvent.Add(this, &HalvoLocationManagerProvider::OnLoaded);
  hub.onClosedEvent.Add(this, &HalvoLocationManagerProvider::OnClosed);
  hub.onShownEvent.Add(this, &HalvoLocationManagerProvider::OnShown);
  hub.onShownFailedEvent.Add(this, &HalvoLocationManagerProvider::OnShownFailed);
}

Promise<std::shared_ptr<LocationResult>> HalvoLocationManagerProvider::Show(const Location& location) {
  Log::Info("HalvoLocationManagerProvider.Show for location " + location->Name());
  const Promise<Result> promise;
  if (const auto old = locationResultPromises_.extract(location)) {
    old.mapped().Resolve(Refusal(location,
                                 "HalvoLocationManagerProvider.Show : Terminate last location [{0}] that was "
                                 "already requested without result"));
    promise.Resolve(Refusal(location,
                            "HalvoLocationManagerProvider.Show : Terminate location [{0}] because last one "
                            "was already requested without result"));
    return promise;
  }
  if (!IsReady(location)) {
    promise.Resolve(Refusal(location, "HalvoLocationManagerProvider.Show : location [{0}] not ready"));
    return promise;
  }
  Log::Info("HalvoLocationManagerProvider : attempting to show " + location->Name());
  crashTools_->AddBreadCrumb("Halvo.LocationManager.ShowLocation: " + location->Name());
  locationResultPromises_.emplace(location, promise);
  if (LocationService()->Show(location->Name()) == 0) {
    Log::Info("HalvoLocationManagerProvider - no source for location:" + location->Name());
    Settle(Parse(location->Name(), false, 0));
  }
  return promise;
}

bool HalvoLocationManagerProvider::IsReady(const Location& location) const {
  const auto service = LocationService();
  return service && service->IsLocationReady(location->Name());
}

bool HalvoLocationManagerProvider::IsViewVisible() const {
  const auto service = LocationService();
  return service && service->IsViewVisible();
}

std::shared_ptr<IPopupHandle> HalvoLocationManagerProvider::Get(const Location& location) {
  const std::shared_ptr<IPopupHandle> handle = injector_->Get<IPopupHandle>();
  handle->SetLocation(location);
  return handle;
}

void HalvoLocationManagerProvider::PauseMusic(bool pause) {
  pauseGameMusicSignal_->Dispatch(pause);
}

void HalvoLocationManagerProvider::OnLoaded(std::string name, std::int64_t attributes) {
  locationLoadedSignal_->Dispatch(Parse(name, true, attributes));
}

void HalvoLocationManagerProvider::OnClosed(std::string name, std::int64_t attributes) {
  locationClosedSignal_->Dispatch(Parse(name, true, attributes));
}

void HalvoLocationManagerProvider::OnShown(std::string name, std::int64_t attributes) {
  const Result result = Parse(name, true, attributes);
  locationShownSignal_->Dispatch(result);
  Settle(result);
}

void HalvoLocationManagerProvider::OnShownFailed(std::string name, std::int64_t attributes) {
  Settle(Parse(name, false, attributes));
}

void HalvoLocationManagerProvider::Settle(const Result& result) {
  if (const auto asked = locationResultPromises_.extract(result->location)) {
    asked.mapped().Resolve(result);
    return;
  }
  Log::Error(Format("HalvoLocationManagerProvider.OnShown : location {0} already ended with other reason.",
                    result->location->Name()));
}

}  // namespace Orvane
