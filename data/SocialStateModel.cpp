#include "data/SocialStateModel.h"

#include "foundation/QvPlayerPrefs.h"

namespace Orvane {
namespace {

constexpr char kWaitingKey[] = "WaitingForSocialLogin";

}  // namespace

void SocialStateData::Members(MemberList& list) {
  list("playerId", playerId);
  list("playerName", playerName);
  list("facebookId", facebookId);
  list("facebookName", facebookName);
  list("gameCenterId", gameCenterId);
  list("googlePlayId", googlePlayId);
  list("email", email);
  list("profileImage", profileImage);
  list("properties", properties);
}

SocialStateData::Text SocialStateData::GetNetworkUserId(SocialNetwork network) const {
  switch (network) {
    case SocialNetwork::Facebook:
      return facebookId;
    case SocialNetwork::GameCenter:
      return gameCenterId;
    case SocialNetwork::PlayServices:
      return googlePlayId;
    default:
      return "";
  }
}

SocialNetwork SocialStateData::GetNetworkFromString(std::string_view text) {
  for (const auto network :
       {SocialNetwork::Facebook, SocialNetwork::GameCenter, SocialNetwork::PlayServices}) {
    if (text == EnumName(network)) return network;
  }
  return SocialNetwork::NoNetwork;
}

bool SocialStateModel::SetNetworkUserId(SocialNetwork network, const Text& userId) {
  switch (network) {
    case SocialNetwork::Facebook:
      return SetFacebookId(userId);
    case SocialNetwork::GameCenter:
      return SetGameCenterId(userId);
    case SocialNetwork::PlayServices:
      return SetGooglePlayId(userId);
    default:
      return false;
  }
}

std::shared_ptr<AssetData> SocialStateModel::GetProfileImage() const {
  return data_->profileImage ? data_->profileImage->Clone() : nullptr;
}

bool SocialStateModel::SetProfileImage(const AssetData& img) {
  if (img.assetType != AssetType::Image) {
    logger_.Error("ProfileImage needs to be of type Image.");
    return false;
  }
  return Set(data_->profileImage, img.Clone());
}

bool SocialStateModel::WaitingForSocialLogin() {
  return QvPlayerPrefs::GetValue(kWaitingKey, false);
}

void SocialStateModel::SetWaitingForSocialLogin(bool isWaiting) {
  QvPlayerPrefs::SetValue(kWaitingKey, isWaiting);
}

void SocialStateModel::PerformAfterSync() {
  if (HasProfileImage()) socialImageReadySignal_->Dispatch(data_->profileImage->value);
}

}  // namespace Orvane
