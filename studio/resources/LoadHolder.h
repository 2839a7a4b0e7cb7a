// LoadHolder: one thing that can be loaded, and whether it is. LoadHolderUnit: all of one kind, by id. Both
// stay for the whole run.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <utility>

#include "studio/resources/LoadRequest.h"

namespace Tamsel {

template <class TRequest>
class LoadHolder : public Object {
 public:
  bool IsLoaded() const { return isLoaded_; }
  bool IsLoading() const { return request_ != nullptr; }

  // At once. False while it is being loaded, and for what cannot be loaded so.
  bool Load() {
    if (isLoaded_) return true;
    if (request_) {
      ResourceDebug::Log("{0}->Load: async request is loading. ", ClassName(*this));
      return false;
    }
    if (!IsSyncLoadSupported()) {
      ResourceDebug::Log("{0}->Load: synchronous load is NOT supported. ", ClassName(*this));
      return false;
    }
    return isLoaded_ = LoadProcess();
  }

  // The request goes on only while somebody moves it. None when there is nothing left to load.
  std::shared_ptr<TRequest> LoadAsync() {
    if (isLoaded_ || request_) return request_;
    request_ = CreateLoadRequest();
    const auto request = request_;
    request->AddCompleted({this, &LoadHolder::OnRequestFinished});
    return request;
  }

  void Unload() {
    if (request_) {
      std::exchange(request_, nullptr)->Abort();
    } else if (isLoaded_ && UnloadProcess()) {
      isLoaded_ = false;
    }
  }

 protected:
  virtual bool IsSyncLoadSupported() const = 0;
  virtual bool LoadProcess() = 0;
  // False when it must stay loaded.
  virtual bool UnloadProcess() = 0;
  virtual std::shared_ptr<TRequest> CreateLoadRequest() = 0;
  virtual void OnLoadRequestReceived(TRequest& request) = 0;

 private:
  // A request that was aborted meanwhile does not count any more.
  void OnRequestFinished(const Ref<LoadRequest>& finished) {
    if (!request_ || finished != request_.get()) return;
    isLoaded_ = !request_->HasError();
    OnLoadRequestReceived(*request_);
    request_ = nullptr;
  }

  bool isLoaded_ = false;
  std::shared_ptr<TRequest> request_;
};

template <class THolder, class TRequest, class TData>
class LoadHolderUnit : public Object {
 public:
  // None when there can be no holder for it.
  std::shared_ptr<THolder> GetOrCreateHolder(const TData& data) {
    if (const auto found = holders_.find(data.id); found != holders_.end()) return found->second;
    const std::shared_ptr<THolder> holder = CreateHolder(data);
    if (holder) {
      holders_.emplace(data.id, holder);
    } else {
      LogUnsupported("GetOrCreateHolder", data);
    }
    return holder;
  }

  // Tries it at once; the holder may still not be loaded.
  std::shared_ptr<THolder> Load(const TData& data) {
    const std::shared_ptr<THolder> holder = GetOrCreateHolder(data);
    if (holder && !holder->Load()) {
      ResourceDebug::Log("{0}->Load: holder [{1}({2})] load failed.", ClassName(*this), data.id,
                         ClassName(data));
    }
    return holder;
  }
  std::shared_ptr<TRequest> LoadAsync(const TData& data) {
    if (const std::shared_ptr<THolder> holder = GetOrCreateHolder(data)) return holder->LoadAsync();
    LogUnsupported("Load", data);
    return nullptr;
  }
  void Unload(const TData& data) {
    if (const std::shared_ptr<THolder> holder = GetOrCreateHolder(data)) return holder->Unload();
    LogUnsupported("Unload", data);
  }
  // None when it is not loaded.
  std::shared_ptr<THolder> GetLoadedHolder(const std::string& id) const {
    const auto found = holders_.find(id);
    if (found == holders_.end()) {
      ResourceDebug::Log("{0}->GetLoadedHolder: holder [{1}] not be created.", ClassName(*this), id);
      return nullptr;
    }
    if (found->second->IsLoaded()) return found->second;
    ResourceDebug::Log("{0}->GetLoadedHolder: holder [{1}] not be loaded.", ClassName(*this), id);
    return nullptr;
  }

 protected:
  virtual std::shared_ptr<THolder> CreateHolder(const TData& data) = 0;

 private:
  void LogUnsupported(std::string_view operation, const TData& data) const {
    ResourceDebug::Log("{0}->{1}: holder [{2}({3})] NOT be supported.", ClassName(*this), operation, data.id,
                       ClassName(data));
  }

  std::unordered_map<std::string, std::shared_ptr<THolder>> holders_;
};

}  // namespace Tamsel
