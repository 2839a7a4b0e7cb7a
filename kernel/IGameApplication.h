// What the rest of the game sees of the application object: the services, the modules, and who runs routines
// and tasks for the whole life of the program.
#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "foundation/Foundation.h"
#include "kernel/PopupResult.h"

namespace Orvane {

class IAssetManager;
class IBackButtonService;
class IConfigurationService;
class ICoroutineFactory;
class IDispatcher;
class IGeneralDialogService;
class ILocalNotificationServices;
class IModalityManager;
class IModuleContainer;
class ISceneExit;
class ISceneManager;
class IServiceResolver;
class ITaskFactory;

// The side of a scene that takes part in switches. The application stands in for scenes that have none.
class ISceneController {
 public:
  virtual ~ISceneController() = default;
  virtual std::string SceneName() = 0;
  virtual Ref<IDispatcher> Dispatcher() = 0;
  // False when it takes no more exits.
  virtual bool AddExit(const Ref<ISceneExit>& exit) = 0;
  virtual void PrepareToUnload() = 0;
  virtual bool ReadyToUnload() = 0;
  virtual void OnSceneClosing() = 0;
  virtual Ref<ITaskFactory> TaskFactory() = 0;
  virtual Ref<ICoroutineFactory> CoroutineFactory() = 0;
};

class ITransform {
 public:
  virtual ~ITransform() = default;
  virtual engine::Transform& Transform() = 0;
};

class IComponentContainer {
 public:
  virtual ~IComponentContainer() = default;
  // None when there is no such component.
  template <class T>
  Ref<T> GetComponent() {
    return Components().Get<T>();
  }

 protected:
  virtual SceneObject& Components() = 0;
};

// What the phone does to the program.
class IApplicationEvents {
 public:
  virtual ~IApplicationEvents() = default;
  virtual Event<>& GainedFocus() = 0;
  virtual Event<>& LostFocus() = 0;
  virtual Event<>& Paused() = 0;
  // With the seconds spent paused.
  virtual Event<float>& Resumed() = 0;
  virtual Event<>& Quit() = 0;
  // With the scene's index.
  virtual Event<int>& LevelLoaded() = 0;
};

class ApplicaitonEvents : public IApplicationEvents {
 public:
  Event<>& GainedFocus() override { return gainedFocus_; }
  Event<>& LostFocus() override { return lostFocus_; }
  Event<>& Paused() override { return paused_; }
  Event<float>& Resumed() override { return resumed_; }
  Event<>& Quit() override { return quit_; }
  Event<int>& LevelLoaded() override { return levelLoaded_; }

 private:
  Event<> gainedFocus_, lostFocus_, paused_, quit_;
  Event<float> resumed_;
  Event<int> levelLoaded_;
};

class IGameApplication : public ISceneController, public ITransform, public IComponentContainer {
 public:
  // From the start there is a stand-in for each service, which the start-up replaces by the real one.
  virtual Ref<IAssetManager> AssetManager() = 0;
  virtual Ref<ILocalNotificationServices> NotificationServices() = 0;
  virtual Ref<ISceneManager> SceneManager() = 0;
  virtual Ref<IGeneralDialogService> GeneralDialog() = 0;
  virtual Ref<IBackButtonService> BackButtonService() = 0;
  virtual Ref<IModalityManager> ModalityManager() = 0;
  virtual Ref<IApplicationEvents> ApplicationEvents() = 0;
  // None after the start-up unless a component of the application provides it.
  // GameApplication::GetConfiguration always answers.
  virtual Ref<IConfigurationService> Configuration() = 0;
  virtual Ref<IServiceResolver> ServiceResolver() = 0;
  virtual Ref<IModuleContainer> ModuleContainer() = 0;

  // Set by whoever builds the injection contexts. The start-up waits for it.
  virtual bool InjectionServicesInitDone() = 0;
  virtual void SetInjectionServicesInitDone(bool done) = 0;

  // For callers that only want it noted. The same one for all.
  virtual const Orvane::PopupResultHandler& PopupResultHandler() = 0;
};

}  // namespace Orvane
