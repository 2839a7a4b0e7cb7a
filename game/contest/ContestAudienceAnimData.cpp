#include "game/contest/ContestAudienceAnimData.h"

#include "characters/AnimationConfig.h"
#include "studio/MivoData.h"

namespace Game {

KvAnimation ContestAudienceAnimData::GetNextAnimData() {
  using A = AnimationConfig;
  const bool isGirl = gender_ == RoleGender::Female;
  if (randomCount_ > 0) {
    --randomCount_;
    return isGirl ? A::MATCH_STANDBY : A::MATCH_WIN_STANDBY_B;
  }
  randomCount_ = 2;
  return MivoData::GetRandomItem(isGirl ? std::vector{A::MATCH_PROVOCATION, A::MATCH_PROVOCATION01}
                                        : std::vector{A::MATCH_PROVOCATION_B, A::MATCH_PROVOCATION04_B});
}

}  // namespace Game
