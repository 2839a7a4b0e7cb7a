#include "engine/ui/Control.h"

#include "engine/core/Members.h"
#include "engine/ui/Groups.h"

namespace engine {

void Control::Members(MemberList& list) {
  Component::Members(list);
  list("usable", isUsable_);
}

void Control::OnPointerClick(const PointerEvent& event) {
  if (isUsable_ && FadeGroup::LetsUse(Host())) Use(event);
}

}  // namespace engine
