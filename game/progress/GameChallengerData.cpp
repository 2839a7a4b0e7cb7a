#include "game/progress/GameChallengerData.h"

#include <array>
#include <span>

#include "engine/core/Random.h"
#include "foundation/QvPlayerPrefs.h"
#include "game/progress/GameCreateRoleTool.h"
#include "studio/resources/MivoLoad.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr std::array<const char*, 67> kBoyNames = {
    "Leo",    "Max",    "Noah",  "Finn",   "Theo",   "Oscar",  "Jack",   "Milo",   "Ethan",  "Lucas",
    "Owen",   "Hugo",   "Caleb", "Felix",  "Ryan",   "Jasper", "Toby",   "Aiden",  "Cole",   "Dylan",
    "Marcus", "Eli",    "Simon", "Nathan", "Blake",  "Isaac",  "Luke",   "Harvey", "Jordan", "Kyle",
    "Adam",   "Logan",  "Reed",  "Sam",    "Trevor", "Vince",  "Wesley", "Xander", "Zach",   "Ben",
    "Carter", "Dean",   "Evan",  "Frank",  "George", "Henry",  "Ivan",   "Jake",   "Keith",  "Liam",
    "Mason",  "Nolan",  "Perry", "Quinn",  "Ross",   "Scott",  "Tyler",  "Victor", "Wyatt",  "Alex",
    "Brody",  "Connor", "Derek", "Elliot", "Gavin",  "Jamie",  "Rowan"};

constexpr std::array<const char*, 68> kGirlNames = {
    "Mia",    "Ella",   "Ruby",    "Chloe", "Lucy",   "Grace",  "Ivy",    "Hazel",  "Nora",    "Stella",
    "Alice",  "Daisy",  "Emma",    "Freya", "Holly",  "Iris",   "Jade",   "Kate",   "Lily",    "Maya",
    "Olivia", "Penny",  "Quinn",   "Rose",  "Sophie", "Tara",   "Violet", "Willow", "Zoe",     "Amber",
    "Bella",  "Clara",  "Dana",    "Eva",   "Faith",  "Gemma",  "Hannah", "Isla",   "Jenna",   "Kayla",
    "Laura",  "Megan",  "Nina",    "Paige", "Rachel", "Sadie",  "Tessa",  "Una",    "Vera",    "Wendy",
    "Abby",   "Bonnie", "Carmen",  "Diana", "Erin",   "Fiona",  "Gwen",   "Heidi",  "Jasmine", "Kelly",
    "Lena",   "Molly",  "Natalie", "Poppy", "Robyn",  "Summer", "Tina",   "Yasmin"};

}  // namespace

void GameChallengerData::Members(MemberList& list) {
  list("girlName", girl_.name);
  list("boyName", boy_.name);
  list("girlDress", girl_.dress);
  list("boyDress", boy_.dress);
  list("hairColorIndex", hairColorIndex);
  list("SkinColorIndex", SkinColorIndex);
  list("roleGender", roleGender);
}

void GameChallengerData::Init() {
  girl_.name = GetChallengerName(RoleGender::Female);
  boy_.name = GetChallengerName(RoleGender::Male);
  girl_.dress = GameCreateRoleTool::GetRandomDressData(RoleGender::Female);
  boy_.dress = GameCreateRoleTool::GetRandomDressData(RoleGender::Male);
  hairColorIndex = Random::Int(0, 21);
  SkinColorIndex = Random::Int(0, 6);
}

std::string GameChallengerData::challengerName(RoleGender gender) const {
  const Identity& side = Side(gender);
  return side.isGiven ? side.name : MivoLocalization::Get(side.name);
}

std::string GameChallengerData::GetChallengerName(RoleGender gender) {
  const bool isGirl = gender == RoleGender::Female;
  const std::span<const char* const> names = isGirl ? std::span<const char* const>(kGirlNames) : kBoyNames;
  const std::string key = isGirl ? "_GirlChallengerNameIndexKey" : "_BoyChallengerNameIndexKey";
  int next = QvPlayerPrefs::GetValue(key, 0);
  if (next < 0 || next >= static_cast<int>(names.size())) next = 0;
  QvPlayerPrefs::SetValue(key, next + 1);
  return names[static_cast<std::size_t>(next)];
}

std::shared_ptr<Sprite> GameChallengerData::GetChallengeButtonSprByIndex(int index) {
  return MivoLoad::InstantiateOrCreateAssets<Sprite>("UI/battle_0" + std::to_string(index + 1));
}

std::shared_ptr<GameRoleDB> GameChallengerData::GetRoleDB(RoleGender gender) {
  std::shared_ptr<GameRoleDB>& role = Side(gender).roleDB;
  if (role) return role;
  role = std::make_shared<GameRoleDB>();
  role->roleID = gender == RoleGender::Female ? GameRoleID::Mivo : GameRoleID::Vade;
  role->SetColours(SkinColorIndex, hairColorIndex);
  return role;
}

std::shared_ptr<Sprite> GameChallengerData::challengerHead(RoleGender gender, bool takesPicture) {
  std::shared_ptr<Sprite>& head = Side(gender).head;
  if (!head && takesPicture) head = TakePortrait(*this, gender);
  return head;
}

}  // namespace Game
