/*
 * Looks up enumeration names and values in a table of entries, with decimal numbers standing in
 * where no name fits.
 */
#include "engine/core/Enum.h"

#include <algorithm>
#include <charconv>

namespace engine {

std::string EnumName(std::span<const EnumEntry> entries, std::int64_t value) {
  // Of several names for one value, the first in the table wins.
  const auto entry = std::find_if(entries.begin(), entries.end(),
                                  [&](const EnumEntry& other) { return other.value == value; });
  return entry == entries.end() ? std::to_string(value) : entry->name;
}

std::optional<std::int64_t> ParseEnum(std::span<const EnumEntry> entries, std::string_view text) {
  for (const EnumEntry& entry : entries) {
    if (text == entry.name) return entry.value;
  }
  std::int64_t number = 0;
  const auto end = std::from_chars(text.data(), text.data() + text.size(), number);
  // The number must fill the whole text: "12x" and an empty text give none.
  if (end.ec != std::errc() || end.ptr != text.data() + text.size()) return std::nullopt;
  return number;
}

}  // namespace engine
