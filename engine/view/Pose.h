// A mesh as its bones move it, computed on the processor: baking, bounds and drawing then share one result,
// and without a graphics card it is as fast as a shader would be. For the sources of this folder.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/view/Mesh.h"

namespace engine {

// How cloth leaves the pose: a few points have moved in the world, and vertices take their shares of that.
struct Sway {
  struct Share {
    std::uint32_t point;
    float part;
  };
  struct Vertex {
    std::uint32_t index;
    std::uint32_t end;  // of its shares, which begin where those of the vertex before end
  };

  std::vector<Vector3> offsets;
  std::vector<Vertex> vertices;
  std::vector<Share> shares;
  std::int64_t version = 0;  // rises when offsets change
};

struct PoseBuffer {
  struct Corner {
    Vector3 place, normal;  // the normal's length means nothing
  };

  PoseBuffer() = default;
  PoseBuffer(const PoseBuffer&) = delete;
  PoseBuffer& operator=(const PoseBuffer&) = delete;
  ~PoseBuffer();

  // Computes the mesh anew if it, a bone, a blend shape or its cloth has changed since the last call. "bones"
  // are whole matrices from the mesh's space; blend shapes count from 0 to 100; "sway" may be none. Of the
  // mesh's vertices the first "count" are needed.
  void Update(const std::shared_ptr<Mesh>& mesh, const std::vector<Matrix>& bones,
              const std::vector<float>& blendShapes, const std::shared_ptr<const Sway>& sway,
              std::size_t count);

  // For drawing: the posed vertices on the graphics device.
  unsigned Vertices();

  std::vector<Corner> corners;
  Bounds bounds;

 private:
  void Compute(std::size_t count);
  void Bend();

  std::shared_ptr<Mesh> mesh_;
  std::vector<Matrix> bones_;
  std::vector<float> blendShapes_;
  std::shared_ptr<const Sway> sway_;
  std::int64_t swayVersion_ = 0;
  unsigned vertices_ = 0, buffer_ = 0;
  bool isLaidOut_ = false, isTransferDue_ = true;
};

}  // namespace engine
