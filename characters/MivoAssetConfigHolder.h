// The root of the dress configuration: it names the other files, and finds everything by its id. Look-ups
// give none when there is no such thing.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "characters/MivoRoleHolders.h"

namespace Tamsel {

using MivoDressCategoryConfigHolder = MivoAssetJsonHolder<MivoDressCategoryHolder>;
using MivoDressSceneConfigHolder = MivoAssetJsonHolder<MivoDressSceneHolder>;
using MivoRoleDressConfigHolder = MivoAssetJsonHolder<MivoRoleDressHolder>;
using MivoRoleBodyConfigHolder = MivoAssetJsonHolder<MivoRoleBodyHolder>;
using MivoRoleConfigHolder = MivoAssetJsonHolder<MivoRoleHolder>;

class MivoAssetConfigHolder final : public MivoAssetHolderBase {
 public:
  ListOf<MivoDressCategoryConfigHolder> categoryConfigHolders;
  ListOf<MivoDressSceneConfigHolder> sceneConfigHolders;
  ListOf<MivoRoleDressConfigHolder> roleDressConfigHolders;
  ListOf<MivoRoleBodyConfigHolder> roleBodyConfigHolders;
  ListOf<MivoRoleConfigHolder> roleConfigHolders;

  void RequestAssets(LoadRequests& requests) const override;
  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;
  // A file that could not be read is left out. Of two things with one id the first one counts.
  void LinkParent(const Ref<MivoHolderBase>& parent) override;

  // Each of the other files could be read.
  bool IsWhole() const;

  // For tools: reads and writes the other files below that folder, not the root itself. False when one of
  // them could not be written.
  void LoadSubConfigs(const std::filesystem::path& rootDirectory);
  bool SaveSubConfigs(const std::filesystem::path& rootDirectory, bool prettyPrint) const;

  const HolderTable<MivoDressCategoryHolder>& CategoryHolderDic() const { return categories_; }
  const HolderTable<MivoDressItemHolder>& ItemHolderDic() const { return items_; }
  const HolderTable<MivoDressSceneHolder>& SceneHolderDic() const { return scenes_; }
  const HolderTable<MivoRoleDressHolder>& RoleDressHolderDic() const { return roleDresses_; }
  const HolderTable<MivoRoleBodyHolder>& RoleBodyHolderDic() const { return roleBodies_; }
  const HolderTable<MivoRoleHolder>& RoleHolderDic() const { return roles_; }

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

  // One by chance from that list of clothes, which is asked with the other arguments.
  template <class... Where>
  std::shared_ptr<MivoRoleDressItemHolder> GetRoleRandomItemHolder(const std::string& dressId,
                                                                   const Where&... where) const {
    const auto dress = GetRoleDressHolder(dressId);
    return dress ? dress->GetRandomItemHolder(where...) : nullptr;
  }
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
