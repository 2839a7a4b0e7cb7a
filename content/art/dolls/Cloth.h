// The colours of cloth, from which both wardrobes choose.
#pragma once

#include <cstdint>

namespace art {

// Names shared shades as compile-time numbers of 24 bits, with red in the highest byte, then
// green, then blue. In kTeal these are 0x27, 0xB7 and 0xB0; there is no alpha.
inline constexpr std::uint32_t kCream = 0xFFF6E6, kTeal = 0x27B7B0, kCoral = 0xFF6F61, kSun = 0xFFC93C,
                               kDenim = 0x5D94DC, kLavender = 0xB79CF2, kViolet = 0x5A4FA8, kMint = 0x8FE3C4,
                               kPink = 0xFFB3C9, kNavy = 0x2F4A8A, kMustard = 0xF2B134, kRed = 0xF0524F,
                               kGreen = 0x2FA36B, kOrange = 0xFF8A3C, kWhite = 0xFFFFFF, kBerry = 0xE0527F,
                               kSky = 0x7CC4F2, kBrown = 0x8A4A3A, kGrey = 0x8E93AD, kInk = 0x35335E;

}  // namespace art
