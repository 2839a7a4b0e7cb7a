#include "engine/ui/Groups.h"

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiElement.h"

namespace engine {

void FadeGroup::Members(MemberList& list) {
  Component::Members(list);
  list("opacity", opacity_);
  list("usable", isUsable_);
  list("touchable", isTouchable_);
}

bool FadeGroup::LetsUse(const SceneObject& object) {
  for (const SceneObject* above = &object; above; above = above->ParentObject()) {
    const auto* group = Part<FadeGroup>(*above);
    if (group && group->Enabled() && !group->Usable()) return false;
  }
  return true;
}

}  // namespace engine
