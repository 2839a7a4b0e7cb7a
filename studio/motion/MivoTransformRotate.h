#pragma once

#include <boost/describe/enum.hpp>

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "studio/Studio.h"

namespace Tamsel {

enum class AroundAxis { Non, X, Y, Z };
BOOST_DESCRIBE_ENUM(AroundAxis, Non, X, Y, Z)

// Turns its object without end.
class MivoTransformRotate : public Component {
 public:
  float speed = 10;  // degrees a second
  AroundAxis axis = AroundAxis::Y;
  Space relativeTo = Space::World;

  void OnFrame() override;
  void Members(MemberList& list) override;
};

}  // namespace Tamsel
