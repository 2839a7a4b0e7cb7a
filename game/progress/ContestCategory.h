// What a player can put on the stage and set off in a battle. Items of a category count from 1.
#pragma once

#include <string>

#include "game/progress/ChallengeData.h"

struct GridInfo;

namespace Game {

// Stored as its number.
enum class ContestCategory {
  None = 0,
  // Parts of the stage
  Wall = 1,
  Decorate = 2,
  Floor = 3,
  Music = 4,
  // Effects during a dance
  BodyEffect = 10,
  SceneEffect = 11,
  SceneLight = 12,
  Interactive = 13
};
BOOST_DESCRIBE_ENUM(ContestCategory, None, Wall, Decorate, Floor, Music, BodyEffect, SceneEffect, SceneLight,
                    Interactive)

// Texts are empty for a category that has none.
class PartyCategoryExtensions {
 public:
  // All that the package has.
  static int GetCount(ContestCategory category);
  // The template. Walls and floors look different by day, in the street, and by night.
  static std::string GetItemScenePrefabsName(ContestCategory category, int index,
                                             EChallengeLocationType type);
  static std::string GetCategorySpritePath(ContestCategory category);
  static std::string GetItemSpritePath(ContestCategory category, int index);
  static std::string GetName(ContestCategory category);
  // Under which a video opens the item.
  static std::string GetRVKey(ContestCategory category, int index);
  // How the list of its items is laid out.
  static GridInfo GetGridInfo(ContestCategory category);
};

}  // namespace Game
