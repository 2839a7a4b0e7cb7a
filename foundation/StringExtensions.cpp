#include "foundation/StringExtensions.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/core/Number.h"
#include "engine/core/Text.h"

namespace Orvane {

std::string ToByteArray(std::string_view text, Encoding encoding) {
  if (encoding == Encoding::UTF8) return std::string(text);
  std::string bytes;
  while (!text.empty()) {
    const char32_t character = TakeCharacter(text);
    if (character < 0x80) {
      bytes += static_cast<char>(character);
    } else {
      bytes.append(character > 0xFFFF ? 2 : 1, '?');
    }
  }
  return bytes;
}

std::string KiloFormat(std::int32_t number) {
  struct Unit {
    std::int32_t from;
    float size;
    int decimals;
    char letter;
  };
  static constexpr Unit kUnits[] = {{1'000'000'000, 1e9f, 3, 'G'},
                                    {10'000'000, 1e6f, 1, 'M'},
                                    {1'000'000, 1e6f, 3, 'M'},
                                    {10'000, 1e3f, 1, 'K'},
                                    {1'000, 1e3f, 3, 'K'}};
  for (const Unit& unit : kUnits) {
    if (number >= unit.from)
      return FixedText(static_cast<float>(number) / unit.size, unit.decimals) + unit.letter;
  }
  return std::to_string(number);
}

std::string KiloFormat(float number) {
  const double whole = std::floor(static_cast<double>(number));
  return KiloFormat(
      static_cast<std::int32_t>(std::clamp(std::isnan(whole) ? 0 : whole, -2147483648.0, 2147483647.0)));
}

std::string SSubstring(std::string_view text, int maxSize) {
  if (maxSize < 0) throw std::invalid_argument("maxSize is negative");
  const auto units = static_cast<std::size_t>(maxSize);
  // A byte makes one unit at the most.
  if (text.size() <= units || Utf16Length(text) <= units) return std::string(text);
  return std::string(CutUtf16(text, units)) + "... TRUNCATED";
}

std::string ToTitle(std::string_view text) {
  const std::string lower = Lower(text);
  std::string title;
  bool isInWord = false;
  for (std::string_view rest = lower; !rest.empty();) {
    const std::string_view before = rest;
    const char32_t character = TakeCharacter(rest);
    const std::string_view letter = before.substr(0, before.size() - rest.size());
    title += isInWord ? std::string(letter) : Upper(letter);
    const bool isSeparator =
        character < 0x80 && !std::isalnum(static_cast<int>(character)) && character != '\'';
    isInWord = !isSeparator;
  }
  return title;
}

}  // namespace Orvane
