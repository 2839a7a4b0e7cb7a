// A shape of triangles. It never changes once it is made: whoever needs another shape makes another mesh.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Math.h"

namespace engine {

struct DeviceMesh;

// Lists that run parallel to the positions may be empty.
struct MeshData {
  struct SubMesh {
    std::uint32_t first = 0, count = 0;  // in the list of triangles
  };
  struct BlendShape {
    std::string name;
    std::vector<Vector3> positions, normals;  // differences at full strength
  };
  // Up to four bones move a vertex; the weights add up to 1.
  struct Skin {
    std::uint16_t bones[4] = {};
    float weights[4] = {};
  };
  // The same shape with fewer triangles, for whoever is small on the screen.
  struct Lighter {
    std::vector<std::uint32_t> triangles;
    std::vector<SubMesh> subMeshes;  // as many as the mesh has
    std::uint32_t corners = 0;       // it needs no others than these first ones
  };
  // What one part of this mesh hides of another mesh, as clothes hide the body below them.
  struct Cover {
    int part = 0;
    std::string mesh;
    std::vector<bool> triangles;  // the other mesh's, and after them those of its lighter shapes
  };

  std::string name;
  std::vector<Vector3> positions, normals;
  std::vector<Vector2> uv1, uv2;
  // Three indices each, clockwise as seen from outside.
  std::vector<std::uint32_t> triangles;
  std::vector<SubMesh> subMeshes;  // none: all triangles are one
  std::vector<Lighter> lighter;    // each for smaller figures than the one before
  std::vector<Cover> covers;
  std::vector<BlendShape> blendShapes;
  std::vector<Skin> skin;
  std::vector<float> loose;          // how far a Cloth may carry each vertex away from its bones, up to 1
  std::vector<Matrix> bindMatrices;  // from the mesh's space into each bone's
};

// Corners that the same bones move lie in one group.
struct MeshGroups {
  using Bones = std::array<std::uint16_t, 4>;  // the first one again where there are fewer

  std::vector<std::uint32_t> places;  // of each corner, in the list of groups
  std::vector<Bones> groups;
  std::vector<std::uint16_t> bones;  // all that move anything
  std::uint16_t main = 0;            // the one that moves most, but for those that a Cloth moves anyway
};

class Mesh : public Asset {
 public:
  Mesh();
  // Missing normals are computed.
  explicit Mesh(MeshData data);
  ~Mesh() override;

  const std::string& Name() const { return data_.name; }
  int SubMeshCount() const { return static_cast<int>(data_.subMeshes.size()); }
  int BlendShapeCount() const { return static_cast<int>(data_.blendShapes.size()); }
  const engine::Bounds& Bounds() const { return bounds_; }
  const std::vector<Vector3>& Positions() const { return data_.positions; }
  const std::vector<Vector2>& Uv1() const { return data_.uv1; }
  const std::vector<Vector2>& Uv2() const { return data_.uv2; }
  const std::vector<std::uint32_t>& Triangles() const { return data_.triangles; }
  std::span<const std::uint32_t> Triangles(int subMesh) const;
  const MeshData& Data() const { return data_; }
  // Of all shapes.
  std::size_t TriangleCount() const;
  // For each bind matrix a box round all that its bone moves, whatever the blend shapes do. Without bones it
  // is one box.
  const std::vector<engine::Bounds>& BoneBounds() const;
  const MeshGroups& Groups() const;
  // How many times a picture on it repeats along a unit of its surface, in the mean.
  float PicturesPerUnit() const;

  std::shared_ptr<Mesh> Copy() const;
  // Without these triangles, as a Cover counts them, and without the corners that nothing uses then.
  std::shared_ptr<Mesh> Without(const std::vector<bool>& triangles) const;
  // Returns all memory at once. Whatever still names this mesh draws nothing.
  void Free();

  // For drawing: the copy on the graphics device.
  const DeviceMesh& OnDevice() const;

 private:
  MeshData data_;
  engine::Bounds bounds_;
  mutable std::vector<engine::Bounds> boneBounds_;  // empty until they are asked for
  mutable std::unique_ptr<MeshGroups> groups_;      // the same
  mutable std::optional<float> picturesPerUnit_;    // the same
  mutable std::unique_ptr<DeviceMesh> device_;
};

}  // namespace engine
