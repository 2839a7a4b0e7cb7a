// How a crew behaves while it watches the other one dance: it stands, and teases now and then.
#pragma once

#include "characters/KvAnimationData.h"
#include "game/progress/GameRoleID.h"

namespace Game {

class ContestAudienceAnimData final : public Object, public ISceneAnimationData {
 public:
  explicit ContestAudienceAnimData(RoleGender gender) : gender_(gender) {}
  KvAnimation GetNextAnimData() override;

 private:
  RoleGender gender_;
  int randomCount_ = 0;  // so many times it still only stands
};

}  // namespace Game
