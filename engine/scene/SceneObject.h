// SceneObject: a named thing in the scene that carries components and has children. A scene owns its root
// objects, an object its components and children.
//
// Destruction is deferred to one place in the frame, so a function may go on after it destroyed its own
// object.
#pragma once

#include <any>
#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

namespace engine {

struct Scene;
class Template;

// Which pose an object keeps when it gets another parent.
enum class Keep { World, Local, Nothing };
// Active asks only for the flags of objects below the searched one: hidden characters are dressed too.
enum class Scope { Active, All };

class SceneObject final : public Object {
 public:
  // Empty, active, with the identity pose.
  static Ref<SceneObject> Create(std::string name, const Ref<SceneObject>& parent = nullptr);
  ~SceneObject() override;

  const std::string& Name() const { return name_; }
  void SetName(std::string name);
  // Never 0, never used again.
  int Id() const { return id_; }
  const std::string& Tag() const { return tag_; }
  void SetTag(std::string tag) { tag_ = std::move(tag); }
  // 0 to 31. Only in files does a child that names none take its parent's.
  int Layer() const { return layer_; }
  void SetLayer(int layer);

  engine::Transform& Transform() const { return static_cast<engine::Transform&>(*components_[0]); }

  bool Active() const { return isActive_; }
  bool ActiveInHierarchy() const { return isActiveInHierarchy_; }
  // To be destroyed at the end of this frame, by itself or with an object above it.
  bool Going() const { return isGoing_; }
  // The handlers run inside the call.
  void SetActive(bool active);

  Ref<SceneObject> Parent() const { return parent_; }
  // Becomes the last child; none is the scene's root.
  void SetParent(const Ref<SceneObject>& parent, Keep keep = Keep::World);
  int ChildCount() const { return static_cast<int>(children_.size()); }
  Ref<SceneObject> Child(int index) const;
  int SiblingIndex() const;
  // An index past the end means last.
  void SetSiblingIndex(int index);
  // This object or one above it.
  bool IsBelow(const SceneObject& other) const;

  // OnCreated has run when it returns, under an inactive parent too.
  template <class T>
  Ref<T> Add() {
    return static_cast<T*>(AddComponent(TypeOf<T>()));
  }
  Ref<Component> Add(const Type& type) { return AddComponent(type); }

  // On this object. T may be an interface, here and below.
  template <class T>
  Ref<T> Get() const;
  template <class T>
  std::vector<Ref<T>> GetAll() const;
  // This object, then everything below, depth first in child order.
  template <class T>
  Ref<T> Find(Scope scope = Scope::Active) const;
  template <class T>
  std::vector<Ref<T>> FindAll(Scope scope = Scope::Active) const;
  // This object, then its parents, active or not.
  template <class T>
  Ref<T> FindAbove() const;

  // A direct child; the first of that name below or itself. Inactive ones too.
  Ref<SceneObject> Child(std::string_view name) const;
  Ref<SceneObject> FindNamed(std::string_view name) const;

  // Asks every component for the operation; false when none lists it.
  bool Call(std::string_view operation, const std::any& value = {});

  // "A/B/C", from the root.
  std::string Path() const;
  std::string Describe() const override { return Path(); }

  // For walks, which must not cost a Ref for each step. Valid for one call.
  const std::vector<std::unique_ptr<SceneObject>>& Children() const { return children_; }
  const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }
  SceneObject* ParentObject() const { return parent_; }
  // Where the copy is while this object's tree is being copied, otherwise the thing itself.
  SceneObject* CopyOrSelf();
  Component* CopyOrSelf(Component& component);
  // Rises with every change of names and parents anywhere, so that whoever looked objects up knows when to
  // look again.
  static int Changes() { return changes_; }

 private:
  friend class Component;
  friend class Scenes;
  friend class TemplateReader;
  friend class World;
  friend class TemplateBuilder;
  friend Ref<SceneObject> Instantiate(const SceneObject&);
  friend Ref<SceneObject> Instantiate(const SceneObject&, Vector3, const Quaternion&);

  explicit SceneObject(std::string name);
  static std::unique_ptr<SceneObject> Bare(std::string name);

  Component* AddComponent(const Type& type);
  Component* Insert(const Type& type);
  std::unique_ptr<SceneObject> Leave();
  static Ref<SceneObject> Enter(std::unique_ptr<SceneObject> made, const Vector3* position,
                                const Quaternion* rotation);

  std::unique_ptr<SceneObject> CopyObjects() const;
  void CopyMembers() const;
  void EndCopy() const;
  void RefreshFlags();
  // Collects the components whose routines end with this change.
  void RefreshFlags(std::vector<Component*>& ending);
  void RefreshHandlers();
  template <class T, class Found>
  static bool Search(const SceneObject& object, Scope scope, const Found& found);

  static int changes_;

  std::string name_, tag_;
  int id_;
  int layer_ = 0;
  bool hasOwnLayer_ = false;  // a file gave it one
  bool isActive_ = true;
  bool isActiveInHierarchy_ = false;  // false outside any scene
  bool isDoomed_ = false;             // destroyed at the end of this frame, with all below it
  bool isGoing_ = false;              // this object or one above it is doomed
  bool isGone_ = false;               // its OnDestroyed handlers ran
  bool isKept_ = false;               // survives scene loads as a root
  SceneObject* parent_ = nullptr;
  Scene* scene_ = nullptr;                              // of a root object
  std::vector<std::unique_ptr<Component>> components_;  // the transform first
  std::vector<std::unique_ptr<SceneObject>> children_;
  mutable SceneObject* copy_ = nullptr;  // while this object is being copied
};

// A deep copy at the scene's root, named source + "(Clone)"; its handlers run inside the call.
Ref<SceneObject> Instantiate(const SceneObject& source);
Ref<SceneObject> Instantiate(const SceneObject& source, Vector3 position, const Quaternion& rotation);
Ref<SceneObject> Instantiate(const std::shared_ptr<Template>& source);
Ref<SceneObject> Instantiate(const std::shared_ptr<Template>& source, Vector3 position,
                             const Quaternion& rotation);

// From this call on the target gets no frame handlers or pointer events, and its routines and tweens end
// without completion. Otherwise it lives until the end of the frame.
void Destroy(const Ref<SceneObject>& target);
void Destroy(const Ref<Component>& target);
void Destroy(const Ref<SceneObject>& target, float gameSeconds);
void Destroy(const Ref<Component>& target, float gameSeconds);
// Runs the handlers inside the call; then searches, child lists and Refs no longer see the target.
void DestroyNow(const Ref<SceneObject>& target);
void DestroyNow(const Ref<Component>& target);

// Where a T lies in the components of each class. Searches ask at every step, and a cast takes ten times as
// long.
class CastTable {
 public:
  // None when the component is no such thing.
  void* Find(Component& component, void* (*cast)(Component&));

 private:
  struct Place {
    const Type* type = nullptr;
    std::ptrdiff_t offset = 0;
  };
  Place& PlaceOf(const Type& type);
  void Grow();

  std::vector<Place> places_ = std::vector<Place>(16);  // by the type's address
  std::size_t count_ = 0;
};

template <class T>
T* As(Component& component) {
  if constexpr (std::same_as<T, Component>) {
    return &component;
  } else {
    static CastTable& table = *new CastTable;  // components may end with the program
    return static_cast<T*>(
        table.Find(component, [](Component& other) -> void* { return dynamic_cast<T*>(&other); }));
  }
}

template <class T>
Ref<T> SceneObject::Get() const {
  for (const auto& component : components_) {
    if (T* found = As<T>(*component)) return found;
  }
  return nullptr;
}

template <class T>
std::vector<Ref<T>> SceneObject::GetAll() const {
  std::vector<Ref<T>> all;
  for (const auto& component : components_) {
    if (T* found = As<T>(*component)) all.emplace_back(found);
  }
  return all;
}

// Calls found(T&) for each until it returns true.
template <class T, class Found>
bool SceneObject::Search(const SceneObject& object, Scope scope, const Found& found) {
  for (const auto& component : object.components_) {
    if (T* match = As<T>(*component)) {
      if (found(*match)) return true;
    }
  }
  for (const auto& child : object.children_) {
    if (scope == Scope::Active && !child->isActive_) continue;
    if (Search<T>(*child, scope, found)) return true;
  }
  return false;
}

template <class T>
Ref<T> SceneObject::Find(Scope scope) const {
  Ref<T> first;
  Search<T>(*this, scope, [&](T& match) {
    first = &match;
    return true;
  });
  return first;
}

template <class T>
std::vector<Ref<T>> SceneObject::FindAll(Scope scope) const {
  std::vector<Ref<T>> all;
  Search<T>(*this, scope, [&](T& match) {
    all.emplace_back(&match);
    return false;
  });
  return all;
}

template <class T>
Ref<T> SceneObject::FindAbove() const {
  for (const SceneObject* object = this; object; object = object->parent_) {
    if (Ref<T> found = object->Get<T>()) return found;
  }
  return nullptr;
}

}  // namespace engine
