// What a .glb file holds, turned from its right-handed space into ours: nodes, meshes, materials and
// animations. A figure that faces +z in the file faces +z here, and its right hand is still its right.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Resources.h"
#include "engine/core/Math.h"
#include "engine/view/Material.h"
#include "engine/view/Mesh.h"

namespace engine {

class SceneObject;

struct ModelFile {
  struct Node {
    std::string name;
    int parent = -1;  // parents come before their children, in the file's order
    Vector3 position{0};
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
  // One value for each time; rotations are quaternions (x, y, z, w). A track with steps holds each value up
  // to the next time; otherwise values are blended.
  struct Track {
    std::string node;
    Path path = Path::Position;
    bool hasSteps = false;
    std::vector<float> times;
    std::vector<Vector4> values;
  };
  struct Animation {
    std::string name;
    float length = 0;  // in seconds
    bool loops = false;
    std::vector<Track> tracks;
  };

  std::vector<Node> nodes;
  std::vector<Skin> skins;
  std::vector<MeshEntry> meshes;
  std::vector<Animation> animations;

  // None, after an error line, for a damaged file. Several assets that lie in one file share the work of
  // reading it.
  static std::shared_ptr<const ModelFile> Read(const AssetFile& file);

  // One object for each node; one with a mesh gets its renderer. A file with several roots gets a common one
  // with the given name.
  std::unique_ptr<SceneObject> Build(const std::string& name) const;
};

}  // namespace engine
