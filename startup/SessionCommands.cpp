#include "startup/SessionCommands.h"

#include <cmath>

#include "data/TovoSettingsData.h"
#include "engine/core/Format.h"
#include "engine/device/Application.h"
#include "engine/scene/Time.h"
#include "foundation/AssetUtils.h"
#include "foundation/DataElement.h"
#include "foundation/QvPlayerPrefs.h"

namespace Orvane {

// ---- FirstSceneLoadedCommand

void FirstSceneLoadedCommand::Execute() {
  logger_->Info("FirstSceneLoadedCommand - Scene name :" + *sceneName_);
  if (!IsStandalone()) ReportLoadingTime();
}

void FirstSceneLoadedCommand::ReportLoadingTime() {
  const int seconds = static_cast<int>(std::floor(Time::Real()));
  logger_->Info(tag_, Format("ReportLoadingTime - {0}s", seconds));
  IAnalyticsService::EventParams params;
  params["clientVersion"] = appInfoService_->BundleVersion();
  params["loadingTime"] = seconds;
  params["platform"] = "ANDROID";
  analyticsService_->LogEvent(AnalyticsTargets::ANALYTICS_TARGET_DELTA_DNA, "loadingTime", params, false);
}

// ---- ShowSessionStartCommand

void ShowSessionStartCommand::Execute() {
  logger_->Info("ShowSessionStartCommand: Attempting to show start if available");
  if (!IsWanted()) return;
  Retain();
  const auto handle = locationManager_->Get(ApplicationLocation::AppLoaded);
  handle->Closed().AddOnce(Shared(this), &ShowSessionStartCommand::OnLocationClosed);
  handle->Open({Shared(this), &ShowSessionStartCommand::OnLocationResult},
               generalParamtersConfigModel_->GetFloat(SessionStartTimeOut, 10));
}

bool ShowSessionStartCommand::IsWanted() const {
  const bool isOnFirst = generalParamtersConfigModel_->GetBool("ShowSessionStartOnFirstSession", true);
  logger_->Info(tag_, Format("ShowSessionStartOnFirstSession :{0}", isOnFirst));
  const int launches = QvPlayerPrefs::GetValue("TimesLaunched", 1);
  logger_->Info(tag_, Format("App Launch count : {0}", launches));
  if (!isOnFirst && launches <= 1) {
    logger_->Info("ShowSessionStartCommand: skipping show in first game session");
    return false;
  }
  return !Application::IsEditor() || TovoSettingsData::Instance()->IsShowingSessionStartInEditor();
}

void ShowSessionStartCommand::OnLocationResult(IPopupHandle::Result result) {
  Log::Info(Format("ShowSessionStartCommand - result: {0}", result->success));
}

void ShowSessionStartCommand::OnLocationClosed(IPopupHandle::Result /*result*/) {
  Log::Info("ShowSessionStartCommand - SessionStart Location closed");
  ShowBanners();
}

void ShowSessionStartCommand::ShowBanners() {
  Log::Info("ShowSessionStartCommand - after attempt to show session start, requesting banners to show");
  requestBannersSignal_->Dispatch();
  Release();
}

// ---- Scenes and pauses

void StartSceneCommand::Execute() {
  gameStateModel_->StartScene(*sceneName_);
}

void OnApplicationPauseCommand::Execute() {
  Log::Info("OnApplicationPauseCommand -------------------->");
}

}  // namespace Orvane
