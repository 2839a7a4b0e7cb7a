#include "game/opening/IntroSceneManager.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "engine/view/Camera.h"
#include "game/contest/GameCameraAniControl.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameDressupData.h"
#include "game/progress/RoleData.h"
#include "game/progress/TutorialPosition.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "game/tutorial/MivoStoryDialogItemControl.h"
#include "studio/modules/MivoRoot.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

// From those among whom the player will choose.
struct Friend {
  std::size_t look;
  Vector3 from, to;  // where they are before the crews meet, and then
};
// The first of each stands where its speaker comes to the front.
constexpr Friend kGirls[] = {{1, {-0.95f, 0, -0.7f}, {-0.5f, 0, -0.9f}},
                             {3, {0.95f, 0, -0.7f}, {0.46f, 0, -0.75f}}};
constexpr Friend kBoys[] = {{1, {-2.45f, 3, 0.3f}, {-2.45f, 0, 0.3f}},
                            {3, {-1.35f, 3, -0.6f}, {-1.35f, 0, -0.6f}}};
constexpr float kTowardsBoys = -44.67f, kTowardsGirls = 82.69f;

}  // namespace

// ---- IntroAnimationData

IntroAnimationData::IntroAnimationData(bool isGirl)
    : standbyData_(isGirl ? AnimationConfig::COM_STANDBY : AnimationConfig::INTRO_SAY_B_B),
      poseData_(isGirl ? AnimationConfig::DANCE_01 : AnimationConfig::INTRO_IN_B_B) {}

KvAnimation IntroAnimationData::GetNextAnimData() {
  return std::exchange(isPosed_, true) ? standbyData_ : poseData_;
}

// ---- IntroSceneManager

void IntroSceneManager::Members(MemberList& list) {
  GameGenericSceneBase::Members(list);
  list("cameraRoot", cameraRoot_);
  list("camera", camera_);
}

void IntroSceneManager::initCharacter() {
  GameGenericSceneBase::initCharacter();
  // The audience's first row stands before it when the curtain opens.
  GameCameraAniControl::mainCamera = camera_;
  // It is Mivo who dances, whoever the player is.
  gameGlobalData_->ShowRole(GameRoleID::Mivo);

  girl_ = CreateRole(GameRoleID::Mivo, introAnimData_);
  if (girl_) {
    GameCreateRoleTool::ChangeHairColor(*girl_, 0);
    girl_->Animation()->Play(introAnimData_->StandbyData());
  }
  mark_ = CreateRole(GameRoleID::IntroMan, introAnimDataB_);
  CreateFriends();
  if (!mark_) return;
  GameCreateRoleTool::ChangeHairColor(*mark_, 20);
  GameCreateRoleTool::SetSkinColor(*mark_, 5, false);
  mark_->Host().Transform().SetLocalPosition({-5.74f, 0, 0.66f});
  mark_->Host().Transform().SetLocalAngles({0, kTowardsGirls, 0});
  mark_->Host().SetActive(false);
}

void IntroSceneManager::CreateFriends() {
  const auto add = [this](const Friend& who, bool isGirl) {
    const GameRoleID id = isGirl ? GameRoleID::Mivo : GameRoleID::Vade;
    const auto moves = std::make_shared<IntroAnimationData>(isGirl);
    const Ref<MivoRoleEntity> role = CreateRole(id, moves);
    if (!role) return;
    (isGirl ? RoleData::CreateGirlRole() : RoleData::CreateBoyRole())[who.look].AddDress(*role, id);
    role->Host().Transform().SetLocalPosition(who.from);
    if (!isGirl) role->Host().Transform().SetLocalAngles({0, kTowardsGirls, 0});
    role->Host().SetActive(isGirl);
    (isGirl ? girls_ : boys_).push_back(role);
  };
  for (const Friend& girl : kGirls) add(girl, true);
  for (const Friend& boy : kBoys) add(boy, false);
}

Ref<MivoRoleEntity> IntroSceneManager::CreateRole(GameRoleID roleId,
                                                  const std::shared_ptr<IntroAnimationData>& moves) {
  const std::string name = gameGlobalData_->GetRoleConfigID(roleId);
  const Ref<MivoRoleEntity> role = roleControl_->CreateTempRole(name, name, nullptr, false);
  if (!role) return nullptr;
  role->Host().SetActive(true);
  const auto& animation = role->Animation();
  animation->SetAnimatorController("Animator/character_base");
  animation->SetAnimationData(moves);
  animation->SetAutoSwithEnable(true);
  GameDressupData::ReplaceDoubleMaterials(*role, roleId);
  return role;
}

// The player may leave in the middle of it.
void IntroSceneManager::cleanCharacter() {
  gameGlobalData_->ShowRole(std::nullopt);
  GameCameraAniControl::ClearCameraAnim();
  GameCameraAniControl::mainCamera = nullptr;
  GameGenericSceneBase::cleanCharacter();
}

void IntroSceneManager::OnLoadingFinished() {
  GameGenericSceneBase::OnLoadingFinished();
  Run(StartFTUE());
}

Routine IntroSceneManager::StartFTUE() {
  if (girl_) {
    GameCameraAniControl::CreateCameraAnim("camera@dance01_intro", cameraRoot_);
    for (const auto& girl : girls_) girl->Animation()->Play(AnimationConfig::DANCE_01);
    MivoAudio::PlaySound("sound_effect/small_cheer");
    co_await girl_->Animation()->StartPlay(introAnimData_->GetNextAnimData());
  }
  co_await Meet();
  MivoRoot::GetInstance<IGameDB>()->Batch([this] { StartStory(); });
  gameGlobalData_->ShowRole(std::nullopt);
  co_await StepAside();
}

Routine IntroSceneManager::StepAside() {
  for (;;) {
    std::vector<std::shared_ptr<MivoRoleHolder>> speakers;
    for (const auto& talk : Scenes::FindComponents<MivoStoryDialogItemControl>()) {
      const auto speaker = talk->InFront() ? talk->InFront()->Get<MivoRoleEntity>() : nullptr;
      if (speaker) speakers.push_back(speaker->RoleHolder());
    }
    for (const auto& [role, friends] : {std::pair(girl_, &girls_), std::pair(mark_, &boys_)}) {
      const bool speaks = role && std::ranges::count(speakers, role->RoleHolder()) > 0;
      if (role) role->Host().Transform().SetLocalScale(Vector3(speaks ? 0 : 1));
      if (!friends->empty()) friends->front()->Host().SetActive(!speaks);
    }
    co_await Seconds(0.1f);
  }
}

Routine IntroSceneManager::Meet() {
  MivoAudio::PlaySound("sound_effect/contest_08_applauded");
  if (camera_) {
    Tween::MoveLocal(camera_->Host(), {0.004f, 1.35f, 3.35f}, 0.5f);
    Tween::RotateLocal(camera_->Host(), {10, -162.74f, 0}, 0.5f);
  }
  if (mark_) {
    mark_->Host().SetActive(true);
    mark_->Animation()->Play(introAnimDataB_->GetNextAnimData());
    mark_->Host().Transform().SetPosition({-1.73f, 0, 0.66f});
  }
  if (girl_) {
    girl_->Animation()->Play(introAnimData_->GetNextAnimData());
    Tween::RotateLocal(girl_->Host(), {0, kTowardsBoys, 0}, 0.5f);
  }
  for (std::size_t i = 0; i < girls_.size(); ++i) {
    Tween::RotateLocal(girls_[i]->Host(), {0, kTowardsBoys, 0}, 0.5f);
    Tween::MoveLocal(girls_[i]->Host(), kGirls[i].to, 0.5f);
  }
  // They jump on to the stage.
  for (std::size_t i = 0; i < boys_.size(); ++i) {
    boys_[i]->Host().SetActive(true);
    boys_[i]->Animation()->Play(AnimationConfig::MATCH_WIN_STANDBY_B);
    Tween::MoveLocal(boys_[i]->Host(), kBoys[i].to, 0.4f)
        .Ease(Ease::QuadIn)
        .Delay(0.2f + 0.2f * static_cast<float>(i))
        .OnEnd([] { MivoAudio::PlaySound("sound_effect/contest_17_small_jump"); });
  }
  co_await Seconds(4.3f);
}

void IntroSceneManager::StartStory() {
  const auto story = FTUEStoryFactory::GetIntroSceneFTUE();
  const TutorialPosition position = PositionOf(*recordStateModel_);
  // Or the program ended in the middle of the first time.
  const bool isFirstTime =
      position == TutorialPosition::BeforeIntro || position == TutorialPosition::IntroBegins;
  if (isFirstTime) {
    recordStateModel_->SetFTUESceneID(MivoSceneID::Intro);
    SetPosition(*recordStateModel_, TutorialPosition::IntroBegins);
  }
  story->DoNextStep(this, gameGlobalData_);
  if (isFirstTime) SetPosition(*recordStateModel_, TutorialPosition::PickCharacter);
  if (!recordStateModel_->HasKey(IntroEnterKey)) recordStateModel_->SetData(IntroEnterKey, true);
}

}  // namespace Game
