/*
 * Turns vectors, rectangles, colours and assets into text for logs, with the parts in a fixed
 * order.
 */
#include "studio/values/Values.h"

namespace Tamsel {

std::string ValueText(const Vector2& value) {
  return Format("({0}, {1})", value.x, value.y);
}

std::string ValueText(const Vector3& value) {
  return Format("({0}, {1}, {2})", value.x, value.y, value.z);
}

std::string ValueText(const Rect& value) {
  return Format("(x:{0}, y:{1}, width:{2}, height:{3})", value.x, value.y, value.width, value.height);
}

std::string ValueText(const Colour& value) {
  return Format("RGBA({0}, {1}, {2}, {3})", value.r, value.g, value.b, value.a);
}

// A missing asset gives an empty text, so callers need not test for null first.
std::string ValueText(const std::shared_ptr<Asset>& value) {
  return value ? value->Describe() : "";
}

}  // namespace Tamsel
