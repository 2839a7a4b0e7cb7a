// A mesh as its bones move it, computed on the processor: baking, bounds and drawing then share one result,
// and without a graphics card it is as fast as a shader would be. For the sources of this folder.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/view/Mesh.h"

namespace engine {

// What moves less than this stays where it is. Much less than a pixel, however near the camera is; and more
// than what rounding changes.
constexpr float kStill = 1e-5f;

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

  // Computes the corners whose bones, blend shapes or cloth have changed since the last call. "bones" are
  // whole matrices from the mesh's space; blend shapes count from 0 to 100; "sway" may be none. Of the mesh's
  // corners the first "count" are needed.
  void Update(const std::shared_ptr<Mesh>& mesh, const std::vector<Matrix>& bones,
              const std::vector<float>& blendShapes, const std::shared_ptr<const Sway>& sway,
              std::size_t count);

  // For drawing: the posed vertices on the graphics device.
  unsigned Vertices();

  // They go along with the bone that moves most of them: a head that turns, and all that is worn on it, stays
  // as it is.
  std::vector<Corner> corners;
  Matrix toWorld{1};

 private:
  void Forget(const std::shared_ptr<Mesh>& mesh, const std::vector<float>& blendShapes,
              const std::shared_ptr<const Sway>& sway);
  // Takes over those that have moved among each other. False: none.
  bool Follow(const std::vector<Matrix>& bones);
  void Compute(std::size_t count);
  void Bend();

  // Of the corners, those that were needed when the bones moved last, and those that another camera, which
  // shows a larger figure, has needed since then: the next time all are computed at once.
  std::size_t first_ = 0, more_ = 0;
  std::shared_ptr<Mesh> mesh_;
  std::vector<Matrix> bones_;  // as the corners know them, in their space
  std::vector<float> blendShapes_;
  std::shared_ptr<const Sway> sway_;
  std::int64_t swayVersion_ = 0;
  std::vector<std::uint8_t> sways_;  // 1: a corner that has a part in the cloth
  unsigned vertices_ = 0, buffer_ = 0;
  bool isLaidOut_ = false, isTransferDue_ = true;
};

}  // namespace engine
