#include "engine/scene/Scenes.h"

#include <algorithm>
#include <optional>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/scene/TemplateReader.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

struct Known {
  std::string name;
  int index = -1;
  std::function<std::string()> text;
};

struct Request {
  Known scene;
  Scenes::Mode mode;
  bool isUnload;
  std::shared_ptr<Job> job;
};

struct State {
  std::vector<Known> known;
  std::vector<Request> requests;
  std::string name;
  int index = -1;
  bool hasReadList = false;
} state;

std::string SceneFile(const std::string& name) {
  return "scenes/" + name + ".scene.json";
}

std::vector<Known>& KnownScenes() {
  if (state.hasReadList) return state.known;
  state.hasReadList = true;
  const std::string list = "scenes/scenes.json";
  std::vector<std::string> names;
  try {
    const std::string text = Files::ReadText(Files::PackagedFolder() / list).value_or("[]");
    JsonReader in(text);
    in.Next();
    KindOf<std::vector<std::string>>().Read(&names, in, nullptr);
  } catch (const JsonError& error) {
    Log::Error(list + ":" + NumberText(error.line) + ": " + error.what());
  }
  int index = 0;
  for (const std::string& name : names) {
    state.known.push_back({name, index++, [name] {
                             return Files::ReadText(Files::PackagedFolder() / SceneFile(name)).value_or("");
                           }});
  }
  return state.known;
}

const Known* FindKnown(std::string_view name) {
  const auto& known = KnownScenes();
  const auto found =
      std::find_if(known.begin(), known.end(), [&](const Known& scene) { return scene.name == name; });
  return found == known.end() ? nullptr : &*found;
}

// Ends all objects of the scene; roots marked to be kept move over to the kept ones.
void Unload(Scene& scene) {
  World& world = World::Get();
  for (std::size_t i = 0; i < scene.roots.size();) {
    if (!world.MoveIfKept(*scene.roots[i])) ++i;
  }
  // The end handlers may make new objects here.
  while (!scene.roots.empty()) world.End(*scene.roots.front());
}

void Build(const Known& known, Scene& scene) {
  World& world = World::Get();
  const World::Batch batch;
  const std::string text = known.text();
  auto roots = TemplateReader(text, SceneFile(known.name)).ReadScene();
  std::vector<SceneObject*> fresh;
  for (auto& root : roots) {
    fresh.push_back(root.get());
    world.AddRoot(std::move(root), scene);
  }
  world.Activate(fresh);
  world.ForAllOn([&](Component& component) { component.OnSceneLoaded(known.index); });
  world.RunStarts();
}

}  // namespace

void Scenes::Offer(std::string name, std::function<std::string()> text) {
  Withdraw(name);
  state.known.push_back({std::move(name), -1, std::move(text)});
}

void Scenes::Withdraw(std::string_view name) {
  std::erase_if(KnownScenes(), [&](const Known& scene) { return scene.name == name; });
}

void Scenes::Load(int index) {
  for (const Known& scene : KnownScenes()) {
    if (scene.index == index && index >= 0) {
      Load(std::string(scene.name));
      return;
    }
  }
  Log::Error("there is no scene " + NumberText(index));
}

std::shared_ptr<Job> Scenes::LoadAsync(std::string_view name, Mode mode) {
  const Known* known = FindKnown(name);
  if (!known) {
    Log::Error("there is no scene \"" + std::string(name) + "\"");
    return nullptr;
  }
  auto job = std::make_shared<Job>();
  if (mode != Mode::Held) state.requests.push_back({*known, mode, false, job});
  return job;
}

std::shared_ptr<Job> Scenes::UnloadAsync(std::string_view name) {
  const auto& scenes = World::Get().scenes;
  if (std::none_of(scenes.begin(), scenes.end(), [&](const auto& scene) { return scene->name == name; })) {
    Log::Error("the scene \"" + std::string(name) + "\" is not loaded");
    return nullptr;
  }
  auto job = std::make_shared<Job>();
  state.requests.push_back({Known{std::string(name), -1, {}}, Mode::Single, true, job});
  return job;
}

void Scenes::TakeRequests() {
  World& world = World::Get();
  // What the new scenes ask for waits for the next frame.
  for (Request& request : std::exchange(state.requests, {})) {
    if (request.isUnload) {
      const auto scene = std::find_if(world.scenes.begin() + 1, world.scenes.end(),
                                      [&](const auto& added) { return added->name == request.scene.name; });
      if (scene != world.scenes.end()) {
        Unload(**scene);
        world.scenes.erase(scene);
      }
    } else if (request.mode == Mode::Add) {
      world.scenes.push_back(std::make_unique<Scene>(request.scene.name));
      Build(request.scene, *world.scenes.back());
    } else {
      for (const auto& scene : world.scenes) Unload(*scene);
      world.scenes.resize(1);
      world.Current().name = request.scene.name;
      state.name = request.scene.name;
      state.index = request.scene.index;
      Resources::SceneLoaded();
      Time::SceneLoaded();
      Build(request.scene, world.Current());
    }
    request.job->Finish();
  }
}

const std::string& Scenes::Name() {
  return state.name;
}
int Scenes::Index() {
  return state.index;
}
bool Scenes::Loading() {
  return !state.requests.empty();
}

void Scenes::KeepAlive(const Ref<SceneObject>& object) {
  if (object) object->isKept_ = true;
}

std::vector<SceneObject*> Scenes::Roots() {
  std::vector<SceneObject*> roots;
  const World& world = World::Get();
  for (const auto& scene : world.scenes) {
    for (const auto& root : scene->roots) roots.push_back(root.get());
  }
  for (const auto& root : world.kept.roots) roots.push_back(root.get());
  return roots;
}

namespace {

// Depth first; "found" returns true to end the search.
template <class Found>
bool Walk(SceneObject& object, const Found& found) {
  if (!object.ActiveInHierarchy()) return false;
  if (found(object)) return true;
  return std::any_of(object.Children().begin(), object.Children().end(),
                     [&](const auto& child) { return Walk(*child, found); });
}

template <class Found>
void WalkAll(const Found& found) {
  for (SceneObject* root : Scenes::Roots()) {
    if (Walk(*root, found)) return;
  }
}

// The object is called like the end of the path, its parent like the part before, and so on.
bool EndsWith(const SceneObject* object, std::string_view path) {
  for (; object; object = object->ParentObject()) {
    const std::size_t slash = path.rfind('/');
    if (object->Name() != path.substr(slash == std::string_view::npos ? 0 : slash + 1)) return false;
    if (slash == std::string_view::npos) return true;
    path = path.substr(0, slash);
  }
  return false;
}

}  // namespace

Ref<SceneObject> Scenes::Find(std::string_view path) {
  Ref<SceneObject> result;
  if (path.starts_with('/')) path.remove_prefix(1);
  WalkAll([&](SceneObject& object) {
    if (!EndsWith(&object, path)) return false;
    result = &object;
    return true;
  });
  return result;
}

Ref<SceneObject> Scenes::FindTagged(std::string_view tag) {
  Ref<SceneObject> result;
  WalkAll([&](SceneObject& object) {
    if (object.Tag() != tag) return false;
    result = &object;
    return true;
  });
  return result;
}

std::vector<Ref<SceneObject>> Scenes::FindAllTagged(std::string_view tag) {
  std::vector<Ref<SceneObject>> all;
  WalkAll([&](SceneObject& object) {
    if (object.Tag() == tag) all.emplace_back(&object);
    return false;
  });
  return all;
}

}  // namespace engine
