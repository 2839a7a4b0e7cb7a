// A scene's side of a switch. It declares the scene started once all entries are done, and lets it go once
// all exits have ended. While its scene runs, the back key leaves the game unless somebody else has handled
// it.
//
// The one that was created last is the current one. Scenes without a controller are stood in for by the
// application.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "foundation/TaskFactory.h"
#include "kernel/IAssetManager.h"
#include "kernel/IBackButtonService.h"
#include "kernel/IGameApplication.h"
#include "scenes-ui/SceneParts.h"

namespace Orvane {

class SceneController : public TaskFactory,
                        public IResourceLibrary,
                        public ISceneController,
                        public ITransform,
                        public IBackButtonListener {
 public:
  bool handleBackButton = true;
  std::string sceneName;  // empty: the name of the loaded scene

  // None only when there is no application.
  static Ref<ISceneController> Current();

  // Once, when all entries are done.
  Event<>& SceneStarted() { return sceneStarted_; }
  bool ReadyToRun() const { return readyToRun_; }

  // These give false while it waits for the entries, or runs the exits.
  bool AddEntry(const Ref<ISceneEntry>& entry);
  bool AddExit(const Ref<ISceneExit>& exit) override;

  std::string SceneName() override;
  Ref<IDispatcher> Dispatcher() override { return this; }
  void PrepareToUnload() override;
  bool ReadyToUnload() override { return readyToUnload_; }
  void OnSceneClosing() override;
  Ref<ITaskFactory> TaskFactory() override { return this; }
  Ref<ICoroutineFactory> CoroutineFactory() override { return this; }
  engine::Transform& Transform() override;

  void SubscribeToBackButtonEvent() override;
  void UnSubscribeFromBackButtonEvent() override;
  bool HandleBackButtonPress() override;

  // From the libraries of its scene, such as an AssetPreloader, once the scene has started.
  using IResourceLibrary::GetResource;
  std::shared_ptr<Asset> GetResource(const Type& type, const std::string& name, bool isCascading) override;

  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 private:
  Routine Init();
  Routine Terminate();

  Event<> sceneStarted_;
  std::vector<Ref<ISceneEntry>> pendingEntries_;
  std::vector<Ref<ISceneExit>> pendingExits_;
  std::vector<Ref<IResourceLibrary>> resourceLibraries_;
  bool inEntry_ = false, readyToRun_ = false;
  bool inExit_ = false, readyToUnload_ = false;
};

}  // namespace Orvane
