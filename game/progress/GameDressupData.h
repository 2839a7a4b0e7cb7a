// The kinds of clothes: how the game names them, which ones a video opens, and what a coat hides.
#pragma once

#include <string>
#include <vector>

#include "characters/MivoRoleEntity.h"
#include "game/progress/GameRoleID.h"
#include "studio/records/MivoLockableItem.h"

namespace Game {

enum class EDressupCategory {
  None,
  Bottom,
  Coat,
  Hat,
  Necklace,
  Shoes,
  Tops,
  Bracelet,
  Glasses,
  Moustache,
  Beards
};
BOOST_DESCRIBE_ENUM(EDressupCategory, None, Bottom, Coat, Hat, Necklace, Shoes, Tops, Bracelet, Glasses,
                    Moustache, Beards)

class GameDressupData {
 public:
  static std::string GetPrefix(GameRoleID role) {
    return GenderOf(role) == RoleGender::Female ? "girl" : "boy";
  }
  static std::string GetSuffix(EDressupCategory category);
  // The category's id in the dress configuration, such as "girl_top".
  static std::string GetHolderKeyByRoleIdAndCategory(GameRoleID role, EDressupCategory category);

  // None for what the dress-up does not offer.
  static EDressupCategory CategoryOf(const MivoDressItemHolder& item);

  // Locks: one video opens a whole tab of the dress-up, or single things in it, by their place in its list.
  static bool IsLockedAsWhole(EDressupCategory category);
  static MivoLockType LockOf(EDressupCategory category, int index);
  // What has "suit" in its id is neither free nor opened by a video: it has to be won.
  static bool IsPrize(const std::string& itemId);

  // Whether it wears something of the category.
  static bool CheckDressupByCategory(const std::string& categoryKey, const MivoRoleEntity& role);
  // The same for a coat with sleeves.
  static bool CheckCoatType(const std::string& coatKey, const MivoRoleEntity& role);

  // Hides the sleeves below a coat, and brings them back without one. The parts get materials of their own,
  // so that colouring one leaves the others. To be called after each change of clothes.
  static void ReplaceDoubleMaterials(const MivoRoleEntity& role, GameRoleID roleId);
};

}  // namespace Game
