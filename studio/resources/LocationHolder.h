// The places where bundles lie. A place is loaded before any bundle of it can be.
#pragma once

#include <memory>
#include <string>
#include <utility>

#include "engine/assets/Bundle.h"
#include "studio/resources/LoadHolder.h"
#include "studio/resources/ResourceConfig.h"

namespace Tamsel {

class AssetBundleHolder;
class AssetBundleLoadRequest;

class LocationLoadRequest : public LoadRequest {
 public:
  void Abort() override {}

 protected:
  float RequestProgress() const override { return 1; }
  bool LoadTick() override { return true; }
};

// Of a place that is simply there.
class LocationDefaultLoadRequest final : public LocationLoadRequest {
 protected:
  bool LoadFinish() override { return true; }
};

class LocationODRLoadRequest final : public LocationLoadRequest {
 public:
  explicit LocationODRLoadRequest(const std::string& odrTag) : odrRequest_({odrTag}) {}

 protected:
  bool LoadFinish() override;

 private:
  ResourceODRRequest odrRequest_;
};

class LocationHolder : public LoadHolder<LocationLoadRequest> {
 public:
  // Bundles can be loaded at once.
  virtual bool IsAssetBundleSyncLoadSupported() const { return false; }
  // None when it cannot be loaded.
  virtual std::shared_ptr<Bundle> LoadAssetBundle(const AssetBundleHolder& /*holder*/) { return nullptr; }
  virtual std::shared_ptr<AssetBundleLoadRequest> LoadAssetBundleAsync(AssetBundleHolder& holder) = 0;

 protected:
  bool IsSyncLoadSupported() const override { return true; }
  bool LoadProcess() override { return true; }
  bool UnloadProcess() override { return true; }
  std::shared_ptr<LocationLoadRequest> CreateLoadRequest() override {
    return std::make_shared<LocationDefaultLoadRequest>();
  }
  void OnLoadRequestReceived(LocationLoadRequest& /*request*/) override {}
};

// A folder of the package.
class StreamingLocationHolder final : public LocationHolder {
 public:
  explicit StreamingLocationHolder(std::filesystem::path rootPath) : rootPath_(std::move(rootPath)) {}
  bool IsAssetBundleSyncLoadSupported() const override { return true; }
  std::shared_ptr<Bundle> LoadAssetBundle(const AssetBundleHolder& holder) override;
  std::shared_ptr<AssetBundleLoadRequest> LoadAssetBundleAsync(AssetBundleHolder& holder) override;

 private:
  std::filesystem::path rootPath_;
};

class ServerLocationHolder final : public LocationHolder {
 public:
  explicit ServerLocationHolder(std::string rootUri) : rootUri_(std::move(rootUri)) {}
  std::shared_ptr<AssetBundleLoadRequest> LoadAssetBundleAsync(AssetBundleHolder& holder) override;

 private:
  std::string rootUri_;
};

// The phone's store. There is none here: loading it fails, so that no bundle of it is ever asked for.
class ODRLocationHolder final : public LocationHolder {
 public:
  explicit ODRLocationHolder(std::string odrTag) : odrTag_(std::move(odrTag)) {}
  std::shared_ptr<AssetBundleLoadRequest> LoadAssetBundleAsync(AssetBundleHolder& holder) override;

 protected:
  bool IsSyncLoadSupported() const override { return false; }
  std::shared_ptr<LocationLoadRequest> CreateLoadRequest() override {
    return std::make_shared<LocationODRLoadRequest>(odrTag_);
  }

 private:
  std::string odrTag_;
};

class LocationUnit final : public LoadHolderUnit<LocationHolder, LocationLoadRequest, LocationData> {
 protected:
  std::shared_ptr<LocationHolder> CreateHolder(const LocationData& data) override;
};

}  // namespace Tamsel
