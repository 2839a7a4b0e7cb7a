#include "game/progress/RoleData.h"

#include <algorithm>

#include "characters/MivoRoleDress.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameDressupData.h"

namespace Game {

void RoleData::AddDress(const MivoRoleEntity& entity, GameRoleID roleID) const {
  const auto& dress = entity.Dress();
  const std::string prefix = GameDressupData::GetPrefix(roleID) + "_";
  for (const char* category : {"accessory", "glasses", "beards", "moustache", "outfitter"}) {
    const bool isWorn =
        std::ranges::any_of(things, [&](const std::string& id) { return id.starts_with(prefix + category); });
    if (!isWorn) dress->RemoveDressItemByCategory(prefix + category);
  }
  dress->AddDressItem(things);
  GameCreateRoleTool::FitClothes(entity, roleID);
  GameRoleDB colours(roleID, name);
  SaveColors(colours);
  GameCreateRoleTool::SetSampleMakeupData(entity, colours.makeupData);
}

const RoleData::Presets& RoleData::CreateBoyRole() {
  static const Presets presets = {{
      {"Tom",
       {"boy_hair_009", "boy_top_001_001", "boy_bottom_009_004", "boy_shoes_006_003", "boy_accessory_003",
        "boy_glasses_001_001"},
       5,
       20,
       1},
      {"Nick", {"boy_hair_001", "boy_top_005_001", "boy_bottom_002_001", "boy_shoes_001_001"}, 0, 0, 0},
      {"Jay",
       {"boy_hair_009", "boy_top_001_001", "boy_bottom_009_001", "boy_shoes_008_001",
        "boy_outfitter_004_001"},
       4,
       2,
       2},
      {"Dan",
       {"boy_hair_007", "boy_top_009_001", "boy_bottom_005_001", "boy_shoes_011_001",
        "boy_outfitter_009_001"},
       1,
       3,
       3},
  }};
  return presets;
}

const RoleData::Presets& RoleData::CreateGirlRole() {
  static const Presets presets = {{
      {"Amy", {"girl_hair_007", "girl_top_008_001", "girl_bottom_003_001", "girl_shoes_001_001"}, 0, 0, 0},
      {"Kim",
       {"girl_hair_001", "girl_top_001_001", "girl_bottom_008_001", "girl_shoes_011_001",
        "girl_outfitter_008_001"},
       5,
       1,
       1},
      {"Joy", {"girl_hair_002", "girl_top_003_001", "girl_bottom_001_001", "girl_shoes_003_001"}, 4, 2, 2},
      {"Sue", {"girl_hair_005", "girl_top_002_001", "girl_bottom_006_001", "girl_shoes_006_001"}, 1, 3, 3},
  }};
  return presets;
}

}  // namespace Game
