#include "engine/scene/Component.h"

#include "engine/core/Guard.h"
#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

namespace engine {

void Component::Members(MemberList& list) {
  list("enabled", isEnabled_);
}

std::string Component::Describe() const {
  const std::string name = ClassName(*this);
  return host_ ? host_->Path() + " (" + name + ")" : name;
}

void Component::SetEnabled(bool enabled) {
  isEnabled_ = enabled;
  if (isCreated_) Refresh();
}

bool Component::IsOn() const {
  return isEnabled_ && !isEnded_ && host_->ActiveInHierarchy();
}

bool Component::TakesEvents() const {
  return IsOn() && !isDoomed_ && !host_->isGoing_;
}

bool Component::Call(std::string_view operation, const std::any& value) {
  const Operation* found = type_->Members(*this).FindOperation(operation);
  if (!found) return false;
  Guard(this, [&] { found->call(*this, value); });
  return true;
}

void Component::Create() {
  if (isCreated_ || isGone_) return;
  if (World::Get().IsClosed()) {
    isGone_ = true;
    return;
  }
  isCreated_ = true;
  Guard(this, [this] { OnCreated(); });
}

void Component::Refresh() {
  const bool shouldBeOn = !isEnding_ && !isGone_ && IsOn();
  if (shouldBeOn == isActivated_) return;
  isActivated_ = shouldBeOn;
  World::Get().UpdateLists(*this);
  if (shouldBeOn) {
    Guard(this, [this] { OnActivated(); });
  } else {
    Guard(this, [this] { OnDeactivated(); });
  }
}

}  // namespace engine
