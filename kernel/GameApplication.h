// The application object. It lives from the start-up scene to the end of the program, owns the services and
// the modules, and starts them in stages:
//
//   configuration, popups, back key, dialogs     modules of stages below 0
//   assets, scenes                               modules of stage 0
//                                                modules of stages above 0, the injection root among them
//
// Then the modules are started, and once the injection side is ready, InitDone is raised. A service or module
// that fails never holds the start up: it is left out.
//
// Its object comes from the template "Orvane_Application" of the framework's resources.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/OrderedMap.h"
#include "foundation/TaskQueue.h"
#include "kernel/IGameApplication.h"
#include "kernel/ModuleContainer.h"
#include "kernel/ServiceResolver.h"

namespace Orvane {

class DataElement;

class GameApplication : public TaskFactory, public IGameApplication, public ApplicaitonEvents {
 public:
  GameApplication();

  // None before the start-up has begun. Until its last stage each call is worth a warning: services may still
  // be replaced.
  static Ref<IGameApplication> Instance();
  // The same, without a warning, for those who can do without its services: the first page shows views, too.
  static Ref<IGameApplication> IfPresent() { return TheShared().instance; }
  // The one in the loaded scenes, or a new one, which is registered by its start-up.
  static Ref<GameApplication> CreateOrGet();
  // Starts everything within this call. None when the application's settings do not permit it.
  static Ref<GameApplication> CreateInstanceSync();
  // Raised once, at the end of a start-up over frames.
  static Event<>& InitDone();

  // ---- The framework's own resources, which also work without an application. Four folders are searched:
  // <Platform>/LocalFramework, LocalFramework, <Platform>/Framework, Framework. The first that has it wins.

  template <std::derived_from<Asset> T>
  static std::shared_ptr<T> LoadFrameworkResource(std::string_view name) {
    return std::dynamic_pointer_cast<T>(LoadFrameworkResource(TypeOf<T>(), name));
  }
  static std::shared_ptr<Asset> LoadFrameworkResource(const Type& type, std::string_view name);
  // One from each folder that has it.
  template <std::derived_from<Asset> T>
  static std::vector<std::shared_ptr<T>> LoadCascadingFrameworkResource(std::string_view name) {
    std::vector<std::shared_ptr<T>> found;
    for (const std::string& folder : FrameworkFolders()) {
      if (auto asset = LoadIn(TypeOf<T>(), folder, name)) found.push_back(std::static_pointer_cast<T>(asset));
    }
    return found;
  }
  // The texts "Config/<id>" of all folders as one tree: a key of a more specific text hides the others'. The
  // Null element when there is none. All callers share the tree.
  static DataElement GetConfiguration(std::string_view id);

  // ---- Settings of the template

  float initTimeout = 20;  // after so many seconds the log tells in every frame that the start-up is late
  bool AllowSynchronousCreation = true;
  std::string synchronousCreationFallbackScene;
  std::int32_t targetFrameRate = 30;

  // The start-up. Blocking, it is done within the first step, raises no InitDone and waits for no injection.
  Routine Init(bool block);
  // Takes the resolver's scene manager within this call. The start-up does so by itself, over some frames.
  void InitSceneManager();

  Ref<IAssetManager> AssetManager() override { return assetManager_; }
  Ref<ILocalNotificationServices> NotificationServices() override { return notificationServices_; }
  Ref<ISceneManager> SceneManager() override { return sceneManager_; }
  Ref<IGeneralDialogService> GeneralDialog() override { return generalDialogService_; }
  Ref<IBackButtonService> BackButtonService() override { return backButtonService_; }
  // The real one needs a context, and comes later than the other services.
  void SetBackButtonService(const Ref<IBackButtonService>& service) { backButtonService_ = service; }
  Ref<IModalityManager> ModalityManager() override { return modalityManager_; }
  Ref<IApplicationEvents> ApplicationEvents() override { return this; }
  Ref<IConfigurationService> Configuration() override { return configurationService_; }
  Ref<IServiceResolver> ServiceResolver() override { return serviceResolver_; }
  Ref<IModuleContainer> ModuleContainer() override { return gameModules_; }
  bool InjectionServicesInitDone() override { return isInjectionReady_; }
  void SetInjectionServicesInitDone(bool done) override { isInjectionReady_ = done; }
  const Orvane::PopupResultHandler& PopupResultHandler() override;
  const Orvane::PopupHandleReceiver& PopupHandleReceiver();

  Ref<IDispatcher> Dispatcher() override { return this; }
  Ref<ITaskFactory> TaskFactory() override { return this; }
  Ref<ICoroutineFactory> CoroutineFactory() override { return this; }
  std::string SceneName() override { return "<Unknown>"; }
  bool AddExit(const Ref<ISceneExit>& /*exit*/) override { return false; }
  void PrepareToUnload() override {}
  bool ReadyToUnload() override { return true; }
  void OnSceneClosing() override {}
  engine::Transform& Transform() override { return Host().Transform(); }

  void OnCreated() override;
  void OnDestroyed() override;
  void OnFocus(bool hasFocus) override;
  void OnPause(bool isPaused) override;
  void OnQuit() override;
  void OnSceneLoaded(int index) override;
  void Members(MemberList& list) override;

 protected:
  SceneObject& Components() override { return Host(); }

 private:
  // What belongs to the program rather than to its application object.
  struct Shared {
    Ref<GameApplication> instance;
    bool isEarlyAccess = true;
    bool isInitInProgress = false;
    Event<> initDone;
  };
  static Shared& TheShared();
  static TextMap<DataElement>& Configurations();  // by path
  static std::vector<std::string> FrameworkFolders();
  static std::shared_ptr<Asset> LoadIn(const Type& type, const std::string& folder, std::string_view name);

  template <class Service, class Contract, class... Arguments>
  void MakeDefault(Ref<Contract>& place, Arguments&&... arguments);
  void CreateServiceResolver();
  void CreateModuleContainer();

  void EnqueueStages(bool block);
  template <class Contract>
  void EnqueueService(Ref<Contract>& place, bool block);
  void EnqueueModules(std::int32_t fromStage, std::int32_t toStage, bool block);
  Routine WaitForInjectionServiceProviderInit();
  void LoadLoggerConfig();

  Ref<IAssetManager> assetManager_;
  Ref<ILocalNotificationServices> notificationServices_;
  Ref<ISceneManager> sceneManager_;
  Ref<IGeneralDialogService> generalDialogService_;
  Ref<IBackButtonService> backButtonService_;
  Ref<IModalityManager> modalityManager_;
  Ref<IConfigurationService> configurationService_;
  // The stand-ins stay to the end: somebody may remember one.
  std::vector<std::shared_ptr<IService>> defaults_;

  std::shared_ptr<Orvane::ServiceResolver> serviceResolver_;
  std::shared_ptr<Orvane::ModuleContainer> gameModules_;
  Ref<TaskQueue> taskQueue_;
  bool areStagesDone_ = false;
  bool isInjectionReady_ = false;
  double pauseStart_ = 0;
};

}  // namespace Orvane
