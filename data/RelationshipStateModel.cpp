#include "data/RelationshipStateModel.h"

namespace Orvane {

void SocialNetworkData::Members(MemberList& list) {
  list("type", type);
  list("id", id);
}

void RelationshipStateData::Members(MemberList& list) {
  list("id", id);
  list("socialNetworks", socialNetworks);
  list("name", name);
  list("progress", progress);
  list("image", image);
  list("requestCount", requestCount);
  list("timeFromLastRequest", timeFromLastRequest);
}

std::string RelationshipStateModel::GetFriendName(const std::string& id) const {
  const auto person = Find(id);
  return person ? person->name.value_or("") : "";
}

int RelationshipStateModel::GetFriendMaxLevel(const std::string& id) const {
  const auto person = Find(id);
  return person && person->progress ? person->progress->maxLevel : 0;
}

int RelationshipStateModel::GetFriendTopScore(const std::string& id) const {
  const auto person = Find(id);
  return person ? person->TopScore() : 0;
}

std::string RelationshipStateModel::GetFriendImage(const std::string& id) const {
  const auto person = Find(id);
  return person && person->image ? person->image->value : "";
}

std::string RelationshipStateModel::GetFriendFBNetworkId(const std::string& id) const {
  const auto person = Find(id);
  const auto network =
      person ? FirstWhere(person->socialNetworks, [](const SocialNetworkData&) { return true; }) : nullptr;
  const std::string networkId = network ? network->id : "";
  Log::Info("Friend State " + networkId);
  return networkId;
}

std::shared_ptr<RelationshipStateData> RelationshipStateModel::GetNextFriendByScore() const {
  const int own = progressStateModel_->GetTopScore();
  std::shared_ptr<RelationshipStateData> ahead, behind;
  for (const auto& person : items_) {
    const int score = person->TopScore();
    if (score >= own) {
      if (!ahead || score <= ahead->TopScore()) ahead = person;
    } else if (!behind || score > behind->TopScore()) {
      behind = person;
    }
  }
  if (!ahead && !behind) {
    Log::Info("RelationshipStateModel.GetNextFriendByScore - Could not find any friends");
  }
  return ahead ? ahead : behind;
}

bool RelationshipStateModel::ValidateAfterSync() {
  SharedStateModel::ValidateAfterSync();
  Log::Info("Received new relationship data");
  relationshipsUpdateSignal_->Dispatch();
  return true;
}

void RelationshipScoreStateData::Members(MemberList& list) {
  list("id", id);
  list("scores", scores);
}

std::optional<ListOf<ScoreData>> RelationshipScoreStateModel::GetScores(
    const std::string& levelConfigId) const {
  const auto level = Find(levelConfigId);
  return level ? std::optional(Clone(level->scores)) : std::nullopt;
}

}  // namespace Orvane
