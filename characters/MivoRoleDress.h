// A character's skeleton, and the clothes on it. Everything that is worn follows the one skeleton, so that
// one animator moves it all.
//
// A change takes off what it conflicts with, and covers what would lie bare. While one is under way others
// are dropped, without their end action; clothes that come with the game are there at once.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "characters/MivoDressItemLoader.h"
#include "characters/MivoDressStateModel.h"
#include "characters/MivoRoleDressData.h"
#include "characters/MivoRoleEntity.h"

namespace Tamsel {

// Where a character's bones and renderers are found.
class IMivoRoleBodyProvider {
 public:
  virtual ~IMivoRoleBodyProvider() = default;
  // None when there is none.
  virtual Ref<Transform> GetBone(const std::string& boneName) const = 0;
  virtual Ref<SkinRenderer> GetRenderer(const std::string& rendererName) const = 0;
  // A renderer that has come, or is about to go.
  virtual Event<Ref<SkinRenderer>, bool>& OnRendererChanged() = 0;
};

class MivoRoleDress : public MivoRoleUnitBase, public IMivoRoleBodyProvider {
 public:
  using DressItem = std::shared_ptr<MivoDressItemModelSet>;

  void Init(const Ref<MivoRoleEntity>& owner) override;

  bool IsReady() const { return isReady_; }
  bool DressIsLoading() const { return isLoading_; }
  // What it may wear, by scene; none when there is no such scene.
  const std::shared_ptr<MivoRoleDressHolder>& DressHolder() const { return dressHolder_; }
  void SetDressHolder(std::shared_ptr<MivoRoleDressHolder> holder) { dressHolder_ = std::move(holder); }
  std::shared_ptr<MivoRoleDressSceneHolder> GetDressSceneHolder(const std::string& sceneId) const;

  // ---- Changes

  // The action gets the things asked for that are worn now, and what came with them.
  void AddDressItem(const std::vector<std::string>& itemIds, Callback<DressItems> endAction = {});
  void AddDressItem(const std::string& itemId, Callback<DressItem> endAction = {});
  void RemoveDressItem(const std::vector<std::string>& itemIds, Callback<> endAction = {});
  void RemoveDressItem(const std::string& itemId, Callback<> endAction = {});
  void RemoveDressItemByCategory(const std::string& categoryId) {
    RemoveDressItem(GetDressIdsByCategory(categoryId));
  }
  // Changes into what is recorded, once others have replaced the record.
  void PutOnRecorded();
  // Makes them anew, as they come from the configuration.
  void ResetDressItem(const std::vector<std::string>& itemIds,
                      Callback<ListOf<MivoDressItemHolder>> endAction = {});
  void ResetDressItem(const std::string& itemId,
                      Callback<std::shared_ptr<MivoDressItemHolder>> endAction = {});

  // ---- What it wears, in the order of dressing

  bool ItemIsDressed(const std::string& itemId) const { return GetDressItem(itemId) != nullptr; }
  DressItem GetDressItem(const std::string& itemId) const { return data_.GetDress(itemId); }
  const DressItems& GetAllDressItems() const { return data_.GetAllDressItems(); }
  std::vector<std::string> GetAllDressIds() const { return data_.GetAllDressIds(); }
  std::vector<std::string> GetAllNonMainItemIds() const;
  DressItems GetDressItemsByCategory(const std::string& categoryId) const;
  std::vector<std::string> GetDressIdsByCategory(const std::string& categoryId) const;
  // Those that cover one of these parts.
  DressItems GetDressItemsByCoverLayer(MivoDressCoverLayer coverLayer) const;
  std::vector<std::string> GetDressItemIdsByCoverLayer(MivoDressCoverLayer coverLayer) const;

  // Hidden things stay on.
  void SetDressItemsActive(const std::string& itemId, bool active);
  void SetDressItemsActiveByCategory(const std::string& categoryId, bool active);
  void SetDressItemsActiveByCoverLayer(MivoDressCoverLayer coverLayer, bool active);

  // ---- Bones and renderers

  Ref<Transform> GetBone(const std::string& boneName) const override;
  Ref<SkinRenderer> GetRenderer(const std::string& rendererName) const override;
  Event<Ref<SkinRenderer>, bool>& OnRendererChanged() override { return onRendererChanged_; }
  // Lets a model that is no clothing follow the skeleton.
  void RebindModelBone(const Ref<SceneObject>& model);

  // ---- Things that are carried: never planned, saved or counted as clothes

  // False when the id is taken, or there is no such template.
  bool AddDressObject(const std::string& id, const Ref<SceneObject>& object);
  bool AddDressObject(const std::string& id, const std::string& assetPath);
  Ref<SceneObject> GetDressObject(const std::string& id) const;
  bool RemoveDressObject(const std::string& id, bool destoryGo);

 private:
  using Loaded = std::vector<MivoDressItemLoader::Loaded>;

  void OnSkeletonLoaded(const Loaded& loaded);
  std::vector<std::string> RecordedOutfit() const;
  void InitBoneDic();
  void RebindSmrBone(SkinRenderer& renderer) const;
  void AddDressModelSet(const MivoDressItemLoader::Loaded& loaded);
  void RemoveDressModelSet(const std::string& itemId);
  // Lets the body know its clothes: what they cover is not drawn.
  void CoverBody() const;
  // Carries a plan out once its clothes are there, then saves the outfit.
  void Change(MivoRoleDressData::Plan plan, Callback<> endAction);
  void Apply(const Loaded& loaded, const std::vector<std::string>& removed);
  // As it is stored.
  std::vector<std::string> GetOutfit() const;

  Inject<MivoDressStateModel> dressStateModel_{this};
  std::shared_ptr<MivoRoleDressHolder> dressHolder_;
  MivoRoleDressData data_{nullptr, {}};
  // All that it was to put on, also what the game does not know; the latest comes last.
  std::vector<std::string> asked_;
  Ref<MivoDressItemLoader> loader_;
  bool isReady_ = false;
  bool isLoading_ = false;
  Ref<SceneObject> skeleton_;
  std::unordered_map<std::string, Ref<Transform>> bones_;
  Event<Ref<SkinRenderer>, bool> onRendererChanged_;
  std::map<std::string, Ref<SceneObject>> objects_;
};

}  // namespace Tamsel
