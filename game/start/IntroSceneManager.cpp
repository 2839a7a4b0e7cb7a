#include "game/start/IntroSceneManager.h"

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
#include "game/tutorial/FTUEStoryFactory.h"
#include "game/tutorial/MivoStoryDialogItemControl.h"

namespace Game {

// ---- IntroAnimationData

IntroAnimationData::IntroAnimationData(bool isGirl)
    : m_StandbyData(isGirl ? AnimationConfig::COM_STANDBY : AnimationConfig::INTRO_SAY_B_B),
      m_PoseData(isGirl ? AnimationConfig::DANCE_01 : AnimationConfig::INTRO_IN_B_B) {}

KvAnimation IntroAnimationData::GetNextAnimData() {
  return std::exchange(isPosed_, true) ? m_StandbyData : m_PoseData;
}

// ---- IntroSceneManager

void IntroSceneManager::Members(MemberList& list) {
  GameGenericSceneBase::Members(list);
  list("cameraRoot", m_cameraRoot);
  list("camera", m_camera);
}

void IntroSceneManager::initCharacter() {
  GameGenericSceneBase::initCharacter();
  // It is Mivo who dances, whoever the player is.
  gameGlobalData->ShowRole(GameRoleID::Mivo);

  m_girl = CreateRole(GameRoleID::Mivo, m_introAnimData);
  if (m_girl) {
    GameCreateRoleTool::ChangeHairColor(*m_girl, 0);
    m_girl->Animation()->Play(m_introAnimData->StandbyData());
  }
  m_mark = CreateRole(GameRoleID::IntroMan, m_introAnimDataB);
  if (!m_mark) return;
  GameCreateRoleTool::ChangeHairColor(*m_mark, 20);
  GameCreateRoleTool::SetSkinColor(*m_mark, 5, false);
  m_mark->Host().Transform().SetLocalPosition({-5.74f, 0, 0.66f});
  m_mark->Host().Transform().SetLocalAngles({0, 82.69f, 0});
  m_mark->Host().SetActive(false);
}

Ref<MivoRoleEntity> IntroSceneManager::CreateRole(GameRoleID roleId,
                                                  const std::shared_ptr<IntroAnimationData>& moves) {
  const std::string name = gameGlobalData->GetRoleConfigID(roleId);
  const Ref<MivoRoleEntity> role = roleControl->CreateTempRole(name, name, nullptr, false);
  if (!role) return nullptr;
  role->Host().SetActive(true);
  const auto& animation = role->Animation();
  animation->SetAnimatorController("Animator/character_base");
  animation->SetAnimationData(moves);
  animation->SetAutoSwithEnable(true);
  // Sleeves and hair of men are those of the boy.
  const bool isGirl = GenderOf(roleId) == RoleGender::Female;
  GameDressupData::ReplaceDoubleMaterials(*role, isGirl ? GameRoleID::Mivo : GameRoleID::Vade);
  return role;
}

// The player may leave in the middle of it.
void IntroSceneManager::cleanCharacter() {
  gameGlobalData->ShowRole(std::nullopt);
  GameCameraAniControl::ClearCameraAnim();
  GameCameraAniControl::mainCamera = nullptr;
  GameGenericSceneBase::cleanCharacter();
}

void IntroSceneManager::OnLoadingFinished() {
  GameGenericSceneBase::OnLoadingFinished();
  Run(StartFTUE());
}

Routine IntroSceneManager::StartFTUE() {
  if (m_girl) {
    GameCameraAniControl::mainCamera = m_camera;
    GameCameraAniControl::CreateCameraAnim("camera@dance01_intro", m_cameraRoot);
    co_await m_girl->Animation()->StartPlay(m_introAnimData->GetNextAnimData());
  }
  co_await Meet();
  StartStory();
  gameGlobalData->ShowRole(std::nullopt);
  co_await StepAside();
}

Routine IntroSceneManager::StepAside() {
  for (;;) {
    std::vector<std::shared_ptr<MivoRoleHolder>> speakers;
    for (const auto& talk : Scenes::FindComponents<MivoStoryDialogItemControl>()) {
      const auto speaker = talk->Entity() ? talk->Entity()->Get<MivoRoleEntity>() : nullptr;
      if (speaker) speakers.push_back(speaker->RoleHolder());
    }
    for (const auto& role : {m_girl, m_mark}) {
      const bool speaks = role && std::ranges::count(speakers, role->RoleHolder()) > 0;
      if (role) role->Host().Transform().SetLocalScale(Vector3(speaks ? 0 : 1));
    }
    co_await Seconds(0.1f);
  }
}

Routine IntroSceneManager::Meet() {
  if (m_camera) {
    Tween::MoveLocal(m_camera->Host(), {0.004f, 1.35f, 3.35f}, 0.5f);
    Tween::RotateLocal(m_camera->Host(), {10, -162.74f, 0}, 0.5f);
  }
  if (m_mark) {
    m_mark->Host().SetActive(true);
    m_mark->Animation()->Play(m_introAnimDataB->GetNextAnimData());
    m_mark->Host().Transform().SetPosition({-1.73f, 0, 0.66f});
  }
  if (m_girl) {
    m_girl->Animation()->Play(m_introAnimData->GetNextAnimData());
    Tween::RotateLocal(m_girl->Host(), {0, -44.67f, 0}, 0.5f);
  }
  co_await Seconds(4.3f);
}

void IntroSceneManager::StartStory() {
  const auto story = FTUEStoryFactory::GetIntroSceneFTUE();
  const bool isFirstTime = recordStateModel->MissionID() == 0;
  if (isFirstTime) {
    recordStateModel->SetFTUESceneID(MivoSceneID::Intro);
    recordStateModel->SetMissionID(1);
  }
  story->DoNextStep(this, gameGlobalData);
  if (!isFirstTime) return;
  recordStateModel->SetMissionID(-2);
  recordStateModel->SetData(IntroEnterKey, true);
}

}  // namespace Game
