#include "startup/StartCommands.h"

#include "data/GameElementData.h"
#include "data/TovoSettingsData.h"
#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/core/Guard.h"
#include "engine/device/Application.h"
#include "engine/scene/Scenes.h"
#include "foundation/CaughtError.h"
#include "foundation/CoreLogger.h"
#include "foundation/QvPlayerPrefs.h"
#include "kernel/GameApplication.h"
#include "kernel/StartFailure.h"
#include "publishing/IAnalyticsService.h"
#include "publishing/IAppInfo.h"
#include "publishing/IBannerAds.h"
#include "publishing/IRateUsService.h"
#include "publishing/IRewardedAds.h"
#include "publishing/IShareService.h"
#include "publishing/NullLocations.h"
#include "scenes-ui/BackButtonService.h"
#include "startup/InjectionRoot.h"

namespace Orvane {

// ---- LoadBindingsCommand

void LoadBindingsCommand::Execute() {
  CoreLogger::LogDebug("LoadBindingsCommand", "Execute");
  for (const auto& binding : tovoConfigModel_->GetBindings()) {
    if (binding) Load(*binding);
  }
  BindNull<ILocationManager, NullLocations>();
  BindNull<IHalvoCoreInitializer, NullHalvoCoreInitializer>();
  BindNull<IHalvoCoreServices, NullHalvoCoreServices>();
  BindNull<ISocialNetworkService, NullSocialNetworkProvider>();
  BindNull<ISocialService, NullSocialProvider>();
  BindNull<IRewardedAds, NullRewardedAds>();
  BindNull<IBannerAds, NullBannerAds>();
  BindNull<IRateUsService, NullRateUsService>();
  BindNull<IAppInfo, NullAppInfoService>();
  BindNull<IShareService, NullShareServiceProvider>();
  BindNull<INotificationService, NullNotificationService>();
  BindNull<IAnalyticsService, NullAnalyticsProvider>();
  BindNull<ICrashTools, NullHalvoCrashTools>();
}

void LoadBindingsCommand::Load(const BindingData& binding) {
  try {
    Binder().BindFromJson("[" + ToJson(binding) + "]");
    Log::Info("BindingLoading - Successfully binded: " + binding.ToString());
  } catch (...) {
    Log::Info("BindingLoading - did not load binding: " + binding.ToString());
    Log::Warning(CaughtError::Now().message);
  }
}

template <class Contract, class Provider>
void LoadBindingsCommand::BindNull() {
  if (Binder().Has<Contract>()) return;
  Log::Info(
      Format("LoadBindingsCommand - no provider for {0} loaded from tovo_config json bindings, "
             "loading null provider {1}",
             kTypeTag<Contract>.Name(), kTypeTag<Provider>.Name()));
  Binder().Bind<Contract>().template To<Provider>().Singleton().CrossContext();
}

// ---- SetupHalvoCommand

void SetupHalvoCommand::Execute() {
  logger_->Info(tag_, "Execute");
  Retain();
  halvoCoreInitializer_->Init()
      .Then({Shared(this), &SetupHalvoCommand::Release})
      .OnError({Shared(this), &SetupHalvoCommand::OnFailed});
}

// The game can be played without ads.
void SetupHalvoCommand::OnFailed(std::string error) {
  logger_->Error(tag_, error);
  Release();
}

// ---- InitCommand

void InitCommand::Execute() {
  logger_->Info(tag_, "Execute");
  QvPlayerPrefs::SetValue("TimesLaunched", AddAmounts(QvPlayerPrefs::GetValue("TimesLaunched", 0), 1));
  if (IsDebugCanvasWanted()) {
    const auto canvas = Resources::Load<Template>("Debug/DebugCanvas");
    if (canvas) Scenes::KeepAlive(Instantiate(canvas));
  }
  AddBackButtonService();
  notificationService_->Initialize();
  Retain();
  modelSync_->TryConnectToServer()
      .Then({Shared(this), &InitCommand::OnConnected})
      .OnError({Shared(this), &InitCommand::OnConnectionFailed});
}

bool InitCommand::IsDebugCanvasWanted() const {
  if (Application::IsDebug() && TovoSettingsData::Instance()->IsDebugEnabled()) return true;
  const std::string devServer = configurationService_->GetConfigParam("serverDev");
  // Without any server at all both would read the same.
  return devServer != "N/A" && !devServer.empty() && devServer == configurationService_->GetServerUrl();
}

void InitCommand::AddBackButtonService() {
  const auto application = GameApplication::Instance().As<GameApplication>();
  const auto root = application->ModuleContainer()->Get<InjectionRoot>();
  const auto service = root->GameRoot()->Host().Add<BackButtonService>();
  Binder().Bind<IBackButtonService>().ToValue(service).CrossContext();
  application->SetBackButtonService(service);
}

void InitCommand::OnConnectionFailed(std::string error) {
  logger_->Error(tag_, error);
  OnConnected();
}

void InitCommand::OnConnected() {
  // The game does not need it.
  Guard(this, [&] { socialNetworkService_->Init(); });
  Log::Info("InitCommand: Tovo Initialisation is done");
  initDoneSignal_->Dispatch();
  Release();
}

// ---- The last steps

void InitDoneCommand::Execute() {
  GameApplication::Instance()->SetInjectionServicesInitDone(true);
}

void StartCommand::Execute() {
  gameStateModel_->StartGame();
  const auto controller = Resources::Load<Template>("MivoMainController");
  if (!controller) {
    Log::Error("The template MivoMainController is missing");
    return StartFailure::ReportMissingFiles();
  }
  Instantiate(controller)->SetParent(GameApplication::Instance()->Transform().Host());
  Binder().Bind<BackButtonService>().ToValue(Scenes::FindComponent<BackButtonService>()).CrossContext();
}

}  // namespace Orvane
