/*
 * Walks the hierarchy through transforms and their scene objects to find, list, print, align or
 * destroy nodes. GetChildren and SelectSubtree return lists of their own, and most of the other
 * functions loop over these instead of the live children. No function here tests its node for
 * null, so callers must pass an existing one.
 */
#include "foundation/TransformExtensions.h"

#include "engine/core/Members.h"

namespace Orvane {

Ref<Transform> GetRoot(const Ref<Transform>& node) {
  Transform* root = node.Get();
  while (Transform* parent = root->Parent()) root = parent;
  return root;
}

std::vector<Ref<Transform>> GetChildren(const Ref<Transform>& node) {
  std::vector<Ref<Transform>> children;
  for (const auto& child : node->Host().Children()) children.emplace_back(child->Transform());
  return children;
}

Ref<Transform> FindNode(const Ref<Transform>& node, std::string_view name, bool recursive) {
  if (recursive) {
    const Ref<SceneObject> found = node->Host().FindNamed(name);
    return found ? &found->Transform() : nullptr;
  }
  return node->Host().Name() == name ? node : nullptr;
}

std::string GetPath(const Ref<Transform>& node) {
  std::vector<const SceneObject*> objects;
  // Collected from the node upwards, then read backwards. For Body > Arm > Hand the list is Hand,
  // Arm, Body: depth 0 takes index 3 - 1 - 0 = 2, Body, and depth 2 takes Hand after two tabs.
  for (const SceneObject* object = &node->Host(); object; object = object->ParentObject())
    objects.push_back(object);
  std::string path;
  for (std::size_t depth = 0; depth < objects.size(); ++depth) {
    path.append(depth, '\t').append(objects[objects.size() - 1 - depth]->Name()).append("\n");
  }
  return path;
}

std::vector<Ref<Transform>> SelectSubtree(const Ref<Transform>& node) {
  std::vector<Ref<Transform>> nodes;
  std::vector<const SceneObject*> stack{&node->Host()};
  // Children are pushed in order and popped from the back: A with children B and C gives A, C, all
  // below C, then B.
  while (!stack.empty()) {
    const SceneObject* object = stack.back();
    stack.pop_back();
    nodes.emplace_back(object->Transform());
    for (const auto& child : object->Children()) stack.push_back(child.get());
  }
  return nodes;
}

Ref<Transform> RemoveAllChildren(const Ref<Transform>& node) {
  // Loops over a copy of the child list, so it does not matter when Destroy takes a child out of
  // the real one.
  for (const auto& child : GetChildren(node)) Destroy(child->Host());
  return node;
}

void AlignLocalTo(const Ref<Transform>& node, const Ref<Transform>& other) {
  node->SetLocalPosition(other->LocalPosition());
  node->SetLocalRotation(other->LocalRotation());
  node->SetLocalScale(other->LocalScale());
  const auto own = GetChildren(node), others = GetChildren(other);
  // Children are paired by position, not by name. Where the counts differ, this node has already
  // taken the pose and only what lies below it stays as it was.
  if (own.size() != others.size()) return;
  for (std::size_t i = 0; i < own.size(); ++i) AlignLocalTo(own[i], others[i]);
}

std::string PrintSkeleton(const std::string& tab, const Ref<Transform>& root) {
  std::string text = tab + " " + root->Host().Name() + "\n";
  for (const auto& child : GetChildren(root)) text += PrintSkeleton(tab + "\t", child);
  return text;
}

std::string PrintSkeleton(const Ref<Transform>& root) {
  return PrintSkeleton("", root);
}

void MoveToLayer(const Ref<SceneObject>& object, int layer) {
  for (const auto& node : SelectSubtree(object->Transform())) node->Host().SetLayer(layer);
}

void DestroySelf::Members(MemberList& list) {
  Component::Members(list);
  list.Operation("KillPopup", &DestroySelf::KillPopup);
}

}  // namespace Orvane
