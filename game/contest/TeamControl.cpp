#include "game/contest/TeamControl.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "game/contest/GameFollowName.h"
#include "studio/objects/KvTool.h"
#include "studio/resources/MivoLoad.h"
#include "studio/sound/MivoAudio.h"
#include "studio/texts/MivoLocalization.h"
#include "studio/values/KvRandom.h"

namespace Game {

using A = AnimationConfig;

// Where the leader and the members stand, for crews of two and of three. One alone stands in the middle. The
// audience is where z grows.
struct TeamControl::Formation {
  std::array<Vector3, 2> pair;
  std::array<Vector3, 3> trio;
};

Ref<TeamControl> TeamControl::InitData(const Ref<Game::MainDancerControl>& main, Dancers team,
                                       const Ref<Transform>& parentTransform, const std::string& name,
                                       bool withName) {
  const Ref<Transform> parent = parentTransform ? parentTransform : main->Host().Transform().Parent();
  const auto crew =
      SceneObject::Create("Team", parent ? Ref<SceneObject>(parent->Host()) : nullptr)->Add<TeamControl>();
  crew->main_ = main;
  crew->team_ = std::move(team);
  crew->ForEach([&](DummyDancerControl& dancer) { MivoLoad::SetParent(&dancer, crew->Host().Transform()); });
  crew->InitRoleCommonPos();
  if (withName && FollowNameControl::Instance()) {
    const auto label = FollowNameControl::Instance()->CreateGameFollowName();
    label->InitFollowParent(main->Host().Transform(),
                            name.empty() ? MivoLocalization::Get("txt_battle_you") : name);
    label->SetOffsetPos({0, main->roleGender() == RoleGender::Female ? 0.79f : 0.8f, 0});
    label->Host().SetActive(false);
    crew->followName_ = label;
  }
  return crew;
}

// ---- Formations

void TeamControl::Stand(const Formation& formation) {
  if (team_.empty()) return main_->Host().Transform().SetLocalPosition(Vector3(0));
  const Vector3* place = team_.size() == 1 ? formation.pair.data() : formation.trio.data();
  ForEach([&](DummyDancerControl& dancer) { dancer.Host().Transform().SetLocalPosition(*place++); });
}

void TeamControl::InitRoleCommonPos() {
  Stand({{{{0.7f, 0, 0}, {-0.7f, 0, 0}}}, {{{0, 0, 0}, {0.7f, 0, -1}, {-0.7f, 0, -1}}}});
}

void TeamControl::InitRoleTrialPos() {
  Stand({{{{0.46f, 0, 0}, {-0.46f, 0, 0}}}, {{{0, 0, 0}, {0.58f, 0, -0.75f}, {-0.58f, 0, -0.75f}}}});
}

void TeamControl::InitRoleScorePos() {
  Stand({{{{0.3f, 0, 0}, {-0.3f, 0, 0}}}, {{{0, 0, 0}, {0.3f, 0, -0.5f}, {-0.3f, 0, -0.5f}}}});
}

void TeamControl::InitRolesidebysidePos() {
  Stand({{{{0.4f, 0, 0}, {-0.4f, 0, 0}}}, {{{0, 0, 0}, {0.9f, 0, 0}, {-0.9f, 0, 0}}}});
}

void TeamControl::LetLeaderStandNearest(float side) {
  Stand({{{{0.4f * side, 0, 0}, {-0.4f * side, 0, 0}}},
         {{{0.9f * side, 0, 0}, {0, 0, 0}, {-0.9f * side, 0, 0}}}});
}

float TeamControl::StepApart(float aside, float time) {
  constexpr float kBehind = -0.25f;
  const auto step = [time](const DummyDancerControl& dancer, Vector3 place) {
    if (time > 0) {
      Tween::MoveLocal(dancer.Host(), place, time);
    } else {  // in the very frame: the picture may have changed, too
      dancer.Host().Transform().SetLocalPosition(place);
    }
  };
  if (team_.empty()) return 0;
  if (team_.size() == 1) {
    const float width = std::max(aside, Width());
    const float place = std::copysign(width / 2, main_->Host().Transform().LocalPosition().x);
    step(*main_, {place, 0, 0});
    step(*team_[0], {-place, 0, 0});
    return width;
  }
  step(*team_[0], {aside, 0, kBehind});
  step(*team_[1], {-aside, 0, kBehind});
  return 2 * aside;
}

float TeamControl::Width() const {
  float left = 0, right = 0;
  ForEach([&](const DummyDancerControl& dancer) {
    const float x = dancer.Host().Transform().LocalPosition().x;
    left = std::min(left, x);
    right = std::max(right, x);
  });
  return right - left;
}

void TeamControl::SetRoleVisble(bool enable) {
  ForEach([enable](DummyDancerControl& dancer) {
    dancer.Host().SetActive(enable);
    if (enable) dancer.Role()->Animation()->animator()->Advance(0);
  });
}

void TeamControl::SetShadows(float strength, float y) {
  ForEach([=](const DummyDancerControl& dancer) {
    const auto& shadow = dancer.Role()->Shadow();
    if (!shadow) return;
    shadow->SetShadowStrength(strength);
    shadow->EnableFollowFreezeY(y);
  });
}

void TeamControl::ForEach(const std::function<void(DummyDancerControl&)>& action) const {
  action(*main_);
  for (const auto& dancer : team_) action(*dancer);
}

// ---- Moves

void TeamControl::Play(const KvAnimation& anim) {
  ForEach([&](DummyDancerControl& dancer) { dancer.Play(anim); });
}

void TeamControl::Advance(float seconds) const {
  ForEach([seconds](const DummyDancerControl& dancer) {
    dancer.Role()->Animation()->animator()->Advance(seconds);
  });
}

void TeamControl::PlayStandBy() {
  int place = 0;
  ForEach([&place](DummyDancerControl& dancer) { dancer.PlayStandBy(place++); });
}

void TeamControl::PlayInter() {
  ForEach(&DummyDancerControl::PlayInter);
}

void TeamControl::Playprovoke() {
  ForEach(&DummyDancerControl::Playprovoke);
  MivoAudio::PlaySound(KvRandom::Bool() ? "sound_effect/contest_07_handclap"
                                        : "sound_effect/contest_08_applauded");
}

void TeamControl::PlayWin() {
  if (team_.size() < 2) return ForEach(&DummyDancerControl::PlayWin);
  main_->PlayWinSpeical();
  for (const auto& dancer : team_) dancer->PlayWin();
}

void TeamControl::PlayFail() {
  int headgear = Random::Int(0, DummyDancerControl::kHeadgears);
  ForEach([&](DummyDancerControl& dancer) { dancer.PlayFail(headgear++); });
}

void TeamControl::SetAudienceState(bool enable) {
  ForEach([enable](DummyDancerControl& dancer) { dancer.SetAudienceState(enable); });
  // It would lie over the dancers in front.
  if (enable && followName_) followName_->Host().SetActive(false);
}

void TeamControl::PlayEndPos(std::string& cameraAnim) {
  const bool isGirl = main_->roleGender() == RoleGender::Female;
  const bool first = KvRandom::Bool();
  if (team_.size() == 2) {
    cameraAnim = std::string("CameraAnim/camera@end_") + (isGirl ? "girl_" : "boy_") + (first ? "01" : "02");
    for (const auto& dancer : {Ref<DummyDancerControl>(main_), team_[0], team_[1]}) {
      dancer->Host().Transform().SetLocalPosition(Vector3(0));
    }
    main_->PlayAnim(first ? A::END01_01 : A::END02_01, first ? A::END01_01_B : A::END02_01_B);
    team_[0]->PlayAnim(first ? A::END01_02 : A::END02_02, first ? A::END01_02_B : A::END02_02_B);
    team_[1]->PlayAnim(first ? A::END01_03 : A::END02_03, first ? A::END01_03_B : A::END02_03_B);
  } else if (team_.size() == 1) {
    main_->PlayAnim(A::DANCE_END_DOUBLE_L, A::DANCE_END_DOUBLE_L_B);
    team_[0]->PlayAnim(A::DANCE_END_DOUBLE_R, A::DANCE_END_DOUBLE_R_B);
  } else if (first) {
    main_->PlayAnim(A::DANCE_END_SINGLE, A::DANCE_END_SINGLE_B);
  } else {
    cameraAnim = "CameraAnim/camera@dance_end_01_01";
    if (KvRandom::Bool()) {
      main_->PlayAnim(A::DANCE_END_DOUBLE_L, A::DANCE_END_DOUBLE_L_B);
    } else {
      main_->PlayAnim(A::DANCE_END_DOUBLE_R, A::DANCE_END_DOUBLE_R_B);
    }
  }
}

void TeamControl::Clean() {
  if (main_) {
    main_->Clean();
    KvTool::DestroySceneObject(main_);
  }
  for (auto& dancer : team_) {
    dancer->Clean();
    KvTool::DestroySceneObject(dancer);
  }
  team_.clear();
  KvTool::DestroySceneObject(followName_);
}

}  // namespace Game
