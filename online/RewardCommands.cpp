#include "online/RewardCommands.h"

#include "foundation/SequenceExtensions.h"

namespace Orvane {

// ---- CollectGameElementsCommand

void CollectGameElementsCommand::Execute() {
  logger_->Info(tag_, "Execute");
  for (const auto& element : *gameElements_) {
    if (element) Collect(element);
  }
}

void CollectGameElementsCommand::Collect(const std::shared_ptr<GameElementData>& element) {
  logger_->Info(tag_, "<color=green>Collecting game element :</color> " + element->ToString());
  switch (element->type) {
    case GameElementType::Currency:
      currencyStateModel_->IncreaseCurrency(element);
      break;
    case GameElementType::Item:
      CollectItem(*element);
      break;
    case GameElementType::State:
      progressStateModel_->IncreaseProgress(*element);
      break;
  }
}

void CollectGameElementsCommand::CollectItem(const GameElementData& element) {
  const auto item = itemConfigModel_->GetItem(element.key);
  if (!item) {
    logger_->Error(tag_, "Cannot find item with id : " + element.key);
  } else if (item->itemType == ItemType::Currency) {
    // A pack is worth what its row says.
    currencyStateModel_->IncreaseCurrency(ItemConfigModel::ToGameElement(*item));
  } else {
    inventoryStateModel_->IncreaseQuantity(element);
  }
}

// ---- CollectMysteryBoxCommand

void CollectMysteryBoxCommand::Execute() {
  logger_->Info(tag_, "Execute");
  if (const std::string fault = Fault(); !fault.empty()) return logger_->Error(tag_, fault);
  const std::string& rewardConfigId = mysteryBoxItem_->itemTypeKey;
  const auto candidates =
      Select(rewardItemConfigModel_->GetRewards(rewardConfigId), [](const auto& item) { return item->id; });
  RewardData prize;
  gameDB_->Batch([&] {
    prize = rewardService_->CollectRandomReward(rewardConfigId, candidates, true);
    if (!prize.rewards.empty()) inventoryStateModel_->DecreaseQuantity(mysteryBoxItem_->id, 1);
  });
  if (prize.rewards.empty()) return;
  mysteryBoxOpenedSignal_->Dispatch(std::make_shared<MysteryBoxData>(prize.rewards, prize.rewardItemId));
}

std::string CollectMysteryBoxCommand::Fault() const {
  const std::string& rewardConfigId = mysteryBoxItem_->itemTypeKey;
  const auto reward = rewardConfigModel_->GetById(rewardConfigId);
  if (mysteryBoxItem_->itemType != ItemType::Reward) {
    return "CollectMysteryBox - input item is not of reward type : " + mysteryBoxItem_->id;
  }
  if (!reward) return "Cannot find reward with id : " + rewardConfigId;
  if (reward->rewardType != RewardType::MysteryBox) {
    return "Attempted to collect mystery box using a reward of a different type. Reward Id: " +
           rewardConfigId;
  }
  return "";
}

// ---- DoubleUpMysteryBoxCommand

void DoubleUpMysteryBoxCommand::Execute() {
  Log::Info("Doubling up mystery box prizes");
  collectGameElementsSignal_->Dispatch(mbData_->rewards);
}

}  // namespace Orvane
