#include "engine/view/Clothes.h"

#include "engine/view/Renderer.h"
#include "engine/view/Shader.h"

namespace engine {

const std::shared_ptr<Mesh>& Clothes::Uncovered(const std::shared_ptr<Mesh>& mesh) {
  now_.clear();
  for (const Ref<SkinRenderer>& cloth : worn_) {
    if (!cloth || !cloth->IsOn() || !cloth->Mesh()) continue;
    for (const MeshData::Cover& cover : cloth->Mesh()->Data().covers) {
      const auto part = static_cast<std::size_t>(cover.part);
      if (cover.mesh != mesh->Name() || part >= cloth->Materials().size()) continue;
      const std::shared_ptr<Material>& material = cloth->Materials()[part];
      if (material && StateOf(*material).writesDepth) now_.push_back({cloth->Mesh(), &cover});
    }
  }
  if (now_.empty()) return mesh;
  if (uncovered_ && whole_ == mesh && layers_ == now_) return uncovered_;
  whole_ = mesh;
  layers_ = now_;
  std::vector<bool> covered(mesh->TriangleCount());
  for (const Layer& layer : layers_) {
    const std::vector<bool>& more = layer.cover->triangles;
    // Clothes that were made for another body know nothing about this one.
    if (more.size() != covered.size()) continue;
    for (std::size_t i = 0; i < covered.size(); ++i) covered[i] = covered[i] || more[i];
  }
  uncovered_ = mesh->Without(covered);
  return uncovered_;
}

}  // namespace engine
