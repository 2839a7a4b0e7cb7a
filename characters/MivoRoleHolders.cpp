#include "characters/MivoRoleHolders.h"

#include <algorithm>

#include "characters/HolderBlocks.h"
#include "characters/MivoAssetConfigHolder.h"
#include "characters/MivoDressStateModel.h"
#include "studio/modules/MivoRoot.h"
#include "studio/values/MivoData.h"
#include "studio/values/MivoRandomIdGenerator.h"

namespace Tamsel {
namespace {

std::shared_ptr<MivoRoleDressItemHolder> AnyItem(const RoleItems& items, bool onlyOwned) {
  return MivoData::GetRandomItem(onlyOwned ? MivoRoleDressHolder::GetOwnedItemHoldersInList(items, true)
                                           : items);
}

void Append(RoleItems& items, const RoleItems& more) {
  items.insert(items.end(), more.begin(), more.end());
}

std::shared_ptr<MivoRoleDressItemHolder> FindItem(const RoleItems& items, const std::string& id) {
  return FirstWhere(items, [&id](const auto& item) { return item.id == id; });
}

bool IsPurchased(const std::string& id) {
  const auto state = MivoRoot::GetInstance<MivoDressStateModel>();
  return state && state->IsItemPurchased(id);
}

bool IsTempUnlocked(const std::string& id) {
  const auto state = MivoRoot::GetInstance<MivoDressStateModel>();
  return state && state->IsTempUnlocked(id);
}

}  // namespace

void MivoRoleDressItemHolder::Members(MemberList& list) {
  MivoHolderBase::Members(list);
  list("price", price);
  list("lockType", lockType);
}

std::string MivoRoleDressItemHolder::PrintContent(const std::string& indentation) const {
  return MivoHolderBase::PrintContent(indentation) +
         Format(", price={0}, lockType={1}", price, EnumName(lockType));
}

void MivoRoleDressSceneHolder::Members(MemberList& list) {
  MivoHolderBase::Members(list);
  list("itemHolders", itemHolders);
}

std::string MivoRoleDressSceneHolder::PrintContent(const std::string& indentation) const {
  return MivoHolderBase::PrintContent(indentation) + "\n" +
         PrintHolders(indentation, "itemHolders", itemHolders) + indentation;
}

void MivoRoleDressSceneHolder::LinkParent(const Ref<MivoHolderBase>& parent) {
  MivoHolderBase::LinkParent(parent);
  const auto root = parent->ParentHolder().As<MivoAssetConfigHolder>();
  for (const auto& item : itemHolders) {
    item->LinkParent(*this);
    const auto dressItem = root ? root->GetItemHolder(item->id) : nullptr;
    if (!dressItem) continue;
    item->LinkedDressItemHolder = dressItem;
    dressItem->LinkedRoleDressItemHolders.emplace_back(item);
    categories_[dressItem->Category().id].push_back(item);
  }
}

RoleItems MivoRoleDressSceneHolder::GetItemHolders(const std::string& categoryId) const {
  const RoleItems* items = categories_.Find(categoryId);
  return items ? *items : RoleItems();
}

std::shared_ptr<MivoRoleDressItemHolder> MivoRoleDressSceneHolder::GetItemHolder(
    const std::string& itemId) const {
  for (const auto& [category, items] : categories_) {
    if (auto item = FindItem(items, itemId)) return item;
  }
  return nullptr;
}

std::shared_ptr<MivoRoleDressItemHolder> MivoRoleDressSceneHolder::GetItemHolder(
    const std::string& categoryId, const std::string& itemId) const {
  return FindItem(GetItemHolders(categoryId), itemId);
}

std::shared_ptr<MivoRoleDressItemHolder> MivoRoleDressSceneHolder::GetRandomItemHolder(bool onlyOwned) const {
  return AnyItem(itemHolders, onlyOwned);
}

std::shared_ptr<MivoRoleDressItemHolder> MivoRoleDressSceneHolder::GetRandomItemHolder(
    const std::string& categoryId, bool onlyOwned) const {
  return AnyItem(GetItemHolders(categoryId), onlyOwned);
}

RoleItems MivoRoleDressSceneHolder::GetRandomSuitItemHolders(bool onlyOwned) const {
  return ParentHolder().As<MivoRoleDressHolder>()->GetRandomSuitItemHolders(std::vector{id}, onlyOwned);
}

RoleItems MivoRoleDressSceneHolder::GetRandomSuitItemHolders(const std::vector<std::string>& categoryIds,
                                                             bool onlyOwned) const {
  RoleItems suit;
  for (const std::string& category : categoryIds) {
    if (auto item = GetRandomItemHolder(category, onlyOwned)) suit.push_back(std::move(item));
  }
  return suit;
}

RoleItems MivoRoleDressSceneHolder::GetUnOwnedItemHolders(const std::vector<std::string>& categoryIds,
                                                          bool containTempOwned) const {
  RoleItems found;
  for (const std::string& category : categoryIds) {
    Append(found,
           MivoRoleDressHolder::GetUnOwnedItemHoldersInList(GetItemHolders(category), containTempOwned));
  }
  return found;
}

void MivoRoleDressHolder::Members(MemberList& list) {
  MivoHolderBase::Members(list);
  list("sceneHolders", sceneHolders);
}

std::string MivoRoleDressHolder::PrintContent(const std::string& indentation) const {
  return MivoHolderBase::PrintContent(indentation) + "\n" +
         PrintHolders(indentation, "sceneHolders", sceneHolders) + indentation;
}

void MivoRoleDressHolder::LinkParent(const Ref<MivoHolderBase>& parent) {
  MivoHolderBase::LinkParent(parent);
  for (const auto& scene : sceneHolders) {
    scene->LinkParent(*this);
    AddUnique(scenes_, scene, id);
  }
}

std::shared_ptr<MivoRoleDressSceneHolder> MivoRoleDressHolder::GetSceneHolder(
    const std::string& sceneId) const {
  const auto* scene = scenes_.Find(sceneId);
  return scene ? *scene : nullptr;
}

ListOf<MivoRoleDressSceneHolder> MivoRoleDressHolder::GetSceneHoldersContainCategory(
    const std::string& categoryId) const {
  return AllWhere(sceneHolders,
                  [&](const auto& scene) { return scene.CategoryItemHolderDic().Has(categoryId); });
}

ListOf<MivoRoleDressSceneHolder> MivoRoleDressHolder::GetSceneHoldersContainItem(
    const std::string& itemId) const {
  return AllWhere(sceneHolders, [&](const auto& scene) { return scene.GetItemHolder(itemId) != nullptr; });
}

ListOf<MivoRoleDressSceneHolder> MivoRoleDressHolder::GetSceneHoldersContainItem(
    const std::string& categoryId, const std::string& itemId) const {
  return AllWhere(sceneHolders,
                  [&](const auto& scene) { return scene.GetItemHolder(categoryId, itemId) != nullptr; });
}

std::shared_ptr<MivoRoleDressItemHolder> MivoRoleDressHolder::GetRandomItemHolder(bool onlyOwned) const {
  const auto scene = MivoData::GetRandomItem(sceneHolders);
  return scene ? scene->GetRandomItemHolder(onlyOwned) : nullptr;
}

std::shared_ptr<MivoRoleDressItemHolder> MivoRoleDressHolder::GetRandomItemHolder(
    const std::string& categoryId, bool onlyOwned) const {
  const auto scene = MivoData::GetRandomItem(GetSceneHoldersContainCategory(categoryId));
  return scene ? scene->GetRandomItemHolder(categoryId, onlyOwned) : nullptr;
}

std::shared_ptr<MivoRoleDressItemHolder> MivoRoleDressHolder::GetRandomItemHolder(
    const std::string& sceneId, const std::string& categoryId, bool onlyOwned) const {
  const auto scene = GetSceneHolder(sceneId);
  return scene ? scene->GetRandomItemHolder(categoryId, onlyOwned) : nullptr;
}

RoleItems MivoRoleDressHolder::GetRandomSuitItemHolders(const std::vector<std::string>& sceneIds,
                                                        const std::vector<std::string>& categoryIds,
                                                        bool onlyOwned) const {
  // An item that two scenes have is drawn twice as often.
  CategoryRoleItems offered;
  std::vector<std::string> offeredIds;
  for (const auto& [sceneId, scene] : scenes_) {
    if (!sceneIds.empty() && std::ranges::count(sceneIds, sceneId) == 0) continue;
    for (const auto& [category, items] : scene->CategoryItemHolderDic()) {
      if (!categoryIds.empty() && std::ranges::count(categoryIds, category) == 0) continue;
      if (!offered.Has(category)) offeredIds.push_back(category);
      Append(offered[category], items);
    }
  }
  const auto chosen = ParentHolder().As<MivoAssetConfigHolder>()->GetRandomSuitCategoryIds(offeredIds);
  RoleItems suit;
  MivoRandomIdGenerator order(static_cast<int>(chosen.size()));
  for (std::size_t i = 0; i < chosen.size(); ++i) {
    const std::string& category = chosen[static_cast<std::size_t>(order.RandomId())];
    if (auto item = AnyItem(offered.At(category), onlyOwned)) suit.push_back(std::move(item));
  }
  return suit;
}

RoleItems MivoRoleDressHolder::GetOwnedItemHoldersInList(const RoleItems& items, bool containTempOwned) {
  return AllWhere(items, [containTempOwned](const auto& item) {
    return item.price <= 0 || IsPurchased(item.id) || (containTempOwned && IsTempUnlocked(item.id));
  });
}

RoleItems MivoRoleDressHolder::GetUnOwnedItemHoldersInList(const RoleItems& items, bool containTempOwned) {
  return AllWhere(items, [containTempOwned](const auto& item) {
    const bool isFree = item.lockType == MivoLockType::Non && item.price <= 0;
    return !isFree && !IsPurchased(item.id) && (containTempOwned || !IsTempUnlocked(item.id));
  });
}

RoleItems MivoRoleDressHolder::GetUnOwnedItemHolders(bool containTempOwned) const {
  RoleItems found;
  for (const auto& scene : sceneHolders) {
    Append(found, GetUnOwnedItemHoldersInList(scene->itemHolders, containTempOwned));
  }
  return found;
}

RoleItems MivoRoleDressHolder::GetUnOwnedItemHolders(const std::string& sceneId,
                                                     bool containTempOwned) const {
  const auto scene = GetSceneHolder(sceneId);
  return scene ? GetUnOwnedItemHoldersInList(scene->itemHolders, containTempOwned) : RoleItems();
}

RoleItems MivoRoleDressHolder::GetUnOwnedItemHolders(const std::vector<std::string>& categoryIds,
                                                     bool containTempOwned) const {
  RoleItems found;
  for (const auto& scene : sceneHolders) {
    Append(found, scene->GetUnOwnedItemHolders(categoryIds, containTempOwned));
  }
  return found;
}

RoleItems MivoRoleDressHolder::GetUnOwnedItemHolders(const std::string& sceneId,
                                                     const std::vector<std::string>& categoryIds,
                                                     bool containTempOwned) const {
  const auto scene = GetSceneHolder(sceneId);
  return scene ? scene->GetUnOwnedItemHolders(categoryIds, containTempOwned) : RoleItems();
}

void MivoRoleBodyHolder::Members(MemberList& list) {
  MivoHolderBase::Members(list);
  list("bodyBones", bodyBones);
  list("bodyRenderers", bodyRenderers);
}

void MivoRoleHolder::Members(MemberList& list) {
  MivoHolderBase::Members(list);
  list("boneItemId", boneItemId);
  list("basicItemIds", basicItemIds);
  list("dressId", dressId);
  list("bodyId", bodyId);
  list("enableShadow", enableShadow);
}

std::string MivoRoleBodyHolder::PrintContent(const std::string& indentation) const {
  return MivoHolderBase::PrintContent(indentation) + "\n" + PrintValues(indentation, "bodyBones", bodyBones) +
         PrintValues(indentation, "bodyRenderers", bodyRenderers) + indentation;
}

std::string MivoRoleHolder::PrintContent(const std::string& indentation) const {
  return Format("{0} boneItemId={1} dressId={2} bodyId={3} enableShadow={4}\n",
                MivoHolderBase::PrintContent(indentation), boneItemId, dressId, bodyId, enableShadow) +
         PrintValues(indentation, "basicItemIds", basicItemIds) + indentation;
}

}  // namespace Tamsel
