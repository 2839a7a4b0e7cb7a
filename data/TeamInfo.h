#pragma once

#include <optional>
#include <string>

#include "data/AssetData.h"

namespace Orvane {

// How a team presents itself.
class TeamInfo {
 public:
  std::optional<std::string> id;
  std::optional<std::string> name;
  int fansCount = 0;
  std::optional<std::string> countryId;
  ListOf<AssetData> assets;

  void Members(MemberList& list) {
    list("id", id);
    list("name", name);
    list("fansCount", fansCount);
    list("countryId", countryId);
    list("assets", assets);
  }
  std::string ToString() const { return ToJson(*this); }
};

}  // namespace Orvane
