// Characters, as the dress configuration describes them: skeleton and basic clothes, the bones and renderers
// that others ask for, and what each may wear in which scene, at which price.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "characters/MivoDressHolders.h"
#include "studio/records/MivoLockableItem.h"

namespace Tamsel {

class MivoAssetConfigHolder;

class MivoRoleDressItemHolder final : public MivoHolderBase {
 public:
  int price = 0;  // in coins
  // For GetUnOwnedItemHolders. Scenes that offer clothes lock them by rules of their own.
  MivoLockType lockType = MivoLockType::Non;

  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;

  // None when no category has an item of this id.
  Ref<MivoDressItemHolder> LinkedDressItemHolder;
};

using RoleItems = std::vector<std::shared_ptr<MivoRoleDressItemHolder>>;
// By the category of clothes.
using CategoryRoleItems = TextMap<RoleItems>;

class MivoRoleDressSceneHolder final : public MivoHolderBase {
 public:
  RoleItems itemHolders;

  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;
  void LinkParent(const Ref<MivoHolderBase>& parent) override;

  // Without entries that name nothing to wear.
  const CategoryRoleItems& CategoryItemHolderDic() const { return categories_; }
  // Empty and none when there is no such thing.
  RoleItems GetItemHolders(const std::string& categoryId) const;
  std::shared_ptr<MivoRoleDressItemHolder> GetItemHolder(const std::string& itemId) const;
  std::shared_ptr<MivoRoleDressItemHolder> GetItemHolder(const std::string& categoryId,
                                                         const std::string& itemId) const;
  // One by chance; none without any.
  std::shared_ptr<MivoRoleDressItemHolder> GetRandomItemHolder(bool onlyOwned) const;
  std::shared_ptr<MivoRoleDressItemHolder> GetRandomItemHolder(const std::string& categoryId,
                                                               bool onlyOwned) const;

  // A suit by chance, as the whole list of clothes draws it; or one thing of each of these categories.
  RoleItems GetRandomSuitItemHolders(bool onlyOwned) const;
  RoleItems GetRandomSuitItemHolders(const std::vector<std::string>& categoryIds, bool onlyOwned) const;
  template <class... What>
  std::vector<std::string> GetRandomSuitItemIds(const What&... what) const {
    return IdsOf(GetRandomSuitItemHolders(what...));
  }

  RoleItems GetUnOwnedItemHolders(const std::vector<std::string>& categoryIds, bool containTempOwned) const;

 private:
  CategoryRoleItems categories_;
};

class MivoRoleDressHolder final : public MivoHolderBase {
 public:
  ListOf<MivoRoleDressSceneHolder> sceneHolders;

  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;
  void LinkParent(const Ref<MivoHolderBase>& parent) override;

  const HolderTable<MivoRoleDressSceneHolder>& SceneHolderDic() const { return scenes_; }
  // None when there is none.
  std::shared_ptr<MivoRoleDressSceneHolder> GetSceneHolder(const std::string& sceneId) const;
  // All that have it.
  ListOf<MivoRoleDressSceneHolder> GetSceneHoldersContainCategory(const std::string& categoryId) const;
  ListOf<MivoRoleDressSceneHolder> GetSceneHoldersContainItem(const std::string& itemId) const;
  ListOf<MivoRoleDressSceneHolder> GetSceneHoldersContainItem(const std::string& categoryId,
                                                              const std::string& itemId) const;

  // One by chance: of any scene, of a scene that has the category, of one scene.
  std::shared_ptr<MivoRoleDressItemHolder> GetRandomItemHolder(bool onlyOwned) const;
  std::shared_ptr<MivoRoleDressItemHolder> GetRandomItemHolder(const std::string& categoryId,
                                                               bool onlyOwned) const;
  std::shared_ptr<MivoRoleDressItemHolder> GetRandomItemHolder(const std::string& sceneId,
                                                               const std::string& categoryId,
                                                               bool onlyOwned) const;

  // One of each category by chance, from these scenes and categories; empty lists mean all. Categories that a
  // body can do without take part half of the time.
  RoleItems GetRandomSuitItemHolders(const std::vector<std::string>& sceneIds,
                                     const std::vector<std::string>& categoryIds, bool onlyOwned) const;
  RoleItems GetRandomSuitItemHolders(const std::vector<std::string>& sceneIds, bool onlyOwned) const {
    return GetRandomSuitItemHolders(sceneIds, {}, onlyOwned);
  }
  RoleItems GetRandomSuitItemHolders(bool onlyOwned) const {
    return GetRandomSuitItemHolders({}, {}, onlyOwned);
  }
  template <class... Where>
  std::vector<std::string> GetRandomSuitItemIds(const Where&... where) const {
    return IdsOf(GetRandomSuitItemHolders(where...));
  }

  // The two lists overlap: a thing without a price that only a video opens is in both. "containTempOwned"
  // puts what a video has opened into either.
  static RoleItems GetOwnedItemHoldersInList(const RoleItems& items, bool containTempOwned);
  static RoleItems GetUnOwnedItemHoldersInList(const RoleItems& items, bool containTempOwned);
  // Of all scenes, or of one, which may be missing; of all categories, or of these.
  RoleItems GetUnOwnedItemHolders(bool containTempOwned) const;
  RoleItems GetUnOwnedItemHolders(const std::string& sceneId, bool containTempOwned) const;
  RoleItems GetUnOwnedItemHolders(const std::vector<std::string>& categoryIds, bool containTempOwned) const;
  RoleItems GetUnOwnedItemHolders(const std::string& sceneId, const std::vector<std::string>& categoryIds,
                                  bool containTempOwned) const;

 private:
  HolderTable<MivoRoleDressSceneHolder> scenes_;
};

class MivoRoleBodyHolder final : public MivoHolderBase {
 public:
  // From the game's names to those of the objects.
  TextMap<std::string> bodyBones, bodyRenderers;

  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;
};

class MivoRoleHolder final : public MivoHolderBase {
 public:
  std::string boneItemId = "player";
  std::vector<std::string> basicItemIds = {"head", "body"};
  std::string dressId = "common";
  std::string bodyId = "common";
  bool enableShadow = false;

  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;

  // Those of the ids, or else the ones called "common"; none without them.
  std::shared_ptr<MivoRoleDressHolder> DressHolder;
  std::shared_ptr<MivoRoleBodyHolder> BodyHolder;
};

}  // namespace Tamsel
