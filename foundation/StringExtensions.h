// Texts for people, logs and servers.
#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "foundation/Foundation.h"

namespace Orvane {

template <std::convertible_to<std::string_view> Text>
bool IsNullOrEmpty(const Text& text) {
  return std::string_view(text).empty();
}
inline bool IsNullOrEmpty(const std::optional<std::string>& text) {
  return !text || text->empty();
}

enum class Encoding { ASCII, UTF8 };
inline constexpr Encoding DefaultEncoding = Encoding::ASCII;

// ASCII has one byte for each UTF-16 unit, and "?" for what it cannot say.
std::string ToByteArray(std::string_view text, Encoding encoding = DefaultEncoding);

// "999", "1.500K", "25.0K", "1.235M", "12.3M", "1.500G".
std::string KiloFormat(std::int32_t number);
std::string KiloFormat(float number);

// The first so many UTF-16 units and "... TRUNCATED", when the text is longer.
std::string SSubstring(std::string_view text, int maxSize);

// Each word with a capital, all else in lower case.
std::string ToTitle(std::string_view text);

}  // namespace Orvane
