// Who can stand on the stage. The player plays Mivo, a girl, or Vade, a boy.
#pragma once

#include <boost/describe/enum.hpp>

#include "game/Game.h"

namespace Game {

enum class GameRoleID {
  Mivo = 0,
  Split = 10,
  Vade = 11,
  Other = 20,
  Teacher = 21,
  Judgment = 22,
  IntroMan = 23
};
BOOST_DESCRIBE_ENUM(GameRoleID, Mivo, Split, Vade, Other, Teacher, Judgment, IntroMan)

enum class RoleGender { Male, Female };
BOOST_DESCRIBE_ENUM(RoleGender, Male, Female)

// Girls stand up to Split, boys above it.
inline RoleGender GenderOf(GameRoleID role) {
  return role <= GameRoleID::Split ? RoleGender::Female : RoleGender::Male;
}
inline RoleGender Opposite(RoleGender gender) {
  return gender == RoleGender::Male ? RoleGender::Female : RoleGender::Male;
}

}  // namespace Game
