/*
 * Prepares a shape once, then answers questions about it from results that are computed at the
 * first request and kept. The constructor completes the data and puts the corners in order; bone
 * boxes, groups, texture density and the device buffers follow when they are asked for. They all
 * rely on the data staying as it is, so a changed shape goes through a new mesh, as in Without.
 * Free drops the data and these results together, which ends every reference handed out before.
 */
#include "engine/view/Mesh.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <map>
#include <ranges>

#include "engine/view/DrawList.h"
#include "engine/view/Graphics.h"

namespace engine {
namespace {

// One vertex as it lies in the corner buffer. OnDevice and UsePosedVertices both take their
// offsets and step from here, so the fields must stay plain floats.
struct Corner {
  Vector3 place, normal;
  Vector2 uv1, uv2;
};

// The cross product is as long as twice the triangle's area, so large triangles pull a shared
// corner's normal more than small ones. Corners without any surface get a normal that points up,
// as a zero vector cannot be brought to length 1.
void ComputeNormals(MeshData& data) {
  data.normals.assign(data.positions.size(), Vector3(0));
  for (std::size_t i = 0; i + 2 < data.triangles.size(); i += 3) {
    const std::uint32_t* corner = &data.triangles[i];
    const Vector3 a = data.positions[corner[0]];
    const Vector3 normal = glm::cross(data.positions[corner[1]] - a, data.positions[corner[2]] - a);
    for (int k = 0; k < 3; ++k) data.normals[corner[k]] += normal;
  }
  for (Vector3& normal : data.normals) {
    const float length = glm::length(normal);
    normal = length > 0 ? normal / length : Vector3(0, 1, 0);
  }
}

// Leaves out corners that no triangle uses. Those of the lightest shape come first, as it needs no others,
// then what the next one needs beside them.
void SortCorners(MeshData& data) {
  constexpr std::uint32_t kNone = ~0u;
  std::vector<std::uint32_t> places(data.positions.size(), kNone), order;
  // Gives each corner its new place at first use and rewrites the list on the way: 7, 3, 7 at the
  // very start becomes 0, 1, 0.
  const auto take = [&](std::vector<std::uint32_t>& triangles) {
    for (std::uint32_t& corner : triangles) {
      std::uint32_t& place = places[corner];
      if (place == kNone) {
        place = static_cast<std::uint32_t>(order.size());
        order.push_back(corner);
      }
      corner = place;
    }
  };
  for (MeshData::Lighter& shape : std::views::reverse(data.lighter)) {
    take(shape.triangles);
    // Counts the corners of the lighter shapes too. If the lightest needs 40 and the next one
    // needs 50 others, that one gets 90.
    shape.corners = static_cast<std::uint32_t>(order.size());
  }
  take(data.triangles);
  const auto sort = [&](auto& list) {
    if (list.empty()) return;
    // A list that is too short is filled up first, since any old corner number may be read from it
    // below. Empty lists stay empty.
    list.resize(places.size());
    std::decay_t<decltype(list)> sorted(order.size());
    for (std::size_t i = 0; i < order.size(); ++i) sorted[i] = list[order[i]];
    list = std::move(sorted);
  };
  sort(data.positions), sort(data.normals), sort(data.uv1), sort(data.uv2), sort(data.skin), sort(data.loose);
  for (MeshData::BlendShape& shape : data.blendShapes) sort(shape.positions), sort(shape.normals);
}

}  // namespace

Mesh::Mesh() = default;

// The order matters: normals must exist before corners are sorted, so that they move along, and
// the box comes last, so that it leaves out corners that were dropped.
Mesh::Mesh(MeshData data) : data_(std::move(data)) {
  if (data_.subMeshes.empty())
    data_.subMeshes.push_back({0, static_cast<std::uint32_t>(data_.triangles.size())});
  if (data_.normals.size() != data_.positions.size()) ComputeNormals(data_);
  if (!data_.lighter.empty()) SortCorners(data_);
  for (const Vector3& position : data_.positions) bounds_.Add(position);
}

Mesh::~Mesh() = default;

std::span<const std::uint32_t> Mesh::Triangles(int subMesh) const {
  // A number out of range gives an empty span, which is also what every number gives after Free.
  if (subMesh < 0 || subMesh >= SubMeshCount()) return {};
  const MeshData::SubMesh& part = data_.subMeshes[static_cast<std::size_t>(subMesh)];
  return std::span(data_.triangles).subspan(part.first, part.count);
}

std::size_t Mesh::TriangleCount() const {
  std::size_t corners = data_.triangles.size();
  for (const MeshData::Lighter& shape : data_.lighter) corners += shape.triangles.size();
  return corners / 3;
}

const std::vector<Bounds>& Mesh::BoneBounds() const {
  if (!boneBounds_.empty()) return boneBounds_;
  boneBounds_.resize(std::max<std::size_t>(data_.bindMatrices.size(), 1));
  const bool hasSkin = data_.skin.size() == data_.positions.size();
  for (std::size_t v = 0; v < data_.positions.size(); ++v) {
    // The box of one vertex under any mix of blend shapes with strengths from 0 to 1: negative and
    // positive differences are summed apart. At x = 5 with differences of -1 and 2 it reaches from
    // 4 to 7.
    engine::Bounds way;
    way.Add(data_.positions[v]);
    for (const MeshData::BlendShape& shape : data_.blendShapes) {
      if (v >= shape.positions.size()) continue;
      way.low += glm::min(shape.positions[v], Vector3(0));
      way.high += glm::max(shape.positions[v], Vector3(0));
    }
    const MeshData::Skin skin = hasSkin ? data_.skin[v] : MeshData::Skin{{0}, {1}};
    // The first bone counts whatever its weight, and the first empty weight after it ends the
    // list, so used bones must stand in front.
    for (int i = 0; i < 4 && (i == 0 || skin.weights[i] > 0); ++i) boneBounds_[skin.bones[i]].Add(way);
  }
  return boneBounds_;
}

const MeshGroups& Mesh::Groups() const {
  if (groups_) return *groups_;
  groups_ = std::make_unique<MeshGroups>();
  const std::size_t count = data_.positions.size();
  std::map<MeshGroups::Bones, std::uint32_t> known;
  std::vector<float> shares(std::max<std::size_t>(data_.bindMatrices.size(), 1));
  std::vector<bool> isUsed(shares.size());
  groups_->places.reserve(count);
  for (std::size_t v = 0; v < count; ++v) {
    const MeshData::Skin skin = data_.skin.size() == count ? data_.skin[v] : MeshData::Skin{{0}, {1}};
    MeshGroups::Bones bones;
    // Unused places repeat the first bone: bones 7 and 2 give 7, 2, 7, 7.
    bones.fill(skin.bones[0]);
    for (std::size_t i = 0; i < 4 && (i == 0 || skin.weights[i] > 0); ++i) {
      bones[i] = skin.bones[i];
      isUsed[bones[i]] = true;
      // A loose vertex still marks its bones as used, but adds nothing to the choice of the main
      // one.
      if (v >= data_.loose.size() || data_.loose[v] == 0) shares[bones[i]] += skin.weights[i];
    }
    std::ranges::sort(bones);
    // The number offered is the size of the list before the new group is added, hence the group's
    // index. For known bones it is ignored.
    const auto [group, isNew] = known.try_emplace(bones, static_cast<std::uint32_t>(groups_->groups.size()));
    if (isNew) groups_->groups.push_back(bones);
    groups_->places.push_back(group->second);
  }
  for (std::size_t i = 0; i < shares.size(); ++i) {
    if (isUsed[i]) groups_->bones.push_back(static_cast<std::uint16_t>(i));
  }
  groups_->main = static_cast<std::uint16_t>(std::ranges::max_element(shares) - shares.begin());
  return *groups_;
}

// Compares the area in the picture with the area in space. Both are doubled, which cancels out,
// and the root turns the ratio of areas into one of lengths. A square of 2 by 2 units with uv from
// 0 to 4 gives 16 / 4, so 2 pictures per unit. Without uv or surface it is 0.
float Mesh::PicturesPerUnit() const {
  if (picturesPerUnit_) return *picturesPerUnit_;
  float pictures = 0, surface = 0;
  for (std::size_t i = 0; i + 2 < data_.triangles.size() && !data_.uv1.empty(); i += 3) {
    const std::uint32_t a = data_.triangles[i], b = data_.triangles[i + 1], c = data_.triangles[i + 2];
    const Vector2 right = data_.uv1[b] - data_.uv1[a], up = data_.uv1[c] - data_.uv1[a];
    pictures += std::abs(right.x * up.y - right.y * up.x);
    surface += glm::length(
        glm::cross(data_.positions[b] - data_.positions[a], data_.positions[c] - data_.positions[a]));
  }
  picturesPerUnit_ = surface > 0 ? std::sqrt(pictures / surface) : 0;
  return *picturesPerUnit_;
}

void Mesh::Free() {
  data_ = {};
  bounds_ = {};
  boneBounds_ = {};
  groups_.reset();
  picturesPerUnit_.reset();
  device_.reset();
}

// Made at the first drawing and kept until Free or the end of the mesh. Normals are read without a
// check, as the constructor has made them as many as the positions.
const DeviceMesh& Mesh::OnDevice() const {
  if (device_) return *device_;
  Graphics::Start();
  device_ = std::make_unique<DeviceMesh>();
  const std::size_t count = data_.positions.size();
  std::vector<Corner> corners(count);
  for (std::size_t i = 0; i < count; ++i) {
    corners[i] = {data_.positions[i], data_.normals[i], data_.uv1.size() == count ? data_.uv1[i] : Vector2(0),
                  data_.uv2.size() == count ? data_.uv2[i] : Vector2(0)};
  }
  glGenVertexArrays(1, &device_->vertices);
  glGenBuffers(1, &device_->corners);
  glGenBuffers(1, &device_->indices);
  // The vertex array must be in use before the index buffer is bound and the parts are set,
  // because it is what remembers them.
  Graphics::UseVertices(device_->vertices);
  glBindBuffer(GL_ARRAY_BUFFER, device_->corners);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(count * sizeof(Corner)), corners.data(),
               GL_STATIC_DRAW);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, device_->indices);
  // With 65536 corners the highest index is 65535, the last that 16 bits hold.
  device_->hasShortIndices = count <= 65536;
  // All shapes share one index buffer: the full one first, then the lighter ones in their order. A
  // lighter shape's sub-meshes therefore start after the indices of all shapes before it.
  std::vector<std::uint32_t> triangles = data_.triangles;
  for (const MeshData::Lighter& shape : data_.lighter)
    triangles.insert(triangles.end(), shape.triangles.begin(), shape.triangles.end());
  if (device_->hasShortIndices) {
    const std::vector<std::uint16_t> indices(triangles.begin(), triangles.end());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 2), indices.data(),
                 GL_STATIC_DRAW);
  } else {
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(triangles.size() * 4), triangles.data(),
                 GL_STATIC_DRAW);
  }
  Graphics::SetPart(VertexPart::Place, 3, offsetof(Corner, place), sizeof(Corner));
  Graphics::SetPart(VertexPart::Normal, 3, offsetof(Corner, normal), sizeof(Corner));
  Graphics::SetPart(VertexPart::Uv1, 2, offsetof(Corner, uv1), sizeof(Corner));
  Graphics::SetPart(VertexPart::Uv2, 2, offsetof(Corner, uv2), sizeof(Corner));
  return *device_;
}

DeviceMesh::~DeviceMesh() {
  Graphics::DeleteVertices(vertices);
  Graphics::DeleteBuffer(corners);
  Graphics::DeleteBuffer(indices);
}

// For meshes that bones move: place and normal come from the pose, the rest from the mesh.
void UsePosedVertices(const DeviceMesh& mesh, unsigned pose) {
  // A part remembers the buffer that is bound while it is set, hence the change of buffers
  // halfway. The pose holds six floats for each corner, 24 bytes, in the mesh's order of corners.
  // The caller's own vertex array must be in use, or another one is changed.
  glBindBuffer(GL_ARRAY_BUFFER, pose);
  Graphics::SetPart(VertexPart::Place, 3, 0, 24);
  Graphics::SetPart(VertexPart::Normal, 3, 12, 24);
  glBindBuffer(GL_ARRAY_BUFFER, mesh.corners);
  Graphics::SetPart(VertexPart::Uv1, 2, offsetof(Corner, uv1), sizeof(Corner));
  Graphics::SetPart(VertexPart::Uv2, 2, offsetof(Corner, uv2), sizeof(Corner));
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.indices);
}

std::shared_ptr<Mesh> Mesh::Copy() const {
  return std::make_shared<Mesh>(data_);
}

// The flags run through the full shape and then each lighter one: if the full shape has 100
// triangles, flag 103 is triangle 3 of the first lighter one. There must be a flag for every
// triangle.
std::shared_ptr<Mesh> Mesh::Without(const std::vector<bool>& triangles) const {
  MeshData data = data_;
  std::size_t first = 0;
  const auto keep = [&](std::vector<std::uint32_t>& corners, std::vector<MeshData::SubMesh>& parts) {
    std::vector<std::uint32_t> kept;
    for (MeshData::SubMesh& part : parts) {
      const auto start = static_cast<std::uint32_t>(kept.size());
      for (std::size_t i = part.first; i < part.first + part.count; i += 3) {
        if (!triangles[first + i / 3]) kept.insert(kept.end(), &corners[i], &corners[i] + 3);
      }
      // A part that loses all its triangles stays with a count of 0, so the numbers of the others
      // do not shift.
      part = {start, static_cast<std::uint32_t>(kept.size()) - start};
    }
    // Counted before the list is replaced, as the flags go by the old triangles.
    first += corners.size() / 3;
    corners = std::move(kept);
  };
  keep(data.triangles, data.subMeshes);
  for (MeshData::Lighter& shape : data.lighter) keep(shape.triangles, shape.subMeshes);
  // Called here because the constructor sorts only meshes with lighter shapes, and unused corners
  // must go in either case.
  SortCorners(data);
  return std::make_shared<Mesh>(std::move(data));
}

}  // namespace engine
