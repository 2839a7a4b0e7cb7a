#include "engine/view/DrawList.h"

#include <algorithm>
#include <glm/matrix.hpp>

#include "engine/view/Renderer.h"

namespace engine {
namespace {

constexpr int kFirstSolidQueue = 2000, kFirstBlendedQueue = 2501;

}  // namespace

const Material& PlainMaterial() {
  static const Material material("Transparent");
  return material;
}

const Material& SolidMaterial() {
  static const Material material = [] {
    Material solid("Transparent");
    solid.SetNumber("_SrcBlend", static_cast<float>(Blend::One));
    solid.SetNumber("_DstBlend", static_cast<float>(Blend::Zero));
    return solid;
  }();
  return material;
}

void DrawList::Add(Item item, const Renderer& renderer, const Material& material, Vector3 place) {
  item.renderer = &renderer;
  item.material = &material;
  item.sortOrder = renderer.SortOrder();
  if (isSorted_) item.queue = material.DrawnQueue();
  if (item.queue >= kFirstBlendedQueue) item.distance = -(space_.view * Vector4(place, 1)).z;
  items_.push_back(item);
}

// The picture of somebody who stands near.
const Texture* DrawList::EnlargedOn(const Mesh& mesh, const Material& material, const Matrix& toWorld,
                                    Vector3 place) const {
  const Texture* picture = TextureOf(material, material.Program().properties.front(), nullptr);
  if (!picture) return nullptr;
  const float distance = (space_.projection * space_.view * Vector4(place, 1)).w,
              unit = glm::length(Vector3(toWorld[1])) * space_.projection[1][1] / 2 * space_.area.height;
  const auto pixels = static_cast<float>(std::max(picture->Width(), picture->Height()));
  return pixels * mesh.PicturesPerUnit() * distance < unit ? picture : nullptr;
}

void DrawList::AddMesh(const Renderer& renderer, const Mesh& mesh, const Matrix& toWorld, Vector3 place,
                       unsigned vertices, std::size_t lighter) {
  const MeshData& data = mesh.Data();
  const auto& subMeshes = lighter > 0 ? data.lighter[lighter - 1].subMeshes : data.subMeshes;
  if (subMeshes.empty()) return;
  std::size_t start = 0;  // all shapes lie in one list
  for (std::size_t i = 0; i < lighter; ++i)
    start += i > 0 ? data.lighter[i - 1].triangles.size() : data.triangles.size();
  const DeviceMesh& device = mesh.OnDevice();
  // A negative scale turns the triangles round.
  const bool isMirrored = glm::determinant(glm::mat3(toWorld)) < 0;
  const std::size_t before = items_.size();
  for (std::size_t i = 0; i < renderer.Materials().size(); ++i) {
    const Material* material = renderer.Materials()[i].get();
    // Materials past the last part draw that part again.
    const MeshData::SubMesh& part = subMeshes[std::min(i, subMeshes.size() - 1)];
    if (!material || part.count == 0) continue;
    const std::uint32_t first = part.first + static_cast<std::uint32_t>(start);
    // Neighbours that look alike, as a shirt and its sleeves do, are drawn at once.
    Item* last = items_.size() > before ? &items_.back() : nullptr;
    if (last && last->first + last->count == first && last->material->LooksLike(*material)) {
      last->count += part.count;
      continue;
    }
    Item item{};
    item.toWorld = toWorld;
    item.isMirrored = isMirrored;
    item.vertices = vertices ? vertices : device.vertices;
    item.mesh = vertices ? 0 : device.number;
    item.first = first;
    item.count = part.count;
    item.hasShortIndices = device.hasShortIndices;
    if (vertices) item.enlarged = EnlargedOn(mesh, *material, toWorld, place);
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

std::uint64_t DrawList::LookOf(const Item& item, Fingerprint look) const {
  if (item.vertices && !item.mesh) {
    static std::uint64_t moves = 0;
    look.Add(++moves);
    return look.Number();
  }
  look.AddMaterial(*item.material, item.texture);
  look.Add(item.toWorld), look.Add(item.mesh), look.Add(item.first), look.Add(item.count);
  if (item.mesh) return look.Number();
  look.AddAll(std::span(corners_).subspan(item.firstCorner, item.corners));
  look.AddAll(std::span(indices_).subspan(item.first, item.count));
  return look.Number();
}

void DrawList::PutStillFirst(const StillStart& start) {
  const auto isStill = [&start](const Item& item) {
    const MaterialState state = StateOf(*item.material);
    return start.IsStill(item.look) && state.IsSolid() && state.writesDepth;
  };
  for (auto from = items_.begin(); from != items_.end();) {
    // A renderer's materials may lie over each other.
    const auto to = std::find_if(from, items_.end(),
                                 [from](const Item& item) { return item.renderer != from->renderer; });
    const bool areStill = std::all_of(from, to, isStill);
    for (; from != to; ++from) from->isStill = areStill;
  }
}

void DrawList::Draw(const DrawSpace& space, bool testsDepth) {
  if (items_.empty()) return;
  StillStart start(space, testsDepth);
  if (start.IsFirst()) {
    for (Item& item : items_) item.look = LookOf(item, start.Space());
    PutStillFirst(start);
  }
  const auto comesFirst = [](const Item& a, const Item& b) {
    if (a.sortOrder != b.sortOrder) return a.sortOrder < b.sortOrder;
    if (a.queue != b.queue) return a.queue < b.queue;
    if (a.isStill != b.isStill) return a.isStill;
    return a.distance > b.distance;
  };
  // What is equal stays in the order of adding. Sorting takes memory, and few lists need it.
  if (!std::ranges::is_sorted(items_, comesFirst)) std::ranges::stable_sort(items_, comesFirst);
  for (const Item& item : items_) start.Add(item.look);
  const std::size_t place = start.Place();
  for (std::size_t i = place; i < items_.size(); ++i) {
    // The background fills most of a picture, and is quickly told.
    if (space.isScreen && i > place && items_[i - 1].queue < kFirstSolidQueue &&
        items_[i].queue >= kFirstSolidQueue)
      Graphics::StartDrawing();
    DrawItem(items_[i], space, testsDepth);
    start.Pass(i);
  }
  Graphics::UseLevel(-1);
}

void DrawList::DrawItem(const Item& item, const DrawSpace& space, bool testsDepth) const {
  if (!UseMaterial(*item.material, space, item.toWorld, item.texture)) return;
  // The processor then looks for no smaller copy at each pixel.
  Graphics::UseLevel(item.enlarged ? item.enlarged->DeviceLevel(0) : -1);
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

}  // namespace engine
