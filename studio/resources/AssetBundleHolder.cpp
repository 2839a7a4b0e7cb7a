#include "studio/resources/AssetBundleHolder.h"

#include <algorithm>

#include "studio/resources/ResourceManager.h"

namespace Tamsel {

// ---- Requests

AssetBundleLoadRequest::AssetBundleLoadRequest(AssetBundleHolder& holder) : holder_(&holder) {}

float AssetBundleLoadRequest::RequestProgress() const {
  if (main_) return (main_->Progress() + 1) * 0.5f;
  if (dependencies_) return dependencies_->Progress() * 0.5f;
  return holder_->Dependencies().empty() ? 0.5f : 0;
}

bool AssetBundleLoadRequest::LoadTick() {
  if (!main_) {
    if (!dependencies_) {
      using Group = GroupLoadRequest<std::shared_ptr<AssetBundleHolder>>;
      dependencies_ = std::make_shared<Group>(holder_->Dependencies(),
                                              [](const auto& dependency) { return dependency->LoadAsync(); });
    }
    if (dependencies_->MoveNext()) return false;
    main_ = InitMainRequest();
  }
  return main_->Done();
}

bool AssetBundleLoadRequest::LoadFinish() {
  asset_ = main_->AssetAs<Bundle>();
  ResourceDebug::Log("{0}->LoadFinish: name [{1}], finished [{2}]", ClassName(*this), holder_->Name(),
                     asset_ != nullptr);
  return asset_ != nullptr;
}

void AssetBundleLoadRequest::Abort() {
  if (IsDone()) return;
  if (main_) {
    main_->Abort();
  } else if (dependencies_) {
    dependencies_->Abort();
  }
  main_ = nullptr;
  dependencies_ = nullptr;
}

std::shared_ptr<Job> AssetBundleODRLoadRequest::InitMainRequest() {
  const ResourceODRRequest request({odrTag_});
  SetError(request.Error());
  auto job = std::make_shared<Job>();
  job->Finish(nullptr, request.Error());
  return job;
}

// ---- Holders

void AssetBundleHolder::Reference() {
  if (!entity_) return;
  ++referenceCount_;
  ResourceDebug::Log("{0}->Reference: [{1}] count ({2})", ClassName(*this), name_, referenceCount_);
}

void AssetBundleHolder::UnReference() {
  if (!entity_ || !HasReference()) return;
  --referenceCount_;
  ResourceDebug::Log("{0}->UnReference: [{1}] count ({2})", ClassName(*this), name_, referenceCount_);
}

void AssetBundleHolder::Take(std::shared_ptr<Bundle> entity) {
  entity_ = std::move(entity);
  if (!entity_) return;
  referenceCount_ = 1;
  referenced_.clear();
  for (const auto& dependency : dependencies_) {
    if (!dependency->IsLoaded()) continue;
    dependency->Reference();
    referenced_.push_back(dependency);
  }
}

bool AssetBundleHolder::LoadProcess() {
  for (const auto& dependency : dependencies_) dependency->Load();
  Take(location_->LoadAssetBundle(*this));
  return entity_ != nullptr;
}

bool AssetBundleHolder::UnloadProcess() {
  UnReference();
  if (HasReference()) return false;
  if (entity_) std::exchange(entity_, nullptr)->Unload();
  onUnload_.Raise();
  for (const auto& dependency : std::exchange(referenced_, {})) dependency->Unload();
  return true;
}

std::shared_ptr<AssetBundleLoadRequest> AssetBundleHolder::CreateLoadRequest() {
  return location_->LoadAssetBundleAsync(*this);
}

void AssetBundleHolder::OnLoadRequestReceived(AssetBundleLoadRequest& request) {
  Take(request.Asset());
}

std::shared_ptr<AssetBundleHolder> AssetBundleUnit::CreateHolder(const AssetBundleData& data) {
  const auto location = ResourceManager::GetLoadedLocationHolder(data.inLocation->id);
  if (!location) {
    ResourceDebug::Log(
        "{0}->CreateHolder: can NOT create asset bundle holder because location [{1}] not be loaded.",
        ClassName(*this), data.inLocation->id);
    return nullptr;
  }
  making_.push_back(data.id);
  AssetBundleHolder::Holders dependencies;
  for (const AssetBundleData* dependency : data.dependencyDatas) {
    if (std::ranges::find(making_, dependency->id) != making_.end()) {
      ResourceDebug::Log("{0}->CreateHolder: asset bundles [{1}] and [{2}] need each other !",
                         ClassName(*this), data.id, dependency->id);
    } else if (auto holder = GetOrCreateHolder(*dependency)) {
      dependencies.push_back(std::move(holder));
    }
  }
  making_.pop_back();
  return std::make_shared<AssetBundleHolder>(data.id, std::move(dependencies), location);
}

}  // namespace Tamsel
