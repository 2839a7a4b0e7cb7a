// The player's friends, as the game server sends them, and their scores in each level.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "data/AssetData.h"
#include "data/ProgressStateModel.h"
#include "data/ScoreData.h"
#include "data/SharedStateModel.h"
#include "data/SocialNetwork.h"

namespace Orvane {

struct SocialNetworkData {
  SocialNetwork type = SocialNetwork::NoNetwork;
  std::string id;  // the person there

  void Members(MemberList& list);
  std::shared_ptr<SocialNetworkData> Clone() const { return std::make_shared<SocialNetworkData>(*this); }
};

class RelationshipStateData : public Stored<RelationshipStateData, ISharedData> {
 public:
  std::string id;                            // the friend's player id
  ListOf<SocialNetworkData> socialNetworks;  // the first is used for notifications
  std::optional<std::string> name;
  std::shared_ptr<ProgressStateData> progress;
  std::shared_ptr<AssetData> image;
  int requestCount = 0;
  std::optional<std::string> timeFromLastRequest;

  int TopScore() const { return progress ? progress->topScore : 0; }

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "relationship_state"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override { return ToJson(*this); }
};

// Who is no friend has an empty name and no score.
class RelationshipStateModel : public SharedStateModel<RelationshipStateData> {
 public:
  int GetFriendCount() const { return static_cast<int>(items_.size()); }
  std::string GetFriendName(const std::string& id) const;
  int GetFriendMaxLevel(const std::string& id) const;
  int GetFriendTopScore(const std::string& id) const;
  // The picture's address.
  std::string GetFriendImage(const std::string& id) const;
  std::string GetFriendFBNetworkId(const std::string& id) const;

  // The friend to beat next: the closest one with at least the player's top score, else the best one. The
  // stored record; none without friends.
  std::shared_ptr<RelationshipStateData> GetNextFriendByScore() const;

 protected:
  bool ValidateAfterSync() override;

 private:
  Inject<ProgressStateModel> progressStateModel_{this};
  Inject<RelationshipsUpdateSignal> relationshipsUpdateSignal_{this};
};

class RelationshipScoreStateData : public Stored<RelationshipScoreStateData, ISharedData> {
 public:
  static constexpr char kTableName[] = "relationship_score_state";

  std::string id;  // of the level's config
  ListOf<ScoreData> scores;

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return kTableName; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override { return ToJson(*this); }
};

class RelationshipScoreStateModel : public SharedStateModel<RelationshipScoreStateData> {
 public:
  // Copies; none for a level without a record, which is not the same as an empty list.
  std::optional<ListOf<ScoreData>> GetScores(const std::string& levelConfigId) const;
  std::string GetTableName() const { return RelationshipScoreStateData::kTableName; }
};

}  // namespace Orvane
