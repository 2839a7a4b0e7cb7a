#include "engine/ui/Button.h"

#include "engine/core/Members.h"

namespace engine {

void Button::Members(MemberList& list) {
  Control::Members(list);
  list("clicked", clicked_);
}

}  // namespace engine
