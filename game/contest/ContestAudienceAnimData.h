// How people in a battle pass the time.
#pragma once

#include <vector>

#include "game/common/PoseAnimationData.h"
#include "game/progress/GameRoleID.h"

namespace Game {

class MivoDressupData;

// A crew that watches the other one dance: it stands, and teases now and then.
class ContestAudienceAnimData : public Object, public ISceneAnimationData {
 public:
  explicit ContestAudienceAnimData(RoleGender gender);
  KvAnimation GetNextAnimData() override;

 protected:
  ContestAudienceAnimData(KvAnimation basic, std::vector<KvAnimation> poses);

 private:
  KvAnimation basic_;
  std::vector<KvAnimation> poses_;
  int randomCount_ = 0;  // so many times it still only stands
};

// The referee.
class ContestJudgmentAnimData final : public ContestAudienceAnimData {
 public:
  ContestJudgmentAnimData();
};

// Somebody who shows off clothes: every second clip is a pose, and never the last one.
class ContestPoseAnimData final : public PoseAnimationData {
 public:
  explicit ContestPoseAnimData(const MivoDressupData& clips);
};

}  // namespace Game
