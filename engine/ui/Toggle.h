// Switches, alone or in groups of which at most one is on.
#pragma once

#include "engine/ui/Control.h"

namespace engine {

class ToggleGroup;

class Toggle final : public Control {
 public:
  // Every change is reported, whoever makes it.
  bool On() const { return isOn_; }
  void SetOn(bool on);
  Event<bool>& Changed() { return changed_; }
  // An object that is shown while this is on.
  const Ref<SceneObject>& Mark() const { return mark_; }
  void SetMark(const Ref<SceneObject>& mark);
  const Ref<ToggleGroup>& Group() const { return group_; }
  void SetGroup(const Ref<ToggleGroup>& group) { group_ = group; }

  void Members(MemberList& list) override;
  void OnActivated() override;
  void OnDeactivated() override;

 protected:
  void Use(const PointerEvent&) override { SetOn(!isOn_); }

 private:
  friend class ToggleGroup;
  void Change(bool on);
  void SwitchOthersOff();
  void ShowMark();

  bool isOn_ = false;
  Event<bool> changed_;
  Ref<SceneObject> mark_;
  Ref<ToggleGroup> group_;
};

// When one toggle of the group goes on, the others go off, and report before it reports. Only toggles that
// are active count.
class ToggleGroup final : public Component {
 public:
  // Off: the last toggle that is on stays on when it is clicked.
  bool AllowNone() const { return allowsNone_; }
  void SetAllowNone(bool allow) { allowsNone_ = allow; }

  // The one that is on, or none.
  Ref<Toggle> Active() const;
  // The one that is on goes off and reports, whatever is allowed.
  void AllOff();

  void Members(MemberList& list) override;

 private:
  bool allowsNone_ = false;
};

}  // namespace engine
