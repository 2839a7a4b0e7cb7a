/*
 * Tells whether an any holds one of the listed number types.
 */
#include "foundation/ObjectExtensions.h"

#include <cstdint>

#include "foundation/DataValue.h"

namespace Orvane {
namespace {

template <class... Types>
bool IsOneOf(const std::any& value) {
  // Only the exact type matches; an empty any has type void and gives false.
  return ((value.type() == typeid(Types)) || ...);
}

}  // namespace

bool IsNumber(const std::any& value) {
  return IsOneOf<std::int8_t, std::uint8_t, std::int16_t, std::uint16_t, std::int32_t, std::uint32_t,
                 std::int64_t, std::uint64_t, float, double, Decimal>(value);
}

}  // namespace Orvane
