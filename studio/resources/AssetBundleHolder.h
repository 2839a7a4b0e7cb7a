// Bundles, each loaded after those that it needs, and unloaded when nobody refers to it any more.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "studio/resources/LocationHolder.h"

namespace Tamsel {

// First the bundles that it needs, then the bundle itself, whether they came or not.
class AssetBundleLoadRequest : public LoadRequest {
 public:
  const Ref<AssetBundleHolder>& Holder() const { return holder_; }
  // None until it is done, and when it failed.
  const std::shared_ptr<Bundle>& Asset() const { return asset_; }
  // Moved again, it begins anew: another bundle may be waiting for this one.
  void Abort() override;

 protected:
  explicit AssetBundleLoadRequest(AssetBundleHolder& holder);
  // Begins to load the bundle's own file.
  virtual std::shared_ptr<Job> InitMainRequest() = 0;

  float RequestProgress() const override;
  bool LoadTick() override;
  bool LoadFinish() override;

 private:
  Ref<AssetBundleHolder> holder_;
  std::shared_ptr<LoadRequest> dependencies_;  // none before the first step
  std::shared_ptr<Job> main_;                  // none while the dependencies are loading
  std::shared_ptr<Bundle> asset_;
};

class AssetBundlePathLoadRequest final : public AssetBundleLoadRequest {
 public:
  AssetBundlePathLoadRequest(AssetBundleHolder& holder, std::filesystem::path path)
      : AssetBundleLoadRequest(holder), path_(std::move(path)) {}

 protected:
  std::shared_ptr<Job> InitMainRequest() override { return Bundle::OpenAsync(path_); }

 private:
  std::filesystem::path path_;
};

class AssetBundleUriLoadRequest final : public AssetBundleLoadRequest {
 public:
  AssetBundleUriLoadRequest(AssetBundleHolder& holder, std::string uri)
      : AssetBundleLoadRequest(holder), uri_(std::move(uri)) {}

 protected:
  std::shared_ptr<Job> InitMainRequest() override { return Bundle::Download(uri_); }

 private:
  std::string uri_;
};

class AssetBundleODRLoadRequest final : public AssetBundleLoadRequest {
 public:
  AssetBundleODRLoadRequest(AssetBundleHolder& holder, std::string odrTag)
      : AssetBundleLoadRequest(holder), odrTag_(std::move(odrTag)) {}

 protected:
  std::shared_ptr<Job> InitMainRequest() override;

 private:
  std::string odrTag_;
};

class AssetBundleHolder final : public LoadHolder<AssetBundleLoadRequest> {
 public:
  using Holders = std::vector<std::shared_ptr<AssetBundleHolder>>;

  AssetBundleHolder(std::string name, Holders dependencies, std::shared_ptr<LocationHolder> location)
      : name_(std::move(name)), dependencies_(std::move(dependencies)), location_(std::move(location)) {}

  // Also the name of its file.
  const std::string& Name() const { return name_; }
  const Holders& Dependencies() const { return dependencies_; }
  // None until it is loaded.
  const std::shared_ptr<Bundle>& Entity() const { return entity_; }
  Event<>& OnUnload() { return onUnload_; }

  // A loaded bundle has one reference, and one more from each loaded bundle that needs it. Unload gives one
  // back; the last one takes the bundle along.
  void Reference();
  void UnReference();
  int ReferenceCount() const { return referenceCount_; }
  bool HasReference() const { return referenceCount_ > 0; }

 protected:
  bool IsSyncLoadSupported() const override { return location_->IsAssetBundleSyncLoadSupported(); }
  bool LoadProcess() override;
  bool UnloadProcess() override;
  std::shared_ptr<AssetBundleLoadRequest> CreateLoadRequest() override;
  void OnLoadRequestReceived(AssetBundleLoadRequest& request) override;

 private:
  // Holds on to the dependencies that are there.
  void Take(std::shared_ptr<Bundle> entity);

  std::string name_;
  Holders dependencies_, referenced_;
  std::shared_ptr<LocationHolder> location_;
  std::shared_ptr<Bundle> entity_;
  int referenceCount_ = 0;
  Event<> onUnload_;
};

class AssetBundleUnit final
    : public LoadHolderUnit<AssetBundleHolder, AssetBundleLoadRequest, AssetBundleData> {
 protected:
  std::shared_ptr<AssetBundleHolder> CreateHolder(const AssetBundleData& data) override;

 private:
  std::vector<std::string> making_;  // the bundle that is being made, after those that need it
};

}  // namespace Tamsel
