/*
 * Switches the mask object on and off and passes clicks on it to the listeners of MaskClickEvent;
 * without a mask nothing is hooked up, and showing or hiding has no effect.
 */
#include "scenes-ui/ModalsCanvas.h"

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "foundation/ObjectExtensions.h"

namespace Orvane {

void ModalsCanvas::Members(MemberList& list) {
  Component::Members(list);
  list("mask", mask);
}

void ModalsCanvas::OnCreated() {
  if (!mask) return;
  if (const auto trigger = mask->Get<PointerHooks>()) {
    AddTriggertListener(trigger, PointerKind::Click, {this, &ModalsCanvas::OnMaskClick});
  }
}

void ModalsCanvas::ShowMask() {
  if (mask) mask->SetActive(true);
}

void ModalsCanvas::HideMask() {
  if (mask) mask->SetActive(false);
}

}  // namespace Orvane
