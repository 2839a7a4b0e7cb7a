// The clips of the dance moves, by their keys.
#pragma once

#include <string>

#include "characters/KvAnimationData.h"
#include "data/StoredData.h"
#include "game/Game.h"

namespace Game {

class AnimationConfigData : public Object {
 public:
  AnimationConfigData();

  // None when there is no such clip.
  KvAnimation GetKvAnimationData(const std::string& key) const;
  KvAnimation GetRandomKvAnimationData() const;

 private:
  ListOf<KvAnimationData> animationConfig_;
};

}  // namespace Game
