#include "engine/ui/UiElement.h"

#include "engine/core/Members.h"

namespace engine {

void UiElement::Members(MemberList& list) {
  Component::Members(list);
  list("colour", colour_);
  list("touchable", isTouchable_);
  list("material", material_);
}

}  // namespace engine
