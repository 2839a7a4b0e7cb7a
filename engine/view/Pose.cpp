#include "engine/view/Pose.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <glm/gtc/matrix_inverse.hpp>
#include <utility>

#include "engine/view/DrawList.h"
#include "engine/view/Graphics.h"

namespace engine {

void UsePosedVertices(const DeviceMesh& mesh, unsigned pose);

namespace {

// Four numbers that the processor works on at once.
using Four = float __attribute__((vector_size(16)));

struct Bone {
  Four x, y, z, w;  // columns
};

Four Load(const float* from) {
  Four four;
  std::memcpy(&four, from, sizeof four);
  return four;
}

bool IsSame(const Matrix& a, const Matrix& b) {
  Four most = {};
  for (int i = 0; i < 4; ++i) {
    const Four way = Load(&a[i][0]) - Load(&b[i][0]);
    const Four far = way > 0 ? way : -way;
    most = far > most ? far : most;
  }
  return std::max({most[0], most[1], most[2], most[3]}) < kStill;
}

// The space of a bone. The world's, as seen in a mirror if need be, when a bone squeezes what it moves: that
// space would turn normals.
Matrix SpaceOf(const Matrix& bone) {
  const glm::mat3 m(bone);
  const glm::mat3 angles = glm::transpose(m) * m;
  const float size = angles[0][0], most = size * 1e-3f;
  bool isEven = size > 1e-6f;
  for (int i = 0; i < 3; ++i) {
    for (int k = 0; k < 3; ++k) isEven = isEven && std::abs(angles[i][k] - (i == k ? size : 0)) <= most;
  }
  if (isEven) return bone;
  Matrix world(1);
  if (glm::determinant(m) < 0) world[0][0] = -1;
  return world;
}

// One bone that moves the vertex as all of its bones together do.
Bone Merged(const std::vector<Bone>& bones, const MeshData::Skin& skin) {
  const Bone& first = bones[skin.bones[0]];
  const float weight = skin.weights[0];
  if (weight >= 0.999f) return first;
  Bone all{first.x * weight, first.y * weight, first.z * weight, first.w * weight};
  for (int i = 1; i < 4 && skin.weights[i] > 0; ++i) {
    const Bone& other = bones[skin.bones[i]];
    all.x += other.x * skin.weights[i];
    all.y += other.y * skin.weights[i];
    all.z += other.z * skin.weights[i];
    all.w += other.w * skin.weights[i];
  }
  return all;
}

// What is to be computed, kept for its memory, as there are dozens of meshes in each frame.
struct {
  std::vector<std::uint8_t> bones, groups;  // 1: due
  std::vector<Bone> matrices;
  std::vector<std::pair<const MeshData::BlendShape*, float>> shapes;
} due;

}  // namespace

PoseBuffer::~PoseBuffer() {
  Graphics::DeleteVertices(vertices_);
  Graphics::DeleteBuffer(buffer_);
}

void PoseBuffer::Update(const std::shared_ptr<Mesh>& mesh, const std::vector<Matrix>& bones,
                        const std::vector<float>& blendShapes, const std::shared_ptr<const Sway>& sway,
                        std::size_t count) {
  if (mesh_ != mesh || blendShapes_ != blendShapes || sway_ != sway) Forget(mesh, blendShapes, sway);
  const Matrix space = SpaceOf(bones[mesh->Groups().main]);
  const std::int64_t version = sway ? sway->version : 0;
  // The wind blows in the world, whichever way a head is turned.
  const bool isSwaying = sway && (swayVersion_ != version || toWorld != space);
  toWorld = space;
  swayVersion_ = version;
  if (Follow(bones) || isSwaying) {
    first_ = count;
    count = std::max(count, std::exchange(more_, 0));
  } else {
    if (count > first_) more_ = count;
    if (corners.size() >= count) return;
  }
  isTransferDue_ = true;
  Compute(count);
  if (sway) Bend();
}

void PoseBuffer::Forget(const std::shared_ptr<Mesh>& mesh, const std::vector<float>& blendShapes,
                        const std::shared_ptr<const Sway>& sway) {
  if (mesh_ != mesh) isLaidOut_ = false;
  mesh_ = mesh;
  blendShapes_ = blendShapes;
  sway_ = sway;
  swayVersion_ = -1;
  more_ = 0;
  corners.clear();
  bones_.assign(std::max<std::size_t>(mesh->Data().bindMatrices.size(), 1), Matrix(0));
  sways_.assign(mesh->Positions().size(), 0);
  if (!sway) return;
  for (const Sway::Vertex& vertex : sway->vertices) {
    if (vertex.index < sways_.size()) sways_[vertex.index] = 1;
  }
}

bool PoseBuffer::Follow(const std::vector<Matrix>& bones) {
  const Matrix toCorners = glm::affineInverse(toWorld);
  due.bones.assign(bones_.size(), 0);
  bool isAny = false;
  for (const std::uint16_t i : mesh_->Groups().bones) {
    const Matrix bone = toCorners * bones[i];
    if (IsSame(bone, bones_[i])) continue;
    bones_[i] = bone;
    due.bones[i] = 1;
    isAny = true;
  }
  return isAny;
}

void PoseBuffer::Compute(std::size_t count) {
  const MeshData& data = mesh_->Data();
  const MeshGroups& groups = mesh_->Groups();
  due.matrices.resize(bones_.size());
  for (std::size_t i = 0; i < bones_.size(); ++i) {
    const float* m = &bones_[i][0][0];
    due.matrices[i] = {Load(m), Load(m + 4), Load(m + 8), Load(m + 12)};
  }
  due.shapes.clear();
  for (std::size_t i = 0; i < std::min(blendShapes_.size(), data.blendShapes.size()); ++i) {
    if (blendShapes_[i] != 0) due.shapes.emplace_back(&data.blendShapes[i], blendShapes_[i] / 100);
  }
  due.groups.resize(groups.groups.size());
  for (std::size_t i = 0; i < due.groups.size(); ++i) {
    due.groups[i] = std::ranges::any_of(groups.groups[i], [](auto bone) { return due.bones[bone]; });
  }
  const bool hasSkin = data.skin.size() == data.positions.size();
  const std::size_t known = std::min(corners.size(), count);
  corners.resize(count);
  int moved = 0;
  for (std::size_t v = 0; v < count; ++v) {
    if (v < known && !due.groups[groups.places[v]] && !sways_[v]) continue;
    ++moved;
    const Bone bone = hasSkin ? Merged(due.matrices, data.skin[v]) : due.matrices[0];
    Vector3 p = data.positions[v], n = data.normals[v];
    for (const auto& [shape, strength] : due.shapes) {
      if (v < shape->positions.size()) p += shape->positions[v] * strength;
      if (v < shape->normals.size()) n += shape->normals[v] * strength;
    }
    const Four place = bone.x * p.x + bone.y * p.y + bone.z * p.z + bone.w;
    const Four normal = bone.x * n.x + bone.y * n.y + bone.z * n.z;
    // Two fours that share a number fill the six of a corner.
    const Four rest = {place[2], normal[0], normal[1], normal[2]};
    float* out = &corners[v].place.x;
    std::memcpy(out, &place, sizeof place);
    std::memcpy(out + 2, &rest, sizeof rest);
  }
  Graphics::movedCorners += moved;
}

void PoseBuffer::Bend() {
  const glm::mat3 toCorners(glm::affineInverse(toWorld));
  std::size_t next = 0;
  for (const Sway::Vertex& vertex : sway_->vertices) {
    if (vertex.index >= corners.size()) break;
    Vector3 way(0);
    for (; next < vertex.end; ++next)
      way += sway_->offsets[sway_->shares[next].point] * sway_->shares[next].part;
    corners[vertex.index].place += toCorners * way;
  }
}

unsigned PoseBuffer::Vertices() {
  const DeviceMesh& device = mesh_->OnDevice();
  if (!vertices_) {
    glGenVertexArrays(1, &vertices_);
    glGenBuffers(1, &buffer_);
  }
  if (!isLaidOut_) {
    isLaidOut_ = true;
    Graphics::UseVertices(vertices_);
    UsePosedVertices(device, buffer_);
  }
  if (isTransferDue_) {
    isTransferDue_ = false;
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(Corner)), corners.data(),
                 GL_STREAM_DRAW);
  }
  return vertices_;
}

}  // namespace engine
