#include "kernel/GameApplication.h"

#include <limits>
#include <stdexcept>

#include "engine/core/Enum.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/device/Application.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "foundation/CoreLogger.h"
#include "foundation/ModuleLog.h"
#include "foundation/ServerLoggerProvider.h"
#include "foundation/TransformExtensions.h"
#include "kernel/EngineAssetManager.h"
#include "kernel/EngineSceneManager.h"
#include "kernel/IBackButtonService.h"
#include "kernel/IConfigurationService.h"
#include "kernel/IGeneralDialogService.h"
#include "kernel/IModalityManager.h"
#include "kernel/InjectionContexts.h"
#include "kernel/LocalNotifications.h"
#include "kernel/RealtimeMultiplayerService.h"
#include "kernel/StartFailure.h"

namespace Orvane {
namespace {

constexpr std::string_view kTemplate = "Orvane_Application";

class ConfigurationServiceAdaptor : public NullService, public IConfigurationService {
 public:
  DataElement GetConfiguration(std::string_view id) override { return GameApplication::GetConfiguration(id); }
};

void NotePopupResult(const std::shared_ptr<IModalHandle>& /*handle*/, const PopupResult& result) {
  ApplicationLog::Debug("received popup result handler: {0}", EnumName(result.Result));
}

void NotePopupHandle(const std::shared_ptr<IModalHandle>& handle) {
  ApplicationLog::Debug("received popup handle: {0}", handle ? handle->Name() : "null");
}

}  // namespace

GameApplication::Shared& GameApplication::TheShared() {
  static Shared shared;
  return shared;
}

Ref<IGameApplication> GameApplication::Instance() {
  const Shared& shared = TheShared();
  // Views that end with the program ask, too.
  if (shared.isEarlyAccess && !FrameLoop::Quitting()) {
    ApplicationLog::Warning("early access to application singleton - consider revising!");
  }
  return shared.instance;
}

Event<>& GameApplication::InitDone() {
  return TheShared().initDone;
}

Ref<GameApplication> GameApplication::CreateOrGet() {
  Shared& shared = TheShared();
  shared.instance = Scenes::FindComponent<GameApplication>();
  if (shared.instance) {
    ApplicationLog::Debug("an instance of GameApplication has miraculously appeared...");
    return shared.instance;
  }
  const auto source = LoadFrameworkResource<Template>(kTemplate);
  if (source) return KeepAcrossSceneLoads(Instantiate(source))->Get<GameApplication>();
  Log::Error(
      Format("the template {0} failed to load, an application with defaults takes its place", kTemplate));
  return KeepAcrossSceneLoads(SceneObject::Create(std::string(kTemplate)))->Add<GameApplication>();
}

Ref<GameApplication> GameApplication::CreateInstanceSync() {
  const int module = LoggerModules::GameApplication();
  if (const auto present = TheShared().instance) {
    CoreLogger::LogError(
        module,
        "calling GameApplication sync init while in async init - this is a serious error, unless "
        "in a special debug mode!!");
    return present;
  }
  ApplicationLog::Debug("creating GameApplication instance synchronously");
  const auto application = CreateOrGet();
  if (!application) {
    CoreLogger::LogCritical(module, "unable to obtain kernel instance!");
    return nullptr;
  }
  if (application->AllowSynchronousCreation) {
    Routine init = application->Init(true);
    while (init.Step()) continue;
    return application;
  }
  const std::string& scene = application->synchronousCreationFallbackScene;
  if (scene.empty()) {
    CoreLogger::LogCritical(module, "synchrnous creation not allowed in this Game!!!");
  } else {
    ApplicationLog::Debug("synchronous creation not allowed in this game - reverting to scene {0}", scene);
    Destroy(Ref<SceneObject>(application->Host()));
  }
  return nullptr;
}

// ---- Creation

// Components that are created before this one may ask for a service already.
GameApplication::GameApplication() {
  MakeDefault<EngineAssetManager>(assetManager_, Ref<ICoroutineFactory>(this));
  MakeDefault<NullNotifications>(notificationServices_);
  MakeDefault<EngineSceneManager>(sceneManager_);
  MakeDefault<NullGeneralDialogService>(generalDialogService_);
  MakeDefault<NullBackButtonService>(backButtonService_);
  MakeDefault<NullModalityManager>(modalityManager_);
  MakeDefault<ConfigurationServiceAdaptor>(configurationService_);
  CreateServiceResolver();
}

void GameApplication::OnCreated() {
  ITaskFactory::SetDefault(this);
  ServerLoggerProvider::SetConfigurationSource(&GameApplication::GetConfiguration);
  StartLoop();
  LoggerModules::Register();
  const bool isLogging = Application::IsDevelopment();
  Log::Info(Format("Setting Tovo logging mode : Is logging enabled - {0}", isLogging));
  Log::SetFilter(isLogging ? LogFilter::All : LogFilter::WarningsAndErrors);
  CreateModuleContainer();
}

void GameApplication::OnDestroyed() {
  TaskFactory::OnDestroyed();
  if (TheShared().instance != this) return;
  TheShared() = {};
  Configurations() = {};
}

template <class Service, class Contract, class... Arguments>
void GameApplication::MakeDefault(Ref<Contract>& place, Arguments&&... arguments) {
  auto service = std::make_shared<Service>(std::forward<Arguments>(arguments)...);
  place = Ref<Contract>(service);
  defaults_.push_back(std::move(service));
}

void GameApplication::CreateServiceResolver() {
  if (serviceResolver_) return;
  serviceResolver_ =
      std::make_shared<Orvane::ServiceResolver>(Ref<ITaskFactory>(this), LoggerModules::GameApplication());
  serviceResolver_->AddServices<ISceneManager, IAssetManager, ILocalNotificationServices,
                                IGeneralDialogService, IConfigurationService, IModalityManager,
                                IRealtimeMultiplayerService, IBackButtonService>();
  serviceResolver_->AddProvider<EngineSceneManager, ISceneManager>(&std::make_shared<EngineSceneManager>);
  serviceResolver_->AddProvider<EngineAssetManager, IAssetManager>(
      [owner = Ref<ICoroutineFactory>(this)] { return std::make_shared<EngineAssetManager>(owner); });
  serviceResolver_->AddProvider<NullBackButtonService, IBackButtonService>(
      &std::make_shared<NullBackButtonService>);
  serviceResolver_->AddProvider<NullGeneralDialogService, IGeneralDialogService>(
      &std::make_shared<NullGeneralDialogService>);
  serviceResolver_->AddProvider<NullModalityManager, IModalityManager>(
      &std::make_shared<NullModalityManager>);
}

void GameApplication::CreateModuleContainer() {
  if (gameModules_) return;
  gameModules_ = std::make_shared<Orvane::ModuleContainer>(Ref<Orvane::TaskFactory>(this),
                                                           Ref<IServiceResolver>(serviceResolver_));
}

// ---- Start-up

Routine GameApplication::Init(bool block) {
  if (TheShared().isInitInProgress) {
    ApplicationLog::Error("attempt to initialize kernel while already doing so!");
    co_return;
  }
  Application::SetFrameRate(targetFrameRate);
  TheShared().instance = this;
  // There is none yet when its creation failed, as with two modules of one class.
  try {
    CreateModuleContainer();
  } catch (...) {
    StartFailure::ReportCaught();
    throw;
  }
  TheShared().isInitInProgress = true;

  taskQueue_ = AddMissingComponent<TaskQueue>(Host());
  taskQueue_->SetActive(false);
  EnqueueStages(block);
  const float start = Time::Now();
  taskQueue_->SetActive(true);
  if (block) {
    taskQueue_->HandleAll();
    gameModules_->Start();
    co_return;
  }

  while (!areStagesDone_) {
    if (Time::Now() - start > initTimeout) {
      ApplicationLog::Warning("timeout in creating GameApplication object");
    }
    co_await NextFrame();
  }
  gameModules_->Start();
  if (!isInjectionReady_ && !Host().Get<IInjectionContexts>()) {
    ApplicationLog::Error("the template {0} has no injection root", kTemplate);
    co_return StartFailure::ReportMissingFiles();
  }
  co_await StartCoroutine(WaitForInjectionServiceProviderInit());
  InitDone().Raise();
  ApplicationLog::Debug("GameApplication succesfully finished Init!");
}

void GameApplication::InitSceneManager() {
  sceneManager_ = serviceResolver_->Get<ISceneManager>();
}

Routine GameApplication::WaitForInjectionServiceProviderInit() {
  while (!isInjectionReady_) co_await NextFrame();
}

void GameApplication::EnqueueStages(bool block) {
  const auto logEnd = [](std::string_view format) {
    return TaskHandler([format](TaskEnding ending) { ApplicationLog::Debug(format, EnumName(ending)); });
  };
  areStagesDone_ = false;

  const auto create = [this] {
    CreateServiceResolver();
    CreateModuleContainer();
  };
  taskQueue_->Enqueue(create, "Create Resolvers")->Done().Add(logEnd("done creating module containers: {0}"));
  taskQueue_
      ->Enqueue([this] { serviceResolver_->AddProviders(Host().FindAll<IService>()); },
                "Add Service Providers to Service Resolver")
      ->Done()
      .Add(logEnd("done finding service providers: {0}"));

  EnqueueService(configurationService_, block);
  EnqueueService(modalityManager_, block);
  EnqueueService(backButtonService_, block);
  EnqueueService(generalDialogService_, block);
  taskQueue_->Enqueue([this] { LoadLoggerConfig(); }, "");
  EnqueueModules(std::numeric_limits<std::int32_t>::min(), -1, block);

  EnqueueService(assetManager_, block);
  EnqueueService(sceneManager_, block);
  EnqueueModules(0, 0, block);

  EnqueueModules(1, std::numeric_limits<std::int32_t>::max(), block);
  // Log modules have been registered since the first time.
  taskQueue_->Enqueue([this] { LoadLoggerConfig(); }, "");
  const auto finish = [this] {
    TheShared().isEarlyAccess = false;
    TheShared().isInitInProgress = false;
    areStagesDone_ = true;
  };
  taskQueue_->Enqueue(finish, "");
}

template <class Contract>
void GameApplication::EnqueueService(Ref<Contract>& place, bool block) {
  if (block) {
    taskQueue_->Enqueue([this, &place] { place = serviceResolver_->Get<Contract>(); }, "");
    return;
  }
  const auto isFound = std::make_shared<bool>(false);
  const auto look = [this, &place, isFound] {
    serviceResolver_->Get<Contract>([&place, isFound](TaskEnding, const Ref<Contract>& service) {
      place = service;
      *isFound = true;
    });
  };
  const std::string name(ContractType::Of<Contract>().name);
  taskQueue_->Enqueue(look, "");
  taskQueue_->Parallelize([isFound] { return *isFound; }, -1, Format("find service {0}", name))
      ->Done()
      .Add([name, &place](TaskEnding ending) {
        ApplicationLog::Debug("done preparing service {0}: {1}; provider is: {2}", name, EnumName(ending),
                              place ? ClassName(*place) : "null");
      });
}

void GameApplication::EnqueueModules(std::int32_t fromStage, std::int32_t toStage, bool block) {
  if (block) {
    taskQueue_->Enqueue([this, fromStage, toStage] { gameModules_->Init(fromStage, toStage); }, "");
    return;
  }
  const auto isDone = std::make_shared<bool>(false);
  const auto init = [this, fromStage, toStage, isDone] {
    gameModules_->Init(fromStage, toStage, [isDone] { *isDone = true; });
  };
  taskQueue_->Enqueue(init, "");
  taskQueue_->Parallelize([isDone] { return *isDone; }, -1, "");
}

// ---- Life

void GameApplication::OnFocus(bool hasFocus) {
  ApplicationLog::Info(hasFocus ? "Game gained focus at time: {0}" : "Game lost focus at time: {0}",
                       Time::Real());
  (hasFocus ? GainedFocus() : LostFocus()).Raise();
}

void GameApplication::OnPause(bool isPaused) {
  const double now = Time::Real();
  if (isPaused) {
    ApplicationLog::Info("Game Paused at time {0}", now);
    pauseStart_ = now;
    Paused().Raise();
    return;
  }
  const double length = now - pauseStart_;
  ApplicationLog::Info("Game Resumed at time {0}, after {1} seconds", now, length);
  Resumed().Raise(static_cast<float>(length));
  pauseStart_ = 0;
}

void GameApplication::OnQuit() {
  ApplicationLog::Info("application quit!");
  Quit().Raise();
}

void GameApplication::OnSceneLoaded(int index) {
  LevelLoaded().Raise(index);
}

const PopupResultHandler& GameApplication::PopupResultHandler() {
  static const Orvane::PopupResultHandler handler(&NotePopupResult);
  return handler;
}

const PopupHandleReceiver& GameApplication::PopupHandleReceiver() {
  static const Orvane::PopupHandleReceiver receiver(&NotePopupHandle);
  return receiver;
}

void GameApplication::Members(MemberList& list) {
  Orvane::TaskFactory::Members(list);
  list("initTimeout", initTimeout);
  list("AllowSynchronousCreation", AllowSynchronousCreation);
  list("synchronousCreationFallbackScene", synchronousCreationFallbackScene);
  list("targetFrameRate", targetFrameRate);
}

}  // namespace Orvane
