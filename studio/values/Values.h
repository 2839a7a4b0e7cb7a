// Kinds of values that scenes and records are written with, such as ranges and values that may be switched
// off, and small sums with them: angles, colours, lists, draws.
#pragma once

#include <concepts>
#include <memory>
#include <string>

#include "engine/core/Asset.h"
#include "engine/core/Colour.h"
#include "engine/core/Enum.h"
#include "engine/core/Format.h"
#include "engine/core/Math.h"
#include "studio/Studio.h"

namespace Tamsel {

// How values read in logs.
std::string ValueText(const Vector2& value);
std::string ValueText(const Vector3& value);
std::string ValueText(const Rect& value);
std::string ValueText(const Colour& value);
std::string ValueText(const std::shared_ptr<Asset>& value);
template <std::convertible_to<FormatValue> T>
std::string ValueText(const T& value) {
  return Format("{0}", value);
}
template <NamedEnum T>
std::string ValueText(T value) {
  return EnumName(value);
}

}  // namespace Tamsel
