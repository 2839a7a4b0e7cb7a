// The canvas below which popups are placed, with the mask that darkens what lies behind them.
#pragma once

#include "engine/ui/Pointers.h"
#include "foundation/Foundation.h"

namespace Orvane {

class IModalsCanvas {
 public:
  virtual ~IModalsCanvas() = default;
  virtual Event<>& MaskClickEvent() = 0;
  virtual void ShowMask() = 0;
  virtual void HideMask() = 0;
};

class ModalsCanvas : public Component, public IModalsCanvas {
 public:
  Ref<SceneObject> mask;

  Event<>& MaskClickEvent() override { return maskClickEvent_; }
  void ShowMask() override;
  void HideMask() override;

  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  void OnMaskClick(PointerEvent) { maskClickEvent_.Raise(); }

  Event<> maskClickEvent_;
};

}  // namespace Orvane
