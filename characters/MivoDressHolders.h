// Clothes, hair and heads: categories with their items, and the models and pictures of each item.
#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "characters/MivoHolders.h"

namespace engine {
class Image;
class Material;
class Sprite;
class Template;
class Texture;
}  // namespace engine

namespace Tamsel {

class MivoDressCategoryHolder;
class MivoDressSceneItemHolder;
class MivoRoleDressItemHolder;

class MivoAssetMaterialHolder final : public MivoAssetHolder<Material> {};
class MivoAssetTextureHolder final : public MivoAssetHolder<Texture> {};
class MivoAssetTextHolder final : public MivoAssetHolder<TextAsset> {};

class MivoAssetModelHolder final : public MivoAssetHolder<Template> {
 public:
  ListOf<MivoAssetMaterialHolder> materialHolders;
  // The renderers that get the materials, by name; the others go. Empty for all.
  std::vector<std::string> targetSmrs;
  // No more materials than the mesh has parts.
  bool trimMaterials = false;

  void RequestAssets(LoadRequests& requests) const override;
  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;
  void LinkParent(const Ref<MivoHolderBase>& parent) override;

 protected:
  void LoadProcess() override;
  void UnloadProcess() override;
};

class MivoAssetSpriteHolder final : public MivoAssetHolder<Sprite> {
 public:
  std::shared_ptr<MivoAssetMaterialHolder> materialHolder;  // may be none

  void RequestAssets(LoadRequests& requests) const override;
  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;
  void LinkParent(const Ref<MivoHolderBase>& parent) override;

 protected:
  void LoadProcess() override;
  void UnloadProcess() override;
};

// Loading it loads its models, not its pictures.
class MivoDressItemHolder final : public MivoAssetHolderBase {
 public:
  ListOf<MivoAssetModelHolder> modelHolders;    // worn together
  ListOf<MivoAssetSpriteHolder> spriteHolders;  // the first one is shown on buttons

  void RequestAssets(LoadRequests& requests) const override {
    RequestSubHolderAssets(modelHolders, requests);
  }
  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;
  void LinkParent(const Ref<MivoHolderBase>& parent) override;

  // Its own layers, or else those of its category.
  MivoDressCoverLayer CoverLayer() const override;
  const MivoDressCategoryHolder& Category() const;

  // All its pictures, for those who show them more than once.
  void LoadIconAssets() const { LoadSubHolderAssets(spriteHolders); }
  Routine LoadAsyncIconAssets() const { return LoadAsyncSubHolderAssets(spriteHolders); }
  void UnloadIconAssets() const { UnloadSubHolderAssets(spriteHolders); }
  // Shows the first one, which is loaded.
  void UpdateIconImage(Image& image, bool nativeSize) const;

  // Loads and shows the item's picture; without one the image stays as it is.
  void LoadIconImage(Image& image, bool nativeSize) const;
  // The same over frames, for long lists.
  Routine LoadAsyncIconImage(Ref<Image> image, bool nativeSize);

  // The scene's entry that names it, and the roles' entries.
  Ref<MivoDressSceneItemHolder> LinkedSceneItemHolder;
  std::vector<Ref<MivoRoleDressItemHolder>> LinkedRoleDressItemHolders;

 protected:
  void LoadProcess() override { LoadSubHolderAssets(modelHolders); }
  void UnloadProcess() override { UnloadSubHolderAssets(modelHolders); }
};

class MivoDressCategoryHolder final : public MivoAssetHolderBase {
 public:
  // A body without anything of this category looks unfinished: what is taken off is replaced.
  bool isMain = false;
  ListOf<MivoDressItemHolder> itemHolders;

  void RequestAssets(LoadRequests& requests) const override { RequestSubHolderAssets(itemHolders, requests); }
  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;
  void LinkParent(const Ref<MivoHolderBase>& parent) override;

  const HolderTable<MivoDressItemHolder>& ItemHolderDic() const { return items_; }

 protected:
  void LoadProcess() override { LoadSubHolderAssets(itemHolders); }
  void UnloadProcess() override { UnloadSubHolderAssets(itemHolders); }

 private:
  HolderTable<MivoDressItemHolder> items_;
};

// What an activity offers, whoever is dressed there.
class MivoDressSceneItemHolder final : public MivoHolderBase {
 public:
  Ref<MivoDressItemHolder> LinkedDressItemHolder;
};

class MivoDressSceneCategoryHolder final : public MivoHolderBase {
 public:
  ListOf<MivoDressSceneItemHolder> itemHolders;

  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;
  void LinkParent(const Ref<MivoHolderBase>& parent) override;
  const HolderTable<MivoDressSceneItemHolder>& ItemHolderDic() const { return items_; }

 private:
  HolderTable<MivoDressSceneItemHolder> items_;
};

class MivoDressSceneHolder final : public MivoHolderBase {
 public:
  ListOf<MivoDressSceneCategoryHolder> categoryHolders;

  void Members(MemberList& list) override;
  std::string PrintContent(const std::string& indentation) const override;
  void LinkParent(const Ref<MivoHolderBase>& parent) override;
  const HolderTable<MivoDressSceneCategoryHolder>& CategoryHolderDic() const { return categories_; }

 private:
  HolderTable<MivoDressSceneCategoryHolder> categories_;
};

}  // namespace Tamsel
