// What the player earns, and mystery boxes.
#pragma once

#include "data/CurrencyStateModel.h"
#include "data/InventoryStateModel.h"
#include "data/ItemConfigModel.h"
#include "data/ProgressStateModel.h"
#include "data/RewardConfigModel.h"
#include "kernel/GameCommand.h"
#include "online/RewardService.h"
#include "online/RewardSignals.h"
#include "publishing/AnalyticsService.h"

namespace Orvane {

// Credits each element to the state that it belongs to.
class CollectGameElementsCommand : public GameCommand {
 public:
  void Execute() override;

 private:
  void Collect(const std::shared_ptr<GameElementData>& element);
  void CollectItem(const GameElementData& element);

  Inject<ListOf<GameElementData>> gameElements_{this};
  Inject<InventoryStateModel> inventoryStateModel_{this};
  Inject<CurrencyStateModel> currencyStateModel_{this};
  Inject<ProgressStateModel> progressStateModel_{this};
  Inject<ItemConfigModel> itemConfigModel_{this};
};

// Opens a mystery box. It is used up only when something was in it.
class CollectMysteryBoxCommand : public GameCommand {
 public:
  void Execute() override;

 private:
  // Why the item is no box that can be opened; empty when it is one.
  std::string Fault() const;

  Inject<ItemConfigData> mysteryBoxItem_{this};
  Inject<IGameDB> gameDB_{this};
  Inject<RewardService> rewardService_{this};
  Inject<RewardConfigModel> rewardConfigModel_{this};
  Inject<RewardItemConfigModel> rewardItemConfigModel_{this};
  Inject<InventoryStateModel> inventoryStateModel_{this};
  Inject<CollectGameElementsSignal> collectGameElementsSignal_{this};
  Inject<MysteryBoxOpenedSignal> mysteryBoxOpenedSignal_{this};
};

// Gives the player what was in a mystery box once more.
class DoubleUpMysteryBoxCommand : public Command {
 public:
  void Execute() override;

 private:
  Inject<MysteryBoxData> mbData_{this};
  Inject<CollectGameElementsSignal> collectGameElementsSignal_{this};
};

// Places for analytics of what the player gains and spends. Nothing is reported yet.
class CurrencyIncreasingCommand : public Command {
 public:
  void Execute() override {}

 private:
  Inject<GameElementData> amount_{this};
  Inject<AnalyticsService> analytics_{this};
};

class CurrencyDecreasingCommand : public Command {
 public:
  void Execute() override {}

 private:
  Inject<GameElementData> amount_{this};
  Inject<AnalyticsService> analytics_{this};
};

}  // namespace Orvane
