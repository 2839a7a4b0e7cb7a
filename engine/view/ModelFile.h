// What a .glb file holds, turned from its right-handed space into ours: nodes, meshes, materials and clips. A figure
// that faces +z in the file faces +z here, and its right hand is still its right.
#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/view/Material.h"
#include "engine/view/Mesh.h"

namespace engine {

class SceneObject;

struct ModelFile {
  struct Node {
    std::string name;
    int parent = -1;  // parents come before their children
    Vector3 position;
    Quaternion rotation{1, 0, 0, 0};
    Vector3 scale{1};
    int mesh = -1, skin = -1;
  };
  struct Skin {
    std::vector<int> bones;  // nodes, parallel to the mesh's bind matrices
    int rootBone = -1;
  };
  struct MeshEntry {
    std::shared_ptr<engine::Mesh> mesh;
    std::vector<std::shared_ptr<Material>> materials;  // one for each sub-mesh
  };
  enum class Path { Position, Rotation, Scale };
  // One value for each time; rotations are quaternions (x, y, z, w). A track with steps holds each value until the
  // next time; otherwise values are blended.
  struct Track {
    std::string node;
    Path path;
    bool hasSteps;
    std::vector<float> times;
    std::vector<Vector4> values;
  };
  struct Animation {
    std::string name;
    float length = 0;
    bool loops = false;
    std::vector<Track> tracks;
  };

  std::vector<Node> nodes;
  std::vector<Skin> skins;
  std::vector<MeshEntry> meshes;
  std::vector<Animation> animations;

  // None, after an error line that names "location", for a damaged file. Materials are marked as coming from "path".
  static std::shared_ptr<ModelFile> Read(std::span<const std::byte> file, std::string_view path,
                                         std::string_view location);

  // One scene object for each node, below an object with the file's name; a node with a mesh gets its renderer.
  void Build(SceneObject& root) const;
};

}  // namespace engine
