// A mesh as its bones move it, computed on the processor: baking, bounds and drawing then share one result,
// and without a graphics card it is as fast as a shader would be. For the sources of this folder.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/view/Mesh.h"

namespace engine {

struct PoseBuffer {
  struct Corner {
    Vector3 place, normal;  // the normal's length means nothing
  };

  PoseBuffer() = default;
  PoseBuffer(const PoseBuffer&) = delete;
  PoseBuffer& operator=(const PoseBuffer&) = delete;
  ~PoseBuffer();

  // Computes the mesh anew if it, a bone or a blend shape has changed since the last call. "bones" are whole
  // matrices from the mesh's space; blend shapes count from 0 to 100.
  void Update(const std::shared_ptr<Mesh>& mesh, std::vector<Matrix> bones,
              const std::vector<float>& blendShapes);

  // For drawing: the posed vertices on the graphics device.
  unsigned Vertices();

  std::vector<Corner> corners;
  Bounds bounds;

 private:
  void Compute();

  std::shared_ptr<Mesh> mesh_;
  std::vector<Matrix> bones_;
  std::vector<float> blendShapes_;
  unsigned vertices_ = 0, buffer_ = 0;
  bool isLaidOut_ = false, isTransferDue_ = true;
};

}  // namespace engine
