#include "kernel/RewardCommands.h"

#include "engine/core/Format.h"
#include "foundation/SequenceExtensions.h"

namespace Orvane {

// ---- CollectGameElementsCommand

void CollectGameElementsCommand::Execute() {
  logger->Info(Tag, "Execute");
  for (const auto& element : *gameElements) {
    if (element) Collect(element);
  }
}

void CollectGameElementsCommand::Collect(const std::shared_ptr<GameElementData>& element) {
  logger->Info(Tag, "<color=green>Collecting game element :</color> " + element->ToString());
  switch (element->type) {
    case GameElementType::Currency:
      currencyStateModel->IncreaseCurrency(element);
      break;
    case GameElementType::Item:
      CollectItem(*element);
      break;
    case GameElementType::State:
      progressStateModel->IncreaseProgress(*element);
      break;
  }
}

void CollectGameElementsCommand::CollectItem(const GameElementData& element) {
  const auto item = itemConfigModel->GetItem(element.key);
  if (!item) {
    logger->Error(Tag, "Cannot find item with id : " + element.key);
  } else if (item->itemType == ItemType::Currency) {
    // A pack is worth what its row says.
    currencyStateModel->IncreaseCurrency(ItemConfigModel::ToGameElement(*item));
  } else {
    inventoryStateModel->IncreaseQuantity(element);
  }
}

// ---- CollectMysteryBoxCommand

void CollectMysteryBoxCommand::Execute() {
  logger->Info(Tag, "Execute");
  if (const std::string fault = Fault(); !fault.empty()) return logger->Error(Tag, fault);
  const std::string& rewardConfigId = mysteryBoxItem->itemTypeKey;
  const auto candidates =
      Select(rewardItemConfigModel->GetRewards(rewardConfigId), [](const auto& item) { return item->id; });
  const RewardData prize = rewardService->CollectRandomReward(rewardConfigId, candidates, true);
  if (prize.rewards.empty()) return;
  inventoryStateModel->DecreaseQuantity(mysteryBoxItem->id, 1);
  mysteryBoxOpenedSignal->Dispatch(std::make_shared<MysteryBoxData>(prize.rewards, prize.rewardItemId));
}

std::string CollectMysteryBoxCommand::Fault() const {
  const std::string& rewardConfigId = mysteryBoxItem->itemTypeKey;
  const auto reward = rewardConfigModel->GetById(rewardConfigId);
  if (mysteryBoxItem->itemType != ItemType::Reward) {
    return "CollectMysteryBox - input item is not of reward type : " + mysteryBoxItem->id;
  }
  if (!reward) return "Cannot find reward with id : " + rewardConfigId;
  if (reward->rewardType != RewardType::MysteryBox) {
    return "Attempted to collect mystery box using a reward of a different type. Reward Id: " +
           rewardConfigId;
  }
  return "";
}

}  // namespace Orvane
