#pragma once

#include <span>
#include <string_view>

#include "foundation/Foundation.h"

namespace Orvane {

struct ISO3166Country {
  std::string_view Name;  // short enough for a button
  std::string_view Alpha2, Alpha3;
  int NumericCode;
};

// The countries of the world and their codes.
struct ISO3166 {
  static std::span<const ISO3166Country> Collection();
  // None when there is no such country. Minds case.
  static const ISO3166Country* FromAlpha2(std::string_view alpha2);
};

}  // namespace Orvane
