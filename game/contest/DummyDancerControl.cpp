#include "game/contest/DummyDancerControl.h"

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "engine/core/Format.h"
#include "engine/motion/Tween.h"
#include "foundation/TransformExtensions.h"
#include "game/contest/ContestAudienceAnimData.h"
#include "studio/objects/KvTool.h"
#include "studio/resources/MivoLoad.h"
#include "studio/values/MivoData.h"

namespace Game {
namespace {

using A = AnimationConfig;

constexpr Vector3 kHeadgearPlace(1, 0, 0), kHeadgearAngles(-90, -90, -180);

}  // namespace

void DummyDancerControl::Init(const Ref<MivoRoleEntity>& targetrole, RoleGender sexual) {
  role_ = targetrole;
  roleGender_ = sexual;
  MivoLoad::SetParent(role_, Host().Transform());
}

void DummyDancerControl::Play(const KvAnimation& roleAnim) {
  if (roleAnim && Host().ActiveInHierarchy()) role_->Animation()->Play(roleAnim);
}

void DummyDancerControl::PlayAnim(const KvAnimation& femaleAnim, const KvAnimation& maleAnim) {
  Play(roleGender_ == RoleGender::Female ? femaleAnim : maleAnim);
}

void DummyDancerControl::PlayOneOf(const std::vector<KvAnimation>& female,
                                   const std::vector<KvAnimation>& male) {
  std::vector<KvAnimation> others = roleGender_ == RoleGender::Female ? female : male;
  std::erase(others, last_);  // who stands in its last pose already would not be seen to move
  last_ = MivoData::GetRandomItem(others);
  Play(last_);
}

void DummyDancerControl::PlayStandBy(int place) {
  Play(A::Waiting(place));
}

void DummyDancerControl::PlayInter() {
  PlayAnim(A::DANCE_IN01, A::DANCE_INTER_01_B);
}

void DummyDancerControl::PlayWin() {
  PlayOneOf({A::MATCH_WIN_001, A::MATCH_WIN_002}, {A::WIN_01_B, A::WIN_02_B});
}

void DummyDancerControl::PlayWinSpeical() {
  PlayOneOf({A::MATCH_WIN_POSE01, A::MATCH_WIN_POSE02}, {A::WIN_POSE01_B, A::WIN_POSE02_B});
}

void DummyDancerControl::Playprovoke() {
  PlayOneOf({A::MATCH_PROVOCATION, A::MATCH_PROVOCATION01, A::MATCH_PROVOCATION02, A::MATCH_PROVOCATION03},
            {A::MATCH_PROVOCATION_B, A::MATCH_PROVOCATION04_B});
}

void DummyDancerControl::PlayFail(int headgear) {
  const Ref<Transform> head = FindNode(role_->Host().Transform(), "Bip001 Head", true);
  if (head) {
    KvTool::Destroy(headgear_);
    headgear_ = MivoLoad::Instantiate(Format("headgear_{0:D3}", 1 + headgear % kHeadgears), head);
  }
  if (!headgear_) return PlayLost();
  Transform& place = headgear_->Transform();
  place.SetLocalAngles(kHeadgearAngles);
  place.SetLocalPosition(kHeadgearPlace);
  // What is seen shrinks on the spot; the template itself lies beside the head.
  const Ref<SceneObject> thing = headgear_->Child(0);
  thing->Transform().SetLocalScale(Vector3(1.5f));
  Tween::Scale(thing, Vector3(1), 0.8f).Ease(Ease::CubicInOut).OnEnd(this, &DummyDancerControl::PlayLost);
}

void DummyDancerControl::PlayLost() {
  PlayAnim(A::MATCH_LOSE03, A::MATCH_LOSE01_B);
}

void DummyDancerControl::SetAudienceState(bool enable) {
  KvCharacterAnimation& animation = *role_->Animation();
  animation.SetAutoSwithEnable(enable);
  const auto idle = enable ? std::make_shared<ContestAudienceAnimData>(roleGender_) : nullptr;
  animation.SetAnimationData(idle);
  if (idle) Play(idle->GetNextAnimData());
}

void DummyDancerControl::Clean() {
  KvTool::Destroy(headgear_);
}

}  // namespace Game
