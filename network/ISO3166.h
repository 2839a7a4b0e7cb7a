#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundation/Foundation.h"

namespace Orvane {

struct ISO3166Country {
  std::string Name;  // short enough for a button
  std::string Alpha2, Alpha3;
  int NumericCode;
};

// The countries of the world and their codes.
struct ISO3166 {
  static const std::vector<ISO3166Country>& Collection();
  // None when there is no such country. Minds case.
  static const ISO3166Country* FromAlpha2(std::string_view alpha2);
};

}  // namespace Orvane
