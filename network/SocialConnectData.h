#pragma once

#include <optional>
#include <string>

#include "data/SocialNetwork.h"
#include "foundation/Foundation.h"

namespace Orvane {

// One login at a social network.
struct SocialConnectData {
  using Text = std::optional<std::string>;

  SocialNetwork network = SocialNetwork::NoNetwork;
  Text email = {};
  Text photoUrl = {};
  Text userName = {};
  Text userId = {};
  Text userToken = {};
  bool firstTimeConnect = false;
  bool initiatedByUser = false;  // rather than by the game
};

}  // namespace Orvane
