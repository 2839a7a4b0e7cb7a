// A scene that is the loading screen of another one: its SceneLoader hides what shall not be seen, runs the
// load actions on and below its object, and then lets the scene manager bring in the real scene.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "foundation/AssetUtils.h"
#include "foundation/EnumerableAction.h"
#include "foundation/Task.h"
#include "scenes-ui/SceneTransition.h"

namespace Orvane {

class ISceneLoadAction {
 public:
  virtual ~ISceneLoadAction() = default;
  virtual RoutineFactory Action() = 0;
  virtual float Progress() const = 0;  // from 0 to 1
  virtual std::string Name() const = 0;
};

// Hides objects of its scene from its start on.
class ObjectHider : public Component {
 public:
  std::vector<std::string> deactivateByName, deactivateByTag;
  bool deactivate = true;
  bool reactivate = false;  // shows them again when it goes

  // What it would hide now: of each name one object, of each tag all.
  std::vector<Ref<SceneObject>> GetDeactivations() const;
  void Deactivate();
  void Reactivate();

  void OnStarted() override { Deactivate(); }
  void OnDestroyed() override { Reactivate(); }
  void Members(MemberList& list) override;

 private:
  std::vector<Ref<SceneObject>> deactivations_;
};

class SceneLoader : public ObjectHider {
 public:
  std::string realScene;
  std::vector<Ref<SceneObject>> removals;  // go when the real scene comes, with "cleanup"
  float minimumTime = 0;                   // real seconds between the load actions and the load
  Ref<SceneTransition> sceneTransition;
  float loadTimeout = 10;
  bool cleanup = true;

  // Of all load actions and the load, from 0 to 1.
  float Progress() const { return progress_; }

  void OnStarted() override { Run(Load()); }
  void Members(MemberList& list) override;

 private:
  Routine Load();
  void OnLoaded(TaskEnding ending);

  float progress_ = 0;
  bool isLoaded_ = false;
};

// Brings bundles and the assets of lists onto the device.
class ResourcesLoader : public Component, public ISceneLoadAction {
 public:
  std::vector<std::shared_ptr<StringListAsset>> resourceLists, bundleLists;

  RoutineFactory Action() override;
  float Progress() const override { return progress_; }
  std::string Name() const override;
  void Members(MemberList& list) override;

 private:
  float progress_ = 0;
};

}  // namespace Orvane
