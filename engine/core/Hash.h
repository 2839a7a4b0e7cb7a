// A short name for a long text, the same on every machine: for files whose names would be too long or have
// characters that no file name may have.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/Text.h"

namespace engine {

// FNV-1a, 64 bits, as 16 digits.
inline std::string HashOf(std::string_view text) {
  std::uint64_t hash = 0xcbf29ce484222325;
  for (const char c : text) hash = (hash ^ static_cast<unsigned char>(c)) * 0x100000001b3;
  std::string bytes;
  for (int shift = 56; shift >= 0; shift -= 8) bytes += static_cast<char>(hash >> shift);
  return ToHex(bytes);
}

}  // namespace engine
