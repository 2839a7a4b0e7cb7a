#include "studio/motion/MivoTransformRotate.h"

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace engine {
BOOST_DESCRIBE_ENUM(Space, Own, World)
}

namespace Tamsel {

void MivoTransformRotate::Members(MemberList& list) {
  Component::Members(list);
  list("speed", speed);
  list("axis", axis);
  list("relativeTo", relativeTo);
}

void MivoTransformRotate::OnFrame() {
  if (axis == AroundAxis::Non) return;
  Vector3 turn(0);
  turn[static_cast<int>(axis) - 1] = speed * Time::Delta();
  Host().Transform().Turn(turn, relativeTo);
}

}  // namespace Tamsel
