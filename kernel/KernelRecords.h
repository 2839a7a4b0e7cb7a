// Small values that the folders of the framework hand to each other.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "foundation/SequenceExtensions.h"

namespace Orvane {

// What the player has answered to a request for permissions.
struct PermissionRequestResult {
  std::vector<std::pair<std::string, bool>> permissions;  // in the order of the request

  // One flag for each name.
  static PermissionRequestResult Create(const std::vector<std::string>& perms,
                                        const std::vector<bool>& isGranted) {
    PermissionRequestResult result;
    for (std::size_t i = 0; i < perms.size(); ++i) result.permissions.emplace_back(perms[i], isGranted.at(i));
    return result;
  }

  // False for one that was not asked for.
  bool IsGranted(std::string_view permission) const {
    for (const auto& [name, isGranted] : permissions) {
      if (name == permission) return isGranted;
    }
    return false;
  }

  // "[camera: True,files: False]"
  std::string ToString() const {
    return ArrayString(Select(permissions, [](const auto& permission) {
      return Format("{0}: {1}", permission.first, permission.second);
    }));
  }
};

struct GameIdentity {
  std::string title;
};

struct GameProperties {
  std::string leaderboardId;
};

}  // namespace Orvane
