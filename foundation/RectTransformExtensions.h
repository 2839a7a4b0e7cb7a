// Sizes and corners of interface rectangles. A new size grows away from the pivot.
#pragma once

#include "engine/ui/UiRect.h"
#include "foundation/Foundation.h"

namespace Orvane {

inline Vector2 GetSize(const Ref<UiRect>& rect) {
  return rect->Size();
}
inline float GetWidth(const Ref<UiRect>& rect) {
  return rect->Width();
}
inline float GetHeight(const Ref<UiRect>& rect) {
  return rect->Height();
}
inline void SetSize(const Ref<UiRect>& rect, Vector2 size) {
  rect->SetExtraSize(rect->ExtraSize() + size - rect->Size());
}
inline void SetWidth(const Ref<UiRect>& rect, float width) {
  SetSize(rect, {width, rect->Height()});
}
inline void SetHeight(const Ref<UiRect>& rect, float height) {
  SetSize(rect, {rect->Width(), height});
}

inline void SetDefaultScale(const Ref<UiRect>& rect) {
  rect->SetLocalScale({1, 1, 1});
}
inline void SetPivotAndAnchors(const Ref<UiRect>& rect, Vector2 point) {
  rect->SetPivot(point);
  rect->SetAnchorLow(point);
  rect->SetAnchorHigh(point);
}
inline void SetPivotX(const Ref<UiRect>& rect, float x) {
  rect->SetPivot({x, rect->Pivot().y});
}

// Their depth stays.
inline void SetLocalPosition(const Ref<UiRect>& rect, Vector2 point) {
  rect->SetLocalPosition({point, rect->LocalPosition().z});
}
// Place one corner at a point of the parent's space.
inline void SetLeftBottomPosition(const Ref<UiRect>& rect, Vector2 point) {
  SetLocalPosition(rect, point - rect->Area().Low());
}
inline void SetRightTopPosition(const Ref<UiRect>& rect, Vector2 point) {
  SetLocalPosition(rect, point - rect->Area().High());
}
inline void SetLeftTopPosition(const Ref<UiRect>& rect, Vector2 point) {
  SetLocalPosition(rect, point - Vector2(rect->Area().Low().x, rect->Area().High().y));
}
inline void SetRightBottomPosition(const Ref<UiRect>& rect, Vector2 point) {
  SetLocalPosition(rect, point - Vector2(rect->Area().High().x, rect->Area().Low().y));
}

}  // namespace Orvane
