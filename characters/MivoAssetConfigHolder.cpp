#include "characters/MivoAssetConfigHolder.h"

#include "characters/HolderBlocks.h"
#include "engine/core/Random.h"
#include "studio/values/MivoData.h"

namespace Tamsel {
namespace {

template <class T>
std::shared_ptr<T> Look(const HolderTable<T>& table, const std::string& id) {
  const auto* holder = table.Find(id);
  return holder ? *holder : nullptr;
}

template <class T>
std::shared_ptr<T> LookOrCommon(const HolderTable<T>& table, const std::string& id) {
  const auto holder = Look(table, id);
  return holder ? holder : Look(table, "common");
}

// In the order in which they are read: later ones name what earlier ones hold.
template <class Action>
void EachFile(const MivoAssetConfigHolder& root, const Action& action) {
  const auto run = [&action](const auto& files) {
    for (const auto& file : files) action(*file);
  };
  run(root.categoryConfigHolders);
  run(root.sceneConfigHolders);
  run(root.roleDressConfigHolders);
  run(root.roleBodyConfigHolders);
  run(root.roleConfigHolders);
}

// Links the content of each file below the root.
template <class T>
HolderTable<T> LinkFiles(const ListOf<MivoAssetJsonHolder<T>>& files, MivoAssetConfigHolder& root) {
  HolderTable<T> table;
  for (const auto& file : files) {
    file->LinkParent(root);
    const std::shared_ptr<T>& content = file->AssetEntity();
    if (content && AddUnique(table, content, file->assetPath)) content->LinkParent(root);
  }
  return table;
}

}  // namespace

void MivoAssetConfigHolder::Members(MemberList& list) {
  MivoAssetHolderBase::Members(list);
  list("categoryConfigHolders", categoryConfigHolders);
  list("sceneConfigHolders", sceneConfigHolders);
  list("roleDressConfigHolders", roleDressConfigHolders);
  list("roleBodyConfigHolders", roleBodyConfigHolders);
  list("roleConfigHolders", roleConfigHolders);
}

std::string MivoAssetConfigHolder::PrintContent(const std::string& indentation) const {
  return MivoAssetHolderBase::PrintContent(indentation) + "\n" +
         PrintHolders(indentation, "categoryConfigHolders", categoryConfigHolders) +
         PrintHolders(indentation, "sceneConfigHolders", sceneConfigHolders) +
         PrintHolders(indentation, "roleDressConfigHolders", roleDressConfigHolders) +
         PrintHolders(indentation, "roleBodyConfigHolders", roleBodyConfigHolders) +
         PrintHolders(indentation, "roleConfigHolders", roleConfigHolders) + "\n" +
         PrintTable(indentation, "CategoryHolderDic", categories_) +
         PrintTable(indentation, "SceneHolderDic", scenes_) +
         PrintTable(indentation, "RoleDressHolderDic", roleDresses_) +
         PrintTable(indentation, "RoleBodyHolderDic", roleBodies_) +
         PrintTable(indentation, "RoleHolderDic", roles_) + indentation;
}

void MivoAssetConfigHolder::RequestAssets(LoadRequests& requests) const {
  EachFile(*this, [&](const auto& file) { file.RequestAssets(requests); });
}

void MivoAssetConfigHolder::LoadProcess() {
  EachFile(*this, [](auto& file) { file.LoadAsset(); });
}

void MivoAssetConfigHolder::UnloadProcess() {
  EachFile(*this, [](auto& file) { file.UnloadAsset(); });
}

bool MivoAssetConfigHolder::IsWhole() const {
  bool isWhole = true;
  EachFile(*this, [&](const auto& file) { isWhole &= file.AssetEntity() != nullptr; });
  return isWhole;
}

void MivoAssetConfigHolder::LoadSubConfigs(const std::filesystem::path& rootDirectory) {
  EachFile(*this, [&](auto& file) { file.LoadFromFile(rootDirectory); });
}

bool MivoAssetConfigHolder::SaveSubConfigs(const std::filesystem::path& rootDirectory,
                                           bool prettyPrint) const {
  bool isSaved = true;
  EachFile(*this, [&](const auto& file) { isSaved &= file.SaveToFile(rootDirectory, prettyPrint); });
  return isSaved;
}

void MivoAssetConfigHolder::LinkParent(const Ref<MivoHolderBase>& parent) {
  MivoAssetHolderBase::LinkParent(parent);

  categories_ = LinkFiles(categoryConfigHolders, *this);
  for (const auto& [categoryId, category] : categories_) {
    for (const auto& [itemId, item] : category->ItemHolderDic()) {
      if (items_.Has(itemId)) {
        Log::Error(itemId);
      } else {
        items_[itemId] = item;
      }
    }
  }

  scenes_ = LinkFiles(sceneConfigHolders, *this);
  for (const auto& [sceneId, scene] : scenes_) {
    for (const auto& category : scene->categoryHolders) {
      for (const auto& item : category->itemHolders) {
        const auto dressItem = GetItemHolder(item->id);
        if (!dressItem) continue;
        item->LinkedDressItemHolder = dressItem;
        dressItem->LinkedSceneItemHolder = item;
      }
    }
  }

  roleDresses_ = LinkFiles(roleDressConfigHolders, *this);
  roleBodies_ = LinkFiles(roleBodyConfigHolders, *this);
  roles_ = LinkFiles(roleConfigHolders, *this);
  for (const auto& [roleId, role] : roles_) {
    role->DressHolder = GetRoleDressHolder(role->dressId);
    role->BodyHolder = GetRoleBodyHolder(role->bodyId);
  }
}

std::shared_ptr<MivoDressCategoryHolder> MivoAssetConfigHolder::GetCategoryHolder(
    const std::string& categoryId) const {
  return Look(categories_, categoryId);
}

std::shared_ptr<MivoDressItemHolder> MivoAssetConfigHolder::GetItemHolder(const std::string& itemId) const {
  return Look(items_, itemId);
}

std::shared_ptr<MivoDressItemHolder> MivoAssetConfigHolder::GetItemHolder(const std::string& categoryId,
                                                                          const std::string& itemId) const {
  const auto category = GetCategoryHolder(categoryId);
  return category ? Look(category->ItemHolderDic(), itemId) : nullptr;
}

ListOf<MivoDressItemHolder> MivoAssetConfigHolder::GetItemHolders(
    const std::vector<std::string>& itemIds) const {
  ListOf<MivoDressItemHolder> found;
  for (const std::string& itemId : itemIds) {
    if (const auto item = GetItemHolder(itemId)) {
      found.push_back(item);
    } else {
      Log::Error(Format("[{0}]->LoadItems: item id [{1}] NOT exists !", ClassName(*this), itemId));
    }
  }
  return found;
}

std::shared_ptr<MivoDressItemHolder> MivoAssetConfigHolder::GetRandomItemHolder() const {
  if (categories_.Empty()) return nullptr;
  int index = Random::Int(0, static_cast<int>(categories_.Size()));
  for (const auto& [categoryId, category] : categories_) {
    if (index-- == 0) return GetRandomItemHolder(categoryId);
  }
  return nullptr;
}

std::shared_ptr<MivoDressItemHolder> MivoAssetConfigHolder::GetRandomItemHolder(
    const std::string& categoryId) const {
  const auto category = GetCategoryHolder(categoryId);
  return category ? MivoData::GetRandomItem(category->itemHolders) : nullptr;
}

std::shared_ptr<MivoRoleDressHolder> MivoAssetConfigHolder::GetRoleDressHolder(
    const std::string& dressId) const {
  return LookOrCommon(roleDresses_, dressId);
}

std::shared_ptr<MivoRoleBodyHolder> MivoAssetConfigHolder::GetRoleBodyHolder(
    const std::string& bodyId) const {
  return LookOrCommon(roleBodies_, bodyId);
}

std::shared_ptr<MivoRoleHolder> MivoAssetConfigHolder::GetRoleHolder(const std::string& roleId) const {
  return LookOrCommon(roles_, roleId);
}

std::vector<std::string> MivoAssetConfigHolder::GetRandomSuitCategoryIds(
    const std::vector<std::string>& categoryIds) const {
  std::vector<std::string> chosen;
  for (const std::string& categoryId : categoryIds) {
    const auto category = GetCategoryHolder(categoryId);
    if ((category && category->isMain) || Random::Float(0, 1) <= 0.5f) chosen.push_back(categoryId);
  }
  return chosen;
}

}  // namespace Tamsel
