// What clothes leave to see of a mesh below them. For the sources of this folder.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Object.h"
#include "engine/view/Mesh.h"

namespace engine {

class SkinRenderer;

class Clothes {
 public:
  explicit Clothes(std::vector<Ref<SkinRenderer>> worn) : worn_(std::move(worn)) {}

  // The mesh without what is covered now: clothes may be switched off, lose parts or turn transparent at any
  // time.
  const std::shared_ptr<Mesh>& Uncovered(const std::shared_ptr<Mesh>& mesh);

 private:
  struct Layer {
    std::shared_ptr<Mesh> mesh;
    const MeshData::Cover* cover;  // one of that mesh's
    bool operator==(const Layer&) const = default;
  };

  std::vector<Ref<SkinRenderer>> worn_;
  std::vector<Layer> layers_, now_;  // that the result was made for, and those that are there now
  std::shared_ptr<Mesh> whole_, uncovered_;
};

}  // namespace engine
