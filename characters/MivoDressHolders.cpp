#include "characters/MivoDressHolders.h"

#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/view/Material.h"

namespace Tamsel {
namespace {

template <class T>
void LinkAll(const ListOf<T>& holders, MivoHolderBase& parent) {
  for (const auto& holder : holders) holder->LinkParent(parent);
}

// Scenes may offer a thing twice.
template <class T>
HolderTable<T> TableOfAll(const ListOf<T>& holders) {
  HolderTable<T> table;
  for (const auto& holder : holders) {
    if (!table.Has(holder->id)) table[holder->id] = holder;
  }
  return table;
}

}  // namespace

void MivoAssetModelHolder::Members(MemberList& list) {
  MivoAssetHolder::Members(list);
  list("materialHolders", materialHolders);
  list("targetSmrs", targetSmrs);
  list("trimMaterials", trimMaterials);
}

void MivoAssetModelHolder::LinkParent(const Ref<MivoHolderBase>& parent) {
  MivoAssetHolder::LinkParent(parent);
  LinkAll(materialHolders, *this);
}

void MivoAssetModelHolder::RequestAssets(LoadRequests& requests) const {
  MivoAssetHolder::RequestAssets(requests);
  RequestSubHolderAssets(materialHolders, requests);
}

void MivoAssetModelHolder::LoadProcess() {
  MivoAssetHolder::LoadProcess();
  LoadSubHolderAssets(materialHolders);
}

void MivoAssetModelHolder::UnloadProcess() {
  UnloadSubHolderAssets(materialHolders);
  MivoAssetHolder::UnloadProcess();
}

void MivoAssetSpriteHolder::Members(MemberList& list) {
  MivoAssetHolder::Members(list);
  list("materialHolder", materialHolder);
}

void MivoAssetSpriteHolder::LinkParent(const Ref<MivoHolderBase>& parent) {
  MivoAssetHolder::LinkParent(parent);
  if (materialHolder) materialHolder->LinkParent(*this);
}

void MivoAssetSpriteHolder::RequestAssets(LoadRequests& requests) const {
  MivoAssetHolder::RequestAssets(requests);
  if (materialHolder) materialHolder->RequestAssets(requests);
}

void MivoAssetSpriteHolder::LoadProcess() {
  MivoAssetHolder::LoadProcess();
  if (materialHolder) materialHolder->LoadAsset();
}

void MivoAssetSpriteHolder::UnloadProcess() {
  if (materialHolder) materialHolder->UnloadAsset();
  MivoAssetHolder::UnloadProcess();
}

void MivoDressItemHolder::Members(MemberList& list) {
  MivoAssetHolderBase::Members(list);
  list("modelHolders", modelHolders);
  list("spriteHolders", spriteHolders);
}

void MivoDressItemHolder::LinkParent(const Ref<MivoHolderBase>& parent) {
  MivoAssetHolderBase::LinkParent(parent);
  LinkAll(modelHolders, *this);
  LinkAll(spriteHolders, *this);
}

MivoDressCoverLayer MivoDressItemHolder::CoverLayer() const {
  const MivoDressCoverLayer own = MivoAssetHolderBase::CoverLayer();
  return own != MivoDressCoverLayer::None ? own : Category().CoverLayer();
}

const MivoDressCategoryHolder& MivoDressItemHolder::Category() const {
  return *ParentHolder().As<MivoDressCategoryHolder>();
}

void MivoDressItemHolder::LoadIconImage(Image& image, bool nativeSize) const {
  if (spriteHolders.empty()) return;
  const auto& picture = spriteHolders.front();
  picture->LoadAsset();
  image.SetSprite(picture->AssetEntity());
  if (picture->materialHolder) image.SetMaterial(picture->materialHolder->AssetEntity());
  if (nativeSize) image.UseSpriteSize();
  picture->UnloadAsset();
}

Routine MivoDressItemHolder::LoadAsyncIconImage(Ref<Image> image, bool nativeSize) {
  const Ref<MivoDressItemHolder> self(this);
  LoadRequests requests;
  if (!spriteHolders.empty()) spriteHolders.front()->RequestAssets(requests);
  for (const auto& request : requests) co_await LoadRequest::Run(request);
  if (self && image) LoadIconImage(*image, nativeSize);
}

void MivoDressCategoryHolder::Members(MemberList& list) {
  MivoAssetHolderBase::Members(list);
  list("isMain", isMain);
  list("itemHolders", itemHolders);
}

void MivoDressCategoryHolder::LinkParent(const Ref<MivoHolderBase>& parent) {
  MivoAssetHolderBase::LinkParent(parent);
  LinkAll(itemHolders, *this);
  for (const auto& item : itemHolders) AddUnique(items_, item, id);
}

void MivoDressSceneCategoryHolder::Members(MemberList& list) {
  MivoHolderBase::Members(list);
  list("itemHolders", itemHolders);
}

void MivoDressSceneCategoryHolder::LinkParent(const Ref<MivoHolderBase>& parent) {
  MivoHolderBase::LinkParent(parent);
  LinkAll(itemHolders, *this);
  items_ = TableOfAll(itemHolders);
}

void MivoDressSceneHolder::Members(MemberList& list) {
  MivoHolderBase::Members(list);
  list("categoryHolders", categoryHolders);
}

void MivoDressSceneHolder::LinkParent(const Ref<MivoHolderBase>& parent) {
  MivoHolderBase::LinkParent(parent);
  LinkAll(categoryHolders, *this);
  categories_ = TableOfAll(categoryHolders);
}

}  // namespace Tamsel
