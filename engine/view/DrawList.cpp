#include "engine/view/DrawList.h"

#include <algorithm>
#include <glm/matrix.hpp>

#include "engine/view/Renderer.h"

namespace engine {
namespace {

constexpr int kFirstBlendedQueue = 2501;

}  // namespace

const Material& PlainMaterial() {
  static const Material material("Transparent");
  return material;
}

void DrawList::Add(Item item, const Renderer& renderer, const Material& material, Vector3 place) {
  item.material = &material;
  item.sortOrder = renderer.SortOrder();
  if (isSorted_) item.queue = material.DrawnQueue();
  if (item.queue >= kFirstBlendedQueue) item.distance = -(space_.view * Vector4(place, 1)).z;
  items_.push_back(item);
}

void DrawList::AddMesh(const Renderer& renderer, const Mesh& mesh, const Matrix& toWorld, Vector3 place,
                       unsigned vertices, bool isLighter) {
  const MeshData& data = mesh.Data();
  const auto& subMeshes = isLighter ? data.lighter.subMeshes : data.subMeshes;
  if (subMeshes.empty()) return;
  const DeviceMesh& device = mesh.OnDevice();
  // A negative scale turns the triangles round.
  const bool isMirrored = glm::determinant(glm::mat3(toWorld)) < 0;
  for (std::size_t i = 0; i < renderer.Materials().size(); ++i) {
    const Material* material = renderer.Materials()[i].get();
    // Materials past the last part draw that part again.
    const MeshData::SubMesh& part = subMeshes[std::min(i, subMeshes.size() - 1)];
    if (!material || part.count == 0) continue;
    Item item{};
    item.toWorld = toWorld;
    item.isMirrored = isMirrored;
    item.vertices = vertices ? vertices : device.vertices;
    item.first = part.first + (isLighter ? static_cast<std::uint32_t>(data.triangles.size()) : 0);
    item.count = part.count;
    item.hasShortIndices = device.hasShortIndices;
    Add(item, renderer, *material, place);
  }
}

void DrawList::AddFlat(const Renderer& renderer, std::span<const FlatVertex> vertices,
                       std::span<const std::uint16_t> indices, Vector3 place, Texture* texture) {
  if (indices.empty()) return;
  Item item{};
  item.texture = texture;
  item.toWorld = Matrix(1);
  item.first = static_cast<std::uint32_t>(indices_.size());
  item.count = static_cast<std::uint32_t>(indices.size());
  item.firstCorner = static_cast<std::uint32_t>(corners_.size());
  item.corners = static_cast<std::uint32_t>(vertices.size());
  corners_.insert(corners_.end(), vertices.begin(), vertices.end());
  indices_.insert(indices_.end(), indices.begin(), indices.end());
  if (renderer.Materials().empty()) Add(item, renderer, PlainMaterial(), place);
  for (const auto& material : renderer.Materials()) {
    if (material) Add(item, renderer, *material, place);
  }
}

bool DrawList::HasSolids() const {
  return std::any_of(items_.begin(), items_.end(),
                     [](const Item& item) { return StateOf(*item.material).writesDepth; });
}

void DrawList::Draw(const DrawSpace& space, bool testsDepth) {
  // What is equal stays in the order of adding.
  std::stable_sort(items_.begin(), items_.end(), [](const Item& a, const Item& b) {
    if (a.sortOrder != b.sortOrder) return a.sortOrder < b.sortOrder;
    if (a.queue != b.queue) return a.queue < b.queue;
    return a.distance > b.distance;
  });
  for (const Item& item : items_) {
    if (!UseMaterial(*item.material, space, item.toWorld, item.texture)) continue;
    Graphics::SetDepth(testsDepth, testsDepth && StateOf(*item.material).writesDepth);
    if (item.vertices) {
      Graphics::SetVisible(item.isMirrored ? Graphics::Side::Back : Graphics::Side::Front);
      Graphics::UseVertices(item.vertices);
      Graphics::DrawIndexed(item.first, item.count, item.hasShortIndices);
    } else {
      Graphics::SetVisible(Graphics::Side::Both);
      Graphics::DrawFlat({&corners_[item.firstCorner], item.corners}, {&indices_[item.first], item.count});
    }
  }
}

}  // namespace engine
