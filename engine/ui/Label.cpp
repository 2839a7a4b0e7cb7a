#include "engine/ui/Label.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Painter.h"

namespace engine {

void Label::Members(MemberList& list) {
  UiElement::Members(list);
  list("text", text_);
  list("fontSize", fontSize_);
  list("align", align_);
  list("hasMarks", hasMarks_);
}

const TextLayout& Label::Lines() const {
  const UiRect* rect = UiRect::Of(Host());
  TextStyle style;
  style.size = fontSize_;
  // 0 means that lines never break.
  style.width = rect && !scroll_ ? std::max(rect->Width(), 1.0f) : 0;
  style.align = static_cast<float>(align_) / 2;
  style.hasMarks = hasMarks_;
  if (!isLaidOut_ || laidOut_ != text_ || !(lines_.Style() == style)) {
    lines_ = TextLayout(text_, style);
    laidOut_ = text_;
    isLaidOut_ = true;
  }
  return lines_;
}

Vector2 Label::UpperLeft() const {
  const UiRect* rect = UiRect::Of(Host());
  const Rect area = rect ? rect->Area() : Rect();
  const Vector2 size = Lines().Size();
  const float free = area.width - size.x;
  const float left = !scroll_ ? 0 : free > 0 ? free * static_cast<float>(align_) / 2 : -*scroll_;
  return {area.x + left, area.Centre().y + size.y / 2};
}

void Label::Paint(Painter& painter, const UiRect& rect, const engine::Colour& colour) {
  const Vector2 corner = UpperLeft(), size = Lines().Size();
  const Rect area = rect.Area();
  const bool isCut = scroll_ && size.x > area.width;
  if (isCut) painter.PushClip(rect.WorldMatrix(), {area.x, corner.y - size.y, area.width, size.y});
  painter.Text(rect.WorldMatrix(), corner, Lines(), colour, Material().get());
  if (cursor_) {
    const Vector2 foot = corner + Lines().Cursor(*cursor_);
    painter.Picture(rect.WorldMatrix(), {foot.x - 1, foot.y - fontSize_ * 0.2f, kCursorWidth, fontSize_},
                    nullptr, {0, 0, 1, 1}, colour);
  }
  if (isCut) painter.PopClip();
}

}  // namespace engine
