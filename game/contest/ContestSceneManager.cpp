#include "game/contest/ContestSceneManager.h"

#include <utility>

#include "characters/AnimationConfig.h"
#include "characters/DressClothControl.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleShadow.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "engine/view/Screen.h"
#include "foundation/TransformExtensions.h"
#include "game/common/CharacterImageGraber.h"
#include "game/contest/ContestCamera.h"
#include "game/contest/ContestCategoryButton.h"
#include "game/contest/ContestDesignStageControl.h"
#include "game/contest/ContestEffectControl.h"
#include "game/contest/ContestPerformance.h"
#include "game/contest/ContestPlayDanceUIControl.h"
#include "game/contest/ContestResultShow.h"
#include "game/contest/GameCameraAniControl.h"
#include "game/contest/GameDanceSelectDanceUIControl.h"
#include "game/contest/GameDanceSkillListItemButton.h"
#include "game/contest/GameTalkControl.h"
#include "game/contest/PausePopup.h"
#include "game/contest/PlayDanceCommonTool.h"
#include "game/contest/PlayerPositionControl.h"
#include "game/contest/ResultViews.h"
#include "game/contest/TeamControl.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/TutorialPosition.h"
#include "game/tutorial/FTUEEvents.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "game/tutorial/MivoStoryDialogItemControl.h"
#include "kernel/StartFailure.h"
#include "scenes-ui/MusicManager.h"
#include "studio/objects/KvTool.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/sound/MivoAudio.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

// Where moves are tried, near enough to be the largest thing on the screen.
constexpr Vector3 kTrialPlace(0, 0, 0.5f);
constexpr char kShowPanels[] = "UIPlane/Canvas_PlayDance", kSavePopup[] = "Popup/SaveVideoPopup";

}  // namespace

ContestSceneManager::ContestSceneManager() = default;
ContestSceneManager::~ContestSceneManager() = default;

void ContestSceneManager::Members(MemberList& list) {
  GameGenericSceneBase::Members(list);
  list("cameraAnimRoot", cameraAnimRoot_);
  list("teammateParent", teammateParent_);
  list("effectRoot", effectRoot_);
  list("sceneModelRoot", sceneModelRoot_);
  list("sceneDecorateRoot", sceneDecorateRoot_);
  list("playerdecorateRoot", playerdecorateRoot_);
  list("uiRoot", uiRoot_);
  list("talkControl", talkControl_);
  list("startStep", startStep_);
  list("podium", podium_);
  list("canCleanedUI", canCleanedUI_);
  list("needShadowStrength", needShadowStrength_);
  list("shadowFlowerY", shadowFlowerY_);
}

// ---- Life

void ContestSceneManager::OnRegister() {
  recordSleepTimeOut_ = Screen::SleepTimeout();
  Screen::SetSleepTimeout(Screen::kNeverSleeps);
  GameGenericSceneBase::OnRegister();
}

void ContestSceneManager::OnUnRegister() {
  Screen::SetSleepTimeout(recordSleepTimeOut_);
  GameGenericSceneBase::OnUnRegister();
}

void ContestSceneManager::AddListeners() {
  GameGenericSceneBase::AddListeners();
  Listen(danceSkillItemBtnClick_, &ContestSceneManager::OnDanceSkillItemBtnClick);
  Listen(stepSignal_, &ContestSceneManager::PartyStepCommond);
  Listen(talkDialogCloseSignal_, &ContestSceneManager::OnDialogClose);
  Listen(appleMusicSoundControl_, &ContestSceneManager::PauseBgMusic);
  PausePopup::OnPopupOpen.Add(this, &ContestSceneManager::PauseSound);
  PausePopup::OnPopupClose.Add(this, &ContestSceneManager::ResumeSound);
}

void ContestSceneManager::RemoveListeners() {
  GameCameraAniControl::mainCamera = nullptr;
  GameGenericSceneBase::RemoveListeners();
}

void ContestSceneManager::OnStarted() {
  danceSkillUIControl_ = Host().Find<GameDanceSelectDanceUIControl>(Scope::All);
  designStageControl_ = Host().Find<ContestDesignStageControl>(Scope::All);
  resultShow_ = Host().Get<ContestResultShow>();
  // The battle would stand still on the way, where no button leads out.
  if (!danceSkillUIControl_ || !designStageControl_ || !talkControl_ || !resultShow_->IsWhole() ||
      !Resources::Load<Template>(kShowPanels) || !Resources::Load<Template>(kSavePopup)) {
    return StartFailure::ReportMissingFiles();
  }
  GameGenericSceneBase::OnStarted();
  designStageControl_->OnSelectCategory = {this, &ContestSceneManager::OnSelectCategory};
  designStageControl_->OnPick = {this, &ContestSceneManager::OnPick};
  if (podium_) podium_->SetActive(false);
}

void ContestSceneManager::initScene() {
  mainCamera_ = MivoMainController::MainCamera();
  camera_ = mainCamera_->Host().Get<ContestCamera>();
  GameCameraAniControl::mainCamera = mainCamera_;
  if (contestData_->FirstTimeFlowFinished) {
    camera_->ShowPart(category_, contestData_->IsDay());
  } else {
    camera_->ShowMoves(nullptr, 0);
  }

  resultShow_->OnCelebrated = {this, &ContestSceneManager::PlayOwnMusic};
  resultShow_->Prepare();
  positionControl_ = PlayerPositionControl::CreatePlace(
      contestData_->IsDay(), {sceneModelRoot_, sceneDecorateRoot_}, playerdecorateRoot_);
  GameGenericSceneBase::initScene();
}

void ContestSceneManager::cleanScene() {
  KvTool::RemoveAllChildren(sceneModelRoot_->Host());
  KvTool::DestroySceneObject(positionControl_);
  GameGenericSceneBase::cleanScene();
}

void ContestSceneManager::PlayEnd() {
  MivoAudio::StopSound();
  if (musicManager_->MusicIsPlaying()) musicManager_->MusicPause();
  // The stage's song goes with the stage, and the next scene begins its own behind the curtain's end.
  designStageControl_->StopMusic();
  GameGenericSceneBase::PlaySceneBgMusic();
  GameGenericSceneBase::PlayEnd();
}

void ContestSceneManager::OnLoadingFinished() {
  GameGenericSceneBase::OnLoadingFinished();
  // The audience is there all the time, also while no music plays.
  MivoAudio::PlaySound("sound_effect/contest_murmur", true);
  stepSignal_->Dispatch(contestData_->FirstTimeFlowFinished ? startStep_ : ContestStep::DesignDance);
  if (IsFirstBattleAhead(*recordStateModel_)) recordStateModel_->SetFTUESceneID(MivoSceneID::Contest);
}

// ---- Characters

void ContestSceneManager::initCharacter() {
  GameGenericSceneBase::initCharacter();
  Run(BringDancers());
}

Routine ContestSceneManager::BringDancers() {
  const Ref<MainDancerControl> leader = InitMainDancer();
  TeamControl::Dancers crew;
  for (const TeamPosition position : {TeamPosition::Left, TeamPosition::Right}) {
    const auto member = roleStateModel_->TeamData()->GetRole(position, gameGlobalData_->CurRoleIsGirl());
    if (!member) continue;
    co_await NextFrame();
    crew.push_back(CreateTeamrole(*member));
  }
  myTeam_ = TeamControl::InitData(leader, std::move(crew), teammateParent_, "", true);
  myTeam_->SetShadows(needShadowStrength_, shadowFlowerY_);
  contestData_->MyTeam = myTeam_;
  myTeam_->SetRoleVisble(false);

  co_await NextFrame();
  contestData_->InitOpponentData();
  const auto tool = PlayDanceCommonTool::Instance();
  const auto opponent = tool->CreateTempCharacter<MainDancerControl>(
      teammateParent_, *contestData_->OpponentGameRoleDB, contestData_->OppoentDressData);
  TeamControl::Dancers opponents;
  for (const auto& member : contestData_->OpponentTeamRoleDatas) {
    co_await NextFrame();
    opponents.push_back(tool->CreateTeamRoleEntity<DummyDancerControl>(teammateParent_, *member, true));
  }
  opponentTeam_ = TeamControl::InitData(opponent, std::move(opponents), teammateParent_,
                                        contestData_->OpponentName(), true);
  opponentTeam_->SetShadows(needShadowStrength_, shadowFlowerY_);
  opponentTeam_->PlayStandBy();
  opponentTeam_->SetRoleVisble(false);

  co_await NextFrame();
  CreateJudgment();
  co_await TakePortrait();
}

Ref<MainDancerControl> ContestSceneManager::InitMainDancer() {
  originParent_ = curRole_->Host().Transform().Parent();
  curRole_->Host().SetActive(true);
  const auto& animation = curRole_->Animation();
  animation->SetAnimatorController("Animator/character_base");
  animation->SetAutoSwithEnable(false);
  animation->SetCrossEnable(false);
  if (const auto& shadow = curRole_->Shadow()) {
    recordShadowStrength_ = shadow->ShadowStrength();
    shadowFlowerRecord_ = shadow->FollowFreezeY();
  }

  const Ref<SceneObject> gymnast = SceneObject::Create("MainGymnast", teammateParent_->Host());
  const Ref<MainDancerControl> leader = gymnast->Add<MainDancerControl>();
  leader->Init(curRole_, gameGlobalData_->CurRoleGender());
  leader->PlayStandBy();
  return leader;
}

Ref<DummyDancerControl> ContestSceneManager::CreateTeamrole(const TeamRoleData& member) {
  const auto dancer = PlayDanceCommonTool::Instance()->CreateTeamRoleEntity<DummyDancerControl>(
      teammateParent_, member, false);
  dancer->PlayStandBy();

  const auto worn = std::make_shared<TeamRoleData>();
  worn->teamIndex = member.teamIndex;
  worn->roleDB = member.roleDB;
  worn->dressItems = dancer->Role()->Dress()->GetAllDressIds();
  contestData_->MineTeamRoleDatas.push_back(worn);
  return dancer;
}

void ContestSceneManager::CreateJudgment() {
  judgment_ = roleControl_->CreateTempRole(gameGlobalData_->GetRoleConfigID(GameRoleID::Judgment), "Judgment",
                                           nullptr, false);
  judgment_->Animation()->SetAnimatorController("Judgment");
  judgment_->Dress()->AddDressItem(std::vector<std::string>{"boy_beards_006", "boy_moustache_003"});
  GameCreateRoleTool::SetAllMakeupData(
      *judgment_, {std::make_shared<GameCharacterMakeupData>(MivoMakeupCategory::Painting_Boy, 0)});
  GameCreateRoleTool::FitClothes(*judgment_, GameRoleID::Judgment);
  mic_ = MivoLoad::InstantiateOrCreate<Animator>("mic", judgment_->Host().Transform());
  judgment_->Host().SetActive(false);
}

Routine ContestSceneManager::TakePortrait() {
  co_await EndOfFrame();
  CharacterImageGraber::Instance()->CreateRoleAndGrabTexture();
  co_await Seconds(0.2f);
  contestData_->InitMineData();
  sceneInitFinishSignal_->Dispatch(true);
}

void ContestSceneManager::cleanCharacter() {
  StopAll();
  resultShow_->StopAll();
  MivoLoad::SetParent(curRole_, originParent_);
  GameCameraAniControl::ClearCameraAnim();
  if (const auto& shadow = curRole_->Shadow()) {
    shadow->Host().SetActive(true);
    shadow->SetShadowStrength(recordShadowStrength_);
    shadow->EnableFollowFreezeY(shadowFlowerRecord_);
  }
  // Nobody waits for crews that cannot be set up.
  if (myTeam_) myTeam_->Clean();
  if (opponentTeam_) opponentTeam_->Clean();
  KvTool::DestroySceneObject(mic_);
  KvTool::DestroySceneObject(judgment_);
  GameGenericSceneBase::cleanCharacter();
}

// ---- Steps

void ContestSceneManager::PartyStepCommond(ContestStep step) {
  Log::Info("ContestStep : " + EnumName(step));
  if (step == contestData_->curDanceStep) return;
  contestData_->curDanceStep = step;
  Stop(skillPreview_);
  camera_->Rest();
  switch (step) {
    case ContestStep::DesignStage:
      return DesignStage();
    case ContestStep::DesignDance:
      return DesignDance();
    case ContestStep::PlayDance:
      return PlayDance();
    case ContestStep::SaveVideo:
      // Both crews have danced: however the game ends from here on, the battle counts.
      resultShow_->Decide();
      return MivoMainController::ShowPopup(kSavePopup);
    case ContestStep::ViewVideo:
      ShowSoreViewPos();
      return talkControl_->ShowTalk(MivoLocalization::Get("txt_ftue_referee_01"),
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
  camera_->ShowPart(category_, contestData_->IsDay());
  hasNewSpeakers_ = false;
  TryMusic();
}

void ContestSceneManager::DesignDance() {
  const int battles = recordStateModel_->ShowCompleteTimes();
  const bool hasHint = !recordStateModel_->HintBattle() && battles == 1;
  if (hasHint) {
    recordStateModel_->SetHintBattle(true);
    FTUEStoryFactory::GetHintBattleFTUE()->DoNextStep(this, gameGlobalData_);
  }
  // The moves that help glow from when somebody speaks of them until they have been danced, and after a loss.
  if (battles == 1 || (battles > 1 && !recordStateModel_->LastContestWin()))
    danceSkillUIControl_->LightBonusMoves();
  myTeam_->SetRoleVisble(true);
  myTeam_->Host().Transform().SetLocalPosition(kTrialPlace);
  myTeam_->InitRoleTrialPos();
  myTeam_->PlayStandBy();
  if (hasHint) Run(HideSpeaker());
  // Of two, both are in the middle of the picture.
  const Transform& leader = myTeam_->MainDancerControl()->Host().Transform();
  camera_->ShowMoves(FindNode(curRole_->Host().Transform(), "Bip001", true),
                     myTeam_->TeamRoleNum() == 2 ? -leader.LocalPosition().x : 0);
}

// Whoever speaks of the moves stands in front already. Once the speaker leaves, the whole crew is back.
Routine ContestSceneManager::HideSpeaker() {
  const auto isInFront = [] {
    const auto talk = Scenes::FindComponent<MivoStoryDialogItemControl>();
    return talk && talk->InFront();
  };
  myTeam_->SetRoleVisble(false);
  danceSkillUIControl_->ShowHint(true);
  co_await Seconds(0.2f);
  while (FTUEDoDialogEvent::m_isRunning && !isInFront()) co_await NextFrame();
  while (isInFront()) co_await NextFrame();
  myTeam_->SetRoleVisble(true);
  myTeam_->PlayStandBy();
  co_await FTUEDoDialogEvent::AllSaid();
  danceSkillUIControl_->ShowHint(false);
}

void ContestSceneManager::PlayDance() {
  UpdateSceneAssets();
  resultShow_->RaiseBonuses();
  recordStateModel_->SetCurrentStar(0);
  camera_->ShowDance();
  performance_ = std::make_unique<ContestPerformance>(*this);
  Run(Perform());
}

// Nobody can save while the pause stops the time, and a battle that the player leaves is not saved.
Routine ContestSceneManager::Perform() {
  co_await performance_->Play();
  while (PausePopup::HaveOpen() || MivoMainController::SceneSwitchControl()) co_await NextFrame();
  stepSignal_->Dispatch(ContestStep::SaveVideo);
}

void ContestSceneManager::ShowFinalScore() {
  ShowSoreViewPos();
  talkControl_->ShowTalk(MivoLocalization::Get("txt_show_judge"), DanceDialogType::DanceDialog_DanceResult);
  MivoAudio::PlaySound("sound_effect/contest_08_applauded");
}

// Battles do not come here by themselves: a scene may begin with it.
Routine ContestSceneManager::ShowGetPride() {
  constexpr float kTime = 2;
  if (podium_) podium_->SetActive(true);
  MivoRoot::GetInstance<DressClothStateSignal>()->Dispatch();
  camera_->GoToPodium(kTime);
  co_await Seconds(kTime);
  KvTool::DestroySceneObject(playDanceUIControl_);
  co_await NextFrame();
  const auto prize =
      MivoLoad::Instantiate<PrizePanelControl>("UIPlane/Canvas_GetPrize", uiRoot_->Host().Transform());
  if (!prize) co_return;
  prize->Host().Get<Canvas>()->SetCamera(uiRoot_);
  co_await NextFrame();
  prize->ShowMedal(nullptr);
}

void ContestSceneManager::UpdateSceneAssets() {
  for (Ref<SceneObject>& panel : canCleanedUI_) KvTool::Destroy(panel);
  canCleanedUI_.clear();
  if (!playDanceUIControl_) {
    playDanceUIControl_ =
        MivoLoad::InstantiateOrCreate<ContestPlayDanceUIControl>(kShowPanels, uiRoot_->Host().Transform());
    playDanceUIControl_->Host().Get<Canvas>()->SetCamera(uiRoot_);
    if (const auto effects = playDanceUIControl_->Host().Find<ContestEffectControl>(Scope::All)) {
      effects->effectParent = effectRoot_;
    }
  }
  MivoMainController::CleanResources();
}

void ContestSceneManager::ShowSoreViewPos() {
  camera_->ShowCrews();
  const auto stand = [](TeamControl& team, float angle) {
    team.SetRoleVisble(true);
    team.PlayStandBy();
    team.InitRoleScorePos();
    team.Host().Transform().SetLocalAngles({0, angle, 0});
  };
  stand(*myTeam_, -25);
  stand(*opponentTeam_, 25);
  OnResized();
  // Each face shows whether it laughs.
  constexpr float kBetweenTowers = 0.54f;
  for (const auto& crew : {myTeam_, opponentTeam_}) crew->StepApart(kBetweenTowers, 0);
  // The flag waves between a crew and the referee, in nobody's hair.
  constexpr float kFlagPlace = 0.7f;
  if (const auto flag = Scenes::Find("Country flag"))
    MivoTransformExtensions::SetLocal_X(flag->Transform(), kFlagPlace);
  judgment_->Host().SetActive(true);
  judgment_->Animation()->animator()->Play(AnimationConfig::SHOW_STANDBY_B->AnimName);
  mic_->Play("show_standby");
}

void ContestSceneManager::OnResized() {
  const auto aside = camera_ ? camera_->CrewsAside() : std::nullopt;
  if (!aside) return;
  myTeam_->Host().Transform().SetLocalPosition({*aside, 0, 1});
  opponentTeam_->Host().Transform().SetLocalPosition({-*aside, 0, 1});
  resultShow_->PlaceLight();
}

// ---- The result

void ContestSceneManager::OnDialogClose(DanceDialogType type) {
  if (type == DanceDialogType::DanceDialog_DanceResult) {
    ShowResult();
  } else {
    PauseSound();
  }
}

void ContestSceneManager::ShowResult() {
  resultShow_->Begin(myTeam_, opponentTeam_, judgment_->Host());
  judgment_->Animation()->animator()->Play(AnimationConfig::SHOW_POSE_B->AnimName);
  mic_->Play("show_pose");
}

void ContestSceneManager::PlayOwnMusic() {
  designStageControl_->UpdateMusic(contestData_->MineMusicIndex);
}

void ContestSceneManager::OnPopupClose(const std::string& key) {
  if (key == "SaveVideo") {
    stepSignal_->Dispatch(ContestStep::ShowFinalScore);
  } else if (key == "recordVideo") {
    stepSignal_->Dispatch(ContestStep::ShowFinalScore);
    ResumeSound();
  } else {
    GameGenericSceneBase::OnPopupClose(key);
  }
}

// ---- The stage

void ContestSceneManager::OnSelectCategory(Ref<ContestCategoryButton> button) {
  if (contestData_->curDanceStep != ContestStep::DesignStage) return;
  category_ = button->category();
  camera_->GoToPart(category_, contestData_->IsDay());
  TryMusic();
}

void ContestSceneManager::OnPick(ContestCategory category) {
  if (category != ContestCategory::Decorate || std::exchange(hasNewSpeakers_, true)) return;
  TryMusic();
}

// Whoever picks a song, or what it comes out of, sees the crew dance to it.
void ContestSceneManager::TryMusic() {
  Stop(skillPreview_);
  const bool isTried =
      category_ == ContestCategory::Music || (category_ == ContestCategory::Decorate && hasNewSpeakers_);
  myTeam_->SetRoleVisble(isTried);
  if (!isTried) return;
  myTeam_->Host().Transform().SetLocalPosition(Vector3(0));
  skillPreview_ = Run(ShowAllMoves());
}

Routine ContestSceneManager::ShowAllMoves() {
  const auto& moves = contestGlobalData_->GameSkillsConfigDatas(gameGlobalData_->CurRoleGender());
  for (std::size_t i = 0; !moves.empty(); i = (i + 1) % moves.size()) {
    myTeam_->Play(animationConfigData_->GetKvAnimationData(moves[i]->AnimName));
    co_await Seconds(curRole_->Animation()->GetCurAnimationClipLength());
  }
}

// ---- Moves

void ContestSceneManager::OnDanceSkillItemBtnClick(Ref<GameDanceSkillListItemButton> button,
                                                   Ref<GameDanceSelectSkillItemButton> /*place*/) {
  danceSkillUIControl_->StopCurSelectSkill();
  ShowCurSkill(button->m_DanceSkillData);
}

void ContestSceneManager::ShowCurSkill(const std::shared_ptr<GameSkillsData>& skillData) {
  Stop(skillPreview_);
  skillPreview_ = Run(ShowSkillDanceAni(skillData));
}

Routine ContestSceneManager::ShowSkillDanceAni(std::shared_ptr<GameSkillsData> skillData) {
  myTeam_->Play(animationConfigData_->GetKvAnimationData(skillData->AnimName));
  co_await Seconds(curRole_->Animation()->GetCurAnimationClipLength());
  myTeam_->PlayStandBy();
}

// ---- Buttons

void ContestSceneManager::OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& button,
                                                      const std::string& name) {
  // Moves come to where the way on was, and the way home to where the way back was.
  if (name == "GotoSelectMove" || name == "ToDesiginState") Pointers::LetFingerRest();
  if (name == "GotoSelectMove") {
    stepSignal_->Dispatch(ContestStep::DesignDance);
  } else if (name == "ToDesiginState") {
    stepSignal_->Dispatch(ContestStep::DesignStage);
  } else if (name == "ToDance") {
    if (std::exchange(todance_, true)) return;
    danceSkillUIControl_->SaveSelectSkill();
    stepSignal_->Dispatch(ContestStep::PlayDance);
  } else if (name == "ToSelectTeam") {
    if (KvTool::IsLowDevice()) return MivoMainController::EnterScene(BackSceneID);
    stepSignal_->Dispatch(ContestStep::SelectTournament);
  } else if (name == "Pause") {
    Pause(true);
  } else if (name == "ShowCurSkill") {
    danceSkillUIControl_->ShowCurSelectSkill();
  } else {
    GameGenericSceneBase::OnButtonClickWithButtonName(button, name);
  }
}

// The first battle cannot be left.
void ContestSceneManager::OnBackButtonClick() {
  switch (contestData_->curDanceStep) {
    case ContestStep::SelectTournament:
    case ContestStep::DesignStage:
      if (contestData_->FirstTimeFlowFinished) MivoMainController::EnterScene(BackSceneID);
      break;
    case ContestStep::DesignDance:
      if (contestData_->FirstTimeFlowFinished) stepSignal_->Dispatch(ContestStep::DesignStage);
      break;
    case ContestStep::PlayDance:
      Pause(true);
      break;
    case ContestStep::ViewVideo:
      if (talkControl_->DialogIsShow()) talkControl_->HideTalk();
      break;
    default:
      break;
  }
}

// Only the show can be paused, and not while the player leaves it.
void ContestSceneManager::Pause(bool isPause) {
  const bool isShow = contestData_->curDanceStep == ContestStep::PlayDance;
  if (isPause && isShow && !MivoMainController::SceneSwitchControl()) PausePopup::CreatePapupPopup();
}

// ---- Music

void ContestSceneManager::SetBGMEnable(bool enable) {
  if (contestData_->havePickedSong && enable) {
    musicManager_->MusicSetLoop(true);
    musicManager_->MusicPlayBySongInfo(contestData_->pickedSongInfo);
  } else if (contestData_->havePickedSong) {
    musicManager_->MusicStop();
  }
  // One that cannot be played has just been dropped.
  if (contestData_->havePickedSong) return;
  if (enable) {
    designStageControl_->PlayRecordMusic();
  } else {
    designStageControl_->StopMusic();
  }
}

void ContestSceneManager::PauseBgMusic(bool pause) {
  if (pause) curPlayMusicSong_ = musicManager_->MusicIsPlaying();
  if (!curPlayMusicSong_) {
    designStageControl_->PauseMusic(pause);
  } else if (pause) {
    musicManager_->MusicPause();
  } else {
    musicManager_->MusicPlay();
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
  designStageControl_->PlayRecordMusic();
}

Routine ContestSceneManager::PlayBgMusic() {
  co_await EndOfFrame();
  PauseBgMusic(false);
}

}  // namespace Game
