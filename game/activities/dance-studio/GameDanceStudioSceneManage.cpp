#include "game/activities/dance-studio/GameDanceStudioSceneManage.h"

#include <algorithm>
#include <cmath>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/scene/Time.h"
#include "engine/view/Camera.h"
#include "engine/view/Material.h"
#include "engine/view/Renderer.h"
#include "game/activities/dance-studio/GameDanceStudioTryAgainPopup.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameDressupData.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "game/tutorial/KvGuideManager.h"
#include "studio/MivoAudio.h"
#include "studio/MivoMainController.h"
#include "studio/TouchLock.h"

namespace Game {
namespace {

using Status = DanceStudioSceneStatus;
using Data = GameDanceStudioData;

constexpr double kBeat = 0.5;  // all music has 120 beats a minute
constexpr float kSlack = 0.1f;
constexpr float kBlend = 0.15f;
constexpr float kLightTime = 0.4f;  // the player sees whose turn it is before it begins

constexpr Vector3 kTeacherLight(0.83f, -0.16f, 0.06f), kPlayerLight(-0.85f, -0.16f, 0.06f);
constexpr float kLightStrength = 0.4f, kGirlLightStrength = 0.6f;
constexpr char kStrength[] = "_ConeStrength";

constexpr Vector3 kHandOffset(0.42f, -0.05f, 0);  // from the middle of a button, in the world

constexpr char kStandby[] = "standby";
constexpr float kTeacherShadow = -0.01f;
constexpr int kFullBar = 100;
constexpr float kPanelTime = 0.4f;

}  // namespace

void GameDanceStudioSceneManage::Members(MemberList& list) {
  GameGenericSceneBase::Members(list);
  list("challengePanel", challengePanel);
  list("backButton", m_backButton);
  list("guideParent", m_GuidParent);
  list("uiControl", m_DanceStudioUIControl);
  list("light", m_LightTrans);
}

// ---- Life

void GameDanceStudioSceneManage::AddListeners() {
  GameGenericSceneBase::AddListeners();
  skillClickSignal->AddListener(this, &GameDanceStudioSceneManage::OnDanceSkillButtonClick);
  goldScoreBarCompleteSignal->AddListener(this, &GameDanceStudioSceneManage::HandleGlodBarComplete);
}

void GameDanceStudioSceneManage::RemoveListeners() {
  skillClickSignal->RemoveListener(this, &GameDanceStudioSceneManage::OnDanceSkillButtonClick);
  goldScoreBarCompleteSignal->RemoveListener(this, &GameDanceStudioSceneManage::HandleGlodBarComplete);
  GameGenericSceneBase::RemoveListeners();
}

void GameDanceStudioSceneManage::initScene() {
  GameGenericSceneBase::initScene();
  Transform& camera = Camera::Main()->Host().Transform();
  camera.SetLocalPosition(Data::MainCameraInitPos);
  camera.SetLocalAngles(Data::MainCameraInitEulerAngles);
  if (m_LightTrans) m_LightTrans->SetActive(false);
  if (m_GuidParent) m_GuideManager = KvGuideManager::Create(m_GuidParent->Transform());
  // The ring would hide the small button below it.
  const Ref<SceneObject> hand = m_GuideManager ? m_GuideManager->HandClick() : nullptr;
  if (const Ref<SceneObject> ring = hand ? hand->Child("Ring") : nullptr) ring->SetActive(false);
  // It marks the tasks, so it has to be there before the first one is done.
  GameChallengeControl::Instance();
}

void GameDanceStudioSceneManage::Place(const MivoRoleEntity& role, const std::string& controller,
                                       Vector3 position, Vector3 angles) {
  role.Host().Transform().SetLocalPosition(position);
  role.Host().Transform().SetLocalAngles(angles);
  const auto animation = role.Host().Find<KvCharacterAnimation>(Scope::All);
  if (!animation) return;
  animation->SetAnimatorController(controller);
  animation->SetCrossEnable(true);
}

void GameDanceStudioSceneManage::initCharacter() {
  GameGenericSceneBase::initCharacter();
  m_CurRole->Host().SetActive(true);
  Place(*m_CurRole, Data::GetAnimatorControl(gameGlobalData->CurRoleIsGirl()), Data::PlayerInitPos,
        Data::PlayerInitEulerAngles);
  CreateTeacher();
}

void GameDanceStudioSceneManage::CreateTeacher() {
  const std::string name = gameGlobalData->GetRoleConfigID(GameRoleID::Teacher);
  m_RoleTeacher = roleControl->CreateTempRole(name, name, nullptr, false);
  if (!m_RoleTeacher) return;
  m_RoleTeacher->Host().SetActive(true);
  m_RoleTeacher->Dress()->AddDressItem(std::vector<std::string>{"boy_beards_002", "boy_moustache_003"});
  GameCreateRoleTool::SetMakeupChangeTexture(*m_RoleTeacher, {MivoMakeupCategory::Eyecolor_Boy, 5},
                                             MivoRoleRendererID::EyeBall);
  GameDressupData::ReplaceDoubleMaterials(*m_RoleTeacher, GameRoleID::Teacher);
  GameCreateRoleTool::SetHairMorph(*m_RoleTeacher);
  Place(*m_RoleTeacher, Data::GetTeacherAnimatorControl(), Data::TeacheInitPos, Data::TeacheInitEulerAngles);
  if (const auto& shadow = m_RoleTeacher->Shadow()) shadow->EnableFollowFreezeY(kTeacherShadow);
}

void GameDanceStudioSceneManage::initUI() {
  GameGenericSceneBase::initUI();
  if (m_backButton && IsTutorial()) m_backButton->SetActive(false);
  SetNextButtonStatus(false);
}

void GameDanceStudioSceneManage::PlayEnd() {
  if (m_CurRole) m_CurRole->Host().Transform().SetLocalAngles(Vector3(0));
  GameGenericSceneBase::PlayEnd();
}

void GameDanceStudioSceneManage::PlaySceneBgMusic() {
  GameGenericSceneBase::PlaySceneBgMusic();
  musicStart_ = Time::Real();
}

// The music waits with the game, and the beat with the music.
void GameDanceStudioSceneManage::OnPause(bool isPaused) {
  if (isPaused) {
    pauseStart_ = Time::Real();
  } else {
    musicStart_ += Time::Real() - pauseStart_;
  }
  GameGenericSceneBase::OnPause(isPaused);
}

void GameDanceStudioSceneManage::OnLoadingFinished() {
  GameGenericSceneBase::OnLoadingFinished();
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  const MivoSceneID scene = gameGlobalData->CurSceneID();
  hasOpenTask_ = challenge && challenge->CheckHasTask(scene) && !challenge->CheckTaskComplete(scene);
  // A new player keeps to the training.
  if (challengePanel && IsTutorial()) challengePanel->Host().SetActive(false);
  if (challenge && challenge->CheckTaskComplete()) ShowChallengePanel(4, nullptr, true);
  m_sequenceLength = studioData->GetStudioSkillData().m_sequenceLength;
  ChangeSceneStatus(Status::DanceStudioSceneStatus_Teaching);
}

void GameDanceStudioSceneManage::OnBackButtonClick() {
  if (m_backButton && !m_backButton->Active()) return;
  MivoMainController::EnterScene(MivoSceneID::Map);
}

void GameDanceStudioSceneManage::OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& button,
                                                             const std::string& name) {
  GameGenericSceneBase::OnButtonClickWithButtonName(button, name);
  if (name == "ButtonNext") GameChallengeControl::Instance()->OnClickNextButton();
  HideChallengePanel();
}

// ---- A training

void GameDanceStudioSceneManage::ChangeSceneStatus(DanceStudioSceneStatus status) {
  m_SceneStatus = status;
  if (status == Status::DanceStudioSceneStatus_Teaching) {
    Light(Dancer::Teacher);
    training_ = Run(ShowTeaching());
  } else if (status == Status::DanceStudioSceneStatus_Finished) {
    if (m_LightTrans) m_LightTrans->SetActive(false);
    StandBy();
    training_ = Run(ShowFinish());
  }
}

void GameDanceStudioSceneManage::Light(Dancer dancer) {
  if (!m_LightTrans) return;
  const bool isPlayer = dancer == Dancer::Player;
  m_LightTrans->SetActive(true);
  m_LightTrans->Transform().SetPosition(isPlayer ? kPlayerLight : kTeacherLight);
  const auto renderer = m_LightTrans->Find<Renderer>();
  if (!renderer || renderer->Materials().empty()) return;
  const bool isStrong = isPlayer && gameGlobalData->CurRoleIsGirl();
  renderer->OwnMaterials().front()->SetNumber(kStrength, isStrong ? kGirlLightStrength : kLightStrength);
}

void GameDanceStudioSceneManage::StandBy() const {
  for (const auto& role : {m_CurRole, m_RoleTeacher}) {
    if (!role || !role->Animation()) continue;
    role->Animation()->Stop();
    role->Animation()->animator()->Fade(kStandby, kBlend);
  }
}

float GameDanceStudioSceneManage::UntilBeat() const {
  const double beats = (Time::Real() - musicStart_) / kBeat;
  return static_cast<float>((std::ceil(beats) - beats) * kBeat);
}

Routine GameDanceStudioSceneManage::Dance(Ref<MivoRoleEntity> role, KvAnimation clip) {
  if (!role) co_return;
  role->Animation()->Play(clip);
  co_await Seconds(std::max(role->Animation()->GetCurAnimationClipLength() - kSlack, 0.0f));
}

Routine GameDanceStudioSceneManage::ShowTeaching() {
  GameDanceStudioUIControl& view = *m_DanceStudioUIControl;
  StandBy();
  co_await Seconds(view.ShowSkillIcon());
  if (IsTutorial()) co_await view.ShowTeacherTalk("txt_ftue_mission1_gym_coach", 2);
  while (!m_Finished) co_await ShowRound();
  co_await Seconds(view.HideSkillIcon());
  ChangeSceneStatus(Status::DanceStudioSceneStatus_Finished);
}

Routine GameDanceStudioSceneManage::ShowRound() {
  GameDanceStudioUIControl& view = *m_DanceStudioUIControl;
  ++m_TeacherRound;
  studioData->GetDifficultAnimationData();
  co_await Seconds(view.ShowRoundTip(studioData->m_CurStep) + 1);
  Light(Dancer::Teacher);
  co_await Seconds(view.HideRoundTip() + 1);

  const Data::Moves moves = studioData->m_CurStudioAnimationDatas;
  for (const GameStudioAnimationData& move : moves) {
    co_await Seconds(UntilBeat());
    view.ShowSkillIconSelect(move.m_Skill);
    PlayDanceClickEffect(move.m_Skill);
    co_await Dance(m_RoleTeacher, move.m_AnimationData);
  }
  co_await Seconds(kSlack);
  StandBy();
  view.Run(view.ShowTeacherTalk("txt_studio_go", 0.5f));
  MivoAudio::PlaySound(MivoAudioID::DanceStudio_GO);
  co_await Seconds(0.5f);
  Light(Dancer::Player);
  co_await Seconds(kLightTime);

  m_CurSkillIconIndex = -1;
  studioData->m_CurGuidSkillIcon = SkillIcon::SkillIcon_None;
  studioData->m_SkillIconCanTouch = true;
  if (m_TeacherRound == 1 || IsTutorial()) ShowHandClickGuide();
  co_await ShowPlayerDance();
  StandBy();
  studioData->m_SkillIconCanTouch = false;
}

// The player may tap faster than the character dances, and a wrong tap empties the sequence.
Routine GameDanceStudioSceneManage::ShowPlayerDance() {
  const Data::Moves& moves = studioData->m_CurStudioAnimationDatas;
  for (int i = 0; i < static_cast<int>(moves.size());) {
    if (m_CurSkillIconIndex < i) {
      co_await EndOfFrame();
      continue;
    }
    co_await Seconds(UntilBeat());
    if (moves.empty()) break;
    co_await Dance(m_CurRole, moves[static_cast<std::size_t>(i)].m_AnimationData);
    ++i;
    const bool isWaiting = m_CurSkillIconIndex < i;
    if (isWaiting && i < static_cast<int>(moves.size())) {
      co_await Seconds(kSlack);
      StandBy();
    }
  }
  if (!moves.empty()) {
    SetSceneProcress(static_cast<int>(moves.size()));
    co_return;
  }
  m_CurRole->Animation()->Play(studioData->GetFaultAniData());
  co_await NextFrame();
}

Routine GameDanceStudioSceneManage::ShowFinish() {
  {
    const TouchLock lock;
    co_await Seconds(0.5f);
  }
  if (studioData->m_CurRounds < m_sequenceLength) {
    MivoMainController::ShowPopup("Prefabs/DanceStudioTryPopup");
    co_return;
  }
  SetNextButtonStatus(true);
  recordStateModel->SetFirstEnteredScene(MivoSceneID::DanceStudio, false);
  sceneCompleteSignal->Dispatch(gameGlobalData->CurSceneID());
}

// ---- Taps

void GameDanceStudioSceneManage::OnDanceSkillButtonClick(Ref<GameDanceStudioSkillIconButton> button) {
  if (m_SceneStatus != Status::DanceStudioSceneStatus_Teaching) return;
  const Data::Moves& moves = studioData->m_CurStudioAnimationDatas;
  if (m_CurSkillIconIndex + 1 >= static_cast<int>(moves.size())) return;
  const bool isRight = button->Icon() == moves[static_cast<std::size_t>(m_CurSkillIconIndex + 1)].m_Skill;
  button->ShowResult(isRight);
  isRight ? OnRightMove() : OnWrongMove();
  HideChallengePanel();
}

void GameDanceStudioSceneManage::OnRightMove() {
  const Data::Moves& moves = studioData->m_CurStudioAnimationDatas;
  ++m_CurSkillIconIndex;
  PlayDanceClickEffect(moves[static_cast<std::size_t>(m_CurSkillIconIndex)].m_Skill);
  if (m_CurSkillIconIndex + 1 < static_cast<int>(moves.size())) {
    ShowHandClickGuide();
    return;
  }
  studioData->SetFinishStepData();
  HideHandClickGuide();
  m_DanceStudioUIControl->SetDanceStudioStarBar();
  if (studioData->m_CurRounds >= m_sequenceLength) m_Finished = true;
}

void GameDanceStudioSceneManage::OnWrongMove() {
  MivoAudio::PlaySound(MivoAudioID::DanceStudio_ButtonMiss);
  HideHandClickGuide();
  m_CurSkillIconIndex = -1;
  m_Finished = true;
  auto& moves = studioData->m_CurStudioAnimationDatas;
  moves.pop_back();
  m_cacheDiffcultAnimations = moves;
  moves.clear();
}

void GameDanceStudioSceneManage::PlayDanceClickEffect(SkillIcon icon) {
  switch (icon) {
    case SkillIcon::SkillIcon_Body:
      return MivoAudio::PlaySound(MivoAudioID::DanceStudio_ButtonRotate);
    case SkillIcon::SkillIcon_Hand:
      return MivoAudio::PlaySound(MivoAudioID::DanceStudio_ButtonHand);
    case SkillIcon::SkillIcon_Head:
      return MivoAudio::PlaySound(MivoAudioID::DanceStudio_ButtonJump);
    case SkillIcon::SkillIcon_Foot:
      return MivoAudio::PlaySound(MivoAudioID::DanceStudio_ButtonFoot);
    case SkillIcon::SkillIcon_None:
      return;
  }
}

// Only until the player has finished a training: after that the moves are for the memory.
void GameDanceStudioSceneManage::ShowHandClickGuide() {
  if (!recordStateModel->firstEnterScene(MivoSceneID::DanceStudio)) return;
  const auto next = static_cast<std::size_t>(m_CurSkillIconIndex + 1);
  studioData->m_CurGuidSkillIcon = studioData->m_CurStudioAnimationDatas[next].m_Skill;
  m_DanceStudioUIControl->PointAt(studioData->m_CurGuidSkillIcon);
  if (!m_GuideManager) return;
  // Beside the middle, so that the picture stays in view.
  const Vector3 place = m_DanceStudioUIControl->GetShowGuidPos(studioData->m_CurGuidSkillIcon);
  m_GuideManager->ShowHandClick(place + kHandOffset);
}

void GameDanceStudioSceneManage::HideHandClickGuide() {
  m_DanceStudioUIControl->PointAt(SkillIcon::SkillIcon_None);
  if (m_GuideManager) m_GuideManager->HideHandClick();
}

// ---- The answer of the try-again popup

void GameDanceStudioSceneManage::OnPopupClose(const std::string& key) {
  GameGenericSceneBase::OnPopupClose(key);
  if (key != GameDanceStudioTryAgainPopup::Key) return;
  m_Finished = false;
  if (studioData->m_TryAgain) {
    studioData->Reset();
    m_DanceStudioUIControl->SetDanceStudioStarBar();
    m_TeacherRound = 0;
    SceneProcressStep.clear();
    goldResetSignal->Dispatch();
  } else if (studioData->m_RVTryAgain) {
    studioData->m_CurStudioAnimationDatas = m_cacheDiffcultAnimations;
  } else {
    MivoMainController::EnterScene(MivoSceneID::Map);
    return;
  }
  ChangeSceneStatus(Status::DanceStudioSceneStatus_Teaching);
}

// ---- Reward

void GameDanceStudioSceneManage::SetSceneProcress(int size) {
  if (std::ranges::count(SceneProcressStep, size) > 0) return;
  SceneProcressStep.push_back(size);
  goldFlySignal->Dispatch(
      static_cast<int>(static_cast<float>(kFullBar) / static_cast<float>(m_sequenceLength) + 0.5f));
}

// The training's end may have marked the task before the last gold is in the bar: it counts whether the task
// was open when the player came.
void GameDanceStudioSceneManage::HandleGlodBarComplete() {
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  const MivoSceneID scene = gameGlobalData->CurSceneID();
  Log::Info(
      Format("changedata is null:{0}--------haveTask:{1}---------completeTask:{2}---------curSceneID:{3}",
             !challenge, challenge && challenge->CheckHasTask(scene),
             challenge && challenge->CheckTaskComplete(scene), EnumName(scene)));
  if (hasOpenTask_) {
    hasOpenTask_ = false;
    const bool isTutorial = IsTutorial();
    sceneCompleteSignal->Dispatch(gameGlobalData->CurSceneID());
    ShowChallengePanel(kPanelTime, {this, &GameDanceStudioSceneManage::UpdateChallenge}, !isTutorial);
    if (isTutorial) {
      FTUEStoryFactory::GymSceneFTUE()->DoNextStep(this, gameGlobalData);
      recordStateModel->SetFTUESceneID(MivoSceneID::DressUp);
    }
  }
  recordStateModel->SetGYMLevel(recordStateModel->GYMLevel() + 1);
  GameCenterData::Instance()->AddGymCompleteTimes();
}

void GameDanceStudioSceneManage::ShowChallengePanel(float delay, Callback<> action, bool needHide) {
  if (!challengePanel) return;
  challengePanel->Host().SetActive(true);
  challengePanel->ShowPopup(Vector3(0), delay, std::move(action), needHide);
}

void GameDanceStudioSceneManage::HideChallengePanel() {
  if (challengePanel) challengePanel->HidePopup();
}

}  // namespace Game
