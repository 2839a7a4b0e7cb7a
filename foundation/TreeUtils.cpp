/*
 * Records the hierarchy below a transform so that it can be asked about later. TreeSnapshot nests
 * itself by child name, while LCAFinder stores one tour of the nodes with their depths. Both are
 * filled in their constructors by recursion over GetChildren and never refreshed, so a changed
 * hierarchy needs a new one. The visitor and Clone work on the live objects instead.
 */
#include "foundation/TreeUtils.h"

#include <algorithm>

#include "foundation/SequenceExtensions.h"

namespace Orvane {

TreeSnapshot::TreeSnapshot(const Ref<Transform>& transform)
    : root_(transform), name_(transform->Host().Name()) {
  for (const auto& child : GetChildren(transform))
    children_.Set(child->Host().Name(), std::make_shared<TreeSnapshot>(child));
}

// A child replaced by a later one of the same name is missing here together with everything below
// it.
bool TreeSnapshot::Contains(const Ref<Transform>& transform) const {
  return root_ == transform || std::any_of(children_.begin(), children_.end(), [&](const auto& child) {
           return child.second->Contains(transform);
         });
}

bool TreeSnapshot::Contains(const std::string& nodeName) const {
  return name_ == nodeName || std::any_of(children_.begin(), children_.end(), [&](const auto& child) {
           return child.second->Contains(nodeName);
         });
}

std::vector<std::shared_ptr<TreeSnapshot>> TreeSnapshot::Children() const {
  return Select(children_, [](const auto& child) { return child.second; });
}

std::string TreeSnapshot::Print(const std::string& tab) const {
  std::string text = tab + " " + name_ + "\n";
  for (const auto& [name, child] : children_) text += child->Print(tab + "\t");
  return text;
}

std::vector<Ref<Transform>> TreeUtils::GetEulerianPath(const Ref<Transform>& root) {
  std::vector<Ref<Transform>> path;
  EulerTour(path, root);
  return path;
}

// A with children B and C gives A B A C A; n nodes make 2n - 1 entries.
void TreeUtils::EulerTour(std::vector<Ref<Transform>>& path, const Ref<Transform>& node) {
  path.push_back(node);
  for (const auto& child : GetChildren(node)) {
    EulerTour(path, child);
    path.push_back(node);
  }
}

void TreeVisitor::Visit(const Ref<Transform>& node,
                        const std::function<bool(const Ref<Transform>&)>& visitor) {
  visitor(node);
  // The children are read after the visitor has seen their parent, so those it adds there are
  // visited too.
  for (const auto& child : GetChildren(node)) Visit(child, visitor);
}

Ref<Transform> TreeOperations::Clone(const Ref<Transform>& transform, bool keepName) {
  if (!transform) return nullptr;
  const auto copy = Instantiate(transform->Host());
  if (keepName) copy->SetName(transform->Host().Name());
  return copy->Transform();
}

// Each step appends to both lists, so an index into one fits the other. FindLCA relies on this.
void LCAFinder::Tour(const Ref<Transform>& node, int depth) {
  const auto step = [&] {
    path_.push_back(node);
    depths_.push_back(depth);
  };
  step();
  for (const auto& child : GetChildren(node)) {
    Tour(child, depth + 1);
    step();
  }
}

Ref<Transform> LCAFinder::FindLCA(const Ref<Transform>& a, const Ref<Transform>& b) const {
  const auto first = std::find(path_.begin(), path_.end(), a),
             second = std::find(path_.begin(), path_.end(), b);
  if (!a || !b || first == path_.end() || second == path_.end()) return nullptr;
  // The way from one to the other goes up to their common ancestor and no further.
  const auto [from, to] = std::minmax({first - path_.begin(), second - path_.begin()});
  // For the tour A B A C A the depths are 0 1 0 1 0. B is first at 1 and C at 3; the least depth
  // from 1 to 3 is at 2, which is A. The + 1 takes in the far end, and makes the range one entry
  // long when both nodes are the same.
  const auto top = std::min_element(depths_.begin() + from, depths_.begin() + to + 1);
  return path_[static_cast<std::size_t>(top - depths_.begin())];
}

Ref<Transform> LCAFinder::FindLCA(const std::vector<Ref<Transform>>& nodes) const {
  if (nodes.empty()) return nullptr;
  Ref<Transform> common = nodes.front();
  // Folds the list pair by pair. Once a pair has no common ancestor the loop stops, and the result
  // is none.
  for (std::size_t i = 1; i < nodes.size() && common; ++i) common = FindLCA(common, nodes[i]);
  return common;
}

}  // namespace Orvane
