#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <cstdint>
#include <utility>

#include "engine/core/Log.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace engine {

// ---- CastTable

namespace {

constexpr std::ptrdiff_t kNoSuchPart = PTRDIFF_MIN;

}  // namespace

CastTable::Place& CastTable::PlaceOf(const Type& type) {
  const std::size_t last = places_.size() - 1;  // a power of two less one
  std::size_t at = (reinterpret_cast<std::uintptr_t>(&type) >> 4) * 0x9E3779B97F4A7C15u >> 32 & last;
  while (places_[at].type && places_[at].type != &type) at = (at + 1) & last;
  return places_[at];
}

void CastTable::Grow() {
  for (const Place& place : std::exchange(places_, std::vector<Place>(2 * places_.size()))) {
    if (place.type) PlaceOf(*place.type) = place;
  }
}

void* CastTable::Find(Component& component, void* (*cast)(Component&)) {
  char* const start = reinterpret_cast<char*>(&component);
  const Place& known = PlaceOf(component.ClassType());
  if (known.type) return known.offset == kNoSuchPart ? nullptr : start + known.offset;
  void* const found = cast(component);
  if (2 * ++count_ > places_.size()) Grow();
  PlaceOf(component.ClassType()) = {&component.ClassType(),
                                    found ? static_cast<char*>(found) - start : kNoSuchPart};
  return found;
}

// ---- SceneObject

int SceneObject::changes_ = 0;

SceneObject::SceneObject(std::string name) : name_(std::move(name)) {
  static int lastId = 0;
  id_ = ++lastId;
}

SceneObject::~SceneObject() = default;

std::unique_ptr<SceneObject> SceneObject::Bare(std::string name) {
  std::unique_ptr<SceneObject> object(new SceneObject(std::move(name)));
  object->Insert(TypeOf<engine::Transform>());
  return object;
}

Ref<SceneObject> SceneObject::Create(std::string name, const Ref<SceneObject>& parent) {
  Ref<SceneObject> object = Enter(Bare(std::move(name)), nullptr, nullptr);
  if (parent) object->SetParent(parent, Keep::Local);
  return object;
}

void SceneObject::SetName(std::string name) {
  name_ = std::move(name);
  ++changes_;
}

void SceneObject::SetLayer(int layer) {
  layer_ = std::clamp(layer, 0, 31);
}

void SceneObject::SetActive(bool active) {
  if (active == isActive_) return;
  isActive_ = active;
  RefreshFlags();
  RefreshHandlers();
}

// Brings the flags that hang on the parents up to date, here and below.
void SceneObject::RefreshFlags() {
  std::vector<Component*> ending;
  RefreshFlags(ending);
  // Ending a routine runs the destructors of what it holds, and these may change anything.
  for (Component* component : ending) component->StopAll();
}

void SceneObject::RefreshFlags(std::vector<Component*>& ending) {
  const bool active = isActive_ && (parent_ ? parent_->isActiveInHierarchy_ : scene_ != nullptr);
  const bool going = isDoomed_ || (parent_ && parent_->isGoing_);
  if (active == isActiveInHierarchy_ && going == isGoing_) return;
  const bool hasChangedGoing = going != isGoing_;
  isActiveInHierarchy_ = active;
  isGoing_ = going;
  for (const auto& component : components_) {
    if (component->routines_ && (!active || going)) ending.push_back(component.get());
    if (hasChangedGoing) World::Get().UpdateLists(*component);
  }
  for (const auto& child : children_) child->RefreshFlags(ending);
}

// Calls the handlers that are due after a change of flags. They may change anything, so every component is
// looked at again when its turn comes.
void SceneObject::RefreshHandlers() {
  std::vector<Component*> all;
  Collect(*this, all);
  for (Component* component : all) {
    if (component->host_->isActiveInHierarchy_) component->Create();
    if (component->isCreated_) component->Refresh();
  }
}

std::unique_ptr<SceneObject> SceneObject::Leave() {
  auto& siblings = parent_ ? parent_->children_ : scene_->roots;
  const auto place =
      std::find_if(siblings.begin(), siblings.end(), [this](auto& child) { return child.get() == this; });
  auto self = std::move(*place);
  siblings.erase(place);
  parent_ = nullptr;
  scene_ = nullptr;
  ++changes_;
  return self;
}

void SceneObject::SetParent(const Ref<SceneObject>& parent, Keep keep) {
  SceneObject* above = parent.Get();
  // What has ended cannot come back, and a template's root belongs to its template.
  if (isGone_ || components_[0]->isGone_ || (!parent_ && !scene_)) return;
  if (above && above->IsBelow(*this)) {
    Log::Error("\"" + Path() + "\" cannot become a child of \"" + above->Path() + "\", which lies below it");
    return;
  }
  engine::Transform& transform = Transform();
  const Vector3 position = transform.Position(), scale = transform.Scale();
  const Quaternion rotation = transform.Rotation();

  Scene& scene = World::Get().SceneOf(*this);
  auto self = Leave();
  if (above) {
    parent_ = above;
    above->children_.push_back(std::move(self));
  } else {
    World::Get().AddRoot(std::move(self), scene);
  }
  transform.Changed();
  if (keep == Keep::World) {
    const Vector3 aboveScale = above ? above->Transform().Scale() : Vector3(1);
    transform.SetLocalScale({aboveScale.x == 0 ? 1 : scale.x / aboveScale.x,
                             aboveScale.y == 0 ? 1 : scale.y / aboveScale.y,
                             aboveScale.z == 0 ? 1 : scale.z / aboveScale.z});
    transform.KeepRotation(rotation);
    transform.SetPosition(position);
  } else if (keep == Keep::Nothing) {
    transform.SetLocalPosition(Vector3(0));
    transform.SetLocalAngles(Vector3(0));
    transform.SetLocalScale(Vector3(1));
  }
  RefreshFlags();
  // Also where the flags stay as they are: this may happen in the middle of a change further up, which then
  // misses what has left.
  RefreshHandlers();
}

Ref<SceneObject> SceneObject::Child(int index) const {
  if (index < 0 || index >= ChildCount()) return nullptr;
  return children_[static_cast<std::size_t>(index)].get();
}

int SceneObject::SiblingIndex() const {
  if (!parent_ && !scene_) return 0;
  const auto& siblings = parent_ ? parent_->children_ : scene_->roots;
  const auto place =
      std::find_if(siblings.begin(), siblings.end(), [this](auto& child) { return child.get() == this; });
  return static_cast<int>(place - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
  if (!parent_ && !scene_) return;
  auto& siblings = parent_ ? parent_->children_ : scene_->roots;
  const auto from = siblings.begin() + SiblingIndex();
  const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (from < to) {
    std::rotate(from, from + 1, to + 1);
  } else {
    std::rotate(to, from, from + 1);
  }
  ++changes_;
}

bool SceneObject::IsBelow(const SceneObject& other) const {
  for (const SceneObject* object = this; object; object = object->parent_) {
    if (object == &other) return true;
  }
  return false;
}

Component* SceneObject::Insert(const Type& type) {
  for (const Type* required : type.Required()) {
    const bool has = std::any_of(components_.begin(), components_.end(),
                                 [&](const auto& component) { return component->type_->Is(*required); });
    if (!has) Insert(*required);
  }
  std::unique_ptr<Object> made = type.Construct();
  auto* component = dynamic_cast<Component*>(made.get());
  if (!component) throw std::logic_error(type.FullName() + " is no component");
  made.release();
  std::unique_ptr<Component> owned(component);
  component->host_ = this;
  component->type_ = &type;
  World::Get().Register(*component);
  if (auto* transform = dynamic_cast<engine::Transform*>(component)) {
    if (components_.empty()) {
      components_.push_back(std::move(owned));
    } else {
      // An object has one transform: a rectangle takes the place of the plain one.
      transform->TakePose(Transform());
      transform->isGone_ = components_[0]->isGone_;  // what has ended cannot come back
      std::swap(components_[0], owned);
      transform->isWorldStale_ = false;  // so that the change reaches the children
      transform->Changed();
      World::Get().Replace(std::move(owned));
    }
  } else {
    components_.push_back(std::move(owned));
  }
  component->Made();
  return component;
}

Component* SceneObject::AddComponent(const Type& type) {
  // It has a transform already. Another one of the same kind would only end all references to it.
  if (components_[0]->type_->Is(type)) return components_[0].get();
  const std::size_t count = components_.size();
  const Component* transform = components_[0].get();
  Component* added = Insert(type);
  // Components that the new one needs came before it.
  std::vector<Component*> fresh;
  if (components_[0].get() != transform) fresh.push_back(components_[0].get());
  for (std::size_t i = count; i < components_.size(); ++i) fresh.push_back(components_[i].get());
  for (Component* component : fresh) {
    component->Create();
    component->Refresh();
  }
  return added;
}

Ref<SceneObject> SceneObject::Child(std::string_view name) const {
  for (const auto& child : children_) {
    if (child->name_ == name) return child.get();
  }
  return nullptr;
}

Ref<SceneObject> SceneObject::FindNamed(std::string_view name) const {
  if (name_ == name) return const_cast<SceneObject*>(this);
  for (const auto& child : children_) {
    if (Ref<SceneObject> found = child->FindNamed(name)) return found;
  }
  return nullptr;
}

bool SceneObject::Call(std::string_view operation, const std::any& value) {
  std::vector<Ref<Component>> all = GetAll<Component>();
  bool isKnown = false;
  for (const Ref<Component>& component : all) {
    if (component) isKnown |= component->Call(operation, value);
  }
  return isKnown;
}

std::string SceneObject::Path() const {
  return parent_ ? parent_->Path() + "/" + name_ : name_;
}

namespace {

bool MayGo(const Ref<SceneObject>& target) {
  if (!target) return false;
  if (World::Owns(*target)) return true;
  Log::Error("\"" + target->Path() + "\" belongs to a template and cannot be destroyed");
  return false;
}

bool MayGo(const Ref<Component>& target) {
  if (!target) return false;
  if (!dynamic_cast<Transform*>(target.Get())) return MayGo(Ref(target->Host()));
  Log::Error(target->Describe() + " cannot be destroyed without its object");
  return false;
}

}  // namespace

void Destroy(const Ref<SceneObject>& target) {
  if (MayGo(target)) World::Get().Doom(*target);
}

void Destroy(const Ref<Component>& target) {
  if (MayGo(target)) World::Get().Doom(*target);
}

void Destroy(const Ref<SceneObject>& target, float gameSeconds) {
  if (gameSeconds <= 0) return Destroy(target);
  if (MayGo(target)) World::Get().DoomLater(target->Hold(), Time::Clock() + gameSeconds);
}

void Destroy(const Ref<Component>& target, float gameSeconds) {
  if (gameSeconds <= 0) return Destroy(target);
  if (MayGo(target)) World::Get().DoomLater(target->Hold(), Time::Clock() + gameSeconds);
}

void DestroyNow(const Ref<SceneObject>& target) {
  if (MayGo(target)) World::Get().End(*target);
}

void DestroyNow(const Ref<Component>& target) {
  if (MayGo(target)) World::Get().End(*target);
}

}  // namespace engine
