#include "engine/scene/Scenes.h"

#include <algorithm>
#include <deque>
#include <optional>
#include <stdexcept>

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Guard.h"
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
  const void* owner = nullptr;  // of an offered one
};

struct Request {
  enum class Kind { Replace, Add, Unload };

  Kind kind;
  Known scene;
  std::int32_t frame;  // in which it was asked for: it never takes effect in the same one
  std::shared_ptr<Job> job = std::make_shared<Job>();
};

struct State {
  std::optional<std::vector<Known>> packaged;  // by index, once the list has been read
  std::vector<Known> offered;                  // the last one first
  std::deque<Request> requests;
  int index = -1;
} state;

constexpr char kSceneList[] = "scenes/scenes.json";

std::string SceneFile(const std::string& name) {
  return "scenes/" + name + ".scene.json";
}

const std::vector<Known>& PackagedScenes() {
  if (state.packaged) return *state.packaged;
  std::vector<Known>& scenes = state.packaged.emplace();
  std::vector<std::string> names;
  try {
    const std::string text = Files::ReadText(Files::PackagedFolder() / kSceneList).value_or("[]");
    JsonReader in(text);
    in.Next();
    KindOf<std::vector<std::string>>().Read(&names, in, nullptr);
  } catch (const JsonError& error) {
    Log::Error(std::string(kSceneList) + ":" + NumberText(error.line) + ": " + error.what());
  }
  for (const std::string& name : names) {
    const auto read = [name] {
      if (auto text = Files::ReadText(Files::PackagedFolder() / SceneFile(name))) return *std::move(text);
      throw std::runtime_error(std::string(kSceneList) + " names \"" + name + "\", but there is no " +
                               SceneFile(name));
    };
    scenes.push_back({name, static_cast<int>(scenes.size()), read});
  }
  return scenes;
}

// An offered scene covers the package's of the same name.
const Known* FindKnown(std::string_view name) {
  for (const auto* scenes : {&std::as_const(state.offered), &PackagedScenes()}) {
    const auto found =
        std::find_if(scenes->begin(), scenes->end(), [&](const Known& scene) { return scene.name == name; });
    if (found != scenes->end()) return &*found;
  }
  return nullptr;
}

std::shared_ptr<Job> Ask(Request::Kind kind, Known scene) {
  return state.requests.emplace_back(Request{kind, std::move(scene), Time::Frame()}).job;
}

// Throws for half a text, and for one that holds no scene, before anything of the present scene is gone: the
// new one might have no way out.
std::string ReadWhole(const Known& known) {
  std::string text = known.text();
  try {
    JsonReader in(text);
    const auto expect = [&in](JsonToken token, const char* expected) {
      if (in.Next() != token) in.Fail(std::string("expected ") + expected);
    };
    expect(JsonToken::ObjectStart, "a scene");
    bool hasObjects = false;
    while (in.Next() == JsonToken::Name) {
      if (in.Text() == "objects") {
        expect(JsonToken::ArrayStart, "a list of objects");
        hasObjects = true;
      }
      in.Skip();
    }
    if (!hasObjects) in.Fail("expected \"objects\"");
  } catch (const JsonError& error) {
    throw std::runtime_error(SceneFile(known.name) + ":" + NumberText(error.line) + ": " + error.what());
  }
  return text;
}

void Build(const Known& known, const std::string& text, Scene& scene) {
  World& world = World::Get();
  const World::Batch batch;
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

// Only added scenes go: there is always one.
void Unload(const std::string& name) {
  auto& scenes = World::Get().scenes;
  const auto scene =
      std::find_if(scenes.begin() + 1, scenes.end(), [&](auto& added) { return added->name == name; });
  if (scene == scenes.end()) return;
  World::Get().Clear({scene->get()});
  scenes.erase(scene);
}

}  // namespace

void Scenes::Offer(std::string name, std::function<std::string()> text, const void* owner) {
  Withdraw(name, owner);
  state.offered.insert(state.offered.begin(), {std::move(name), -1, std::move(text), owner});
}

void Scenes::Withdraw(std::string_view name, const void* owner) {
  std::erase_if(state.offered,
                [&](const Known& scene) { return scene.name == name && scene.owner == owner; });
}

void Scenes::Load(int index) {
  const auto& scenes = PackagedScenes();
  if (index < 0 || index >= static_cast<int>(scenes.size())) {
    Log::Error("there is no scene " + NumberText(index));
    return;
  }
  Ask(Request::Kind::Replace, scenes[static_cast<std::size_t>(index)]);
}

std::shared_ptr<Job> Scenes::LoadAsync(std::string_view name, Mode mode) {
  const Known* known = FindKnown(name);
  if (!known) {
    Log::Error("there is no scene \"" + std::string(name) + "\"");
    return nullptr;
  }
  if (mode == Mode::Held) return std::make_shared<Job>();
  return Ask(mode == Mode::Add ? Request::Kind::Add : Request::Kind::Replace, *known);
}

std::shared_ptr<Job> Scenes::UnloadAsync(std::string_view name) {
  const auto& scenes = World::Get().scenes;
  const bool isThere =
      std::any_of(scenes.begin(), scenes.end(), [&](const auto& scene) { return scene->name == name; }) ||
      std::any_of(state.requests.begin(), state.requests.end(),
                  [&](const Request& request) { return request.scene.name == name; });
  if (isThere) return Ask(Request::Kind::Unload, {std::string(name), -1, {}});
  Log::Error("the scene \"" + std::string(name) + "\" is not loaded");
  return nullptr;
}

void Scenes::TakeRequests() {
  while (!state.requests.empty() && state.requests.front().frame != Time::Frame()) {
    const Request request = std::move(state.requests.front());
    state.requests.pop_front();
    if (request.job->Done()) continue;  // aborted
    const bool isDone = Guard(nullptr, [&] {
      if (request.kind == Request::Kind::Unload) return Unload(request.scene.name);
      const std::string text = ReadWhole(request.scene);
      if (request.kind == Request::Kind::Add) {
        Scene& added = *World::Get().scenes.emplace_back(std::make_unique<Scene>());
        added.name = request.scene.name;
        Build(request.scene, text, added);
      } else {
        World& world = World::Get();
        world.Clear(world.AllScenes());
        world.scenes.resize(1);
        world.Current().name = request.scene.name;
        state.index = request.scene.index;
        Resources::SceneLoaded();
        Time::SceneLoaded();
        Build(request.scene, text, world.Current());
      }
    });
    request.job->Finish(nullptr, isDone ? "" : "failed");
  }
}

void Scenes::Forget() {
  World& world = World::Get();
  world.scenes.resize(1);
  world.Current().name.clear();
  state.packaged.reset();
  state.requests.clear();
  state.index = -1;
}

const std::string& Scenes::Name() {
  return World::Get().Current().name;
}
int Scenes::Index() {
  return state.index;
}
bool Scenes::Loading() {
  return !state.requests.empty();
}
std::vector<std::string> Scenes::Packaged() {
  std::vector<std::string> names;
  for (const Known& scene : PackagedScenes()) names.push_back(scene.name);
  return names;
}

void Scenes::KeepAlive(const Ref<SceneObject>& object) {
  if (object) object->isKept_ = true;
}

std::vector<SceneObject*> Scenes::Roots() {
  std::vector<SceneObject*> roots, kept;
  for (const Scene* scene : World::Get().AllScenes()) {
    // A kept root stays where it was made until its scene unloads.
    for (const auto& root : scene->roots) (root->isKept_ ? kept : roots).push_back(root.get());
  }
  for (const auto& root : World::Get().kept.roots) kept.push_back(root.get());
  roots.insert(roots.end(), kept.begin(), kept.end());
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
