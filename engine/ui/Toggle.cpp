#include "engine/ui/Toggle.h"

#include <vector>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

// Those that are active, in order of their activation.
std::vector<Toggle*> toggles;

std::vector<Ref<Toggle>> TogglesOf(const ToggleGroup& group) {
  std::vector<Ref<Toggle>> found;
  for (Toggle* toggle : toggles) {
    if (toggle->Group() == &group) found.emplace_back(toggle);
  }
  return found;
}

}  // namespace

void Toggle::Members(MemberList& list) {
  Control::Members(list);
  list("on", isOn_);
  list("changed", changed_);
  list("mark", mark_);
  list("group", group_);
}

void Toggle::OnActivated() {
  toggles.push_back(this);
  ShowMark();
  // What was chosen while it was hidden counts too.
  if (isOn_ && group_ && group_->IsOn()) SwitchOthersOff();
}

void Toggle::OnDeactivated() {
  std::erase(toggles, this);
}

void Toggle::SetMark(const Ref<SceneObject>& mark) {
  mark_ = mark;
  ShowMark();
}

void Toggle::ShowMark() {
  if (mark_) mark_->SetActive(isOn_);
}

void Toggle::SetOn(bool on) {
  if (on == isOn_) return;
  ToggleGroup* group = group_ && group_->IsOn() && IsOn() ? group_.Get() : nullptr;
  if (!group) return Change(on);
  if (!on) {
    if (group->AllowNone() || group->Active() != this) Change(false);
    return;
  }
  isOn_ = true;
  SwitchOthersOff();
  ShowMark();
  // A listener of the others may have switched this one off again.
  if (isOn_) changed_.Raise(true);
}

void Toggle::Change(bool on) {
  isOn_ = on;
  ShowMark();
  changed_.Raise(on);
}

void Toggle::SwitchOthersOff() {
  for (const Ref<Toggle>& other : TogglesOf(*group_)) {
    if (other && other != this && other->isOn_) other->Change(false);
  }
}

void ToggleGroup::Members(MemberList& list) {
  Component::Members(list);
  list("allowNone", allowsNone_);
}

Ref<Toggle> ToggleGroup::Active() const {
  for (const Ref<Toggle>& toggle : TogglesOf(*this)) {
    if (toggle->On()) return toggle;
  }
  return nullptr;
}

void ToggleGroup::AllOff() {
  for (const Ref<Toggle>& toggle : TogglesOf(*this)) {
    if (toggle && toggle->isOn_) toggle->Change(false);
  }
}

}  // namespace engine
