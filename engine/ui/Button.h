// A button tells that it was clicked; how it looks and sounds meanwhile is up to other components.
#pragma once

#include "engine/ui/Control.h"

namespace engine {

class Button final : public Control {
 public:
  Event<>& Clicked() { return clicked_; }

  void Members(MemberList& list) override;

 protected:
  void Use(const PointerEvent&) override { clicked_.Raise(); }

 private:
  Event<> clicked_;
};

}  // namespace engine
