// Finding, listing and changing objects along the scene's hierarchy.
//
// Whatever takes a Ref takes a reference or pointer too: FindNode(Host().Transform(), "Head", true).
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "foundation/Foundation.h"

namespace Orvane {

// ---- Transforms

// The topmost one above, or the node itself.
Ref<Transform> GetRoot(const Ref<Transform>& node);
std::vector<Ref<Transform>> GetChildren(const Ref<Transform>& node);
// The first node of that name, itself first, then depth first in the order of children. Without "recursive"
// only the node itself is looked at.
Ref<Transform> FindNode(const Ref<Transform>& node, std::string_view name, bool recursive);
// One line for each object from the root down to the node, each a tab further in.
std::string GetPath(const Ref<Transform>& node);
// The node and all below it, parents first and the last child before the others.
std::vector<Ref<Transform>> SelectSubtree(const Ref<Transform>& node);
inline std::vector<Ref<Transform>> DFS(const Ref<Transform>& node) {
  return SelectSubtree(node);
}
// The components on these, in this order.
template <class T>
std::vector<Ref<T>> GetComponentnsInSubtree(const Ref<Transform>& node) {
  std::vector<Ref<T>> found;
  for (const auto& below : SelectSubtree(node)) {
    for (auto& component : below->Host().template GetAll<T>()) found.push_back(std::move(component));
  }
  return found;
}
template <class T>
std::vector<Ref<T>> GetComponentsInSubtree(const Ref<Component>& component) {
  return GetComponentnsInSubtree<T>(component->Host().Transform());
}
// Gives the node.
Ref<Transform> RemoveAllChildren(const Ref<Transform>& node);
// Copies the local pose from the other node, and so on for their children as long as both have equally many.
void AlignLocalTo(const Ref<Transform>& node, const Ref<Transform>& other);
// One line a node, each level a tab further in.
std::string PrintSkeleton(const Ref<Transform>& root);
std::string PrintSkeleton(const std::string& tab, const Ref<Transform>& root);

// ---- Scene objects

template <class T>
Ref<T> AddMissingComponent(const Ref<SceneObject>& object) {
  const Ref<T> present = object->Get<T>();
  return present ? present : object->Add<T>();
}
// T may be an interface.
template <class T>
Ref<T> GetComponentOrInterface(const Ref<SceneObject>& object) {
  return object->Get<T>();
}
// The first T of each direct child that has one.
template <class T>
std::vector<Ref<T>> GetComponentsInImmediateChildren(const Ref<SceneObject>& object) {
  std::vector<Ref<T>> found;
  for (int i = 0; i < object->ChildCount(); ++i) {
    if (Ref<T> component = object->Child(i)->Get<T>()) found.push_back(std::move(component));
  }
  return found;
}
template <class T>
Ref<T> GetComponentInImmediateChildren(const Ref<SceneObject>& object) {
  const auto found = GetComponentsInImmediateChildren<T>(object);
  return found.empty() ? nullptr : found.front();
}
// With all below it.
void MoveToLayer(const Ref<SceneObject>& object, int layer);

// These give what they got.
inline Ref<SceneObject> KeepAcrossSceneLoads(const Ref<SceneObject>& object) {
  Scenes::KeepAlive(object);
  return object;
}
template <std::derived_from<Component> T>
Ref<T> KeepAcrossSceneLoads(const Ref<T>& component) {
  Scenes::KeepAlive(component->Host());
  return component;
}

// Lets animations and controls end their own object.
class DestroySelf : public Component {
 public:
  void KillPopup() { Destroy(Host()); }
  void Members(MemberList& list) override;
};

}  // namespace Orvane
