#include "engine/scene/World.h"

#include <algorithm>
#include <functional>
#include <tuple>
#include <utility>

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"

namespace engine {
namespace {

// End handlers may leave new objects behind, whose end handlers do the same. What makes itself anew must not
// hold up the game for ever.
constexpr int kPatience = 10;

}  // namespace

void Collect(const SceneObject& object, std::vector<Component*>& into) {
  for (const auto& component : object.Components()) into.push_back(component.get());
  for (const auto& child : object.Children()) Collect(*child, into);
}

World::World() {
  scenes.push_back(std::make_unique<Scene>());
}

World& World::Get() {
  static World world;
  return world;
}

void World::AddRoot(std::unique_ptr<SceneObject> object, Scene& scene) {
  object->parent_ = nullptr;
  object->scene_ = &scene;
  scene.roots.push_back(std::move(object));
}

void World::Activate(const std::vector<SceneObject*>& roots) {
  for (SceneObject* root : roots) root->RefreshFlags();
  for (SceneObject* root : roots) {
    if (!root->isGone_) root->RefreshHandlers();
  }
}

const SceneObject& World::RootOf(const SceneObject& object) {
  const SceneObject* root = &object;
  while (root->parent_) root = root->parent_;
  return *root;
}

bool World::Owns(const SceneObject& object) {
  return RootOf(object).scene_ != nullptr;
}

Scene& World::SceneOf(const SceneObject& object) {
  const SceneObject* root = &RootOf(object);
  // What leaves a kept root is not kept by itself.
  const bool isLoose = !root->scene_ || (root->scene_ == &kept && root != &object);
  return isLoose ? Current() : *root->scene_;
}

std::vector<Scene*> World::AllScenes() const {
  std::vector<Scene*> all;
  for (const auto& scene : scenes) all.push_back(scene.get());
  return all;
}

void World::Clear(const std::vector<Scene*>& cleared) {
  const bool areKeptSpared = std::find(cleared.begin(), cleared.end(), &kept) == cleared.end();
  for (int round = 0;; ++round) {
    std::vector<SceneObject*> roots;
    for (const Scene* scene : cleared) {
      for (const auto& root : scene->roots) roots.push_back(root.get());
    }
    std::erase_if(roots, [&](SceneObject* root) {
      if (!areKeptSpared || !root->isKept_) return false;
      AddRoot(root->Leave(), kept);
      return true;
    });
    if (roots.empty()) return;
    if (round >= kPatience) {
      for (const SceneObject* root : roots) SkipEndHandlers(*root);
    }
    End(roots);
  }
}

World::Batch::Batch() : outer_(Get().batch_) {
  if (!outer_) Get().batch_ = Get().births_ + 1;
}

World::Batch::~Batch() {
  Get().batch_ = outer_;
}

void World::Register(Component& component) {
  component.birth_ = ++births_;
  component.batch_ = batch_ ? batch_ : component.birth_;
}

// Enters the component into the lists of the handlers that are due from now on, or takes it out.
void World::UpdateLists(Component& component) {
  const bool isLive = component.isActivated_ && !component.isDoomed_ && !component.host_->isGoing_;
  if (isLive && !component.isStarted_) {
    if (component.type_->Handlers() & Component::kStarted) {
      starts_.push_back(&component);
      return;
    }
    component.isStarted_ = true;
  }
  for (int i = 0; i < 3; ++i) {
    if (!(component.type_->Handlers() & (Component::kFixedStep << i))) continue;
    int& slot = component.slots_[i];
    FrameList& list = lists_[i];
    if (isLive && slot < 0) {
      slot = static_cast<int>(list.entries.size());
      list.entries.push_back(&component);
    } else if (!isLive && slot >= 0) {
      list.entries[static_cast<std::size_t>(slot)] = nullptr;
      slot = -1;
      ++list.holes;
    }
  }
}

void World::RunStarts() {
  while (!starts_.empty()) {
    std::vector<Component*> due;
    due.swap(starts_);
    std::sort(due.begin(), due.end(), [](const Component* a, const Component* b) {
      return std::tie(a->batch_, a->order_, a->birth_) < std::tie(b->batch_, b->order_, b->birth_);
    });
    std::vector<Component*> started;
    for (Component* component : due) {
      // Switched off, destroyed or entered twice since it came into the list.
      if (component->isStarted_ || !component->isActivated_ || component->isDoomed_) continue;
      if (component->host_->isGoing_) continue;
      component->isStarted_ = true;
      Guard(component, [&] { component->OnStarted(); });
      started.push_back(component);
    }
    // "order" moves start handlers only.
    std::sort(started.begin(), started.end(), [](auto* a, auto* b) { return a->birth_ < b->birth_; });
    for (Component* component : started) UpdateLists(*component);
  }
}

template <void (Component::*handler)()>
void World::Run(int which) {
  FrameList& list = lists_[which];
  if (list.holes * 4 > static_cast<int>(list.entries.size())) Compact(which);
  // What a handler adds is called from the next frame on.
  const std::size_t end = list.entries.size();
  for (std::size_t i = 0; i < end; ++i) {
    Component* component = nullptr;
    // One boundary for as many handlers as end well.
    try {
      for (; i < end; ++i) {
        component = list.entries[i];
        if (component) (component->*handler)();
      }
    } catch (...) {
      ReportException(component);
    }
  }
}

void World::RunFixedStep() {
  Run<&Component::OnFixedStep>(0);
}
void World::RunFrame() {
  Run<&Component::OnFrame>(1);
}
void World::RunLateFrame() {
  Run<&Component::OnLateFrame>(2);
}

void World::Compact(int which) {
  FrameList& list = lists_[which];
  std::erase(list.entries, nullptr);
  for (std::size_t i = 0; i < list.entries.size(); ++i) list.entries[i]->slots_[which] = static_cast<int>(i);
  list.holes = 0;
}

void World::ForAllOn(const std::function<void(Component&)>& action) {
  std::vector<Component*> all;
  for (const SceneObject* root : Scenes::Roots()) Collect(*root, all);
  for (Component* component : all) {
    if (component->isActivated_) Guard(component, [&] { action(*component); });
  }
}

void World::TellResized() {
  ForAllOn([](Component& component) {
    if (component.isStarted_) component.OnResized();
  });
}

void World::Doom(SceneObject& object) {
  if (object.isDoomed_ || object.isGone_) return;
  object.isDoomed_ = true;
  object.RefreshFlags();
  doomedObjects_.push_back(&object);
}

void World::Doom(Component& component) {
  if (component.isDoomed_ || component.isGone_) return;
  component.isDoomed_ = true;
  UpdateLists(component);
  component.StopAll();
  doomedComponents_.push_back(&component);
}

void World::DoomLater(AnchorHold target, double due) {
  timers_.push({due, std::move(target)});
}

void World::DestroyDoomed() {
  while (!timers_.empty() && Time::Reached(Time::Clock(), timers_.top().due)) {
    Object* target = timers_.top().target.Target();
    timers_.pop();
    if (auto* object = dynamic_cast<SceneObject*>(target)) Doom(*object);
    if (auto* component = dynamic_cast<Component*>(target)) Doom(*component);
  }
  // Destructors may doom and end more.
  while (!doomedObjects_.empty() || !doomedComponents_.empty() || !goneObjects_.empty() ||
         !goneComponents_.empty()) {
    // What ends late may doom what ends with it: nothing is freed while it is still listed.
    while (!doomedObjects_.empty() || !doomedComponents_.empty()) EndDoomed();
    std::erase_if(starts_, [](const Component* component) { return component->isEnded_; });
    const auto objects = std::exchange(goneObjects_, {});
    const auto components = std::exchange(goneComponents_, {});
  }
}

void World::EndDoomed() {
  // The handlers of one object may doom others: all go together.
  for (std::size_t i = 0, j = 0; i < doomedObjects_.size() || j < doomedComponents_.size();) {
    if (i < doomedObjects_.size()) {
      CallEndHandlers(*doomedObjects_[i++]);
    } else {
      CallEndHandlers(*doomedComponents_[j++]);
    }
  }
  End(std::exchange(doomedObjects_, {}));
  for (Component* component : std::exchange(doomedComponents_, {})) End(*component);
}

void World::CallEndHandlers(Component& component) {
  component.isEnding_ = true;
  if (component.isActivated_) {
    component.isActivated_ = false;
    UpdateLists(component);
    Guard(&component, [&] { component.OnDeactivated(); });
  }
  component.StopAll();
  if (component.isCreated_ && !component.isGone_) {
    component.isGone_ = true;
    Guard(&component, [&] { component.OnDestroyed(); });
  }
  component.isGone_ = true;
}

void World::CallEndHandlers(SceneObject& object) {
  // Handlers may add objects and components below; those go too.
  for (int round = 0;; ++round) {
    std::vector<Component*> all;
    Collect(object, all);
    std::erase_if(all, [](const Component* component) { return component->isGone_; });
    if (all.empty()) return;
    if (round == kPatience) return SkipEndHandlers(object);
    for (Component* component : all) {
      // A handler may have moved it to a living parent.
      if (component->host_->isGoing_) CallEndHandlers(*component);
    }
  }
}

// Leaves out OnDestroyed. Whoever lists what is on must still hear that it is not.
void World::SkipEndHandlers(const SceneObject& object) {
  std::vector<Component*> all;
  Collect(object, all);
  std::erase_if(all, [](const Component* component) { return component->isGone_; });
  if (all.empty()) return;
  Log::Error("\"" + all.front()->host_->Path() + "\" comes anew whenever it is destroyed");
  const bool wasClosed = std::exchange(isClosed_, true);
  for (Component* component : all) {
    component->isGone_ = true;
    CallEndHandlers(*component);
  }
  isClosed_ = wasClosed;
}

void World::End(const std::vector<SceneObject*>& objects) {
  for (SceneObject* object : objects) {
    if (!std::exchange(object->isDoomed_, true)) object->RefreshFlags();
  }
  for (SceneObject* object : objects) CallEndHandlers(*object);
  for (SceneObject* object : objects) {
    CallEndHandlers(*object);       // of what came to it meanwhile
    if (object->isGone_) continue;  // a handler ended it
    Vanish(*object);
    goneObjects_.push_back(object->Leave());
  }
}

void World::End(Component& component) {
  if (component.isEnded_) return;
  component.isDoomed_ = true;
  CallEndHandlers(component);
  if (component.isEnded_) return;
  component.isEnded_ = true;
  component.Vanish();
  auto& siblings = component.host_->components_;
  const auto place =
      std::find_if(siblings.begin(), siblings.end(), [&](auto& c) { return c.get() == &component; });
  goneComponents_.push_back(std::move(*place));
  siblings.erase(place);
}

void World::Replace(std::unique_ptr<Component> old) {
  old->isGone_ = old->isEnded_ = true;
  old->Vanish();
  old->StopAll();
  goneComponents_.push_back(std::move(old));
}

void World::Vanish(SceneObject& object) {
  object.isGone_ = true;
  object.Object::Vanish();
  for (const auto& component : object.components_) {
    component->isEnded_ = true;
    component->Vanish();
  }
  for (const auto& child : object.children_) Vanish(*child);
}

}  // namespace engine
