// The opponent of a challenge.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/view/Sprite.h"
#include "game/progress/GameRoleDB.h"

namespace Game {

// An opponent, as a girl and as a boy: the battle takes the one of the other gender than the player's.
class GameChallengerData : public std::enable_shared_from_this<GameChallengerData> {
 public:
  RoleGender roleGender = RoleGender::Male;  // the one that the battle has taken
  int hairColorIndex = 0;                    // 0 to 20
  int SkinColorIndex = 0;                    // 0 to 5

  void Members(MemberList& list);

  // Draws names, clothes and colours.
  void Init();

  // As it is written in the player's language.
  std::string challengerName(RoleGender gender) const;
  // For the player's own character, whose name stays as it was given.
  void SetName(RoleGender gender, std::string name) {
    Side(gender).name = std::move(name);
    Side(gender).isGiven = true;
  }
  const std::vector<std::string>& challengerDress(RoleGender gender) const { return Side(gender).dress; }
  void SetDressData(std::vector<std::string> ids, RoleGender gender) { Side(gender).dress = std::move(ids); }
  // Made when it is first asked for.
  std::shared_ptr<GameRoleDB> GetRoleDB(RoleGender gender);
  // The portrait. When there is none yet it is taken within the call, if wanted.
  std::shared_ptr<Sprite> challengerHead(RoleGender gender, bool takesPicture);
  // Takes a picture of the opponent. Portraits need a character and a camera, which stand above the records.
  static inline std::shared_ptr<Sprite> (*TakePortrait)(GameChallengerData&, RoleGender) = nullptr;
  void SetHead(RoleGender gender, std::shared_ptr<Sprite> head) { Side(gender).head = std::move(head); }

  // The next one of a list that goes on from run to run.
  static std::string GetChallengerName(RoleGender gender);
  // The picture of the challenge with this index.
  static std::shared_ptr<Sprite> GetChallengeButtonSprByIndex(int index);

 private:
  struct Identity {
    std::string name;
    bool isGiven = false;
    std::vector<std::string> dress;  // ids: top, bottom, shoes, hair
    std::shared_ptr<Sprite> head;
    std::shared_ptr<GameRoleDB> roleDB;
  };
  Identity& Side(RoleGender gender) { return gender == RoleGender::Female ? girl_ : boy_; }
  const Identity& Side(RoleGender gender) const { return gender == RoleGender::Female ? girl_ : boy_; }

  Identity girl_, boy_;
};

}  // namespace Game
