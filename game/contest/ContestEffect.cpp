#include "game/contest/ContestEffect.h"

#include <algorithm>
#include <array>

#include "engine/core/Members.h"
#include "engine/scene/Time.h"
#include "foundation/TransformExtensions.h"
#include "studio/objects/KvTool.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/sound/MivoAudio.h"

namespace Game {

void ContestEffect::Members(MemberList& list) {
  Component::Members(list);
  list("liftTime", liftTime_);
  list("flowCharacter", flowCharacter);
  list("flowY", flowY_);
  list("flowerBoneName", flowerBoneName_);
  list("flowerObject", flowerObject_);
  list("offSetPos", offSetPos_);
}

void ContestEffect::OnStarted() {
  Destroy(Host(), liftTime_);
}

void ContestEffect::SetFlower(const Ref<Transform>& dancer) {
  flower_ = dancer;
  InitFlowerBone();
  Follow();  // before it is seen anywhere else
}

void ContestEffect::InitFlowerBone() {
  flowerBone_.clear();
  for (const std::string& name : flowerBoneName_) {
    if (name.empty()) break;
    if (const auto bone = FindNode(flower_, name, true)) flowerBone_.push_back(bone);
  }
}

void ContestEffect::OnLateFrame() {
  if (flowCharacter) Follow();
}

void ContestEffect::Follow() {
  for (std::size_t i = 0; i < std::min(flowerBone_.size(), flowerObject_.size()); ++i) {
    if (!flowerBone_[i] || !flowerObject_[i]) continue;
    Vector3 place = flowerBone_[i]->Position();
    if (!flowY_) place.y = 0;
    flowerObject_[i]->SetPosition(place + offSetPos_);
  }
}

// ---- FootEffect

void FootEffect::Members(MemberList& list) {
  ContestEffect::Members(list);
  list("groundPosY", groundPosY_);
}

void FootEffect::OnStarted() {
  ContestEffect::OnStarted();
  KvTool::StopParticle(Host());
  recordLastFlowerPosY_.assign(flowerObject_.size(), groundPosY_);
}

void FootEffect::OnLateFrame() {
  ContestEffect::OnLateFrame();
  for (std::size_t i = 0; i < recordLastFlowerPosY_.size(); ++i) {
    const float height = flowerObject_[i]->Position().y;
    if (recordLastFlowerPosY_[i] > groundPosY_ && height <= groundPosY_) {
      KvTool::PlayParticle(flowerObject_[i]->Host());
    }
    recordLastFlowerPosY_[i] = height;
  }
}

// ---- FootSoundControl

void FootSoundControl::Members(MemberList& list) {
  ContestEffect::Members(list);
  list("groundPosY", groundPosY_);
}

void FootSoundControl::OnLateFrame() {
  // A jump over each of these heights has the sound of its place.
  constexpr std::array kHeights{0.05f, 0.5f, 1.5f};
  constexpr std::array kSounds{"contest_17_small_jump", "contest_16_medium_jump", "contest_15_big_jump"};
  ContestEffect::OnLateFrame();
  for (const auto& part : flowerObject_) {
    const float height = part->Position().y;
    if (canPlaySound_ && height <= groundPosY_) {
      MivoAudio::PlaySound(std::string("sound_effect/") + kSounds[curSoundLevel_]);
      canPlaySound_ = false;
      curSoundLevel_ = 0;
    }
    const auto level =
        static_cast<std::size_t>(std::ranges::upper_bound(kHeights, height) - kHeights.begin());
    if (level == 0) continue;
    canPlaySound_ = true;
    curSoundLevel_ = std::max(curSoundLevel_, level - 1);
  }
}

// ---- CircleEffect

void CircleEffect::Members(MemberList& list) {
  Component::Members(list);
  list("effect", effect_);
  list("moveRadius", moveRadius_);
}

void CircleEffect::OnStarted() {
  MivoTransformExtensions::SetLocal_X(*effect_, moveRadius_);
}

void CircleEffect::OnFrame() {
  constexpr float kDegreesPerSecond = -240;
  const float turn = glm::radians(kDegreesPerSecond * Time::Delta());
  const Vector3 centre = Host().Transform().Position(), arm = effect_->Position() - centre;
  const float c = std::cos(turn), s = std::sin(turn);
  effect_->SetPosition(centre + Vector3(arm.x * c - arm.y * s, arm.x * s + arm.y * c, arm.z));
  effect_->Turn({0, 0, kDegreesPerSecond * Time::Delta()});
}

}  // namespace Game
