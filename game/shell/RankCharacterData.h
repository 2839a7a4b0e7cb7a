// The rows of the fans ranking, and what the ranking keeps while the program runs.
#pragma once

#include <memory>
#include <string>

#include "game/Game.h"

namespace Game {

struct RankCharacterData {
  int Level = 0;  // 1 to 50
  std::string Name;
  bool isMy = false;
  std::string avatarImage = "50head/role_1";
  std::string countrySimpleName = "Flags/ad";
  int fansNum = 0;
  bool newTag = false;
  std::string countryGroup;
  int videoDataIndex = 0;
};

}  // namespace Game
