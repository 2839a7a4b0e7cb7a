#include "characters/MivoRoleDress.h"

#include <algorithm>

#include "characters/MivoAssetControl.h"
#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/scene/SceneObject.h"
#include "kernel/StartFailure.h"
#include "studio/resources/MivoLoad.h"

namespace Tamsel {
namespace {

std::vector<std::string> IdsOf(const DressItems& items) {
  std::vector<std::string> ids;
  for (const auto& item : items) ids.push_back(item->ItemHolder->id);
  return ids;
}

void Show(const DressItems& items, bool active) {
  for (const auto& item : items) item->SetIsActive(active);
}

}  // namespace

void MivoRoleDress::Init(const Ref<MivoRoleEntity>& owner) {
  MivoRoleUnitBase::Init(owner);
  const MivoRoleHolder& role = *owner->RoleHolder();
  dressHolder_ = role.DressHolder;
  if (!dressHolder_) {
    Log::Error(Format("[{0}<{1}>]->Init: dress holder NOT exists!", Host().Name(), ClassName(*this)));
    return;
  }
  data_ = MivoRoleDressData(dressHolder_->ParentHolder().As<MivoAssetConfigHolder>(), role.basicItemIds);
  loader_ = MivoLoad::GetOrAddComponent<MivoDressItemLoader>(Host());
  loader_->LoadItemDict(std::vector{role.boneItemId}, {this, &MivoRoleDress::OnSkeletonLoaded});
}

void MivoRoleDress::OnSkeletonLoaded(const Loaded& loaded) {
  // The role would never become ready, and no scene can do without it.
  if (!loaded.empty() && !loaded.front().models.empty()) skeleton_ = loaded.front().models.front();
  if (!skeleton_ || skeleton_->ChildCount() == 0) return Orvane::StartFailure::ReportMissingFiles();
  InitBoneDic();

  Ref<MivoRoleDress> self = this;
  AddDressItem(RecordedOutfit(), [self](const DressItems&) {
    self->isReady_ = true;
    self->Owner()->OnDressReady();
  });
}

std::vector<std::string> MivoRoleDress::RecordedOutfit() const {
  std::vector<std::string> outfit;
  if (Owner()->IsDressRecordActive()) outfit = dressStateModel_->GetRoleDressItems(Owner()->DressRecordKey());
  return outfit.empty() ? Owner()->RoleHolder()->basicItemIds : outfit;
}

void MivoRoleDress::InitBoneDic() {
  bones_.clear();
  for (const auto& bone : skeleton_->FindAll<Transform>()) {
    const std::string& name = bone->Host().Name();
    if (!bones_.try_emplace(name, bone).second) {
      Log::Error(Format("[{0}<{1}>]->InitBoneDic: duplicate bone [{2}] in {3}", Host().Name(),
                        ClassName(*this), name, skeleton_->Name()));
    }
  }
}

std::shared_ptr<MivoRoleDressSceneHolder> MivoRoleDress::GetDressSceneHolder(
    const std::string& sceneId) const {
  return dressHolder_ ? dressHolder_->GetSceneHolder(sceneId) : nullptr;
}

// ---- Changes

void MivoRoleDress::AddDressItem(const std::vector<std::string>& itemIds, Callback<DressItems> endAction) {
  if (isLoading_ || !dressHolder_) return;
  DressItems result;
  std::vector<std::string> added;
  for (const std::string& id : itemIds) {
    if (const DressItem worn = GetDressItem(id)) {
      result.push_back(worn);
    } else {
      added.push_back(id);
    }
  }
  if (added.empty()) {
    if (endAction) endAction(result);
    return;
  }
  for (const std::string& id : added) {
    std::erase(asked_, id);
    asked_.push_back(id);
  }
  const auto plan = data_.PrepareAddDressItems(added);
  const Ref<MivoRoleDress> self = this;
  Change(plan, [self, result, endAction, planned = plan.added]() mutable {
    for (const std::string& id : planned) {
      if (const DressItem worn = self->GetDressItem(id)) result.push_back(worn);
    }
    if (endAction) endAction(result);
  });
}

void MivoRoleDress::AddDressItem(const std::string& itemId, Callback<DressItem> endAction) {
  AddDressItem(std::vector{itemId}, [endAction](const DressItems& items) {
    if (endAction) endAction(items.empty() ? nullptr : items.front());
  });
}

void MivoRoleDress::RemoveDressItem(const std::vector<std::string>& itemIds, Callback<> endAction) {
  if (isLoading_ || !dressHolder_) return;
  std::vector<std::string> removed;
  for (const std::string& id : itemIds) {
    if (ItemIsDressed(id)) removed.push_back(id);
  }
  if (!removed.empty()) {
    Change(data_.PrepareRemoveDressItems(removed), std::move(endAction));
  } else if (endAction) {
    endAction();
  }
}

void MivoRoleDress::RemoveDressItem(const std::string& itemId, Callback<> endAction) {
  RemoveDressItem(std::vector{itemId}, std::move(endAction));
}

void MivoRoleDress::PutOnRecorded() {
  const std::vector<std::string> outfit = RecordedOutfit();
  Owner()->SetIsDressRecordActive(false);  // there is nothing new to save
  AddDressItem(outfit);
  asked_ = outfit;
  std::vector<std::string> others = GetAllDressIds();
  std::erase_if(others, [&](const std::string& id) { return std::ranges::count(outfit, id) > 0; });
  RemoveDressItem(others);
  Owner()->SetIsDressRecordActive(true);
}

void MivoRoleDress::ResetDressItem(const std::vector<std::string>& itemIds,
                                   Callback<ListOf<MivoDressItemHolder>> endAction) {
  if (isLoading_ || !dressHolder_) return;
  ListOf<MivoDressItemHolder> items;
  std::vector<std::string> ids;
  for (const std::string& id : itemIds) {
    const DressItem worn = GetDressItem(id);
    if (!worn) continue;
    items.push_back(worn->ItemHolder);
    ids.push_back(id);
  }
  Change({ids, ids}, [items, endAction] {
    if (endAction) endAction(items);
  });
}

void MivoRoleDress::ResetDressItem(const std::string& itemId,
                                   Callback<std::shared_ptr<MivoDressItemHolder>> endAction) {
  ResetDressItem(std::vector{itemId}, [endAction](const ListOf<MivoDressItemHolder>& items) {
    if (endAction) endAction(items.empty() ? nullptr : items.front());
  });
}

void MivoRoleDress::Change(MivoRoleDressData::Plan plan, Callback<> endAction) {
  isLoading_ = true;
  const Ref<MivoRoleDress> self = this;
  const auto apply = [self, removed = plan.removed, endAction](const Loaded& loaded) {
    self->Apply(loaded, removed);
    self->isLoading_ = false;
    if (endAction) endAction();
  };
  if (plan.added.empty()) {
    apply({});
  } else {
    loader_->LoadItemDict(plan.added, apply);
  }
}

void MivoRoleDress::Apply(const Loaded& loaded, const std::vector<std::string>& removed) {
  for (const std::string& id : removed) RemoveDressModelSet(id);
  for (const auto& item : loaded) AddDressModelSet(item);
  CoverBody();
  if (Owner()->IsDressRecordActive()) {
    dressStateModel_->UpdateRoleDressItems(Owner()->DressRecordKey(), GetOutfit());
  }
  Resources::FreeUnused();
}

// The later of two that cannot go together counts, so what was asked for comes after what only covers bare
// skin. What the game does not know stays, as another version of it may.
std::vector<std::string> MivoRoleDress::GetOutfit() const {
  std::vector<std::string> outfit = GetAllDressIds();
  std::erase_if(outfit, [this](const std::string& id) { return std::ranges::count(asked_, id) > 0; });
  const auto config = dressHolder_->ParentHolder().As<MivoAssetConfigHolder>();
  std::ranges::copy_if(asked_, std::back_inserter(outfit), [&](const std::string& id) {
    return ItemIsDressed(id) || !config->GetItemHolder(id);
  });
  return outfit;
}

void MivoRoleDress::AddDressModelSet(const MivoDressItemLoader::Loaded& loaded) {
  const auto set = std::make_shared<MivoDressItemModelSet>(loaded.item);
  for (const auto& model : loaded.models) {
    RebindModelBone(model);
    for (const auto& renderer : model->FindAll<SkinRenderer>()) {
      renderer->Host().SetParent(skeleton_, Keep::Local);
      renderer->Host().SetLayer(skeleton_->Layer());
      set->ItemRenderers.push_back(renderer);
      onRendererChanged_.Raise(renderer, true);
    }
    DestroyNow(model);
  }
  data_.AddDress(set);
}

// What comes off is gone at once: others look for renderers by name in the same call.
void MivoRoleDress::RemoveDressModelSet(const std::string& itemId) {
  const DressItem set = GetDressItem(itemId);
  if (!set) return;
  data_.RemoveDress(itemId);
  for (const auto& renderer : set->ItemRenderers) {
    if (!renderer) continue;
    onRendererChanged_.Raise(renderer, false);
    DestroyNow(renderer->Host());
  }
}

void MivoRoleDress::CoverBody() const {
  const auto renderersOf = [](const DressItems& items) {
    std::vector<Ref<SkinRenderer>> all;
    for (const auto& item : items)
      all.insert(all.end(), item->ItemRenderers.begin(), item->ItemRenderers.end());
    return all;
  };
  using enum MivoDressCoverLayer;
  const auto all = renderersOf(GetAllDressItems()), coats = renderersOf(GetDressItemsByCoverLayer(Top_Coat));
  for (const auto layer : {Top_Underwear, Bottom_Pants, Bottom_Shoes}) {
    for (const auto& renderer : renderersOf(GetDressItemsByCoverLayer(layer))) renderer->SetClothes(coats);
  }
  for (const auto& renderer : renderersOf(GetDressItemsByCoverLayer(Body)))
    renderer->SetClothes(all, coats.empty() ? 1 : 2);
  for (const auto& renderer : renderersOf(GetDressItemsByCoverLayer(Head_Skin)))
    renderer->SetClothes(all, 0.5f);  // or hair would come down into the face
}

// ---- What it wears

std::vector<std::string> MivoRoleDress::GetAllNonMainItemIds() const {
  return IdsOf(
      AllWhere(GetAllDressItems(), [](const auto& item) { return !item.ItemHolder->Category().isMain; }));
}

DressItems MivoRoleDress::GetDressItemsByCategory(const std::string& categoryId) const {
  return AllWhere(GetAllDressItems(),
                  [&categoryId](const auto& item) { return item.ItemHolder->Category().id == categoryId; });
}

std::vector<std::string> MivoRoleDress::GetDressIdsByCategory(const std::string& categoryId) const {
  return IdsOf(GetDressItemsByCategory(categoryId));
}

DressItems MivoRoleDress::GetDressItemsByCoverLayer(MivoDressCoverLayer coverLayer) const {
  return AllWhere(GetAllDressItems(), [coverLayer](const auto& item) {
    return item.ItemHolder->IsCoverLayerConflicted(coverLayer);
  });
}

std::vector<std::string> MivoRoleDress::GetDressItemIdsByCoverLayer(MivoDressCoverLayer coverLayer) const {
  return IdsOf(GetDressItemsByCoverLayer(coverLayer));
}

void MivoRoleDress::SetDressItemsActive(const std::string& itemId, bool active) {
  if (const DressItem item = GetDressItem(itemId)) item->SetIsActive(active);
}

void MivoRoleDress::SetDressItemsActiveByCategory(const std::string& categoryId, bool active) {
  Show(GetDressItemsByCategory(categoryId), active);
}

void MivoRoleDress::SetDressItemsActiveByCoverLayer(MivoDressCoverLayer coverLayer, bool active) {
  Show(GetDressItemsByCoverLayer(coverLayer), active);
}

// ---- Bones and renderers

Ref<Transform> MivoRoleDress::GetBone(const std::string& boneName) const {
  const auto found = bones_.find(boneName);
  return found == bones_.end() ? nullptr : found->second;
}

Ref<SkinRenderer> MivoRoleDress::GetRenderer(const std::string& rendererName) const {
  return data_.GetRenderer(rendererName);
}

void MivoRoleDress::RebindModelBone(const Ref<SceneObject>& model) {
  const auto renderers = model->FindAll<SkinRenderer>();
  if (renderers.empty()) {
    Log::Error(Format("[{0}<{1}>]->RebindModelBone: missing smrs for model {2}", Host().Name(),
                      ClassName(*this), model->Name()));
  }
  for (const auto& renderer : renderers) {
    RebindSmrBone(*renderer);
    if (&renderer->Host() != model.Get()) renderer->Host().SetParent(model, Keep::Local);
  }
  // The bones that it came with.
  std::vector<Ref<SceneObject>> others;
  for (const auto& child : model->Children()) {
    if (!child->Get<SkinRenderer>()) others.emplace_back(*child);
  }
  for (const auto& other : others) DestroyNow(other);
}

void MivoRoleDress::RebindSmrBone(SkinRenderer& renderer) const {
  SkinRenderer::BoneList bones;
  for (const auto& old : renderer.Bones()) {
    bones.push_back(old ? GetBone(old->Host().Name()) : nullptr);
    if (!bones.back()) {
      Log::Error(Format("[{0}<{1}>]->RebindSmrBone: missing bone [{2}] for {3}", Host().Name(),
                        ClassName(*this), old ? old->Host().Name() : "", renderer.Host().Name()));
    }
  }
  const Ref<Transform> root = renderer.RootBone() ? GetBone(renderer.RootBone()->Host().Name()) : nullptr;
  renderer.SetBones(std::move(bones));
  renderer.SetRootBone(root ? root : Ref<Transform>(skeleton_->Transform()));
}

// ---- Things that are carried

bool MivoRoleDress::AddDressObject(const std::string& id, const Ref<SceneObject>& object) {
  if (!object || GetDressObject(id)) return false;
  object->SetParent(Host(), Keep::Nothing);
  RebindModelBone(object);
  objects_[id] = object;
  return true;
}

bool MivoRoleDress::AddDressObject(const std::string& id, const std::string& assetPath) {
  return !GetDressObject(id) && AddDressObject(id, MivoLoad::Instantiate(assetPath, Host().Transform()));
}

Ref<SceneObject> MivoRoleDress::GetDressObject(const std::string& id) const {
  const auto found = objects_.find(id);
  return found == objects_.end() ? nullptr : found->second;
}

bool MivoRoleDress::RemoveDressObject(const std::string& id, bool destoryGo) {
  const Ref<SceneObject> object = GetDressObject(id);
  objects_.erase(id);
  if (object && destoryGo) Destroy(object);
  return object != nullptr;
}

}  // namespace Tamsel
