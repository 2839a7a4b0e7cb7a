// What an effect of the dance does besides its particles: it lives for a while, and parts of it can stay with
// a dancer's hands or feet.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "engine/view/Particles.h"
#include "game/Game.h"

namespace Game {

class ContestEffect : public Component {
 public:
  bool flowCharacter = false;  // it goes with a dancer

  float LiftTime() const { return liftTime_; }
  // Looks for the bones to follow below this dancer.
  void SetFlower(const Ref<Transform>& dancer);

  void OnStarted() override;
  void OnLateFrame() override;
  void Members(MemberList& list) override;

 protected:
  std::vector<Ref<Transform>> flowerObject_;  // the parts, in the order of the bones that are found

 private:
  void InitFlowerBone();
  void Follow();

  float liftTime_ = 0;  // seconds
  bool flowY_ = false;  // the parts leave the ground with their bones
  std::vector<std::string> flowerBoneName_;
  std::vector<Ref<Transform>> flowerBone_;
  Ref<Transform> flower_;
  Vector3 offSetPos_{0};
};

// Dust when a foot comes down.
class FootEffect : public ContestEffect {
 public:
  void OnStarted() override;
  void OnLateFrame() override;
  void Members(MemberList& list) override;

 private:
  float groundPosY_ = 0;
  std::vector<float> recordLastFlowerPosY_;  // of each part, in the last frame
};

// The sound of a landing: the higher the jump, the bigger. It goes when its dancer goes.
class FootSoundControl : public ContestEffect {
 public:
  void OnStarted() override {}
  void OnLateFrame() override;
  void Members(MemberList& list) override;

 private:
  float groundPosY_ = 0;
  bool canPlaySound_ = false;  // a foot has been in the air
  std::size_t curSoundLevel_ = 0;
};

// A child that circles around this object.
class CircleEffect : public Component {
 public:
  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  Ref<Transform> effect_;
  float moveRadius_ = 50;
};

}  // namespace Game
