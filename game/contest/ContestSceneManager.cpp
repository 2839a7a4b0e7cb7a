#include "game/contest/ContestSceneManager.h"

#include <algorithm>
#include <cmath>

#include "characters/AnimationConfig.h"
#include "characters/DressClothControl.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Screen.h"
#include "foundation/TransformExtensions.h"
#include "game/common/CharacterImageGraber.h"
#include "game/common/GameBounsView.h"
#include "game/common/RoleScorePanelControl.h"
#include "game/contest/ContestCategoryButton.h"
#include "game/contest/ContestDesignStageControl.h"
#include "game/contest/ContestEffectControl.h"
#include "game/contest/ContestPerformance.h"
#include "game/contest/ContestPlayDanceUIControl.h"
#include "game/contest/GameCameraAniControl.h"
#include "game/contest/GameDanceSelectDanceUIControl.h"
#include "game/contest/GameDanceSkillListItemButton.h"
#include "game/contest/GameFollowName.h"
#include "game/contest/GameTalkControl.h"
#include "game/contest/PausePopup.h"
#include "game/contest/PlayDanceCommonTool.h"
#include "game/contest/PlayerPositionControl.h"
#include "game/contest/ScorePanelControl.h"
#include "game/contest/TeamControl.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameDressupData.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "scenes-ui/MusicManager.h"
#include "studio/KvTool.h"
#include "studio/MivoAudio.h"
#include "studio/MivoLoad.h"
#include "studio/MivoLocalization.h"
#include "studio/MivoMainController.h"

namespace Game {
namespace {

using Pose = ContestSceneManager::Pose;

constexpr Pose kStageView{{-0.77f, 1.45f, 1.54f}, {10, 162.78f, 0}};
constexpr Pose kDancerView{{0, 1.35f, 3.35f}, {10, 180, 0}};
constexpr Pose kScoreView{{0, 1.34f, 5.39f}, {0, 180, 0}};
constexpr float kDesignFieldOfView = 55, kShowFieldOfView = 50;
constexpr float kCameraTime = 0.6f;
// One dancer beside the leader: both are in the middle of the picture.
constexpr float kPairOffset = -0.7f;

constexpr int kBeforeFirstBattle = 4;  // the mission

// The interface covers as much of a narrow screen as of a usual one. So there the camera takes in more, or
// part of the stage would be hidden.
constexpr float kTowers = 380, kLists = 350;
float Widened(float fieldOfView, float covered) {
  constexpr float kUsual = 1366, kNarrowest = 768;
  const float width = std::clamp(Canvas::ScreenWidth(), kNarrowest, kUsual);
  const float share = (kUsual - covered) / (width - covered);
  return glm::degrees(2 * std::atan(std::tan(glm::radians(fieldOfView / 2)) * share));
}

}  // namespace

ContestSceneManager::ContestSceneManager() = default;
ContestSceneManager::~ContestSceneManager() = default;

void ContestSceneManager::Members(MemberList& list) {
  GameGenericSceneBase::Members(list);
  list("cameraAnimRoot", CameraAnimRoot);
  list("teammateParent", teammateParent);
  list("effectRoot", _EffectRoot);
  list("sceneModelRoot", _sceneModelRoot);
  list("sceneDecorateRoot", _sceneDecorateRoot);
  list("playerdecorateRoot", _playerdecorateRoot);
  list("uiRoot", _UIRoot);
  list("talkControl", talkControl);
  list("startStep", startStep);
  list("podium", podium);
  list("winnerLightEffect", _winnerLightEffect);
  list("canCleanedUI", _canCleanedUI);
  list("scorePanelControl", _scorePanelControl);
  list("roleScorePanel", _roleScorePanel);
  list("bounsView", _bounsView);
  list("winnerFollowName", _winnerFollowName);
  list("needShadowStrength", _needShadowStrength);
  list("shadowFlowerY", _shadowFlowerY);
}

// ---- Life

void ContestSceneManager::OnRegister() {
  recordTouch = Input::MultiTouch();
  Input::SetMultiTouch(false);
  recordSleepTimeOut = Screen::SleepTimeout();
  Screen::SetSleepTimeout(Screen::kNeverSleeps);
  GameGenericSceneBase::OnRegister();
}

void ContestSceneManager::OnUnRegister() {
  Input::SetMultiTouch(recordTouch);
  Screen::SetSleepTimeout(recordSleepTimeOut);
  GameGenericSceneBase::OnUnRegister();
}

void ContestSceneManager::AddListeners() {
  GameGenericSceneBase::AddListeners();
  danceSkillItemBtnClick->AddListener(this, &ContestSceneManager::OnDanceSkillItemBtnClick);
  stepSignal->AddListener(this, &ContestSceneManager::PartyStepCommond);
  talkDialogCloseSignal->AddListener(this, &ContestSceneManager::OnDialogClose);
  appleMusicSoundControl->AddListener(this, &ContestSceneManager::PauseBgMusic);
  PausePopup::OnPopupOpen.Add(this, &ContestSceneManager::PauseSound);
  PausePopup::OnPopupClose.Add(this, &ContestSceneManager::ResumeSound);
}

void ContestSceneManager::RemoveListeners() {
  danceSkillItemBtnClick->RemoveListener(this, &ContestSceneManager::OnDanceSkillItemBtnClick);
  stepSignal->RemoveListener(this, &ContestSceneManager::PartyStepCommond);
  talkDialogCloseSignal->RemoveListener(this, &ContestSceneManager::OnDialogClose);
  appleMusicSoundControl->RemoveListener(this, &ContestSceneManager::PauseBgMusic);
  PausePopup::OnPopupOpen.Remove(this, &ContestSceneManager::PauseSound);
  PausePopup::OnPopupClose.Remove(this, &ContestSceneManager::ResumeSound);
  GameCameraAniControl::mainCamera = nullptr;
  GameGenericSceneBase::RemoveListeners();
}

void ContestSceneManager::OnStarted() {
  GameGenericSceneBase::OnStarted();
  DanceSkillUIControl = Host().Find<GameDanceSelectDanceUIControl>(Scope::All);
  designStageControl = Host().Find<ContestDesignStageControl>(Scope::All);
  designStageControl->OnSelectCategory = {this, &ContestSceneManager::OnSelectCategory};
  if (podium) podium->SetActive(false);
}

void ContestSceneManager::initScene() {
  mainCamera = MivoMainController::MainCamera();
  recordView = Widened(mainCamera->FieldOfView(), kTowers);
  GameCameraAniControl::mainCamera = mainCamera;
  SetCamera(contestData->FirstTimeFlowFinished ? kStageView : kDancerView);

  _winnerLightEffect->SetActive(false);
  _scorePanelControl->_myScore->SetName("You");
  _scorePanelControl->_opponentScore->SetName(contestData->OpponentName());
  _scorePanelControl->Host().SetActive(false);
  _positionControl = PlayerPositionControl::CreatePlace(
      contestData->IsDay(), {_sceneModelRoot, _sceneDecorateRoot}, _playerdecorateRoot);
  GameGenericSceneBase::initScene();
}

void ContestSceneManager::cleanScene() {
  KvTool::RemoveAllChildren(_sceneModelRoot->Host());
  KvTool::DestroySceneObject(_positionControl);
  GameGenericSceneBase::cleanScene();
}

void ContestSceneManager::PlayEnd() {
  MivoAudio::StopSound();
  if (musicManager->MusicIsPlaying()) musicManager->MusicPause();
  GameGenericSceneBase::PlayEnd();
}

void ContestSceneManager::OnLoadingFinished() {
  GameGenericSceneBase::OnLoadingFinished();
  stepSignal->Dispatch(contestData->FirstTimeFlowFinished ? startStep : ContestStep::DesignDance);
  if (recordStateModel->MissionID() == kBeforeFirstBattle)
    recordStateModel->SetFTUESceneID(MivoSceneID::Contest);
}

// ---- Characters

void ContestSceneManager::initCharacter() {
  GameGenericSceneBase::initCharacter();
  InitMainDancer();
  CreateTempoppenentRole();
  CreateJudgment();
  Run(TakePortrait());
}

void ContestSceneManager::InitMainDancer() {
  originParent = m_CurRole->Host().Transform().Parent();
  m_CurRole->Host().SetActive(true);
  const auto& animation = m_CurRole->Animation();
  animation->SetAnimatorController("Animator/character_base");
  animation->SetAutoSwithEnable(false);
  animation->SetCrossEnable(false);
  pFlowTrans = FindNode(m_CurRole->Host().Transform(), "Bip001", true);
  if (const auto& shadow = m_CurRole->Shadow()) {
    _recordShadowStrength = shadow->ShadowStrength();
    _shadowFlowerRecord = shadow->FollowFreezeY();
  }

  const Ref<SceneObject> gymnast = SceneObject::Create("MainGymnast", teammateParent->Host());
  const Ref<MainDancerControl> leader = gymnast->Add<MainDancerControl>();
  leader->Init(m_CurRole, gameGlobalData->CurRoleGender());
  leader->PlayStandBy();

  std::vector<Ref<DummyDancerControl>> crew;
  for (const TeamPosition position : {TeamPosition::Left, TeamPosition::Right}) {
    if (const auto dancer = CreateTeamrole(position)) crew.push_back(dancer);
  }
  if (crew.size() == 1) _offset_x = kPairOffset;
  _myTeam = TeamControl::InitData(leader, crew, teammateParent, "", true);
  _myTeam->SetShadows(_needShadowStrength, _shadowFlowerY);
  contestData->MyTeam = _myTeam;
  _myTeam->SetRoleVisble(false);
}

Ref<DummyDancerControl> ContestSceneManager::CreateTeamrole(TeamPosition position) {
  const auto member = roleStateModel->TeamData()->GetRole(position, gameGlobalData->CurRoleIsGirl());
  if (!member) return nullptr;
  const auto dancer = PlayDanceCommonTool::Instance()->CreateTeamRoleEntity<DummyDancerControl>(
      teammateParent, *member, false);
  dancer->PlayStandBy();

  const auto worn = std::make_shared<TeamRoleData>();
  worn->teamIndex = member->teamIndex;
  worn->roleDB = member->roleDB;
  worn->dressItems = dancer->Role()->Dress()->GetAllDressIds();
  contestData->MineTeamRoleDatas.push_back(worn);
  return dancer;
}

void ContestSceneManager::CreateTempoppenentRole() {
  contestData->InitOpponentData();
  const auto tool = PlayDanceCommonTool::Instance();
  const auto leader = tool->CreateTempCharacter<MainDancerControl>(
      teammateParent, *contestData->OpponentGameRoleDB, contestData->OppoentDressData);
  std::vector<Ref<DummyDancerControl>> crew;
  for (const auto& member : contestData->OpponentTeamRoleDatas) {
    crew.push_back(tool->CreateTeamRoleEntity<DummyDancerControl>(teammateParent, *member, true));
  }
  _opponentTeam = TeamControl::InitData(leader, crew, teammateParent, contestData->OpponentName(), true);
  _opponentTeam->SetShadows(_needShadowStrength, _shadowFlowerY);
  _opponentTeam->PlayStandBy();
  _opponentTeam->SetRoleVisble(false);
}

void ContestSceneManager::CreateJudgment() {
  _Judgment = roleControl->CreateTempRole(gameGlobalData->GetRoleConfigID(GameRoleID::Judgment), "Judgment",
                                          nullptr, false);
  _Judgment->Animation()->SetAnimatorController("Judgment");
  GameDressupData::ReplaceDoubleMaterials(*_Judgment, GameRoleID::Judgment);
  _Judgment->Dress()->AddDressItem(std::vector<std::string>{"boy_beards_006", "boy_moustache_003"});
  GameCreateRoleTool::SetAllMakeupData(
      *_Judgment, {std::make_shared<GameCharacterMakeupData>(MivoMakeupCategory::Painting_Boy, 0)});
  GameCreateRoleTool::SetHairMorph(*_Judgment);
  _mic = MivoLoad::InstantiateOrCreate<Animator>("mic", _Judgment->Host().Transform());
  _Judgment->Host().SetActive(false);
}

Routine ContestSceneManager::TakePortrait() {
  co_await EndOfFrame();
  CharacterImageGraber::Instance()->CreateRoleAndGrabTexture();
  co_await Seconds(0.2f);
  contestData->InitMineData();
  SceneInitFinishSignal->Dispatch(true);
}

void ContestSceneManager::cleanCharacter() {
  StopAll();
  MivoLoad::SetParent(m_CurRole, originParent);
  GameCameraAniControl::ClearCameraAnim();
  if (const auto& shadow = m_CurRole->Shadow()) {
    shadow->Host().SetActive(true);
    shadow->SetShadowStrength(_recordShadowStrength);
    shadow->EnableFollowFreezeY(_shadowFlowerRecord);
  }
  _myTeam->Clean();
  _opponentTeam->Clean();
  KvTool::DestroySceneObject(_mic);
  KvTool::DestroySceneObject(_Judgment);
  GameGenericSceneBase::cleanCharacter();
}

// ---- Steps

void ContestSceneManager::PartyStepCommond(ContestStep step) {
  Log::Error("ContestStep : " + EnumName(step));
  if (step == contestData->curDanceStep) return;
  contestData->curDanceStep = step;
  Stop(skillPreview_);
  mainCamera->SetFieldOfView(recordView);
  switch (step) {
    case ContestStep::DesignStage:
      return DesignStage();
    case ContestStep::DesignDance:
      return DesignDance();
    case ContestStep::PlayDance:
      return PlayDance();
    case ContestStep::SaveVideo:
      return MivoMainController::ShowPopup("Popup/SaveVideoPopup");
    case ContestStep::ViewVideo:
      ShowSoreViewPos();
      return talkControl->ShowTalk(MivoLocalization::Get("txt_ftue_referee_01"),
                                   DanceDialogType::DanceDialog_DanceVideo);
    case ContestStep::ShowFinalScore:
      return ShowFinalScore();
    case ContestStep::GetPride:
      Run(ShowGetPride());
      return;
    default:
      return;
  }
}

void ContestSceneManager::DesignStage() {
  GameCameraAniControl::ClearCameraAnim();
  SetCamera(hasCategoryPose_ ? categoryPose_ : kStageView);
  // In a narrower view the lists would hide a loudspeaker.
  mainCamera->SetFieldOfView(Widened(kDesignFieldOfView, kLists));
  _myTeam->SetRoleVisble(false);
}

void ContestSceneManager::DesignDance() {
  if (!recordStateModel->HintBattle() && recordStateModel->ShowCompleteTimes() == 1) {
    recordStateModel->SetHintBattle(true);
    FTUEStoryFactory::GetHintBattleFTUE()->DoNextStep(this, gameGlobalData);
    MivoRoot::GetInstance<FTUEShowEffectSignal>()->Dispatch();
  }
  _myTeam->SetRoleVisble(true);
  _myTeam->PlayStandBy();
  // A tween to a part of the stage would go on.
  Tween::CancelAll(mainCamera->Host());
  SetCamera(kDancerView);
  mainCamera->SetFieldOfView(kDesignFieldOfView);
}

void ContestSceneManager::PlayDance() {
  UpdateSceneAssets();
  recordStateModel->SetCurrentStar(0);
  mainCamera->SetFieldOfView(kShowFieldOfView);
  performance_ = std::make_unique<ContestPerformance>(*this);
  Run(Perform());
}

// Nobody can save while the pause stops the time, and a battle that the player leaves is not saved.
Routine ContestSceneManager::Perform() {
  co_await performance_->Play();
  while (PausePopup::HaveOpen() || MivoMainController::SceneSwitchControl()) co_await NextFrame();
  stepSignal->Dispatch(ContestStep::SaveVideo);
}

void ContestSceneManager::ShowFinalScore() {
  ShowSoreViewPos();
  talkControl->ShowTalk(MivoLocalization::Get("txt_show_judge"), DanceDialogType::DanceDialog_DanceResult);
  MivoAudio::PlaySound("sound_effect/contest_08_applauded");
}

// Battles do not come here by themselves: a scene may begin with it.
Routine ContestSceneManager::ShowGetPride() {
  constexpr float kTime = 2;
  if (podium) podium->SetActive(true);
  MivoRoot::GetInstance<DressClothStateSignal>()->Dispatch();
  Tween::Move(mainCamera->Host(), {0, 1.32f, 3.01f}, kTime);
  Tween::Rotate(mainCamera->Host(), {6.5f, 180, 0}, kTime);
  co_await Seconds(kTime);
  KvTool::DestroySceneObject(playDanceUIControl);
}

void ContestSceneManager::UpdateSceneAssets() {
  for (Ref<SceneObject>& panel : _canCleanedUI) KvTool::Destroy(panel);
  _canCleanedUI.clear();
  if (!playDanceUIControl) {
    playDanceUIControl = MivoLoad::InstantiateOrCreate<ContestPlayDanceUIControl>(
        "UIPlane/Canvas_PlayDance", _UIRoot->Host().Transform());
    playDanceUIControl->Host().Get<Canvas>()->SetCamera(_UIRoot);
    if (const auto effects = playDanceUIControl->Host().Find<ContestEffectControl>(Scope::All)) {
      effects->effectParent = _EffectRoot;
    }
  }
  MivoMainController::CleanResources();
}

void ContestSceneManager::ShowSoreViewPos() {
  SetCamera(kScoreView);
  const auto stand = [](TeamControl& team, Vector3 place, float angle) {
    team.SetRoleVisble(true);
    team.PlayStandBy();
    team.InitRoleScorePos();
    team.Host().Transform().SetLocalPosition(place);
    team.Host().Transform().SetLocalAngles({0, angle, 0});
  };
  stand(*_myTeam, {1.59f, 0, 1}, -25);
  stand(*_opponentTeam, {-1.59f, 0, 1}, 25);
  _Judgment->Host().SetActive(true);
  _Judgment->Animation()->animator()->Play(AnimationConfig::SHOW_STANDBY_B->AnimName);
  _mic->Play("show_standby");
}

// ---- Camera

void ContestSceneManager::SetCamera(const Pose& pose) {
  Transform& camera = mainCamera->Host().Transform();
  camera.SetLocalPosition(pose.position);
  camera.SetLocalAngles(pose.angles);
}

void ContestSceneManager::MoveCamera(const Pose& pose) {
  const Ref<SceneObject> camera = mainCamera->Host();
  Tween::CancelAll(camera);
  Tween::MoveLocal(camera, pose.position, kCameraTime).Ease(Ease::QuadOut);
  Tween::RotateLocal(camera, pose.angles, kCameraTime).Ease(Ease::QuadOut);
}

// Goes to where the player changes something.
void ContestSceneManager::OnSelectCategory(Ref<ContestCategoryButton> button) {
  if (contestData->curDanceStep != ContestStep::DesignStage) return;
  switch (button->category()) {
    case ContestCategory::Wall:
      categoryPose_ = contestData->IsDay() ? Pose{{-0.2f, 1.5f, 3.29f}, {10.6f, 141.2f, 0}}
                                           : Pose{{1.56f, 1.5f, 2.73f}, {10.6f, -118.68f, 0}};
      break;
    case ContestCategory::Decorate:
      categoryPose_ = kStageView;
      break;
    case ContestCategory::Floor:
      categoryPose_ = {{-0.91f, 6.57f, 5.66f}, {52.7f, 180, 0}};
      break;
    default:
      hasCategoryPose_ = false;
      return;
  }
  hasCategoryPose_ = true;
  MoveCamera(categoryPose_);
}

// Follows the dancer while moves are chosen.
void ContestSceneManager::OnLateFrame() {
  if (contestData->curDanceStep != ContestStep::DesignDance || !pFlowTrans) return;
  Transform& camera = mainCamera->Host().Transform();
  Vector3 place = camera.Position();
  place.x = pFlowTrans->Position().x + _offset_x;
  camera.SetPosition(place);
}

// ---- Moves

void ContestSceneManager::OnDanceSkillItemBtnClick(Ref<GameDanceSkillListItemButton> button,
                                                   Ref<GameDanceSelectSkillItemButton> /*place*/) {
  DanceSkillUIControl->StopCurSelectSkill();
  ShowCurSkill(button->m_DanceSkillData);
}

void ContestSceneManager::ShowCurSkill(const std::shared_ptr<GameSkillsData>& skillData) {
  Stop(skillPreview_);
  skillPreview_ = Run(ShowSkillDanceAni(skillData));
}

Routine ContestSceneManager::ShowSkillDanceAni(std::shared_ptr<GameSkillsData> skillData) {
  _myTeam->Play(AnimationConfigData->GetKvAnimationData(skillData->AnimName));
  co_await Seconds(m_CurRole->Animation()->GetCurAnimationClipLength());
  _myTeam->PlayStandBy();
}

// ---- Buttons

void ContestSceneManager::OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& button,
                                                      const std::string& name) {
  if (name == "GotoSelectMove") {
    stepSignal->Dispatch(ContestStep::DesignDance);
  } else if (name == "ToDesiginState") {
    stepSignal->Dispatch(ContestStep::DesignStage);
  } else if (name == "ToDance") {
    if (std::exchange(todance, true)) return;
    DanceSkillUIControl->SaveSelectSkill();
    stepSignal->Dispatch(ContestStep::PlayDance);
  } else if (name == "ToSelectTeam") {
    if (KvTool::IsLowDevice()) return MivoMainController::EnterScene(BackSceneID);
    stepSignal->Dispatch(ContestStep::SelectTournament);
  } else if (name == "Pause") {
    Pause(true);
  } else if (name == "ShowCurSkill") {
    DanceSkillUIControl->ShowCurSelectSkill();
  } else {
    GameGenericSceneBase::OnButtonClickWithButtonName(button, name);
  }
}

// The first battle cannot be left.
void ContestSceneManager::OnBackButtonClick() {
  switch (contestData->curDanceStep) {
    case ContestStep::SelectTournament:
    case ContestStep::DesignStage:
      if (contestData->FirstTimeFlowFinished) MivoMainController::EnterScene(BackSceneID);
      break;
    case ContestStep::DesignDance:
      if (contestData->FirstTimeFlowFinished) stepSignal->Dispatch(ContestStep::DesignStage);
      break;
    case ContestStep::PlayDance:
      Pause(true);
      break;
    case ContestStep::ViewVideo:
      if (talkControl->DialogIsShow()) talkControl->HideTalk();
      break;
    default:
      break;
  }
}

// Only the show can be paused, and not while the player leaves it.
void ContestSceneManager::Pause(bool isPause) {
  const bool isShow = contestData->curDanceStep == ContestStep::PlayDance;
  if (isPause && isShow && !MivoMainController::SceneSwitchControl()) PausePopup::CreatePapupPopup();
}

// ---- Music

void ContestSceneManager::SetBGMEnable(bool enable) {
  if (contestData->havePickedSong && enable) {
    musicManager->MusicSetLoop(true);
    musicManager->MusicPlayBySongInfo(contestData->pickedSongInfo);
  } else if (contestData->havePickedSong) {
    musicManager->MusicStop();
  }
  // One that cannot be played has just been dropped.
  if (contestData->havePickedSong) return;
  if (enable) {
    designStageControl->PlayRecordMusic();
  } else {
    designStageControl->StopMusic();
  }
}

void ContestSceneManager::PauseBgMusic(bool pause) {
  if (pause) m_CurPlayMusicSong = musicManager->MusicIsPlaying();
  if (!m_CurPlayMusicSong) {
    designStageControl->PauseMusic(pause);
  } else if (pause) {
    musicManager->MusicPause();
  } else {
    musicManager->MusicPlay();
  }
}

void ContestSceneManager::PauseSound() {
  PauseBgMusic(true);
  MivoAudio::PauseSound(true);
  MivoAudio::PauseOnAllTargets(true);
}

void ContestSceneManager::ResumeSound() {
  PauseBgMusic(false);
  MivoAudio::PauseSound(false);
  MivoAudio::PauseOnAllTargets(false);
}

void ContestSceneManager::PlaySceneBgMusic() {
  MivoAudio::StopBgMusic();
  designStageControl->PlayRecordMusic();
}

Routine ContestSceneManager::PlayBgMusic() {
  co_await EndOfFrame();
  PauseBgMusic(false);
}

}  // namespace Game
