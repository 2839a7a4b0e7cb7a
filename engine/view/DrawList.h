// What one camera, or one stretch of a canvas, draws of renderers, in its order. For the sources of this
// folder and for classes that derive Renderer.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/core/Math.h"
#include "engine/view/Graphics.h"
#include "engine/view/Mesh.h"
#include "engine/view/Shader.h"
#include "engine/view/StillStart.h"

namespace engine {

class Renderer;

// A mesh's copy on the graphics device.
struct DeviceMesh {
  DeviceMesh() = default;
  DeviceMesh(const DeviceMesh&) = delete;
  DeviceMesh& operator=(const DeviceMesh&) = delete;
  ~DeviceMesh();

  unsigned vertices = 0, corners = 0, indices = 0;
  bool hasShortIndices = false;
  const std::int64_t number = ++made;  // names are given anew, numbers never

 private:
  static inline std::int64_t made = 0;
};

class DrawList {
 public:
  // Below canvases "isSorted" is off: the hierarchy alone decides there, after the sort order.
  DrawList(const DrawSpace& space, bool isSorted) : space_(space), isSorted_(isSorted) {}

  // Begins anew, for another picture, in the memory that it has.
  void Start(const DrawSpace& space) {
    space_ = space;
    items_.clear();
    corners_.clear();
    indices_.clear();
  }

  // The mesh, or one of its lighter shapes, counted from 1, with the renderer's materials. "vertices" may
  // name others than the mesh's own. Blended things are sorted by the place that stands for them.
  void AddMesh(const Renderer& renderer, const Mesh& mesh, const Matrix& toWorld, Vector3 place,
               unsigned vertices = 0, std::size_t lighter = 0);
  // Flat things, seen from both sides, in the world. Without a material they are unlit and blended. The
  // texture takes the place of the materials' own.
  void AddFlat(const Renderer& renderer, std::span<const FlatVertex> vertices,
               std::span<const std::uint16_t> indices, Vector3 place, Texture* texture = nullptr);

  bool Empty() const { return items_.empty(); }
  // Whether anything here needs the depth of what was drawn before it.
  bool HasSolids() const;
  void Draw(const DrawSpace& space, bool testsDepth = true);

  // For renderers that turn their flat things towards the viewer.
  const DrawSpace& Space() const { return space_; }

 private:
  struct Item {
    const Renderer* renderer;
    const Material* material;
    Texture* texture;  // in place of the material's own
    Matrix toWorld;
    unsigned vertices;  // 0: flat
    std::int64_t mesh;  // its number; 0 when its corners move by themselves
    std::uint32_t first, count;
    std::uint32_t firstCorner, corners;
    bool hasShortIndices, isMirrored;
    int sortOrder, queue;
    float distance;
    std::uint64_t look;
    bool isStill;             // comes before all that moves
    const Texture* enlarged;  // has fewer pixels than the screen shows of it
  };
  void Add(Item item, const Renderer& renderer, const Material& material, Vector3 place);
  const Texture* EnlargedOn(const Mesh& mesh, const Material& material, const Matrix& toWorld,
                            Vector3 place) const;
  std::uint64_t LookOf(const Item& item, Fingerprint look) const;
  // Solid things look the same in any order.
  void PutStillFirst(const StillStart& start);
  void DrawItem(const Item& item, const DrawSpace& space, bool testsDepth) const;

  DrawSpace space_;
  bool isSorted_;
  std::vector<Item> items_;
  std::vector<FlatVertex> corners_;
  std::vector<std::uint16_t> indices_;
};

// What interface pictures and sprites look like without a material: unlit and blended.
const Material& PlainMaterial();
// The same where nothing below shows through.
const Material& SolidMaterial();

}  // namespace engine
