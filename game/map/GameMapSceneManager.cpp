#include "game/map/GameMapSceneManager.h"

#include <utility>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/view/Rays.h"
#include "game/common/CharacterImageGraber.h"
#include "game/common/RoleScorePanelControl.h"
#include "game/map/MapVideoControl.h"
#include "game/map/ProfilePopup.h"
#include "game/map/RankPopupControl.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/tutorial/FTUEEvents.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "studio/MivoMainController.h"
#include "studio/TouchLock.h"

namespace Game {
namespace {

constexpr Vector3 kShadowAngles(10, 0, 0);
constexpr float kPlaceTime = 0.5f;
constexpr float kTapLength = 100;  // of the line of sight

// On the character's stand, which grows with whoever stands in front. Feet and shoulders keep clear of the
// buttons around them.
struct Pose {
  float scale;
  Vector3 position;
};
constexpr Pose kGirlInFront{1.28f, {0, -0.83f, 0}}, kBoyInFront{1.18f, {0, -0.83f, 0}};
constexpr Pose kGirlBehind{1.1f, {0, -0.93f, 0}}, kBoyBehind{1.36f, {0, -1.24f, 0}};
constexpr Pose kGirlClose{1.5f, {0, -0.9f, 0}}, kBoyClose{1.4f, {0, -0.9f, 0}};

void GoTo(MivoRoleEntity& role, const Pose& pose, bool withAnim) {
  Transform& place = role.Host().Transform();
  Tween::CancelAll(role.Host());
  place.SetLocalAngles(Vector3(0));
  if (role.Shadow()) role.Shadow()->SetShadowAngles(kShadowAngles);
  if (withAnim) {
    Tween::Scale(role.Host(), Vector3(pose.scale), kPlaceTime);
    Tween::MoveLocal(role.Host(), pose.position, kPlaceTime);
  } else {
    place.SetLocalScale(Vector3(pose.scale));
    place.SetLocalPosition(pose.position);
  }
}

}  // namespace

// ---- GameMapModule

void GameMapModule::InitSignals() {
  MivoSceneModuleBase::InitSignals();
  Bind<GameMapSceneButtonSignal>();
  Bind<ShapingNameChangeSignal>();
  Bind<RankPopupCloseSignal>();
}

void GameMapModule::CleanSignals() {
  Unbind<GameMapSceneButtonSignal>();
  Unbind<ShapingNameChangeSignal>();
  Unbind<RankPopupCloseSignal>();
  MivoSceneModuleBase::CleanSignals();
}

void GameMapModule::InitSubModules() {
  MivoSceneModuleBase::InitSubModules();
  BindSubModule<GameVideoModul>();
}

void GameMapModule::CleanSubModules() {
  UnbindSubModule<GameVideoModul>();
  MivoSceneModuleBase::CleanSubModules();
}

// ---- Life

void GameMapSceneManager::Members(MemberList& list) {
  GameGenericSceneBase::Members(list);
  list("mapUI", m_mapUI);
  list("camera", m_mainCamera);
  list("moveControl", m_MoveControl);
  list("boyCollider", m_BoyCollider);
  list("girlCollider", m_GirlCollider);
  list("boyRoot", m_BoyRoot);
  list("girlRoot", m_GirlRoot);
  list("roleScorePanel", _roleScorePanel);
}

void GameMapSceneManager::OnRegister() {
  GameGenericSceneBase::OnRegister();
  m_graber = CharacterImageGraber::Instance();
}

void GameMapSceneManager::AddListeners() {
  GameGenericSceneBase::AddListeners();
  MapSceneSingal->AddListener(this, &GameMapSceneManager::HandleMapSceneButtonClick);
  ButtonClickSignal->AddListener(this, &GameMapSceneManager::HandleButtonClick);
  switchCharacterSignal->AddListener(this, &GameMapSceneManager::SwitchCharacter);
  tapGestureSignal->AddListener(this, &GameMapSceneManager::OnSceneTap);
}

void GameMapSceneManager::RemoveListeners() {
  MapSceneSingal->RemoveListener(this, &GameMapSceneManager::HandleMapSceneButtonClick);
  ButtonClickSignal->RemoveListener(this, &GameMapSceneManager::HandleButtonClick);
  switchCharacterSignal->RemoveListener(this, &GameMapSceneManager::SwitchCharacter);
  tapGestureSignal->RemoveListener(this, &GameMapSceneManager::OnSceneTap);
  GameGenericSceneBase::RemoveListeners();
}

// ---- The characters

void GameMapSceneManager::initCharacter() {
  GameGenericSceneBase::initCharacter();
  girlWasFirst_ = IsGirl();
  _CurrentRole = m_CurRole;
  const GameRoleID otherId = GetReplaceRoleId();
  const std::string name = gameGlobalData->GetRoleConfigID(otherId);
  _OtherRole = roleControl->GetOrCreateMainRole(name, name, true);
  GameCreateRoleTool::RestoreLooks(*_OtherRole, otherId);
  _curRoleAnimData = LetWait(*_CurrentRole, gameGlobalData->CurGameRoleId());
  _otherRoleAnimData = LetWait(*_OtherRole, otherId);
  Place(_CurrentRole, true, false);
  Place(_OtherRole, false, false);
  m_MoveControl->ShowBoth(IsGirl(), false);
  GrabPortrait();
  UpdateRoleSound();
}

std::shared_ptr<GameMapAnimationData> GameMapSceneManager::LetWait(MivoRoleEntity& role, GameRoleID roleId) {
  const bool isGirl = GenderOf(roleId) == RoleGender::Female;
  role.Host().SetActive(true);
  role.Host().SetParent(isGirl ? m_GirlRoot : m_BoyRoot, Keep::Nothing);
  const auto moves = std::make_shared<GameMapAnimationData>(isGirl);
  moves->m_action = {this, &GameMapSceneManager::ShowNextClip};
  const auto& animation = role.Animation();
  animation->SetAnimatorController("Animator/character_base");
  animation->SetAnimationData(moves);
  animation->SetAutoSwithEnable(true);
  animation->Play(moves->GetNextAnimData());
  return moves;
}

void GameMapSceneManager::ShowNextClip(GameMapAnimationData* data) {
  const Ref<MivoRoleEntity>& role = data == _curRoleAnimData.get() ? _CurrentRole : _OtherRole;
  if (role) role->Animation()->Play(data->GetNextAnimData());
}

void GameMapSceneManager::OnFixedStep() {
  if (_otherRoleAnimData) _otherRoleAnimData->Update();
  if (_curRoleAnimData) _curRoleAnimData->Update();
}

void GameMapSceneManager::Place(const Ref<MivoRoleEntity>& role, bool isInFront, bool withAnim) {
  const bool isGirl = (role == _CurrentRole) == girlWasFirst_;
  if (isInFront) {
    GoTo(*role, isGirl ? kGirlInFront : kBoyInFront, withAnim);
  } else {
    GoTo(*role, isGirl ? kGirlBehind : kBoyBehind, withAnim);
  }
}

void GameMapSceneManager::HideRole() {
  for (const auto& role : {_CurrentRole, _OtherRole}) role->Host().SetActive(false);
}

// Hidden characters have stopped to move.
void GameMapSceneManager::ShowRole() {
  for (const auto& role : {_CurrentRole, _OtherRole}) role->Host().SetActive(true);
  _CurrentRole->Animation()->Play(_curRoleAnimData->Stand());
  _OtherRole->Animation()->Play(_otherRoleAnimData->Stand());
}

void GameMapSceneManager::UpdateRoleSound() {
  CurEntity()->Animation()->SetSoundEnable(true);
  OtherEntity()->Animation()->SetSoundEnable(false);
}

void GameMapSceneManager::cleanCharacter() {
  const GameRoleID otherId = GetReplaceRoleId();
  const std::string other = gameGlobalData->GetRoleConfigID(otherId);
  roleControl->DestoryMainRole(other, other);
  if (m_CurRole) {
    Tween::CancelAll(m_CurRole->Host());
    m_CurRole->Host().SetParent(roleControl->Host(), Keep::Nothing);
    if (m_CurRole->Shadow()) m_CurRole->Shadow()->SetShadowAngles(Vector3(0));
  }
  GameGenericSceneBase::cleanCharacter();
  if (m_graber) m_graber->ClearTexture();
}

void GameMapSceneManager::SwitchCharacter(const std::string& /*id*/, const std::string& /*name*/) {
  gameGlobalData->SetCurGameRoleId(GetReplaceRoleId());
  m_CurRole = CurEntity();
  roleControl->CurRole = m_CurRole;
  gameGlobalData->curRoleInstanceID = m_CurRole->Host().Id();
  GrabPortrait();
  if (m_mapUI) m_mapUI->SwitStartSide(IsGirl(), true);
  CloseRole(true);
  UpdateRoleSound();
  if (_roleScorePanel && recordStateModel->ShowCompleteTimes() > 0) _roleScorePanel->RefreshScore();
}

void GameMapSceneManager::GrabPortrait() {
  if (!m_graber) return;
  m_graber->m_endAction.Add(this, &GameMapSceneManager::GraberEnd);
  m_graber->CreateRoleAndGrabTexture();
}

void GameMapSceneManager::GraberEnd() {
  if (m_mapUI) m_mapUI->SetGraber(m_graber->GrabSprite());
}

// ---- The interface

void GameMapSceneManager::initUI() {
  GameGenericSceneBase::initUI();
  if (!m_mapUI) return;
  m_mapUI->ShowBase(true);
  m_mapUI->ShowTop(false);
  m_mapUI->SwitStartSide(IsGirl(), false);
  m_mapUI->SetHeadActive(recordStateModel->HintMap());
  m_mapUI->SetChallengeButtons(GameChallengeControl::Instance()->OldChallengeDatas());
  if (!_roleScorePanel || recordStateModel->ShowCompleteTimes() == 0) return;  // nobody has fans yet
  _roleScorePanel->SetPanelEnable(true);
  _roleScorePanel->ShowWinnerCorwnwithoutAnim(recordStateModel->LastContesGirltWin());
}

void GameMapSceneManager::OnLoadingFinished() {
  GameGenericSceneBase::OnLoadingFinished();
  if (m_mapUI) {
    InitFTUEAction();
    m_mapUI->OnLoadFinish(!IsGirl());
  }
  recordStateModel->SetFTUESceneID(MivoSceneID::Map);
  if (const auto story = TakeStory()) story->DoNextStep(this, gameGlobalData);
  const int mission = recordStateModel->MissionID();
  if (m_mapUI) m_mapUI->SetVideoButtonActive(mission >= 5 || mission < -4);
  if (!std::exchange(gameGlobalData->GetTrophySign, false)) return;
  ProfilePopup::ShowTrophyAnim = true;
  MivoMainController::ShowPopup("Prefab/ProfilePopup", IModalMaskType::Masked);
}

void GameMapSceneManager::InitFTUEAction() {
  FTUEHandCircleEvent::GuideHandToButton = {m_mapUI, &GameMapUI::SetHandOnTheTarget};
  FTUEHandRectEvent::GuideHandToButton = {m_mapUI, &GameMapUI::SetHandOnTheTargetRect};
}

std::shared_ptr<FTUEStory> GameMapSceneManager::TakeStory() {
  // A story whose end was never reached is told again.
  int mission = recordStateModel->MissionID();
  if (mission == 2 || mission == 5 || mission == 10) recordStateModel->SetMissionID(--mission);
  std::shared_ptr<FTUEStory> story;
  switch (mission) {
    case 1:
      story = FTUEStoryFactory::GetMapSceneFTUE();
      recordStateModel->SetMissionID(story->ID());
      return story;
    case 4:
      story = FTUEStoryFactory::GetSecondMapSceneFTUE();
      recordStateModel->SetHintMap(true);
      if (m_mapUI) m_mapUI->SetHeadActive(true);
      break;
    case 6:
      story = FTUEStoryFactory::GetMapSceneAfterBattleTwoFTUE();
      break;
    case 9:
    case 10:
      story = FTUEStoryFactory::GetBattle3WinMapFTUE();
      if (m_mapUI) FTUEShowChallengePanel::m_showChallengePanel = {m_mapUI, &GameMapUI::ShowChallengePopup};
      break;
    default:
      return nullptr;
  }
  recordStateModel->SetMissionID(-story->ID());
  return story;
}

// ---- Buttons and taps

void GameMapSceneManager::HandleMapSceneButtonClick(MivoSceneID sceneId) {
  MivoMainController::EnterScene(sceneId);
}

void GameMapSceneManager::HandleButtonClick(Ref<MivoUINormalButton> button) {
  if (!m_mapUI) return;
  m_mapUI->HideHandTips();
  const std::string key = button ? button->ButtonKey() : "";
  if (key == "MapSwitchRole") MivoMainController::ShowPopup("Prefab/SwitchRolePopup", IModalMaskType::Masked);
  if (key == "Head") MivoMainController::ShowPopup("Prefab/ProfilePopup", IModalMaskType::Masked);
  if (key == "Trophy") MivoMainController::ShowPopup("Popup/TrophyPopup");
  if (key == "Video") MivoMainController::ShowPopup("Map_Video");
  if (key == "Role") Run(LookAtRole());
  if (key == "CloseRole") CloseRole(true);
}

void GameMapSceneManager::OnSceneTap(FingerGesture pGesture) {
  if (!m_mapUI || m_mapUI->CheckTopIsShow() || !m_mapUI->CheckBaseIsShow()) return;
  if (MivoMainController::IsPointerOverUIObject(pGesture.position)) return;
  const Ray sight = m_mainCamera->ScreenToRay(pGesture.position);
  const Ref<Collider>& front = IsGirl() ? m_GirlCollider : m_BoyCollider;
  if (front->Hit(sight, kTapLength)) Run(LookAtRole());
}

Routine GameMapSceneManager::LookAtRole() {
  const TouchLock lock;
  m_mapUI->ShowBase(false);
  m_MoveControl->ShowOne(IsGirl(), true);
  GoTo(*CurEntity(), IsGirl() ? kGirlClose : kBoyClose, true);
  co_await Seconds(m_MoveControl->MoveTime());
  m_mapUI->ShowTop(true);
}

void GameMapSceneManager::CloseRole(bool pUseAnim) {
  if (!m_mapUI) return;
  m_mapUI->ShowTop(false);
  Place(CurEntity(), true, pUseAnim);
  Place(OtherEntity(), false, false);
  m_MoveControl->ShowBoth(IsGirl(), true);
  if (pUseAnim) {
    Run(ShowBaseSoon());
  } else {
    m_mapUI->ShowBase(true);
  }
}

Routine GameMapSceneManager::ShowBaseSoon() {
  const TouchLock lock;
  co_await Seconds(m_MoveControl->MoveTime());
  m_mapUI->ShowBase(true);
}

void GameMapSceneManager::OnBackButtonClick() {
  if (m_mapUI && m_mapUI->CheckTopIsShow()) {
    CloseRole(true);
  } else {
    GameGenericSceneBase::OnBackButtonClick();
  }
}

}  // namespace Game
