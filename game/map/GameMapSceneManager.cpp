#include "game/map/GameMapSceneManager.h"

#include <algorithm>
#include <utility>

#include "characters/AnimationConfig.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "engine/view/Rays.h"
#include "game/common/CharacterImageGraber.h"
#include "game/common/PoseAnimationData.h"
#include "game/common/RoleScorePanelControl.h"
#include "game/contest/ContestResult.h"
#include "game/map/MapVideoControl.h"
#include "game/map/ProfilePopup.h"
#include "game/map/RankPopupControl.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/TutorialPosition.h"
#include "game/tutorial/FTUEEvents.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "publishing/SocialNotConnectedCanvas.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoGenericPopupBase.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/TouchLock.h"

namespace Game {
namespace {

constexpr Vector3 kShadowAngles(10, 0, 0);
constexpr float kPlaceTime = 0.5f;
constexpr float kTapLength = 100;  // of the line of sight
constexpr float kFromEdge = 40;

// On the character's stand, which grows with whoever stands in front. Feet and shoulders keep clear of the
// buttons around them.
struct Pose {
  float scale;
  Vector3 position;
};
constexpr Pose kGirlInFront{1.19f, {0, -0.74f, 0}}, kBoyInFront{1.1f, {0, -0.74f, 0}};
constexpr Pose kGirlBehind{1.1f, {0, -0.93f, 0}}, kBoyBehind{1.36f, {0, -1.24f, 0}};
// In the middle of the screen.
constexpr Pose kGirlClose{1.7f, {-0.305f, -0.99f, 0}}, kBoyClose{1.55f, {0.305f, -0.99f, 0}};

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

void GameMapModule::InitSubModules() {
  MivoSceneModuleBase::InitSubModules();
  BindSubModule<GameVideoModul>();
}

// ---- Life

void GameMapSceneManager::Members(MemberList& list) {
  GameGenericSceneBase::Members(list);
  list("mapUI", mapUI_);
  list("camera", mainCamera_);
  list("moveControl", moveControl_);
  list("boyCollider", boyCollider_);
  list("girlCollider", girlCollider_);
  list("boyRoot", boyRoot_);
  list("girlRoot", girlRoot_);
  list("trophyRoot", trophyRoot_);
  list("toys", toys_);
  list("flags", flags_);
  list("roleScorePanel", roleScorePanel_);
}

void GameMapSceneManager::OnRegister() {
  GameGenericSceneBase::OnRegister();
  graber_ = CharacterImageGraber::Instance();
}

void GameMapSceneManager::AddListeners() {
  GameGenericSceneBase::AddListeners();
  Listen(mapSceneSingal_, &GameMapSceneManager::HandleMapSceneButtonClick);
  Listen(buttonClickSignal_, &GameMapSceneManager::HandleButtonClick);
  Listen(switchCharacterSignal_, &GameMapSceneManager::SwitchCharacter);
  Listen(tapGestureSignal_, &GameMapSceneManager::OnSceneTap);
}

// ---- The characters

void GameMapSceneManager::initCharacter() {
  GameGenericSceneBase::initCharacter();
  girlWasFirst_ = IsGirl();
  currentRole_ = curRole_;
  const GameRoleID otherId = GetReplaceRoleId();
  const std::string name = gameGlobalData_->GetRoleConfigID(otherId);
  otherRole_ = roleControl_->GetOrCreateMainRole(name, name, true);
  GameCreateRoleTool::RestoreLooks(*otherRole_, otherId);
  curRoleAnimData_ = LetWait(*currentRole_, gameGlobalData_->CurGameRoleId());
  otherRoleAnimData_ = LetWait(*otherRole_, otherId);
  Place(currentRole_, true, false);
  Place(otherRole_, false, false);
  SetUIPosition(false);
  GrabPortrait();
  UpdateRoleSound();
}

std::shared_ptr<GameMapAnimationData> GameMapSceneManager::LetWait(MivoRoleEntity& role, GameRoleID roleId) {
  const bool isGirl = GenderOf(roleId) == RoleGender::Female;
  role.Host().SetActive(true);
  role.Host().SetParent(isGirl ? girlRoot_ : boyRoot_, Keep::Nothing);
  const auto moves = std::make_shared<GameMapAnimationData>(isGirl);
  moves->m_action = {this, &GameMapSceneManager::ShowNextClip};
  PassTime(role, moves, moves->GetNextAnimData());
  return moves;
}

void GameMapSceneManager::ShowNextClip(GameMapAnimationData* data) {
  const Ref<MivoRoleEntity>& role = data == curRoleAnimData_.get() ? currentRole_ : otherRole_;
  if (role) role->Animation()->Play(data->GetNextAnimData());
}

void GameMapSceneManager::StrikePose(const Ref<MivoRoleEntity>& role, const KvAnimation& pose) {
  const auto& moves = role == currentRole_ ? curRoleAnimData_ : otherRoleAnimData_;
  const auto& animation = role->Animation();
  moves->SetNextPose(pose);
  if (animation->CurrAnimData() == moves->StandbyData()) animation->Play(moves->GetNextAnimData());
}

void GameMapSceneManager::OnFixedStep() {
  for (const auto& [role, moves] :
       {std::pair(currentRole_, curRoleAnimData_), std::pair(otherRole_, otherRoleAnimData_)}) {
    if (!role || !moves) continue;
    moves->LeavePointing(FTUEDoDialogEvent::m_isRunning || (mapUI_ && mapUI_->HandPoints()));
    moves->Update(role->Animation()->CurrAnimData());
  }
}

void GameMapSceneManager::OnLateFrame() {
  HideBehindPopup(IsCovered());
}

// Who is in front is back as soon as a popup begins to close: its veil may clear before it has gone.
bool GameMapSceneManager::IsCovered() {
  if (Orvane::SocialNotConnectedCanvas::IsShown()) return true;
  if (!MivoMainController::isPopupShowing()) return false;
  if (popup_ && !popup_->IsClosing()) return true;  // most frames need no search
  const auto popups = Scenes::FindComponents<MivoGenericPopupBase>();
  const auto open = std::ranges::find_if_not(popups, &MivoGenericPopupBase::IsClosing);
  popup_ = open == popups.end() ? nullptr : *open;
  return popup_ || popups.empty();
}

void GameMapSceneManager::HideBehindPopup(bool isCovered) {
  if (isCovered == behindPopup_.IsHidden() || !currentRole_) return;
  isCovered ? behindPopup_.Hide(CurEntity()->Host()) : behindPopup_.Show();
}

void GameMapSceneManager::Place(const Ref<MivoRoleEntity>& role, bool isInFront, bool withAnim) {
  const bool isGirl = (role == currentRole_) == girlWasFirst_;
  if (isInFront) {
    GoTo(*role, isGirl ? kGirlInFront : kBoyInFront, withAnim);
  } else {
    GoTo(*role, isGirl ? kGirlBehind : kBoyBehind, withAnim);
  }
}

void GameMapSceneManager::SetUIPosition(bool pWithAnim) {
  IsGirl() ? moveControl_->MoveToRight(pWithAnim) : moveControl_->MoveToLeft(pWithAnim);
}

void GameMapSceneManager::SetMissionRootPosition() {
  if (!trophyRoot_) return;
  UiRect& root = *UiRect::Of(*trophyRoot_);
  root.SetAnchor({IsGirl() ? 1 : 0, 0.5f});
  root.SetOffset({IsGirl() ? -kFromEdge : kFromEdge, 0, 0});
}

void GameMapSceneManager::UpdateMapStarUI() {
  const Ref<Canvas> canvas = mapUI_ ? Canvas::Above(mapUI_->Host()) : nullptr;
  const Ref<Transform> head = CurEntity()->Body()->GetBone(MivoRoleBoneID::Head);
  if (!canvas || !head) return;
  const Vector3 point = mainCamera_->WorldToScreen(head->Position());
  mapUI_->SetStarPosition(canvas->Camera()->ScreenToWorld(point), Vector3(0));
}

void GameMapSceneManager::HideRole() {
  for (const auto& role : {currentRole_, otherRole_}) role->Host().SetActive(false);
}

// Hidden characters have stopped to move.
void GameMapSceneManager::ShowRole() {
  for (const auto& role : {currentRole_, otherRole_}) role->Host().SetActive(true);
  currentRole_->Animation()->Play(curRoleAnimData_->Stand());
  otherRole_->Animation()->Play(otherRoleAnimData_->Stand());
}

void GameMapSceneManager::ShowToys(bool show) {
  for (const auto& toy : toys_) toy->SetActive(show);
  flags_->SetActive(!show);
}

void GameMapSceneManager::UpdateRoleSound() {
  CurEntity()->Animation()->SetSoundEnable(true);
  OtherEntity()->Animation()->SetSoundEnable(false);
}

void GameMapSceneManager::cleanCharacter() {
  const GameRoleID otherId = GetReplaceRoleId();
  const std::string other = gameGlobalData_->GetRoleConfigID(otherId);
  HideBehindPopup(false);
  roleControl_->DestoryMainRole(other, other);
  if (curRole_) {
    curRole_->Host().SetParent(roleControl_->Host(), Keep::Nothing);
    if (curRole_->Shadow()) curRole_->Shadow()->SetShadowAngles(Vector3(0));
  }
  GameGenericSceneBase::cleanCharacter();
  // This scene still lives for some frames, but its characters have no moves any more.
  for (const auto& moves : {curRoleAnimData_, otherRoleAnimData_})
    if (moves) moves->m_action = {};
  if (graber_) graber_->ClearTexture();
}

void GameMapSceneManager::SwitchCharacter(const std::string& /*id*/, const std::string& /*name*/) {
  gameGlobalData_->SetCurGameRoleId(GetReplaceRoleId());
  curRole_ = CurEntity();
  roleControl_->CurRole = curRole_;
  gameGlobalData_->curRoleInstanceID = curRole_->Host().Id();
  GrabPortrait();
  if (mapUI_) mapUI_->SwitStartSide(IsGirl(), true);
  CloseRole(true);
  UpdateRoleSound();
  if (roleScorePanel_ && recordStateModel_->ShowCompleteTimes() > 0) roleScorePanel_->RefreshScore();
}

void GameMapSceneManager::GrabPortrait() {
  if (!graber_) return;
  graber_->m_endAction.Add(this, &GameMapSceneManager::GraberEnd);
  graber_->CreateRoleAndGrabTexture();
}

void GameMapSceneManager::GraberEnd() {
  if (mapUI_) mapUI_->SetGraber(graber_->GrabSprite());
}

// ---- The interface

void GameMapSceneManager::initUI() {
  GameGenericSceneBase::initUI();
  if (!mapUI_) return;
  mapUI_->ShowBase(true);
  mapUI_->ShowTop(false);
  mapUI_->SwitStartSide(IsGirl(), false);
  mapUI_->SetHeadActive(recordStateModel_->HintMap());
  mapUI_->SetChallengeButtons(GameChallengeControl::Instance()->OldChallengeDatas());
  if (!roleScorePanel_ || recordStateModel_->ShowCompleteTimes() == 0) return;  // nobody has fans yet
  roleScorePanel_->SetPanelEnable(true);
  roleScorePanel_->ShowWinnerCorwnwithoutAnim(recordStateModel_->LastContesGirltWin());
}

void GameMapSceneManager::OnLoadingFinished() {
  GameGenericSceneBase::OnLoadingFinished();
  if (mapUI_) {
    InitFTUEAction();
    mapUI_->OnLoadFinish(!IsGirl());
  }
  recordStateModel_->SetFTUESceneID(MivoSceneID::Map);
  const auto lastWords =
      std::exchange(gameGlobalData_->LastWordsSign, false) ? FTUEStoryFactory::GetLastWordsFTUE() : nullptr;
  Run(Tell(lastWords, TakeStory()));
  if (mapUI_) mapUI_->SetVideoButtonActive(IsFirstPartOver(*recordStateModel_));
  // The sign is gone when the game has ended on the stage; the record is not.
  const bool isTold = std::exchange(gameGlobalData_->GetTrophySign, false);
  if (!isTold && !recordStateModel_->GetBool(ContestResult::kNewTrophy)) return;
  recordStateModel_->SetData(ContestResult::kNewTrophy, false);
  ProfilePopup::ShowTrophyAnim = true;
  MivoMainController::ShowPopup("Prefab/ProfilePopup", IModalMaskType::Masked);
}

void GameMapSceneManager::InitFTUEAction() {
  FTUEHandCircleEvent::GuideHandToButton = {mapUI_, &GameMapUI::SetHandOnTheTarget};
  FTUEHandRectEvent::GuideHandToButton = {mapUI_, &GameMapUI::SetHandOnTheTargetRect};
  FTUEHandRectEvent::HideGuideHandToButton = {mapUI_, &GameMapUI::HideHandOnTheTarget};
}

Routine GameMapSceneManager::Tell(std::shared_ptr<FTUEStory> lastWords, std::shared_ptr<FTUEStory> next) {
  if (lastWords) {
    lastWords->DoNextStep(this, gameGlobalData_);
    co_await FTUEDoDialogEvent::AllSaid();
  }
  if (next) next->DoNextStep(this, gameGlobalData_);
}

std::shared_ptr<FTUEStory> GameMapSceneManager::TakeStory() {
  std::shared_ptr<FTUEStory> story;
  switch (PositionOf(*recordStateModel_)) {
    using enum TutorialPosition;
    case IntroBegins:
    case ToTraining:  // its end was never reached: it is told again
      story = FTUEStoryFactory::GetMapSceneFTUE();
      recordStateModel_->SetMissionID(story->ID());
      return story;
    case FirstBattle:
    case SecondChallengeTold:
      story = FTUEStoryFactory::GetSecondMapSceneFTUE();
      recordStateModel_->SetHintMap(true);
      if (mapUI_) mapUI_->SetHeadActive(true);
      break;
    case SecondBattleDanced:
      story = FTUEStoryFactory::GetMapSceneAfterBattleTwoFTUE();
      break;
    case ThirdBattleWon:
    case ThirdBattleLost:
      story = FTUEStoryFactory::GetBattle3WinMapFTUE();
      if (mapUI_) FTUEShowChallengePanel::m_showChallengePanel = {mapUI_, &GameMapUI::ShowChallengePopup};
      break;
    default:
      return nullptr;
  }
  recordStateModel_->SetMissionID(-story->ID());
  return story;
}

// ---- Buttons and taps

void GameMapSceneManager::HandleMapSceneButtonClick(MivoSceneID sceneId) {
  MivoMainController::EnterScene(sceneId);
}

void GameMapSceneManager::HandleButtonClick(Ref<MivoUINormalButton> button) {
  if (!mapUI_) return;
  // A message may come over a story, whose hand is still needed.
  if (button->Host().IsBelow(Host())) mapUI_->HideHandTips();
  const std::string key = button->ButtonKey();
  if (key == "MapSwitchRole") MivoMainController::ShowPopup("Prefab/SwitchRolePopup", IModalMaskType::Masked);
  if (key == "Head") MivoMainController::ShowPopup("Prefab/ProfilePopup", IModalMaskType::Masked);
  if (key == "Trophy") MivoMainController::ShowPopup("Popup/TrophyPopup");
  if (key == "Video") MivoMainController::ShowPopup("Map_Video");
  if (key == "Role") Run(LookAtRole());
  if (key != "CloseRole") return;
  CloseRole(true);
  Pointers::LetFingerRest();  // the ranking comes to where the cross was
}

void GameMapSceneManager::OnSceneTap(FingerGesture pGesture) {
  if (!mapUI_ || mapUI_->CheckTopIsShow() || !mapUI_->CheckBaseIsShow()) return;
  // Whoever tapped on while a story was told would lose sight of its hand.
  if (mapUI_->HandPoints() || MivoMainController::IsPointerOverUIObject(pGesture.position)) return;
  const Ray sight = mainCamera_->ScreenToRay(pGesture.position);
  const Ref<Collider>& front = IsGirl() ? girlCollider_ : boyCollider_;
  if (front->Hit(sight, kTapLength)) return (void)Run(LookAtRole());
  // The other one greets.
  const Ref<Collider>& behind = IsGirl() ? boyCollider_ : girlCollider_;
  if (behind->Hit(sight, kTapLength)) StrikePose(OtherEntity());
}

Routine GameMapSceneManager::LookAtRole() {
  const TouchLock lock;
  mapUI_->ShowBase(false);
  ShowToys(false);
  IsGirl() ? moveControl_->MoveToRightEnd(true) : moveControl_->MoveToLeftEnd(true);
  const Pose& pose = IsGirl() ? kGirlClose : kBoyClose;
  GoTo(*CurEntity(), pose, true);
  co_await Seconds(moveControl_->MoveTime());
  mapUI_->ShowTop(true);
  StrikePose(CurEntity(), IsGirl() ? AnimationConfig::COM_POSE01 : AnimationConfig::DU_OK_B);
  spotlight_ = MivoLoad::Instantiate("MapRoleFootEffect", (IsGirl() ? girlRoot_ : boyRoot_)->Transform());
  if (!spotlight_) co_return;
  spotlight_->Transform().SetLocalPosition(pose.position);
  spotlight_->Transform().SetLocalScale(Vector3(pose.scale));
}

void GameMapSceneManager::CloseRole(bool pUseAnim) {
  if (!mapUI_) return;
  mapUI_->ShowTop(false);
  ShowToys(true);
  if (spotlight_) Destroy(spotlight_);
  // What the close look asked for and has not begun yet would come too late.
  for (const auto& moves : {curRoleAnimData_, otherRoleAnimData_}) moves->SetNextPose(nullptr);
  Place(CurEntity(), true, pUseAnim);
  Place(OtherEntity(), false, false);
  SetUIPosition(true);
  if (pUseAnim) {
    Run(ShowBaseSoon());
  } else {
    mapUI_->ShowBase(true);
  }
}

Routine GameMapSceneManager::ShowBaseSoon() {
  const TouchLock lock;
  co_await Seconds(moveControl_->MoveTime());
  mapUI_->ShowBase(true);
}

void GameMapSceneManager::OnBackButtonClick() {
  if (mapUI_ && mapUI_->CheckTopIsShow()) {
    CloseRole(true);
  } else {
    GameGenericSceneBase::OnBackButtonClick();
  }
}

}  // namespace Game
