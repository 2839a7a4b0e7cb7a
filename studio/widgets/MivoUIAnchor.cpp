/*
 * Sets both anchors of a rect to one of nine points. OnFrame compares anchorPos with the last
 * value, so the rect is touched when it changes and not in each frame.
 */
#include "studio/widgets/MivoUIAnchor.h"

#include "engine/core/Members.h"
#include "engine/ui/UiRect.h"

namespace Tamsel {

void MivoUIAnchor::Members(MemberList& list) {
  Component::Members(list);
  list("anchorPos", anchorPos);
}

void MivoUIAnchor::OnFrame() {
  if (!detectable_) {
    // The first place is applied directly, because a value that starts out equal reports no
    // change.
    UpdateAnchor(anchorPos);
    detectable_.emplace(anchorPos);
    detectable_->onValueChanged = [this](AnchorPos position) { UpdateAnchor(position); };
  }
  detectable_->SetValue(anchorPos);
}

void MivoUIAnchor::SetUIAnchorPos(AnchorPos position) {
  // Kept in step, or the next OnFrame would bring the old place back.
  anchorPos = position;
  if (detectable_) detectable_->SetValue(position);
}

void MivoUIAnchor::UpdateAnchor(AnchorPos position) {
  UiRect* rect = UiRect::Of(Host());
  if (!rect) return;
  // Row by row from the upper left; anything else is the middle.
  int index = static_cast<int>(position) - 1;
  if (index < 0 || index > 8) index = 4;
  // MiddleRight is 6, so index 5: column 2 and row 1 give (1, 0.5). The row is subtracted from 1
  // because y grows upwards.
  const Vector2 anchor(static_cast<float>(index % 3) / 2, 1 - static_cast<float>(index / 3) / 2);
  rect->SetAnchorLow(anchor);
  rect->SetAnchorHigh(anchor);
  rect->SetExtraSize(Vector2(0));
  Host().SetName("Anchor_" + EnumName(position));
}

}  // namespace Tamsel
