// How a face in the spa passes the time: a look around, then twice a breath.
#pragma once

#include <vector>

#include "characters/KvAnimationData.h"
#include "game/Game.h"

namespace Game {

class SpaAnimationData : public Object, public ISceneAnimationData {
 public:
  explicit SpaAnimationData(bool isGirl);

  KvAnimation GetNextAnimData() override;

  std::vector<KvAnimation> m_basicData, m_poseData;

 private:
  int randomCount_ = 0;  // breaths until the next look
};

}  // namespace Game
