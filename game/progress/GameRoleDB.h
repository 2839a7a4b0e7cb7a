// How one character looks, apart from its clothes.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "characters/MivoMakeupCategory.h"
#include "data/StoredData.h"
#include "engine/core/SparseText.h"
#include "game/progress/GameRoleID.h"

namespace Game {

struct GameCharacterMakeupData {
  MivoMakeupCategory m_CurMakeupCategory = MivoMakeupCategory::None;
  int m_Index = 0;  // of the item within its category
  // How a finger has put it on (see MakeupStrokes.h); empty: all over.
  SparseText m_Coats;

  GameCharacterMakeupData() = default;
  GameCharacterMakeupData(MivoMakeupCategory category, int index)
      : m_CurMakeupCategory(category), m_Index(index) {}

  void Members(MemberList& list) {
    list("m_CurMakeupCategory", m_CurMakeupCategory);
    list("m_Index", m_Index);
    list("m_Coats", m_Coats);
  }
};

struct GameRoleDB {
  GameRoleID roleID = GameRoleID::Mivo;
  std::string name = "Mivo";
  int eyeball = 0;
  int eyebrow = 0;
  int skincolor = 0;
  int facesize = 0;
  int eyesize = 0;
  int nosesie = 0;
  int mouthsize = 0;
  int headsize = 0;
  int hairColorIndex = -1;                     // -1: the hair's own colour
  ListOf<GameCharacterMakeupData> makeupData;  // at most one of each category

  GameRoleDB() = default;
  GameRoleDB(GameRoleID roleId, std::string name) : roleID(roleId), name(std::move(name)) {}

  void Members(MemberList& list);

  // None when there is none.
  std::shared_ptr<GameCharacterMakeupData> FindMakeupData(MivoMakeupCategory category) const;
  // In place of the present one of that category. Whoever owns the record saves it.
  void AddMakeupData(MivoMakeupCategory category, int index, const std::string& coats = "");

  // Girls and boys have categories of their own for them. Without a number the eyes stay as they are.
  void SetColours(int skin, int hair, std::optional<int> eyes = std::nullopt);
  // For opponents and dancers whom nobody has dressed.
  static std::shared_ptr<GameRoleDB> RandomRoleDB(GameRoleID roleId);
  static std::shared_ptr<GameRoleDB> RandomBattlerOrCrewDB();
};

}  // namespace Game
