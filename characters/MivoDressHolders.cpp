#include "characters/MivoDressHolders.h"

#include "characters/HolderBlocks.h"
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

std::string MivoAssetModelHolder::PrintContent(const std::string& indentation) const {
  return MivoAssetHolder::PrintContent(indentation) + "\n" +
         PrintHolders(indentation, "materialHolders", materialHolders) +
         PrintValues(indentation, "targetSmrs", targetSmrs) + indentation;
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

std::string MivoAssetSpriteHolder::PrintContent(const std::string& indentation) const {
  return MivoAssetHolder::PrintContent(indentation) + "\n" +
         (materialHolder ? materialHolder->Print(indentation + "\t") : "") + indentation;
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

std::string MivoDressItemHolder::PrintContent(const std::string& indentation) const {
  return MivoAssetHolderBase::PrintContent(indentation) + "\n" +
         PrintHolders(indentation, "modelHolders", modelHolders) +
         PrintHolders(indentation, "spriteHolders", spriteHolders) + indentation;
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
  UpdateIconImage(image, nativeSize);
  picture->UnloadAsset();
}

void MivoDressItemHolder::UpdateIconImage(Image& image, bool nativeSize) const {
  if (spriteHolders.empty()) return;
  const auto& picture = spriteHolders.front();
  image.SetSprite(picture->AssetEntity());
  if (picture->materialHolder) image.SetMaterial(picture->materialHolder->AssetEntity());
  if (nativeSize) image.UseSpriteSize();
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

std::string MivoDressCategoryHolder::PrintContent(const std::string& indentation) const {
  return MivoAssetHolderBase::PrintContent(indentation) + "\n" +
         PrintHolders(indentation, "itemHolders", itemHolders) + indentation;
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

std::string MivoDressSceneCategoryHolder::PrintContent(const std::string& indentation) const {
  return MivoHolderBase::PrintContent(indentation) + "\n" +
         PrintHolders(indentation, "itemHolders", itemHolders) + indentation;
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

std::string MivoDressSceneHolder::PrintContent(const std::string& indentation) const {
  return MivoHolderBase::PrintContent(indentation) + "\n" +
         PrintHolders(indentation, "categoryItemIds", categoryHolders) + indentation;
}

void MivoDressSceneHolder::LinkParent(const Ref<MivoHolderBase>& parent) {
  MivoHolderBase::LinkParent(parent);
  LinkAll(categoryHolders, *this);
  categories_ = TableOfAll(categoryHolders);
}

}  // namespace Tamsel
