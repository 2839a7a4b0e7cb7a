#include "game/contest/ContestEffect.h"

#include <algorithm>
#include <array>

#include "engine/core/Members.h"
#include "engine/scene/Time.h"
#include "foundation/TransformExtensions.h"
#include "studio/KvTool.h"
#include "studio/MivoAudio.h"
#include "studio/MivoTransformExtensions.h"

namespace Game {

void ContestEffect::Members(MemberList& list) {
  Component::Members(list);
  list("liftTime", LiftTime);
  list("flowCharacter", flowCharacter);
  list("flowY", flowY);
  list("flowerBoneName", flowerBoneName);
  list("flowerObject", flowerObject);
  list("offSetPos", offSetPos);
}

void ContestEffect::OnStarted() {
  Destroy(Host(), LiftTime);
}

void ContestEffect::SetFlower(const Ref<Transform>& dancer) {
  _flower = dancer;
  InitFlowerBone();
  Follow();  // before it is seen anywhere else
}

void ContestEffect::InitFlowerBone() {
  flowerBone.clear();
  for (const std::string& name : flowerBoneName) {
    if (name.empty()) break;
    if (const auto bone = FindNode(_flower, name, true)) flowerBone.push_back(bone);
  }
}

void ContestEffect::OnLateFrame() {
  if (flowCharacter) Follow();
}

void ContestEffect::Follow() {
  for (std::size_t i = 0; i < std::min(flowerBone.size(), flowerObject.size()); ++i) {
    if (!flowerBone[i] || !flowerObject[i]) continue;
    Vector3 place = flowerBone[i]->Position();
    if (!flowY) place.y = 0;
    flowerObject[i]->SetPosition(place + offSetPos);
  }
}

// ---- FootEffect

void FootEffect::Members(MemberList& list) {
  ContestEffect::Members(list);
  list("groundPosY", GroundPosY);
}

void FootEffect::OnStarted() {
  ContestEffect::OnStarted();
  KvTool::StopParticle(Host());
  recordLastFlowerPosY.assign(flowerObject.size(), GroundPosY);
}

void FootEffect::OnLateFrame() {
  ContestEffect::OnLateFrame();
  for (std::size_t i = 0; i < recordLastFlowerPosY.size(); ++i) {
    const float height = flowerObject[i]->Position().y;
    if (recordLastFlowerPosY[i] > GroundPosY && height <= GroundPosY) {
      KvTool::PlayParticle(flowerObject[i]->Host());
    }
    recordLastFlowerPosY[i] = height;
  }
}

// ---- FootSoundControl

void FootSoundControl::Members(MemberList& list) {
  ContestEffect::Members(list);
  list("groundPosY", GroundPosY);
}

void FootSoundControl::OnLateFrame() {
  // A jump over each of these heights has the sound of its place.
  constexpr std::array kHeights{0.05f, 0.5f, 1.5f};
  constexpr std::array kSounds{"contest_17_small_jump", "contest_16_medium_jump", "contest_15_big_jump"};
  ContestEffect::OnLateFrame();
  for (const auto& part : flowerObject) {
    const float height = part->Position().y;
    if (canPlaySound && height <= GroundPosY) {
      MivoAudio::PlaySound(std::string("sound_effect/") + kSounds[curSoundLevel]);
      canPlaySound = false;
      curSoundLevel = 0;
    }
    const auto level =
        static_cast<std::size_t>(std::ranges::upper_bound(kHeights, height) - kHeights.begin());
    if (level == 0) continue;
    canPlaySound = true;
    curSoundLevel = std::max(curSoundLevel, level - 1);
  }
}

// ---- CircleEffect

void CircleEffect::Members(MemberList& list) {
  Component::Members(list);
  list("effect", _effect);
  list("moveRadius", MoveRadius);
}

void CircleEffect::OnStarted() {
  MivoTransformExtensions::SetLocal_X(*_effect, MoveRadius);
}

void CircleEffect::OnFrame() {
  constexpr float kDegreesPerSecond = -240;
  const float turn = glm::radians(kDegreesPerSecond * Time::Delta());
  const Vector3 centre = Host().Transform().Position(), arm = _effect->Position() - centre;
  const float c = std::cos(turn), s = std::sin(turn);
  _effect->SetPosition(centre + Vector3(arm.x * c - arm.y * s, arm.x * s + arm.y * c, arm.z));
  _effect->Turn({0, 0, kDegreesPerSecond * Time::Delta()});
}

}  // namespace Game
