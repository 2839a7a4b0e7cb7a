// Who the player is on the game server and on social networks.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "data/AssetData.h"
#include "data/GenericPropertyData.h"
#include "data/SocialNetwork.h"
#include "data/StateModel.h"

namespace Orvane {

// All texts are none until they are known.
class SocialStateData : public Stored<SocialStateData, IStateData> {
 public:
  using Text = std::optional<std::string>;

  Text playerId;
  Text playerName;
  Text facebookId;
  Text facebookName;
  Text gameCenterId;
  Text googlePlayId;
  Text email;
  std::shared_ptr<AssetData> profileImage = std::make_shared<AssetData>("", AssetType::String, "");
  ListOf<GenericPropertyData> properties;

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "socialState"; }
  std::string ToLogString() const override { return ToJson(*this); }

  // Empty for a value that is no network.
  Text GetNetworkUserId(SocialNetwork network) const;
  // NoNetwork for any other text than a network's name.
  static SocialNetwork GetNetworkFromString(std::string_view text);
};

// What sets a value saves at once, and answers whether that worked.
class SocialStateModel : public StateModel<SocialStateData> {
 public:
  using Text = SocialStateData::Text;

  Text GetPlayerId() const { return data_->playerId; }
  bool SetPlayerId(const Text& val) { return Set(data_->playerId, val); }
  Text GetPlayerName() const { return data_->playerName; }
  bool SetPlayerName(const Text& val) { return Set(data_->playerName, val); }
  Text GetFacebookId() const { return data_->facebookId; }
  bool SetFacebookId(const Text& val) { return Set(data_->facebookId, val); }
  Text GetFacebookName() const { return data_->facebookName; }
  bool SetFacebookName(const Text& val) { return Set(data_->facebookName, val); }
  Text GetGameCenterId() const { return data_->gameCenterId; }
  bool SetGameCenterId(const Text& val) { return Set(data_->gameCenterId, val); }
  Text GetGooglePlayId() const { return data_->googlePlayId; }
  bool SetGooglePlayId(const Text& val) { return Set(data_->googlePlayId, val); }
  Text GetEmail() const { return data_->email; }
  bool SetEmail(const Text& val) { return Set(data_->email, val); }

  Text GetNetworkUserId(SocialNetwork network) const { return data_->GetNetworkUserId(network); }
  // False for a value that is no network.
  bool SetNetworkUserId(SocialNetwork network, const Text& userId);

  bool HasProfileImage() const { return data_->profileImage && !data_->profileImage->value.empty(); }
  // A copy.
  std::shared_ptr<AssetData> GetProfileImage() const;
  // Only of the type Image.
  bool SetProfileImage(const AssetData& img);

  // Whether the player was sent to a login and has not come back yet. Outlives the program.
  static bool WaitingForSocialLogin();
  static void SetWaitingForSocialLogin(bool isWaiting);

 private:
  void PerformAfterSync() override;

  Inject<SocialImageReadySignal> socialImageReadySignal_{this};
};

}  // namespace Orvane
