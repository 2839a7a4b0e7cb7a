// The bases of the dress configuration: a tree of records, read from JSON texts once and then linked, so that
// each one knows where it belongs. Some stand for an asset, which is loaded when it is needed.
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "characters/MivoDressCoverLayer.h"
#include "data/StoredData.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "studio/resources/ResourceManager.h"
#include "studio/values/MivoData.h"

namespace Tamsel {

class MivoHolderBase : public Object {
 public:
  std::string id;
  int order = -1;  // for screens that list holders

  virtual void Members(MemberList& list);

  // None for the root.
  const Ref<MivoHolderBase>& ParentHolder() const { return parent_; }
  // Once, after everything was read. Then links what lies below.
  virtual void LinkParent(const Ref<MivoHolderBase>& parent) { parent_ = parent; }

  // The holder with all that it holds, to be read by a developer.
  std::string Print(const std::string& indentation = "") const;
  virtual std::string PrintContent(const std::string& indentation) const;

 private:
  Ref<MivoHolderBase> parent_;
};

using LoadRequests = std::vector<std::shared_ptr<LoadRequest>>;

class MivoAssetHolderBase : public MivoHolderBase {
 public:
  std::string assetPath;     // with its ending
  std::string coverLayerId;  // empty for no layers of its own

  void Members(MemberList& list) override;
  void LinkParent(const Ref<MivoHolderBase>& parent) override;
  std::string PrintContent(const std::string& indentation) const override;

  virtual MivoDressCoverLayer CoverLayer() const { return coverLayer_; }
  bool IsCoverLayerConflicted(MivoDressCoverLayer other) const { return Overlap(CoverLayer(), other); }
  // None conflicts with nothing.
  bool IsCoverLayerConflicted(const std::shared_ptr<MivoAssetHolderBase>& other) const {
    return other && IsCoverLayerConflicted(other->CoverLayer());
  }

  // Loads once. A missing asset is an error line, and is not tried again until it was unloaded.
  void LoadAsset();
  // The same over frames, without holding any of them up. The action runs at the end.
  Routine LoadAssetAsync(Callback<> endAction = nullptr);
  void UnloadAsset();
  bool AssetIsLoaded() const { return isLoaded_; }
  // Begins to fetch all that loading takes.
  virtual void RequestAssets(LoadRequests& requests) const = 0;

 protected:
  virtual void LoadProcess() = 0;
  virtual void UnloadProcess() = 0;

  std::string AssetPathWithoutExtension() const;
  void LogLoadFailure() const;

 private:
  MivoDressCoverLayer coverLayer_ = MivoDressCoverLayer::None;
  bool isLoaded_ = false;
};

template <class T>
void LoadSubHolderAssets(const ListOf<T>& holders) {
  for (const auto& holder : holders) holder->LoadAsset();
}
template <class T>
void UnloadSubHolderAssets(const ListOf<T>& holders) {
  for (const auto& holder : holders) holder->UnloadAsset();
}
template <class T>
void RequestSubHolderAssets(const ListOf<T>& holders, LoadRequests& requests) {
  for (const auto& holder : holders) holder->RequestAssets(requests);
}
template <class T>
Routine LoadAsyncSubHolderAssets(ListOf<T> holders) {
  LoadRequests requests;
  RequestSubHolderAssets(holders, requests);
  for (const auto& request : requests) co_await LoadRequest::Run(request);
  LoadSubHolderAssets(holders);
}

// One asset of the engine.
template <class T>
class MivoAssetHolder : public MivoAssetHolderBase {
 public:
  // None until it is loaded.
  const std::shared_ptr<T>& AssetEntity() const { return asset_; }
  void RequestAssets(LoadRequests& requests) const override {
    requests.push_back(ResourceManager::LoadAsync<T>(AssetPathWithoutExtension()));
  }

 protected:
  void LoadProcess() override {
    asset_ = ResourceManager::Load<T>(AssetPathWithoutExtension());
    if (!asset_) LogLoadFailure();
  }
  void UnloadProcess() override { asset_ = nullptr; }

 private:
  std::shared_ptr<T> asset_;
};

// A file of the configuration, which holds one T.
template <class T>
class MivoAssetJsonHolder final : public MivoAssetHolderBase {
 public:
  const std::shared_ptr<T>& AssetEntity() const { return content_; }
  void RequestAssets(LoadRequests& requests) const override {
    requests.push_back(ResourceManager::LoadAsync<TextAsset>(AssetPathWithoutExtension()));
  }

  // For tools that work on the configuration's files, which lie below that folder. Errors are logged.
  void LoadFromFile(const std::filesystem::path& rootDirectory) {
    if (content_) return;
    content_ = MivoData::LoadFromJsonFile<T>(FileBelow(rootDirectory));
    if (!content_)
      Log::Error(Format("[{0}]->LoadFromFile: asset [{1}] load failed!", ClassName(*this), assetPath));
  }
  bool SaveToFile(const std::filesystem::path& rootDirectory, bool prettyPrint) const {
    if (content_) return MivoData::SaveToJsonFile(*content_, FileBelow(rootDirectory), prettyPrint);
    Log::Warning(Format("[{0}]->SaveToFile: asset [{1}] NOT loaded!", ClassName(*this), assetPath));
    return false;
  }

 protected:
  void LoadProcess() override {
    if (const auto text = ResourceManager::Load<TextAsset>(AssetPathWithoutExtension())) {
      auto [record, error] = FromJson<T>(text->Text());
      if (!record) Log::Error(assetPath + ": " + error);
      content_ = record;
    }
    if (!content_) LogLoadFailure();
  }
  void UnloadProcess() override { content_ = nullptr; }

 private:
  std::filesystem::path FileBelow(const std::filesystem::path& rootDirectory) const {
    return rootDirectory / std::filesystem::path(assetPath).relative_path();
  }

  std::shared_ptr<T> content_;
};

template <class T>
std::vector<std::string> IdsOf(const ListOf<T>& holders) {
  std::vector<std::string> ids;
  for (const auto& holder : holders) ids.push_back(holder->id);
  return ids;
}

// Holders by their id, in the order in which they were added.
template <class T>
using HolderTable = TextMap<std::shared_ptr<T>>;

// The first holder keeps its id. Another one of that id is an error line and stays out.
template <class T>
bool AddUnique(HolderTable<T>& table, const std::shared_ptr<T>& holder, const std::string& place) {
  if (table.Has(holder->id)) {
    Log::Error(Format("{0}: there is another one of the id {1}.", place, holder->id));
    return false;
  }
  table[holder->id] = holder;
  return true;
}

}  // namespace Tamsel
