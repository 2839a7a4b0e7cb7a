#include "game/progress/ContestCategory.h"

#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "studio/objects/KvTool.h"

namespace Game {
namespace {

struct Row {
  ContestCategory category;
  const char* prefab;  // {0}: the item, {1}: day or night
  const char* categorySprite = "";
  const char* itemSprite = "";
};

constexpr Row kRows[] = {
    {ContestCategory::Wall, "Contest_Scene/{1}_graffiti_wall_{0:D3}",
     "sprite/category/stage_setting_wallgraffiti", "sprite/stage/wallgraffiti"},
    {ContestCategory::Decorate, "Contest_Scene/speaker_{0:D3}", "sprite/category/stage_setting_audio",
     "sprite/stage/setting_audio"},
    {ContestCategory::Floor, "Contest_Scene/{1}_graffiti_ground_{0:D3}",
     "sprite/category/stage_setting_floor", "sprite/stage/floor"},
    {ContestCategory::Music, "Contest_Scene/audio_{0:D3}", "sprite/category/stage_setting_musics",
     "sprite/stage/music"},
    {ContestCategory::BodyEffect, "DanceEffect/Character_Effect_{0:D3}"},
    {ContestCategory::SceneEffect, "DanceEffect/scene_effect_{0:D3}"},
    {ContestCategory::SceneLight, "DanceEffect/Light_Effect_{0:D3}"},
    {ContestCategory::Interactive, "DanceEffect/Viewer_Effect_{0:D3}"},
};

const Row& RowOf(ContestCategory category) {
  static constexpr Row kNone{ContestCategory::None, ""};
  const Row* row = std::ranges::find(kRows, category, &Row::category);
  return row == std::end(kRows) ? kNone : *row;
}

}  // namespace

int PartyCategoryExtensions::GetCount(ContestCategory category) {
  int count = 0;
  while (Resources::Has(GetItemScenePrefabsName(category, count + 1, EChallengeLocationType::Street)))
    ++count;
  return count;
}

std::string PartyCategoryExtensions::GetItemScenePrefabsName(ContestCategory category, int index,
                                                             EChallengeLocationType type) {
  return Format(RowOf(category).prefab, index, type == EChallengeLocationType::Street ? "day" : "night");
}

std::string PartyCategoryExtensions::GetCategorySpritePath(ContestCategory category) {
  return RowOf(category).categorySprite;
}

std::string PartyCategoryExtensions::GetItemSpritePath(ContestCategory category, int index) {
  return Format("{0}_{1:D2}", RowOf(category).itemSprite, index);
}

std::string PartyCategoryExtensions::GetName(ContestCategory category) {
  return "dance_" + EnumName(category);
}

std::string PartyCategoryExtensions::GetRVKey(ContestCategory category, int index) {
  return Format("_{0}_{1:D3}", EnumName(category), index);
}

GridInfo PartyCategoryExtensions::GetGridInfo(ContestCategory category) {
  switch (category) {
    case ContestCategory::Wall:
    case ContestCategory::Decorate:
    case ContestCategory::Floor:
      return {{0, 0, 40, 40}, {122, 80}, {0, 60}};
    case ContestCategory::Music:
      return {{0, 0, 40, 40}, {107, 80}, {0, 60}};
    default:
      return {{0, 0, 25, 25}, {200, 60}, {0, 40}};
  }
}

}  // namespace Game
