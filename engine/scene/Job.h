// Work that is done over several frames: a scene load, an asset load. Shared by who asked for it and who does
// it.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/Asset.h"

namespace engine {

class Job {
 public:
  virtual ~Job() = default;

  // Never true in the frame in which the job was asked for.
  bool Done() const { return isDone_; }
  // From 0 to 1.
  float Progress() const { return isDone_ ? 1 : progress_; }
  // What was loaded; none until it is done, and when it failed.
  std::shared_ptr<engine::Asset> Asset() const { return asset_; }
  template <class T>
  std::shared_ptr<T> AssetAs() const {
    return std::dynamic_pointer_cast<T>(asset_);
  }
  // Empty unless it failed.
  const std::string& Error() const { return error_; }
  // Ends it early; it is then done, with an error.
  virtual void Abort() { Finish(nullptr, "aborted"); }

  // For whoever does the work.
  void SetProgress(float progress) { progress_ = progress; }
  void Finish(std::shared_ptr<engine::Asset> asset = nullptr, std::string error = "") {
    if (isDone_) return;
    asset_ = std::move(asset);
    error_ = std::move(error);
    isDone_ = true;
  }

 private:
  bool isDone_ = false;
  float progress_ = 0;
  std::shared_ptr<engine::Asset> asset_;
  std::string error_;
};

}  // namespace engine
