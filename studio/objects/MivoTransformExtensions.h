// Changes of one coordinate of a place, and of all that lies below an object. The toolkit's names for it are
// KvPosition and KvTransformExtensions.
#pragma once

#include "engine/scene/SceneObject.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoTransformExtensions {
 public:
  static void Set_X(Transform& target, float x) { SetPart(target, 0, x); }
  static void Set_Y(Transform& target, float y) { SetPart(target, 1, y); }
  static void Set_Z(Transform& target, float z) { SetPart(target, 2, z); }
  static void SetLocal_X(Transform& target, float x) { SetLocalPart(target, 0, x); }
  static void SetLocal_Y(Transform& target, float y) { SetLocalPart(target, 1, y); }
  static void SetLocal_Z(Transform& target, float z) { SetLocalPart(target, 2, z); }

  static void Add_X(Transform& target, float x) { Add(target, {x, 0, 0}); }
  static void Add_Y(Transform& target, float y) { Add(target, {0, y, 0}); }
  static void Add_Z(Transform& target, float z) { Add(target, {0, 0, z}); }
  static void Add(Transform& target, Vector3 add) { target.SetPosition(target.Position() + add); }
  static void AddLocal_X(Transform& target, float x) { AddLocal(target, {x, 0, 0}); }
  static void AddLocal_Y(Transform& target, float y) { AddLocal(target, {0, y, 0}); }
  static void AddLocal_Z(Transform& target, float z) { AddLocal(target, {0, 0, z}); }
  static void AddLocal(Transform& target, Vector3 offset) {
    target.SetLocalPosition(target.LocalPosition() + offset);
  }

  // Inactive ones too.
  static void RemoveAllChildren(Transform& target);
  static void SetChildLayer(Transform& target, int layer);
  static void SetSelfAndChildLayer(Transform& target, int layer);

 private:
  static void SetPart(Transform& target, int part, float value);
  static void SetLocalPart(Transform& target, int part, float value);
};

}  // namespace Tamsel

using KvPosition = Tamsel::MivoTransformExtensions;
using KvTransformExtensions = Tamsel::MivoTransformExtensions;

class KvEulerAngles {
 public:
  // Of the local turn, in degrees.
  static void Set_Z(Transform& target, float z) {
    const Vector3 angles = target.LocalAngles();
    target.SetLocalAngles({angles.x, angles.y, z});
  }
};
