#include "characters/GameClothColliderData.h"

#include <algorithm>
#include <ranges>

#include "engine/core/Log.h"
#include "engine/core/Record.h"
#include "studio/resources/ResourceManager.h"

namespace Tamsel {

void ClothColliderData::Members(MemberList& list) {
  list("boneName", boneName);
  list("centerX", centerX);
  list("centerY", centerY);
  list("centerZ", centerZ);
  list("radius", radius);
  list("height", height);
  list("direction", direction);
}

void ModelCollidersData::Members(MemberList& list) {
  list("modelName", modelName);
  list("colliderDataList", colliderDataList);
}

GameClothColliderData::GameClothColliderData(const std::string& path) {
  const auto text = ResourceManager::Load<TextAsset>(path);
  std::string error;
  if (text && !ReadJson(text->Text(), KindOf<std::vector<ModelCollidersData>>(), &models_, error)) {
    Log::Error(path + ": " + error);
    models_.clear();
  }
}

std::vector<ClothColliderData> GameClothColliderData::GetClothColliders(const std::string& modelName) const {
  const auto newestFirst = std::views::reverse(models_);
  const auto found = std::ranges::find(newestFirst, modelName, &ModelCollidersData::modelName);
  return found == newestFirst.end() ? std::vector<ClothColliderData>() : found->colliderDataList;
}

}  // namespace Tamsel
