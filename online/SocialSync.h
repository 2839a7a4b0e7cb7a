// Links the player's logins at social networks to the player on the game server.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/injection/Inject.h"
#include "foundation/Foundation.h"
#include "online/SocialConnectData.h"

namespace Orvane {

class ISocialSync {
 public:
  virtual ~ISocialSync() = default;
  virtual void RefreshRelationsScores(const std::string& levelConfigId) = 0;
  virtual void RefreshRelationships() = 0;
};

class SocialSync : public Injectable, public ISocialSync {
 public:
  // Goes on after the call; signals tell how it ends.
  virtual void ConnectToNetwork(const SocialConnectData& socialConnectData) = 0;
};

// For a game without a server: logins stay on the device.
class NullSocialSync : public SocialSync {
 public:
  void RefreshRelationsScores(const std::string& /*levelConfigId*/) override {}
  void RefreshRelationships() override {}
  void ConnectToNetwork(const SocialConnectData& /*socialConnectData*/) override {}
};

}  // namespace Orvane
