// The loaded scenes. A load that is asked for in one frame takes effect early in the next, completely: the
// old objects are destroyed, the new ones built, created and started.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Job.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Scenes {
 public:
  enum class Mode {
    Single,  // replaces the loaded scene
    Add,     // the loaded scene stays
    Held     // is never done and holds nothing up
  };

  // An unknown name logs an error and keeps the scene.
  static void Load(std::string_view name) { LoadAsync(name); }
  static void Load(int index);
  static std::shared_ptr<Job> LoadAsync(std::string_view name, Mode mode = Mode::Single);
  // For added scenes; the only scene stays, and the job is done one frame later all the same.
  static std::shared_ptr<Job> UnloadAsync(std::string_view name);

  // Of the scene that was loaded last as a single one. The old one's while its objects are destroyed.
  static const std::string& Name();
  static int Index();
  static bool Loading();
  // All that the package has, by index.
  static std::vector<std::string> Packaged();

  // The object survives scene loads. Read for root objects when their scene unloads; children go with their
  // root.
  static void KeepAlive(const Ref<SceneObject>& object);

  // These see only objects active in the hierarchy: loaded scenes first, then kept objects.
  // The first object C with parent B and grandparent A for "A/B/C"; a plain name works too.
  static Ref<SceneObject> Find(std::string_view path);
  static Ref<SceneObject> FindTagged(std::string_view tag);
  static std::vector<Ref<SceneObject>> FindAllTagged(std::string_view tag);
  template <class T>
  static Ref<T> FindComponent() {
    for (SceneObject* root : Roots()) {
      if (!root->ActiveInHierarchy()) continue;
      if (Ref<T> found = root->Find<T>()) return found;
    }
    return nullptr;
  }
  template <class T>
  static std::vector<Ref<T>> FindComponents() {
    std::vector<Ref<T>> all;
    for (SceneObject* root : Roots()) {
      if (!root->ActiveInHierarchy()) continue;
      auto found = root->FindAll<T>();
      all.insert(all.end(), found.begin(), found.end());
    }
    return all;
  }

  // All root objects, inactive ones too. Valid for one call.
  static std::vector<SceneObject*> Roots();

  // Scenes from elsewhere than the package: bundles, tests. "text" gives the scene's JSON. Of several owners
  // who offer one name the last counts, and each withdraws only his own.
  static void Offer(std::string name, std::function<std::string()> text, const void* owner = nullptr);
  static void Withdraw(std::string_view name, const void* owner = nullptr);

 private:
  friend class FrameLoop;
  static void TakeRequests();
  // No scene is loaded any more, and none is asked for.
  static void Forget();
};

}  // namespace engine
