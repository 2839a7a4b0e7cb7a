// A row of the fans ranking.
#pragma once

#include <string>

#include "game/Game.h"

namespace Game {

struct RankCharacterData {
  int Level = 0;  // 1 to 50
  std::string Name;
  bool isMy = false;
  std::string avatarImage = "50head/role_1";
  int fansNum = 0;
  std::string countrySimpleName = "Flags/ad";  // the flag's path
  std::string countryGroup;                    // "A" to "G"
};

}  // namespace Game
