#include "game/contest/ContestSceneManager.h"

#include <algorithm>
#include <cmath>

#include "characters/AnimationConfig.h"
#include "characters/DressClothControl.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Log.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Screen.h"
#include "foundation/TransformExtensions.h"
#include "game/common/CharacterImageGraber.h"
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
#include "game/progress/GameDressupData.h"
#include "game/progress/TutorialPosition.h"
#include "game/tutorial/FTUEEvents.h"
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

// Where moves are chosen: from as low as a child looks, so that the dancers' heads rise above the audience.
// They fill what the trays of moves leave free.
constexpr Pose kDancerView{{0, 0.7f, 3.9f}, {1, 180, 0}};
constexpr float kDancerFieldOfView = 37.5f;
constexpr Pose kScoreView{{0, 1.34f, 5.39f}, {0, 180, 0}};
// Where moves are tried, near enough to be the largest thing on the screen.
constexpr Vector3 kTrialPlace(0, 0, 0.5f);
constexpr float kShowFieldOfView = 50;
constexpr float kCameraTime = 0.6f;

// The interface covers as much of a narrow screen as of a usual one. So there the camera takes in more, or
// part of the stage would be hidden.
constexpr float kTowers = 380, kLists = 350;
float Widened(float fieldOfView, float covered) {
  constexpr float kUsual = 1366, kNarrowest = 768;
  const float width = std::clamp(Canvas::ScreenWidth(), kNarrowest, kUsual);
  const float share = (kUsual - covered) / (width - covered);
  return glm::degrees(2 * std::atan(std::tan(glm::radians(fieldOfView / 2)) * share));
}

// Of the crews, from the middle, while the fans decide. They come together where the screen is narrow, so
// that the camera can come nearer.
constexpr float kScoreAside = 1.59f, kScoreAsideNarrow = 1.24f;
float ScoreAside() {
  constexpr float kUsual = 1366, kNarrow = 1024;
  const float share = std::clamp((Canvas::ScreenWidth() - kNarrow) / (kUsual - kNarrow), 0.0f, 1.0f);
  return glm::mix(kScoreAsideNarrow, kScoreAside, share);
}

// From above the audience onto the stage, its middle so far beside that of the screen, in units, that the
// lists don't hide it.
Pose StageView(Vector3 from, float tilt, float fieldOfView, float aside) {
  const float reach = std::tan(glm::radians(fieldOfView / 2)) / (768 / 2.0f);
  return {from, {tilt, 180 + glm::degrees(std::atan(aside * reach)), 0}};
}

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
  GameGenericSceneBase::OnStarted();
  danceSkillUIControl_ = Host().Find<GameDanceSelectDanceUIControl>(Scope::All);
  designStageControl_ = Host().Find<ContestDesignStageControl>(Scope::All);
  designStageControl_->OnSelectCategory = {this, &ContestSceneManager::OnSelectCategory};
  designStageControl_->OnPick = {this, &ContestSceneManager::OnPick};
  if (podium_) podium_->SetActive(false);
}

void ContestSceneManager::initScene() {
  mainCamera_ = MivoMainController::MainCamera();
  recordView_ = Widened(mainCamera_->FieldOfView(), kTowers);
  GameCameraAniControl::mainCamera = mainCamera_;
  SetCamera(contestData_->FirstTimeFlowFinished ? CategoryView() : kDancerView);

  resultShow_ = Host().Get<ContestResultShow>();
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
  pFlowTrans_ = FindNode(curRole_->Host().Transform(), "Bip001", true);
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
  GameDressupData::ReplaceDoubleMaterials(*judgment_, GameRoleID::Judgment);
  judgment_->Dress()->AddDressItem(std::vector<std::string>{"boy_beards_006", "boy_moustache_003"});
  GameCreateRoleTool::SetAllMakeupData(
      *judgment_, {std::make_shared<GameCharacterMakeupData>(MivoMakeupCategory::Painting_Boy, 0)});
  GameCreateRoleTool::SetHairMorph(*judgment_);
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
  mainCamera_->SetFieldOfView(recordView_);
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
  SetCamera(CategoryView());
  mainCamera_->SetFieldOfView(CategoryFieldOfView());
  hasNewSpeakers_ = false;
  TryMusic();
}

void ContestSceneManager::DesignDance() {
  const bool hasHint = !recordStateModel_->HintBattle() && recordStateModel_->ShowCompleteTimes() == 1;
  if (hasHint) {
    recordStateModel_->SetHintBattle(true);
    FTUEStoryFactory::GetHintBattleFTUE()->DoNextStep(this, gameGlobalData_);
    MivoRoot::GetInstance<FTUEShowEffectSignal>()->Dispatch();
  } else if (recordStateModel_->ShowCompleteTimes() > 3 && !recordStateModel_->LastContestWin()) {
    MivoRoot::GetInstance<FTUEShowEffectSignal>()->Dispatch();
  }
  myTeam_->SetRoleVisble(true);
  myTeam_->Host().Transform().SetLocalPosition(kTrialPlace);
  myTeam_->InitRoleTrialPos();
  // Of two, both are in the middle of the picture.
  offsetX_ =
      myTeam_->TeamRoleNum() == 2 ? -myTeam_->MainDancerControl()->Host().Transform().LocalPosition().x : 0;
  myTeam_->PlayStandBy();
  if (hasHint) Run(HideSpeaker());
  // A tween to a part of the stage would go on.
  Tween::CancelAll(mainCamera_->Host());
  SetCamera(kDancerView);
  mainCamera_->SetFieldOfView(kDancerFieldOfView);
}

// Whoever speaks of the moves stands in front already.
Routine ContestSceneManager::HideSpeaker() {
  myTeam_->SetRoleVisble(false);
  danceSkillUIControl_->ShowHint(true);
  co_await FTUEDoDialogEvent::AllSaid();
  danceSkillUIControl_->ShowHint(false);
  myTeam_->SetRoleVisble(true);
  myTeam_->PlayStandBy();
}

void ContestSceneManager::PlayDance() {
  UpdateSceneAssets();
  recordStateModel_->SetCurrentStar(0);
  mainCamera_->SetFieldOfView(kShowFieldOfView);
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
  Tween::Move(mainCamera_->Host(), {0, 1.32f, 3.01f}, kTime);
  Tween::Rotate(mainCamera_->Host(), {6.5f, 180, 0}, kTime);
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
    playDanceUIControl_ = MivoLoad::InstantiateOrCreate<ContestPlayDanceUIControl>(
        "UIPlane/Canvas_PlayDance", uiRoot_->Host().Transform());
    playDanceUIControl_->Host().Get<Canvas>()->SetCamera(uiRoot_);
    if (const auto effects = playDanceUIControl_->Host().Find<ContestEffectControl>(Scope::All)) {
      effects->effectParent = effectRoot_;
    }
  }
  MivoMainController::CleanResources();
}

void ContestSceneManager::ShowSoreViewPos() {
  SetCamera(kScoreView);
  const float aside = ScoreAside();
  const float reach = std::tan(glm::radians(recordView_ / 2)) * aside / kScoreAside;
  mainCamera_->SetFieldOfView(glm::degrees(2 * std::atan(reach)));
  const auto stand = [](TeamControl& team, Vector3 place, float angle) {
    team.SetRoleVisble(true);
    team.PlayStandBy();
    team.InitRoleScorePos();
    team.Host().Transform().SetLocalPosition(place);
    team.Host().Transform().SetLocalAngles({0, angle, 0});
  };
  stand(*myTeam_, {aside, 0, 1}, -25);
  stand(*opponentTeam_, {-aside, 0, 1}, 25);
  judgment_->Host().SetActive(true);
  judgment_->Animation()->animator()->Play(AnimationConfig::SHOW_STANDBY_B->AnimName);
  mic_->Play("show_standby");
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

// ---- Camera

void ContestSceneManager::SetCamera(const Pose& pose) {
  Transform& camera = mainCamera_->Host().Transform();
  camera.SetLocalPosition(pose.position);
  camera.SetLocalAngles(pose.angles);
}

void ContestSceneManager::MoveCamera(const Pose& pose) {
  const Ref<SceneObject> camera = mainCamera_->Host();
  Tween::CancelAll(camera);
  Tween::MoveLocal(camera, pose.position, kCameraTime).Ease(Ease::QuadOut);
  Tween::RotateLocal(camera, pose.angles, kCameraTime).Ease(Ease::QuadOut);
}

// Where the player changes something.
Pose ContestSceneManager::CategoryView() const {
  switch (category_) {
    case ContestCategory::Wall:
      return contestData_->IsDay() ? Pose{{-0.2f, 1.5f, 3.29f}, {10.6f, 141.2f, 0}}
                                   : Pose{{1.56f, 1.5f, 2.73f}, {10.6f, -126, 0}};
    case ContestCategory::Floor:
      return {{-0.91f, 6.57f, 5.66f}, {52.7f, 180, 0}};
    case ContestCategory::Music:
      return StageView({0, 1.6f, 3.7f}, 10, CategoryFieldOfView(), 60);
    default:
      return StageView({0, 1.8f, 7.1f}, 5.5f, CategoryFieldOfView(), 100);
  }
}

// So much that the edges of no screen cut a loudspeaker or the sign on the wall.
float ContestSceneManager::CategoryFieldOfView() const {
  switch (category_) {
    case ContestCategory::Floor:
      return Widened(33, 0);
    case ContestCategory::Music:
      return Widened(38, kLists + 230);
    case ContestCategory::Wall:
      return Widened(55, kLists);
    default:
      return Widened(34, kLists);
  }
}

void ContestSceneManager::OnSelectCategory(Ref<ContestCategoryButton> button) {
  if (contestData_->curDanceStep != ContestStep::DesignStage) return;
  category_ = button->category();
  MoveCamera(CategoryView());
  Tween::Value(mainCamera_->Host(), mainCamera_->FieldOfView(), CategoryFieldOfView(), kCameraTime,
               {mainCamera_, &Camera::SetFieldOfView})
      .Ease(Ease::QuadOut);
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

// Follows the dancer while moves are chosen.
void ContestSceneManager::OnLateFrame() {
  if (contestData_->curDanceStep != ContestStep::DesignDance || !pFlowTrans_) return;
  Transform& camera = mainCamera_->Host().Transform();
  Vector3 place = camera.Position();
  place.x = pFlowTrans_->Position().x + offsetX_;
  camera.SetPosition(place);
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
