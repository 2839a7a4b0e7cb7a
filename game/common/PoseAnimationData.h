// How characters pass the time in a scene.
#pragma once

#include <vector>

#include "characters/KvAnimationData.h"
#include "characters/MivoRoleEntity.h"
#include "game/Game.h"

namespace Game {

// The character begins with that clip, and goes on with its moves for as long as nobody stops it.
void PassTime(MivoRoleEntity& role, std::shared_ptr<ISceneAnimationData> moves, const KvAnimation& first);

// Goes on with an idle clip, and with a pose by chance after every so many of them.
class PoseAnimationData : public Object, public ISceneAnimationData {
 public:
  PoseAnimationData(KvAnimation standby, std::vector<KvAnimation> poses, int idlesBetweenPoses);

  KvAnimation GetNextAnimData() override;
  const KvAnimation& StandbyData() const { return standbyData_; }
  const std::vector<KvAnimation>& PoseData() const { return poseData_; }
  // Off: idle clips only.
  void SetEnableSwitch(bool isOn) { back_ = !isOn; }
  // Never the same twice running.
  int getRandomIndex();

 protected:
  // It does not wait for the first pose.
  void BeginWithPose() { playsNum_ = 0; }

 private:
  KvAnimation standbyData_;
  std::vector<KvAnimation> poseData_;
  int idlesBetween_;  // 0: no poses by themselves
  int playsNum_;      // idle clips until the next pose
  bool back_ = false;
  int oldIndex_ = -1;
};

// Trying on clothes: poses come only when they are asked for.
class GameDressupAnimationData final : public PoseAnimationData {
 public:
  explicit GameDressupAnimationData(bool isGirl);
};

}  // namespace Game
