// All that lives in scenes, and the lists from which the frame calls it. For the engine's own use.
//
// Memory of scene objects and components is freed in one place of the frame only. Until then raw pointers
// stay valid, so a walk over a snapshot needs no more than a look at the flags.
#pragma once

#include <functional>
#include <memory>
#include <queue>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

struct Scene {
  std::string name;
  std::vector<std::unique_ptr<SceneObject>> roots;
};

class World {
 public:
  static World& Get();

  // Loaded scenes in order of loading, the single one first. Never empty.
  std::vector<std::unique_ptr<Scene>> scenes;
  Scene kept;

  // The scene that objects made by code belong to.
  Scene& Current() { return *scenes.front(); }
  // The scene that the object stays in when it becomes a root.
  Scene& SceneOf(const SceneObject& object);
  // False for what templates are made of.
  static bool Owns(const SceneObject& object);
  void AddRoot(std::unique_ptr<SceneObject> object, Scene& scene);

  // Sets the flags of new roots, then runs the handlers that are due: all of them exist before the first one
  // runs.
  void Activate(const std::vector<SceneObject*>& roots);
  // Ends all that is in these scenes. Roots marked to be kept move over to the kept ones, unless those are to
  // end too.
  void Clear(const std::vector<Scene*>& cleared);
  std::vector<Scene*> AllScenes() const;

  // Components that are inserted while a Batch lives come from one load: "order" sorts their start handlers.
  class Batch {
   public:
    Batch();
    ~Batch();

   private:
    std::int64_t outer_;
  };
  void Register(Component& component);

  void UpdateLists(Component& component);
  void RunStarts();
  void RunFixedStep();
  void RunFrame();
  void RunLateFrame();

  void Doom(SceneObject& object);
  void Doom(Component& component);
  void DoomLater(AnchorHold target, double due);
  // Ends all that is doomed, with what its handlers doom on the way, and frees it.
  void DestroyDoomed();
  // Runs the end handlers now and takes the target out of the world. Its memory goes with DestroyDoomed.
  void End(SceneObject& object) { End(std::vector{&object}); }
  void End(Component& component);
  // What comes now gets no handlers.
  bool IsClosed() const { return isClosed_; }
  // Takes the memory of a transform whose place another one has taken.
  void Replace(std::unique_ptr<Component> old);

  // For each component that is on, over a snapshot, inside the boundary.
  void ForAllOn(const std::function<void(Component&)>& action);
  void TellResized();

 private:
  struct FrameList {
    std::vector<Component*> entries;  // with holes where components left
    int holes = 0;
  };
  struct Timer {
    double due;
    AnchorHold target;
    bool operator<(const Timer& other) const { return due > other.due; }
  };

  World();
  static const SceneObject& RootOf(const SceneObject& object);
  template <void (Component::*handler)()>
  void Run(int which);
  void Compact(int which);
  // Together: the end handlers run while all of them still exist.
  void End(const std::vector<SceneObject*>& objects);
  void EndDoomed();
  void CallEndHandlers(SceneObject& object);
  void CallEndHandlers(Component& component);
  void SkipEndHandlers(const SceneObject& object);
  static void Vanish(SceneObject& object);

  FrameList lists_[3];
  std::vector<Component*> starts_;
  std::vector<SceneObject*> doomedObjects_;
  std::vector<Component*> doomedComponents_;
  std::priority_queue<Timer> timers_;
  std::vector<std::unique_ptr<SceneObject>> goneObjects_;
  std::vector<std::unique_ptr<Component>> goneComponents_;
  bool isClosed_ = false;
  std::int64_t births_ = 0;
  std::int64_t batch_ = 0;
};

// The components of an object and of all below it, parents first.
void Collect(const SceneObject& object, std::vector<Component*>& into);

}  // namespace engine
