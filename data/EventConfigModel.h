// The timed events that the game server offers.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/AssetData.h"
#include "data/ConfigModel.h"
#include "data/GameElementData.h"
#include "data/GenericPropertyData.h"

namespace Orvane {

class EventPrizeData {
 public:
  std::shared_ptr<GameElementData> prize = GameElementData::CreateItem("", 0);
  int value = 0;  // the order among the prizes

  void Members(MemberList& list);
  std::shared_ptr<EventPrizeData> Clone() const { return Copy(*this); }
  std::string ToString() const;
};

class EventConfigData : public Stored<EventConfigData, IConfigData> {
 public:
  std::string id;
  std::string name;
  std::string description;
  std::string objectiveId;
  InvariantDate startTime, endTime;  // by the server's clock
  std::vector<std::string> levels;
  std::vector<std::string> affinityItems;
  ListOf<EventPrizeData> rankPrizes;
  ListOf<EventPrizeData> progressionPrizes;
  ListOf<AssetData> assets;  // the first is the banner, the second the picture of the prize
  ListOf<GenericPropertyData> properties;
  ListOf<GameElementData> restrictions;

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "event_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
};

// Elements are the model's own: read them only. An id without a row gives the default of the type.
class EventConfigModel : public ConfigModel<EventConfigData> {
 public:
  bool EventExists(const std::string& id) const { return Find(id) != nullptr; }
  std::string GetName(const std::string& id) const { return ValueOf(id, &EventConfigData::name); }
  std::string GetDescription(const std::string& id) const {
    return ValueOf(id, &EventConfigData::description);
  }
  std::vector<std::string> GetLevels(const std::string& id) const {
    return ValueOf(id, &EventConfigData::levels);
  }
  std::vector<std::string> GetAffinityItems(const std::string& id) const {
    return ValueOf(id, &EventConfigData::affinityItems);
  }
  ListOf<AssetData> GetAssets(const std::string& id) const { return ValueOf(id, &EventConfigData::assets); }
  ListOf<GenericPropertyData> GetProperties(const std::string& id) const {
    return ValueOf(id, &EventConfigData::properties);
  }
  ListOf<GameElementData> GetRestrictions(const std::string& id) const {
    return ValueOf(id, &EventConfigData::restrictions);
  }
  DateTime GetEventEndDate(const std::string& id) const { return ValueOf(id, &EventConfigData::endTime); }

  // By falling value, and by rising value. The row keeps that order.
  ListOf<EventPrizeData> GetProgressionPrizes(const std::string& eventId);
  ListOf<EventPrizeData> GetRankPrizes(const std::string& eventId);
};

}  // namespace Orvane
