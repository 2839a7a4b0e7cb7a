#include "studio/objects/MivoTransformExtensions.h"

#include "foundation/TransformExtensions.h"

namespace Tamsel {

void MivoTransformExtensions::SetPart(Transform& target, int part, float value) {
  Vector3 position = target.Position();
  position[part] = value;
  target.SetPosition(position);
}

void MivoTransformExtensions::SetLocalPart(Transform& target, int part, float value) {
  Vector3 position = target.LocalPosition();
  position[part] = value;
  target.SetLocalPosition(position);
}

void MivoTransformExtensions::RemoveAllChildren(Transform& target) {
  for (const auto& child : target.Host().Children()) Destroy(*child);
}

void MivoTransformExtensions::SetChildLayer(Transform& target, int layer) {
  for (const auto& child : target.Host().Children()) SetSelfAndChildLayer(child->Transform(), layer);
}

void MivoTransformExtensions::SetSelfAndChildLayer(Transform& target, int layer) {
  MoveToLayer(target.Host(), layer);
}

}  // namespace Tamsel
