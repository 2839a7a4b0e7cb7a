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

}  // namespace

PoseBuffer::~PoseBuffer() {
  Graphics::DeleteVertices(vertices_);
  Graphics::DeleteBuffer(buffer_);
}

void PoseBuffer::Update(const std::shared_ptr<Mesh>& mesh, std::vector<Matrix> bones,
                        const std::vector<float>& blendShapes) {
  if (mesh_ == mesh && bones_ == bones && blendShapes_ == blendShapes && !corners.empty()) return;
  mesh_ = mesh;
  bones_ = std::move(bones);
  blendShapes_ = blendShapes;
  isTransferDue_ = true;
  Compute();
}

void PoseBuffer::Compute() {
  const MeshData& data = mesh_->Data();
  const std::size_t count = data.positions.size();
  std::vector<Vector3> shapedPositions, shapedNormals;
  for (std::size_t i = 0; i < std::min(blendShapes_.size(), data.blendShapes.size()); ++i) {
    const float strength = blendShapes_[i] / 100;
    if (strength == 0) continue;
    if (shapedPositions.empty()) {
      shapedPositions = data.positions;
      shapedNormals = data.normals;
    }
    const MeshData::BlendShape& shape = data.blendShapes[i];
    for (std::size_t v = 0; v < shape.positions.size(); ++v)
      shapedPositions[v] += shape.positions[v] * strength;
    for (std::size_t v = 0; v < shape.normals.size(); ++v) shapedNormals[v] += shape.normals[v] * strength;
  }
  const std::vector<Vector3>& positions = shapedPositions.empty() ? data.positions : shapedPositions;
  const std::vector<Vector3>& normals = shapedNormals.empty() ? data.normals : shapedNormals;

  std::vector<Bone> bones(bones_.size());
  for (std::size_t i = 0; i < bones.size(); ++i) {
    const float* m = &bones_[i][0][0];
    bones[i] = {Load(m), Load(m + 4), Load(m + 8), Load(m + 12)};
  }
  const bool hasSkin = data.skin.size() == count;

  // Each vertex is written as two fours, of which the next one overwrites the last part: hence the spare one.
  corners.resize(count + 1);
  float* out = &corners[0].place.x;
  Four low = Four{} + INFINITY, high = Four{} - INFINITY;
  for (std::size_t v = 0; v < count; ++v, out += 6) {
    const Bone* bone = &bones[0];
    Bone blended;
    if (hasSkin) {
      const MeshData::Skin& skin = data.skin[v];
      bone = &bones[skin.bones[0]];
      if (skin.weights[0] < 0.999f) {
        const float weight = skin.weights[0];
        blended = {bone->x * weight, bone->y * weight, bone->z * weight, bone->w * weight};
        for (int i = 1; i < 4 && skin.weights[i] > 0; ++i) {
          const Bone& other = bones[skin.bones[i]];
          blended.x += other.x * skin.weights[i];
          blended.y += other.y * skin.weights[i];
          blended.z += other.z * skin.weights[i];
          blended.w += other.w * skin.weights[i];
        }
        bone = &blended;
      }
    }
    const Vector3 p = positions[v], n = normals[v];
    const Four place = bone->x * p.x + bone->y * p.y + bone->z * p.z + bone->w;
    const Four normal = bone->x * n.x + bone->y * n.y + bone->z * n.z;
    low = Min(low, place);
    high = Max(high, place);
    std::memcpy(out, &place, sizeof place);
    std::memcpy(out + 3, &normal, sizeof normal);
  }
  corners.resize(count);
  bounds = {{low[0], low[1], low[2]}, {high[0], high[1], high[2]}};
}

unsigned PoseBuffer::Vertices() {
  const DeviceMesh& device = mesh_->OnDevice();
  if (!vertices_) {
    glGenVertexArrays(1, &vertices_);
    glGenBuffers(1, &buffer_);
  }
  if (laidOutFor_ != &device) {
    laidOutFor_ = &device;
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
