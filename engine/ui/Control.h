// The base of what players use: buttons, switches, fields. A control takes the whole press, so that what
// carries it hears nothing of it; other components on its object get the same events.
#pragma once

#include "engine/ui/Pointers.h"

namespace engine {

class Control : public Component,
                public PointerDownHandler,
                public PointerUpHandler,
                public PointerClickHandler {
 public:
  bool Usable() const { return isUsable_; }
  void SetUsable(bool usable) { isUsable_ = usable; }

  void OnPointerDown(const PointerEvent&) override {}
  void OnPointerUp(const PointerEvent&) override {}
  // Only while it is usable, and every group above it too.
  void OnPointerClick(const PointerEvent& event) final;

  void Members(MemberList& list) override;

 protected:
  virtual void Use(const PointerEvent& event) = 0;

 private:
  bool isUsable_ = true;
};

}  // namespace engine
