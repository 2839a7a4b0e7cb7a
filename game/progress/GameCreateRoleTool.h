// Gives characters their looks beyond clothes: colours, face, makeup, and hair that fits under a hat. Whoever
// puts a saved or made-up character on screen calls this after dressing it.
#pragma once

#include <string>
#include <vector>

#include "characters/MivoRoleEntity.h"
#include "game/progress/TeamData.h"

namespace Tamsel {
enum class MivoRoleRendererID;
class MivoMakeupControlExecutorBase;
}  // namespace Tamsel

namespace Game {

class GameCreateRoleTool {
 public:
  // ---- New characters, below the parent or at the scene's root

  // A member of the player's crew. It starts in its own clothes and keeps those that the player gives it.
  // None for an empty place.
  static Ref<MivoRoleEntity> CreateTeamRoleEntity(const Ref<SceneObject>& parent, TeamPosition position);
  static Ref<MivoRoleEntity> CreateTeamRoleEntity(const Ref<SceneObject>& parent, const TeamRoleData* data);
  // The same in exactly these clothes.
  static Ref<MivoRoleEntity> RestoreTeamRoleEntity(const Ref<SceneObject>& parent, const TeamRoleData* data);
  static Ref<MivoRoleEntity> CreateRoleEntity(const Ref<SceneObject>& parent, const GameRoleDB& roleDB);

  // ---- After each change of clothes

  // All that it needs: the next two, and GameDressupData::ReplaceDoubleMaterials.
  static void FitClothes(const MivoRoleEntity& role, GameRoleID roleId);
  // Presses the hair flat below a hat.
  static void SetHairMorph(const MivoRoleEntity& role);
  // Lets a necklace lie close below a coat.
  static void SetNecklaceMorph(const MivoRoleEntity& role);

  // ---- Looks

  // As the player left this character. Needs its clothes on.
  static void RestoreLooks(const MivoRoleEntity& role, GameRoleID roleId);
  // The face of this girl of the crew.
  static void SetHomeData(const MivoRoleEntity& role, const TeamRoleData& data);
  static void SetAllMakeupData(const MivoRoleEntity& role, const GameRoleDB& roleDB) {
    SetAllMakeupData(role, roleDB.makeupData);
  }
  static void SetAllMakeupData(const MivoRoleEntity& role, const ListOf<GameCharacterMakeupData>& makeup);
  // Puts the item on in the way in which the player has put it on.
  static void Paint(MivoMakeupControlExecutorBase& executor, const GameCharacterMakeupData& makeup);
  // Only colours, eyes and eyebrows, which is quick.
  static void SetSampleMakeupData(const MivoRoleEntity& role, const ListOf<GameCharacterMakeupData>& makeup);
  static void SetMakeupChangeTexture(const MivoRoleEntity& role, const GameCharacterMakeupData& makeup,
                                     MivoRoleRendererID renderer);
  static void ChangeHairColor(const MivoRoleEntity& role, int index);
  static void SetSkinColor(const MivoRoleEntity& role, int index, bool isGirl);

  // Ids of top, bottom, shoes and hair, by chance.
  static std::vector<std::string> GetRandomDressData(RoleGender gender);
};

}  // namespace Game
