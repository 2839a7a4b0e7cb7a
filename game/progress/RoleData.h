// A look to begin with: a name, clothes and colours.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "characters/MivoRoleEntity.h"
#include "game/progress/GameRoleDB.h"

namespace Game {

struct RoleData {
  std::string name;
  std::vector<std::string> things;  // hair and clothes
  int skinColor = 0, hairColor = 0, eyeColor = 0;

  // Puts it on in place of all that it would not go with.
  void AddDress(const MivoRoleEntity& entity, GameRoleID roleID) const;
  // Into the record of a character's looks; whoever owns it saves it.
  void SaveColors(GameRoleDB& role) const { role.SetColours(skinColor, hairColor, eyeColor); }

  using Presets = std::array<RoleData, 4>;
  static const Presets& CreateBoyRole();
  static const Presets& CreateGirlRole();
  static const RoleData& DefaultBoyDress() { return CreateBoyRole().front(); }
};

}  // namespace Game
