// Tools for questions about the scene's hierarchy as a whole. They see it as it was when they were made.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "foundation/Containers.h"
#include "foundation/TransformExtensions.h"

namespace Orvane {

// The names below an object. Of children named alike, only the last is in it.
class TreeSnapshot {
 public:
  explicit TreeSnapshot(const Ref<Transform>& transform);

  const Ref<Transform>& Root() const { return root_; }
  const std::string& Name() const { return name_; }
  Ref<SceneObject> SceneObject() const { return root_->Host(); }

  bool Contains(const Ref<Transform>& transform) const;
  bool Contains(const std::string& nodeName) const;
  std::vector<std::shared_ptr<TreeSnapshot>> Children() const;
  // None when no child has that name.
  std::shared_ptr<TreeSnapshot> operator[](const std::string& childName) const {
    return children_[childName];
  }

  std::string ToString() const { return Print(""); }
  std::string Print(const std::string& tab) const;

 private:
  Ref<Transform> root_;
  std::string name_;
  DefaultingDictionary<std::string, std::shared_ptr<TreeSnapshot>> children_;
};

struct TreeUtils {
  // The way round the tree: each node, and again after each of its children.
  static std::vector<Ref<Transform>> GetEulerianPath(const Ref<Transform>& root);
  static void EulerTour(std::vector<Ref<Transform>>& path, const Ref<Transform>& node);
};

struct TreeVisitor {
  // Parents first. What the visitor gives back is not looked at.
  static void Visit(const Ref<Transform>& node, const std::function<bool(const Ref<Transform>&)>& visitor);
};

struct TreeOperations {
  // None for a missing transform.
  static Ref<Transform> Clone(const Ref<Transform>& transform, bool keepName);
};

// Finds the lowest object that two others have above them, themselves included.
class LCAFinder {
 public:
  explicit LCAFinder(const Ref<Transform>& root) { Tour(root, 0); }

  const std::vector<Ref<Transform>>& EulerianPath() const { return path_; }
  // None when one of them is not in the tree.
  Ref<Transform> FindLCA(const Ref<Transform>& a, const Ref<Transform>& b) const;
  Ref<Transform> FindLCA(const std::vector<Ref<Transform>>& nodes) const;

 private:
  void Tour(const Ref<Transform>& node, int depth);

  std::vector<Ref<Transform>> path_;
  std::vector<int> depths_;  // of the nodes along the path
};

struct TranslatedPosition {
  Vector3 Position{}, Translation{};

  Vector3 FinalPosition() const { return Position + Translation; }
};

}  // namespace Orvane
