#include "game/activities/dance-studio/GameDanceStudioSceneManage.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/view/Camera.h"
#include "engine/view/Material.h"
#include "engine/view/Renderer.h"
#include "engine/view/Screen.h"
#include "game/activities/dance-studio/DanceStudioPopups.h"
#include "game/activities/dance-studio/GameDanceStudioTryAgainPopup.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "game/tutorial/KvGuideManager.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/TouchLock.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

using Status = DanceStudioSceneStatus;
using Data = GameDanceStudioData;

constexpr double kBeat = 0.5;  // all music has 120 beats a minute
constexpr double kUnnoticed = 0.001;
constexpr float kSlack = 0.1f;
constexpr float kBlend = 0.15f;
constexpr float kReadTime = 2.5f;  // for the panel with the tasks
constexpr float kBeforeDance = 1, kExplainTime = 2.4f;
constexpr float kAfterReading = 0.4f;  // until the moves are back in view
constexpr float kLightTime = 0.4f;     // the player sees whose turn it is before it begins
constexpr float kLongestRest = 15;     // until a hand helps

// Heads reach up to the bar, feet down to the tray. Boys have the higher hair.
constexpr float kDancerSize = 1.05f, kBoySize = 1.02f;
constexpr float kTeacherMargin = 0.16f;  // of the screen's height, from its left edge to his middle

constexpr Vector3 kTeacherLight(0.75f, -0.16f, 0.06f), kPlayerLight(-0.8f, -0.16f, 0.06f);
constexpr float kLightStrength = 0.4f, kGirlLightStrength = 0.6f;
constexpr char kStrength[] = "_ConeStrength";

constexpr char kStandby[] = "standby", kCoachStandby[] = "wait_02", kCoachPraise[] = "du_ok",
               kCoachInvite[] = "match_provocation01", kCoachClap[] = "study_clap";
constexpr float kPraiseTime = 1.6f;                // it has gone when the next round begins
constexpr Vector3 kBehindPlayer(0, 1.2f, -0.25f);  // of the player
constexpr float kTeacherShadow = -0.01f;
constexpr int kFullBar = 100;

}  // namespace

void GameDanceStudioSceneManage::Members(MemberList& list) {
  ActivitySceneBase::Members(list);
  list("guideParent", guidParent_);
  list("uiControl", danceStudioUIControl_);
  list("light", lightTrans_);
}

// ---- Life

void GameDanceStudioSceneManage::AddListeners() {
  ActivitySceneBase::AddListeners();
  Listen(skillClickSignal_, &GameDanceStudioSceneManage::OnDanceSkillButtonClick);
}

void GameDanceStudioSceneManage::initScene() {
  ActivitySceneBase::initScene();
  Transform& camera = Camera::Main()->Host().Transform();
  camera.SetLocalPosition(Data::MainCameraInitPos);
  camera.SetLocalAngles(Data::MainCameraInitEulerAngles);
  if (lightTrans_) lightTrans_->SetActive(false);
  if (guidParent_) guideManager_ = KvGuideManager::Create(guidParent_->Transform());
}

void GameDanceStudioSceneManage::Place(const MivoRoleEntity& role, const std::string& controller,
                                       Vector3 position, Vector3 angles, float size) {
  role.Host().Transform().SetLocalPosition(position);
  role.Host().Transform().SetLocalAngles(angles);
  role.Host().Transform().SetLocalScale(Vector3(size));
  const auto animation = role.Host().Find<KvCharacterAnimation>(Scope::All);
  if (!animation) return;
  animation->SetAnimatorController(controller);
  animation->SetCrossEnable(true);
}

void GameDanceStudioSceneManage::initCharacter() {
  ActivitySceneBase::initCharacter();
  curRole_->Host().SetActive(true);
  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  Place(*curRole_, Data::GetAnimatorControl(isGirl), Data::PlayerInitPos, Data::PlayerInitEulerAngles,
        isGirl ? kDancerSize : kBoySize);
  CreateTeacher();
}

void GameDanceStudioSceneManage::CreateTeacher() {
  const std::string name = gameGlobalData_->GetRoleConfigID(GameRoleID::Teacher);
  roleTeacher_ = roleControl_->CreateTempRole(name, name, nullptr, false);
  if (!roleTeacher_) return;
  roleTeacher_->Host().SetActive(true);
  roleTeacher_->Dress()->AddDressItem(std::vector<std::string>{"boy_beards_002", "boy_moustache_003"});
  GameCreateRoleTool::SetMakeupChangeTexture(*roleTeacher_, {MivoMakeupCategory::Eyecolor_Boy, 5},
                                             MivoRoleRendererID::EyeBall);
  GameCreateRoleTool::FitClothes(*roleTeacher_, GameRoleID::Teacher);
  Place(*roleTeacher_, Data::GetTeacherAnimatorControl(), Data::TeacheInitPos, Data::TeacheInitEulerAngles,
        kDancerSize);
  if (const auto& shadow = roleTeacher_->Shadow()) shadow->EnableFollowFreezeY(kTeacherShadow);
}

void GameDanceStudioSceneManage::initUI() {
  ActivitySceneBase::initUI();
  SetNextButtonStatus(false);
}

// Whoever has tapped the last move may leave while the character still dances.
void GameDanceStudioSceneManage::KeepEarned() {
  ActivitySceneBase::KeepEarned();  // a full bar counts the training
  if (!finished_ || !HasDoneAllRounds() || IsCounted() || IsTutorial()) return;
  gameDB_->Batch([this] {
    CompleteTraining();
    CountVisit();
  });
}

void GameDanceStudioSceneManage::PlaySceneBgMusic() {
  ActivitySceneBase::PlaySceneBgMusic();
  beat_ = Time::Real();
}

// The music waits with the game, and the beat with the music.
void GameDanceStudioSceneManage::OnPause(bool isPaused) {
  if (isPaused) {
    pauseStart_ = Time::Real();
  } else {
    beat_ += Time::Real() - pauseStart_;
  }
  ActivitySceneBase::OnPause(isPaused);
}

void GameDanceStudioSceneManage::OnLoadingFinished() {
  ActivitySceneBase::OnLoadingFinished();
  // A new player keeps to the training.
  if (challengePanel_ && IsTutorial()) challengePanel_->Host().SetActive(false);
  sequenceLength_ = studioData_->GetStudioSkillData().m_sequenceLength;
  ChangeSceneStatus(Status::DanceStudioSceneStatus_Teaching);
}

void GameDanceStudioSceneManage::OnFrame() {
  ActivitySceneBase::OnFrame();
  // The hand goes and comes with the moves that it points at.
  const bool areMovesThere = danceStudioUIControl_->MoveTray(ChallengePanel::IsOpen());
  if (guideManager_) guideManager_->Host().SetActive(areMovesThere);
  if (IsSceneCovered()) hasLookedAway_ = true;
  HelpWhoRests(areMovesThere);
  KeepTeacherInView();
  LeadTo(WayOn());
}

// Whoever has looked away for so long has forgotten the moves: a hand leads to the end of this round.
void GameDanceStudioSceneManage::HelpWhoRests(bool areMovesThere) {
  const bool isAsked =
      areMovesThere && studioData_->m_SkillIconCanTouch &&
      studioData_->m_CurGuidSkillIcon == SkillIcon::SkillIcon_None &&
      curSkillIconIndex_ + 1 < static_cast<int>(studioData_->m_CurStudioAnimationDatas.size());
  // Whoever taps fast looks on until the character has caught up.
  const bool hasDanced = curRole_ && curRole_->Animation()->animator()->State() == kStandby;
  const bool rests = isAsked && hasDanced && Input::HandsRest() && !IsSceneCovered();
  restTime_ = rests ? restTime_ + Time::Delta() : 0;
  if (restTime_ < kLongestRest) return;
  isHelped_ = true;
  ShowHandClickGuide();
}

// When the room moves aside for the tasks, narrow screens would lose him: he stays, and it passes behind him.
void GameDanceStudioSceneManage::KeepTeacherInView() const {
  if (!roleTeacher_) return;
  const Camera& camera = *Camera::Main();
  const float place = camera.WorldToScreen(Data::TeacheInitPos).x;
  const float way = camera.WorldToScreen(Data::PlayerInitPos).x - place;
  const float missing = kTeacherMargin * static_cast<float>(Screen::Height()) - place;
  const float share = std::clamp(missing / way, 0.0f, 1.0f);
  roleTeacher_->Host().Transform().SetLocalPosition(
      glm::mix(Data::TeacheInitPos, Data::PlayerInitPos, share));
}

// ---- A training

void GameDanceStudioSceneManage::ChangeSceneStatus(DanceStudioSceneStatus status) {
  sceneStatus_ = status;
  if (status == Status::DanceStudioSceneStatus_Teaching) {
    Light(Dancer::Teacher);
    training_ = Run(ShowTeaching());
  } else if (status == Status::DanceStudioSceneStatus_Finished) {
    if (lightTrans_) lightTrans_->SetActive(false);
    StandBy();
    training_ = Run(ShowFinish());
  }
}

void GameDanceStudioSceneManage::Light(Dancer dancer) {
  if (!lightTrans_) return;
  const bool isPlayer = dancer == Dancer::Player;
  lightTrans_->SetActive(true);
  lightTrans_->Transform().SetPosition(isPlayer ? kPlayerLight : kTeacherLight);
  const auto renderer = lightTrans_->Find<Renderer>();
  const auto material = renderer ? renderer->OwnMaterial() : nullptr;
  if (!material) return;
  const bool isStrong = isPlayer && gameGlobalData_->CurRoleIsGirl();
  material->SetNumber(kStrength, isStrong ? kGirlLightStrength : kLightStrength);
}

void GameDanceStudioSceneManage::StandBy() const {
  const bool hasMissed = finished_ && !HasDoneAllRounds();
  for (const auto& role : {curRole_, roleTeacher_}) {
    if (!role || !role->Animation() || (hasMissed && role == curRole_)) continue;
    role->Animation()->Stop();
    role->Animation()->animator()->Fade(role == roleTeacher_ ? kCoachStandby : kStandby, kBlend);
  }
}

void GameDanceStudioSceneManage::ClapAlong() const {
  if (!roleTeacher_) return;
  Animator& coach = *roleTeacher_->Animation()->animator();
  const bool isPraising = coach.State() == kCoachPraise && coach.Part() < 1;
  if (!isPraising) coach.Fade(kCoachClap, kBlend);
}

double GameDanceStudioSceneManage::SinceBeat() const {
  return Time::FrameReal() - beat_;
}

// The music does not wait for slow frames, but game time does: beats go by the real clock, and who dances
// catches up.
Routine GameDanceStudioSceneManage::WaitForBeat() {
  beat_ += std::ceil(SinceBeat() / kBeat) * kBeat;
  while (!Time::Reached(SinceBeat(), 0)) co_await NextFrame();
}

Routine GameDanceStudioSceneManage::Dance(Ref<MivoRoleEntity> role, KvAnimation clip) {
  if (!role) co_return;
  role->Animation()->Play(clip);
  const double length = role->Animation()->GetCurAnimationClipLength() - kSlack;
  for (double late = SinceBeat(); role && !Time::Reached(SinceBeat(), length);) {
    if (late > kUnnoticed) role->Animation()->animator()->Advance(static_cast<float>(late));
    co_await NextFrame();
    late = Time::RealDelta() - Time::Delta();
  }
}

Routine GameDanceStudioSceneManage::ShowTeaching() {
  GameDanceStudioUIControl& view = *danceStudioUIControl_;
  StandBy();
  co_await Seconds(view.ShowSkillIcon());
  // With nothing left to do, it offers the battle.
  if (ChallengePanel::IsOpen()) co_await Seconds(kReadTime);
  while (!finished_) co_await ShowRound();
  co_await Seconds(view.HideSkillIcon());
  ChangeSceneStatus(Status::DanceStudioSceneStatus_Finished);
}

// Ends early once the player looks at something else.
Routine GameDanceStudioSceneManage::ShowMoves() {
  GameDanceStudioUIControl& view = *danceStudioUIControl_;
  co_await Seconds(view.ShowRoundTip(studioData_->m_CurStep) + 1);
  Light(Dancer::Teacher);
  co_await Seconds(view.HideRoundTip());
  // His words and what they speak of come together.
  if (IsTutorial() && teacherRound_ == 1) {
    view.Run(view.ShowTeacherTalk("txt_ftue_mission1_gym_coach", kExplainTime));
    if (roleTeacher_) roleTeacher_->Animation()->animator()->Fade(kCoachInvite, kBlend);
  }
  co_await Seconds(kBeforeDance);
  // Until now nothing was missed.
  if (IsSceneCovered()) {
    while (IsSceneCovered()) co_await NextFrame();
    co_await Seconds(kAfterReading);
  }
  hasLookedAway_ = false;

  const Data::Moves moves = studioData_->m_CurStudioAnimationDatas;
  for (const GameStudioAnimationData& move : moves) {
    co_await WaitForBeat();
    if (hasLookedAway_) break;
    view.PointAt(move.m_Skill);
    view.ShowSkillIconSelect(move.m_Skill);
    PlayDanceClickEffect(move.m_Skill);
    co_await Dance(roleTeacher_, move.m_AnimationData);
  }
  view.PointAt(SkillIcon::SkillIcon_None);
  co_await Seconds(kSlack);
  StandBy();
}

Routine GameDanceStudioSceneManage::ShowRound() {
  HideChallengePanel();
  GameDanceStudioUIControl& view = *danceStudioUIControl_;
  ++teacherRound_;
  studioData_->GetDifficultAnimationData();
  // Whoever has missed a move would have to guess it, so all of them come once more.
  do {
    while (IsSceneCovered()) co_await NextFrame();
    co_await ShowMoves();
  } while (hasLookedAway_);
  view.Run(view.ShowTeacherTalk("txt_studio_go", 0.5f));
  MivoAudio::PlaySound(MivoAudioID::DanceStudio_GO);
  co_await Seconds(0.5f);
  Light(Dancer::Player);
  co_await Seconds(kLightTime);

  curSkillIconIndex_ = -1;
  isHelped_ = false;
  studioData_->m_CurGuidSkillIcon = SkillIcon::SkillIcon_None;
  studioData_->m_SkillIconCanTouch = true;
  view.InviteToTap();
  if (teacherRound_ == 1 || IsTutorial()) ShowHandClickGuide();
  co_await ShowPlayerDance();
  StandBy();
  studioData_->m_SkillIconCanTouch = false;
}

// The player may tap faster than the character dances, and a wrong tap empties the sequence.
Routine GameDanceStudioSceneManage::ShowPlayerDance() {
  const Data::Moves& moves = studioData_->m_CurStudioAnimationDatas;
  for (int i = 0; i < static_cast<int>(moves.size());) {
    if (curSkillIconIndex_ < i) {
      co_await EndOfFrame();
      continue;
    }
    co_await WaitForBeat();
    if (moves.empty()) break;
    ClapAlong();
    co_await Dance(curRole_, moves[static_cast<std::size_t>(i)].m_AnimationData);
    ++i;
    const bool isWaiting = curSkillIconIndex_ < i;
    if (isWaiting && i < static_cast<int>(moves.size())) {
      co_await Seconds(kSlack);
      StandBy();
    }
  }
  if (!moves.empty()) {
    SetSceneProcress(static_cast<int>(moves.size()));
    co_return;
  }
  // It goes on while the player is asked.
  const KvAnimation after = std::make_shared<KvAnimationData>(kStandby, "", KvWrapMode::Loop);
  curRole_->Animation()->PlayList(
      std::make_shared<std::vector<KvAnimation>>(std::vector{studioData_->GetFaultAniData(), after}));
  co_await NextFrame();
}

Routine GameDanceStudioSceneManage::ShowFinish() {
  {
    const TouchLock lock;
    co_await Seconds(0.5f);
  }
  if (!HasDoneAllRounds()) {
    // Who leaves is asked nothing: the question would lie over the map.
    if (!MivoMainController::SceneSwitchControl())
      MivoMainController::ShowPopup("Prefabs/DanceStudioTryPopup");
    co_return;
  }
  SetNextButtonStatus(true);
  gameDB_->Batch([this] { CompleteTraining(); });
}

// ---- Taps

void GameDanceStudioSceneManage::OnDanceSkillButtonClick(Ref<GameDanceStudioSkillIconButton> button) {
  if (sceneStatus_ != Status::DanceStudioSceneStatus_Teaching) return;
  const Data::Moves& moves = studioData_->m_CurStudioAnimationDatas;
  const auto next = static_cast<std::size_t>(curSkillIconIndex_ + 1);
  if (next >= moves.size()) return;
  const bool isRight = button->Icon() == moves[next].m_Skill;
  // Small children's fingers come down twice, and tap along with the teacher into their own turn.
  const bool isAgain = next == 0 || button->Icon() == moves[next - 1].m_Skill;
  if (!isRight && isAgain && button->TapsOn()) return;
  button->ShowResult(isRight);
  isRight ? OnRightMove() : OnWrongMove();
  HideChallengePanel();
}

void GameDanceStudioSceneManage::OnRightMove() {
  const Data::Moves& moves = studioData_->m_CurStudioAnimationDatas;
  ++curSkillIconIndex_;
  PlayDanceClickEffect(moves[static_cast<std::size_t>(curSkillIconIndex_)].m_Skill);
  if (curSkillIconIndex_ + 1 < static_cast<int>(moves.size())) {
    ShowHandClickGuide();
    return;
  }
  studioData_->SetFinishStepData();
  HideHandClickGuide();
  danceStudioUIControl_->SetDanceStudioStarBar();
  if (HasDoneAllRounds()) finished_ = true;
  Praise();
}

// While the player still dances.
void GameDanceStudioSceneManage::Praise() {
  GameDanceStudioUIControl& view = *danceStudioUIControl_;
  view.Run(view.ShowTeacherTalk(finished_ ? "txt_result_amazing" : "txt_result_nicework", kPraiseTime));
  ThrowStars(curRole_->Host().Transform().ToWorld(kBehindPlayer));
  if (roleTeacher_) roleTeacher_->Animation()->animator()->Fade(kCoachPraise, kBlend);
}

void GameDanceStudioSceneManage::OnWrongMove() {
  MivoAudio::PlaySound(MivoAudioID::DanceStudio_ButtonMiss);
  HideHandClickGuide();
  curSkillIconIndex_ = -1;
  finished_ = true;
  auto& moves = studioData_->m_CurStudioAnimationDatas;
  moves.pop_back();
  cacheDiffcultAnimations_ = moves;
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

// Only until the player has finished a training, or for who rests: else the moves are for the memory.
void GameDanceStudioSceneManage::ShowHandClickGuide() {
  if (!isHelped_ && !recordStateModel_->firstEnterScene(MivoSceneID::DanceStudio)) return;
  const auto next = static_cast<std::size_t>(curSkillIconIndex_ + 1);
  studioData_->m_CurGuidSkillIcon = studioData_->m_CurStudioAnimationDatas[next].m_Skill;
  danceStudioUIControl_->PointAt(studioData_->m_CurGuidSkillIcon);
  const auto button = danceStudioUIControl_->GetSkillIconButton(studioData_->m_CurGuidSkillIcon);
  if (guideManager_ && button) guideManager_->ShowHandClick(button->Host());
}

void GameDanceStudioSceneManage::HideHandClickGuide() {
  danceStudioUIControl_->PointAt(SkillIcon::SkillIcon_None);
  if (guideManager_) guideManager_->HideHandClick();
}

// ---- Answers of popups

void GameDanceStudioSceneManage::OnPopupClose(const std::string& key) {
  ActivitySceneBase::OnPopupClose(key);
  if (key == GameDanceStudioResultPopup::Key) MivoMainController::EnterScene(MivoSceneID::Map);
  if (key == GameDanceStudioSelectDifficultPopup::Key) {
    Stop(training_);
    finished_ = false;
    BeginAnew();
    ChangeSceneStatus(Status::DanceStudioSceneStatus_Teaching);
  }
  if (key == GameDanceStudioTryAgainPopup::Key) OnTryAgainClose();
}

void GameDanceStudioSceneManage::BeginAnew() {
  studioData_->Reset();
  danceStudioUIControl_->SetDanceStudioStarBar();
  teacherRound_ = 0;
  sceneProcressStep_.clear();
  goldResetSignal_->Dispatch();
}

// Each answer counts once: the back key closes the popup without any.
void GameDanceStudioSceneManage::OnTryAgainClose() {
  finished_ = false;
  const bool isGoingOn = std::exchange(studioData_->m_RVTryAgain, false);
  if (std::exchange(studioData_->m_TryAgain, false)) {
    BeginAnew();
  } else if (isGoingOn) {
    studioData_->m_CurStudioAnimationDatas = cacheDiffcultAnimations_;
  } else {
    MivoMainController::EnterScene(MivoSceneID::Map);
    return;
  }
  ChangeSceneStatus(Status::DanceStudioSceneStatus_Teaching);
}

// ---- Reward

void GameDanceStudioSceneManage::SetSceneProcress(int size) {
  if (!sceneProcressStep_.insert(size).second) return;
  goldFlySignal_->Dispatch(
      static_cast<int>(static_cast<float>(kFullBar) / static_cast<float>(sequenceLength_) + 0.5f));
}

void GameDanceStudioSceneManage::HandleGlodBarComplete() {
  if (!HasOpenTask()) return;
  const bool isTutorial = IsTutorial();
  CompleteTask(!isTutorial);
  if (!isTutorial) return;
  FTUEStoryFactory::GymSceneFTUE()->DoNextStep(this, gameGlobalData_);
  recordStateModel_->SetFTUESceneID(MivoSceneID::DressUp);
}

void GameDanceStudioSceneManage::CompleteTraining() {
  recordStateModel_->SetFirstEnteredScene(MivoSceneID::DanceStudio, false);
  sceneCompleteSignal_->Dispatch(MivoSceneID::DanceStudio);
}

void GameDanceStudioSceneManage::AddVisit() {
  recordStateModel_->SetGYMLevel(recordStateModel_->GYMLevel() + 1);
  GameCenterData::Instance()->AddGymCompleteTimes();
}

}  // namespace Game
