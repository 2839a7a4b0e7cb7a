#include "game/progress/GameRoleDB.h"

#include "engine/core/Random.h"

namespace Game {

void GameRoleDB::Members(MemberList& list) {
  list("roleID", roleID);
  list("name", name);
  list("eyeball", eyeball);
  list("eyebrow", eyebrow);
  list("skincolor", skincolor);
  list("facesize", facesize);
  list("eyesize", eyesize);
  list("nosesie", nosesie);
  list("mouthsize", mouthsize);
  list("headsize", headsize);
  list("hairColorIndex", hairColorIndex);
  list("makeupData", makeupData);
}

std::shared_ptr<GameCharacterMakeupData> GameRoleDB::FindMakeupData(MivoMakeupCategory category) const {
  return FirstWhere(makeupData,
                    [category](const auto& entry) { return entry.m_CurMakeupCategory == category; });
}

void GameRoleDB::AddMakeupData(MivoMakeupCategory category, int index, const std::string& coats) {
  auto entry = FindMakeupData(category);
  if (!entry) makeupData.push_back(entry = std::make_shared<GameCharacterMakeupData>(category, index));
  entry->m_Index = index;
  entry->m_Coats.text = coats;
}

void GameRoleDB::SetColours(int skin, int hair, std::optional<int> eyes) {
  using enum MivoMakeupCategory;
  const bool isGirl = GenderOf(roleID) == RoleGender::Female;
  AddMakeupData(isGirl ? GirlSkinColor : BoySkinColor, skin);
  AddMakeupData(isGirl ? GirlHairColor : BoyHairColor, hair);
  if (eyes) AddMakeupData(isGirl ? Eyecolor : Eyecolor_Boy, *eyes);
}

std::shared_ptr<GameRoleDB> GameRoleDB::RandomRoleDB(GameRoleID roleId) {
  const auto role = RandomBattlerOrCrewDB();
  role->roleID = roleId;
  role->eyebrow = Random::Int(0, 12);
  role->facesize = Random::Int(0, 6);
  role->eyesize = Random::Int(0, 6);
  role->nosesie = Random::Int(0, 6);
  role->mouthsize = Random::Int(0, 6);
  const int hair = Random::Int(1, 21);
  role->SetColours(Random::Int(0, 6), hair);
  return role;
}

std::shared_ptr<GameRoleDB> GameRoleDB::RandomBattlerOrCrewDB() {
  const auto role = std::make_shared<GameRoleDB>();
  role->eyeball = Random::Int(0, 12);
  role->skincolor = Random::Int(0, 8);
  role->hairColorIndex = Random::Int(1, 22);
  return role;
}

}  // namespace Game
