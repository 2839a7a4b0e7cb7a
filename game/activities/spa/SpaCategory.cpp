#include "game/activities/spa/SpaCategory.h"

namespace Game {
namespace {

struct Step {
  const char *icon, *tools, *girlFace, *boyFace;
};
// From Cleanser on.
constexpr Step kSteps[] = {
    {"spa_category/spa_cleanser", "spa_plant/cleaner", "Spa/cleanser_002", "Spa_boy/stains"},
    {"spa_category/spa_mask", "spa_plant/mask", "Spa/mask_004", "Spa_boy/mask"},
    {"spa_category/spa_pimple", "spa_plant/pimple", "", ""},
    {"spa_category/spa_nosestrip", "spa_plant/nosestrip", "Spa/noseStrip_001", "Spa_boy/noseStrip_001"},
    {"spa_category/spa_steam", "spa_plant/steam", "Spa/steam_001", "Spa_boy/steam_001"},
    {"spa_category/spa_pouch", "spa_plant/pouch", "Spa/pouch_001", "Spa_boy/eyebags"},
    {"spa_category/spa_concealer", "spa_plant/concealer", "Spa/concealer", "Spa_boy/freckle"},
    {"spa_category/spa_perfume", "spa_plant/perfume", "", ""}};

const Step& Find(SpaCategory category) {
  static constexpr Step kNoStep = {"null", "", "", ""};
  const bool isStep = category >= SpaCategory::Cleanser && category <= SpaCategory::Perfume;
  return isStep ? kSteps[static_cast<int>(category) - 1] : kNoStep;
}

}  // namespace

std::string SpaCategoryExtensions::GetSpriteName_Normal(SpaCategory category) {
  return Find(category).icon;
}

std::string SpaCategoryExtensions::GetPlantName(SpaCategory category) {
  return Find(category).tools;
}

std::string SpaCategoryExtensions::GetMaskName(SpaCategory category, bool isGirl) {
  const Step& step = Find(category);
  return isGirl ? step.girlFace : step.boyFace;
}

SpaCategory SpaCategoryExtensions::GetNext(SpaCategory category) {
  const bool hasNext = category >= SpaCategory::Cleanser && category < SpaCategory::Perfume;
  return hasNext ? static_cast<SpaCategory>(static_cast<int>(category) + 1) : SpaCategory::None;
}

}  // namespace Game
