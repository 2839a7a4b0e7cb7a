#include "engine/view/Pose.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstring>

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

Four Min(Four a, Four b) {
  return a < b ? a : b;
}
Four Max(Four a, Four b) {
  return a > b ? a : b;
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

// For the first vertices. Leaves the lists empty when no shape is on.
void AddBlendShapes(const MeshData& data, const std::vector<float>& strengths, std::size_t count,
                    std::vector<Vector3>& positions, std::vector<Vector3>& normals) {
  for (std::size_t i = 0; i < std::min(strengths.size(), data.blendShapes.size()); ++i) {
    const float strength = strengths[i] / 100;
    if (strength == 0) continue;
    if (positions.empty()) {
      positions.assign(data.positions.begin(), data.positions.begin() + static_cast<std::ptrdiff_t>(count));
      normals.assign(data.normals.begin(), data.normals.begin() + static_cast<std::ptrdiff_t>(count));
    }
    const MeshData::BlendShape& shape = data.blendShapes[i];
    for (std::size_t v = 0; v < std::min(shape.positions.size(), count); ++v)
      positions[v] += shape.positions[v] * strength;
    for (std::size_t v = 0; v < std::min(shape.normals.size(), count); ++v)
      normals[v] += shape.normals[v] * strength;
  }
}

}  // namespace

PoseBuffer::~PoseBuffer() {
  Graphics::DeleteVertices(vertices_);
  Graphics::DeleteBuffer(buffer_);
}

void PoseBuffer::Update(const std::shared_ptr<Mesh>& mesh, const std::vector<Matrix>& bones,
                        const std::vector<float>& blendShapes, const std::shared_ptr<const Sway>& sway,
                        std::size_t count) {
  const std::int64_t version = sway ? sway->version : 0;
  if (mesh_ == mesh && bones_ == bones && blendShapes_ == blendShapes && sway_ == sway &&
      swayVersion_ == version && corners.size() >= count)
    return;
  if (mesh_ != mesh) isLaidOut_ = false;
  mesh_ = mesh;
  bones_ = bones;
  blendShapes_ = blendShapes;
  sway_ = sway;
  swayVersion_ = version;
  isTransferDue_ = true;
  Compute(count);
  if (sway_) Bend();
}

void PoseBuffer::Compute(std::size_t count) {
  const MeshData& data = mesh_->Data();
  // Kept for their memory, as there are dozens of meshes in each frame.
  static std::vector<Vector3> shapedPositions, shapedNormals;
  static std::vector<Bone> bones;
  shapedPositions.clear();
  shapedNormals.clear();
  AddBlendShapes(data, blendShapes_, count, shapedPositions, shapedNormals);
  const std::vector<Vector3>& positions = shapedPositions.empty() ? data.positions : shapedPositions;
  const std::vector<Vector3>& normals = shapedNormals.empty() ? data.normals : shapedNormals;

  bones.resize(bones_.size());
  for (std::size_t i = 0; i < bones.size(); ++i) {
    const float* m = &bones_[i][0][0];
    bones[i] = {Load(m), Load(m + 4), Load(m + 8), Load(m + 12)};
  }
  const bool hasSkin = data.skin.size() == data.positions.size();
  Graphics::movedCorners += static_cast<int>(count);

  // Each vertex is written as two fours, of which the next one overwrites the last part: hence the spare one.
  corners.resize(count + 1);
  float* out = &corners[0].place.x;
  Four low = Four{} + INFINITY, high = Four{} - INFINITY;
  for (std::size_t v = 0; v < count; ++v, out += 6) {
    const Bone bone = hasSkin ? Merged(bones, data.skin[v]) : bones[0];
    const Vector3 p = positions[v], n = normals[v];
    const Four place = bone.x * p.x + bone.y * p.y + bone.z * p.z + bone.w;
    const Four normal = bone.x * n.x + bone.y * n.y + bone.z * n.z;
    low = Min(low, place);
    high = Max(high, place);
    std::memcpy(out, &place, sizeof place);
    std::memcpy(out + 3, &normal, sizeof normal);
  }
  corners.resize(count);
  bounds = {{low[0], low[1], low[2]}, {high[0], high[1], high[2]}};
}

void PoseBuffer::Bend() {
  std::size_t next = 0;
  for (const Sway::Vertex& vertex : sway_->vertices) {
    if (vertex.index >= corners.size()) break;
    Vector3& place = corners[vertex.index].place;
    for (; next < vertex.end; ++next)
      place += sway_->offsets[sway_->shares[next].point] * sway_->shares[next].part;
    bounds.Add(place);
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
