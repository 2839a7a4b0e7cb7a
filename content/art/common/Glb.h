// A model file in memory, and its way into a binary glTF file. The same model always gives the same bytes.
// Space is right-handed, x to a figure's left when it faces +z. Texture coordinates count from the upper
// left.
#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <map>
#include <string>
#include <vector>

namespace art {

struct Glb {
  struct Vertex {
    glm::vec3 position{0}, normal{0, 0, 1};
    glm::vec2 uv1{0}, uv2{0};
    glm::u8vec4 joints{0};
    glm::vec4 weights{0};  // any sum; stored as shares of 255
    float loose = 0;       // how far cloth may swing here, up to 1
  };

  // Offsets for each vertex at full effect.
  struct Morph {
    std::vector<glm::vec3> positions, normals;
  };

  // One sub-mesh with its own material.
  struct Part {
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> triangles;  // three indices each, counter-clockwise from outside
    // The same shape with ever fewer of them, for figures that look ever smaller; or none.
    std::vector<std::vector<std::uint32_t>> lighter{};
    std::vector<Morph> morphs;  // as many in every part of a mesh
    int material = -1;
    // By the names of other meshes: which of their triangles, and after them those of their lighter shapes,
    // nobody sees below this part and those before it.
    std::map<std::string, std::vector<bool>> covers{};
  };

  // Second texture coordinates, joints with weights, and looseness are stored when any vertex of the mesh
  // uses them.
  struct Mesh {
    std::string name;
    std::vector<Part> parts;
    std::vector<std::string> morphNames;
  };

  struct Material {
    std::string name;
    glm::vec4 colour{1};
    std::string texture;  // path relative to the file; may be empty
  };

  struct Node {
    std::string name;
    int parent = -1;
    glm::vec3 position{0};
    glm::quat rotation{1, 0, 0, 0};
    glm::vec3 scale{1};
    int mesh = -1, skin = -1;
  };

  struct Skin {
    std::vector<int> joints;  // nodes
    std::vector<glm::mat4> inverseBind;
  };

  enum class Path { Position, Rotation, Scale };

  // Rotations are quaternions (x, y, z, w), the others leave w out.
  struct Track {
    int node = 0;
    Path path = Path::Position;
    bool step = false;  // holds each value up to the next key
    std::vector<float> times;
    std::vector<glm::vec4> values;
  };

  struct Animation {
    std::string name;
    bool loop = false;
    std::vector<Track> tracks;
  };

  std::vector<Node> nodes;
  std::vector<Mesh> meshes;
  std::vector<Material> materials;
  std::vector<Skin> skins;
  std::vector<Animation> animations;
};

std::vector<std::byte> EncodeGlb(const Glb& file);
void WriteGlb(const std::filesystem::path& path, const Glb& file);

}  // namespace art
