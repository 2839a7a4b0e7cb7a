// Work of the resource layer that takes some frames. A request only goes on while somebody moves it: a
// routine runs it with "co_await LoadRequest::Run(request)", and a request moves those inside it.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/assets/Bundle.h"
#include "engine/core/Event.h"
#include "engine/scene/Routine.h"
#include "studio/resources/ResourceDebug.h"

namespace Tamsel {

class LoadRequest : public Object {
 public:
  using Completed = Callback<Ref<LoadRequest>>;

  // One step a frame, to the end. None has already ended.
  static Routine Run(std::shared_ptr<LoadRequest> request);

  // One step; true while there is more to do.
  bool MoveNext();
  // It is then never done, or fails.
  virtual void Abort() = 0;

  bool IsDone() const { return isDone_; }
  // Empty unless it failed.
  const std::string& Error() const { return error_; }
  bool HasError() const { return !error_.empty(); }
  // From 0 to 1.
  float Progress() const { return isDone_ ? 1 : RequestProgress(); }

  // Called at once when the request is already done.
  void AddCompleted(Completed callback);
  void RemoveCompleted(const Completed& callback) { completed_.Remove(callback); }

 protected:
  virtual float RequestProgress() const = 0;
  // True once the work is over.
  virtual bool LoadTick() = 0;
  // Takes the result; false when there is none.
  virtual bool LoadFinish() = 0;

  void SetError(std::string error) { error_ = std::move(error); }

 private:
  bool isDone_ = false;
  std::string error_;
  Event<Ref<LoadRequest>> completed_;
};

// Loads one asset. The load begins with the request.
class ResourceLoadRequest : public LoadRequest {
 public:
  // None until it is done, and when there is none.
  const std::shared_ptr<engine::Asset>& Asset() const { return asset_; }
  template <class T>
  std::shared_ptr<T> AssetAs() const {
    return std::dynamic_pointer_cast<T>(asset_);
  }
  void Abort() override {}

 protected:
  explicit ResourceLoadRequest(std::shared_ptr<Job> job) : job_(std::move(job)) {}
  float RequestProgress() const override { return job_->Progress(); }
  bool LoadTick() override { return job_->Done(); }
  bool LoadFinish() override;

 private:
  std::shared_ptr<Job> job_;
  std::shared_ptr<engine::Asset> asset_;
};

// From what comes with the program.
class ResourceDefaultLoadRequest final : public ResourceLoadRequest {
 public:
  ResourceDefaultLoadRequest(const std::string& path, const Type& type)
      : ResourceLoadRequest(Resources::LoadAsync(type, path)) {}
};

class ResourceInAssetBundleLoadRequest final : public ResourceLoadRequest {
 public:
  ResourceInAssetBundleLoadRequest(const std::string& name, const Type& type, Bundle& bundle)
      : ResourceLoadRequest(bundle.LoadAsync(type, name)) {}
};

// Runs requests one after another and goes on after a failed one. Its error then has a line for each of them.
class GroupRequest : public LoadRequest {
 public:
  void Abort() override;

 protected:
  explicit GroupRequest(int count) : count_(count) {}

  // None when there is nothing to do for it.
  virtual std::shared_ptr<LoadRequest> Provide(int index) = 0;
  void ProvideNextRequest();

  float RequestProgress() const override;
  bool LoadTick() override;
  bool LoadFinish() override;

 private:
  int count_, index_ = -1;
  std::shared_ptr<LoadRequest> current_;
};

template <class T>
class GroupLoadRequest final : public GroupRequest {
 public:
  using ProvideFunc = std::function<std::shared_ptr<LoadRequest>(const T& provider)>;

  GroupLoadRequest(std::vector<T> providers, ProvideFunc provideFunc)
      : GroupRequest(static_cast<int>(providers.size())),
        providers_(std::move(providers)),
        provideFunc_(std::move(provideFunc)) {
    ProvideNextRequest();
  }

 protected:
  std::shared_ptr<LoadRequest> Provide(int index) override {
    return provideFunc_(providers_[static_cast<std::size_t>(index)]);
  }

 private:
  std::vector<T> providers_;
  ProvideFunc provideFunc_;
};

// The phone's store would fetch what stands under these tags. There is none here, so it always fails.
class ResourceODRRequest final : public LoadRequest {
 public:
  explicit ResourceODRRequest(const std::vector<std::string>& tags);
  void Abort() override {}

 protected:
  float RequestProgress() const override { return 1; }
  bool LoadTick() override { return true; }
  bool LoadFinish() override { return false; }
};

}  // namespace Tamsel
