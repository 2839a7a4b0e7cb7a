// The root of the dress configuration: it names the other files, and finds everything by its id. Look-ups
// give none when there is no such thing.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "characters/MivoRoleHolders.h"

namespace Tamsel {

class MivoAssetConfigHolder final : public MivoAssetHolderBase {
 public:
  ListOf<MivoAssetJsonHolder<MivoDressCategoryHolder>> categoryConfigHolders;
  ListOf<MivoAssetJsonHolder<MivoDressSceneHolder>> sceneConfigHolders;
  ListOf<MivoAssetJsonHolder<MivoRoleDressHolder>> roleDressConfigHolders;
  ListOf<MivoAssetJsonHolder<MivoRoleBodyHolder>> roleBodyConfigHolders;
  ListOf<MivoAssetJsonHolder<MivoRoleHolder>> roleConfigHolders;

  void RequestAssets(LoadRequests& requests) const override;
  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;
  // A file that could not be read is left out. Of two things with one id the first one counts.
  void LinkParent(const Ref<MivoHolderBase>& parent) override;

  // For tools: reads and writes the other files below that folder, not the root itself. False when one of
  // them could not be written.
  void LoadSubConfigs(const std::filesystem::path& rootDirectory);
  bool SaveSubConfigs(const std::filesystem::path& rootDirectory, bool prettyPrint) const;

  const HolderTable<MivoDressCategoryHolder>& CategoryHolderDic() const { return categories_; }
  const HolderTable<MivoDressItemHolder>& ItemHolderDic() const { return items_; }
  const HolderTable<MivoDressSceneHolder>& SceneHolderDic() const { return scenes_; }

  std::shared_ptr<MivoDressCategoryHolder> GetCategoryHolder(const std::string& categoryId) const;
  std::shared_ptr<MivoDressItemHolder> GetItemHolder(const std::string& itemId) const;
  std::shared_ptr<MivoDressItemHolder> GetItemHolder(const std::string& categoryId,
                                                     const std::string& itemId) const;
  // An unknown id is an error line, and left out.
  ListOf<MivoDressItemHolder> GetItemHolders(const std::vector<std::string>& itemIds) const;
  std::shared_ptr<MivoDressItemHolder> GetRandomItemHolder() const;
  std::shared_ptr<MivoDressItemHolder> GetRandomItemHolder(const std::string& categoryId) const;

  // These give the one called "common" instead of none.
  std::shared_ptr<MivoRoleDressHolder> GetRoleDressHolder(const std::string& dressId) const;
  std::shared_ptr<MivoRoleBodyHolder> GetRoleBodyHolder(const std::string& bodyId) const;
  std::shared_ptr<MivoRoleHolder> GetRoleHolder(const std::string& roleId) const;

  std::shared_ptr<MivoRoleDressItemHolder> GetRoleRandomItemHolder(const std::string& dressId,
                                                                   const std::string& sceneId,
                                                                   const std::string& categoryId,
                                                                   bool onlyOwned) const;
  // Which categories a suit drawn by chance has.
  std::vector<std::string> GetRandomSuitCategoryIds(const std::vector<std::string>& categoryIds) const;

 protected:
  void LoadProcess() override;
  void UnloadProcess() override;

 private:
  HolderTable<MivoDressCategoryHolder> categories_;
  HolderTable<MivoDressItemHolder> items_;
  HolderTable<MivoDressSceneHolder> scenes_;
  HolderTable<MivoRoleDressHolder> roleDresses_;
  HolderTable<MivoRoleBodyHolder> roleBodies_;
  HolderTable<MivoRoleHolder> roles_;
};

}  // namespace Tamsel
