// What is loaded from files and shared by all who use it: textures, meshes, materials, clips, sounds,
// settings.
#pragma once

#include <string>

#include "engine/core/Object.h"

namespace engine {

class Asset : public Object {
 public:
  // The resource path it came from; empty for one made by code.
  const std::string& AssetPath() const { return assetPath_; }
  void SetAssetPath(std::string path) { assetPath_ = std::move(path); }
  std::string Describe() const override;

 private:
  std::string assetPath_;
};

}  // namespace engine
