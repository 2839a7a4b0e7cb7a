#include "game/contest/DancePerformance.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "characters/DressClothControl.h"
#include "characters/KvCharacterAnimation.h"
#include "engine/scene/Time.h"
#include "game/contest/AnimationConfigData.h"
#include "game/contest/GameCameraAniControl.h"
#include "game/contest/GameFollowName.h"
#include "studio/modules/MivoRoot.h"
#include "studio/objects/KvTool.h"
#include "studio/screens/MivoWait.h"
#include "studio/sound/MivoAudio.h"
#include "studio/texts/MivoLocalization.h"
#include "studio/values/KvRandom.h"

namespace Game {
namespace {

constexpr Vector3 kWatchPlace(-3.95f, 0, -4.1f);  // beside the dancers, not behind them
constexpr float kWatchAngle = 20, kFaceAngle = 70;
constexpr Vector3 kTitleView(0, 4.99f, 1.51f), kTitleAngles(-10, 180, 0);
constexpr float kVsTime = 3.5f, kTitleTime = 2;

void Place(const TeamControl& team, Vector3 position, float angle) {
  team.Host().Transform().SetLocalPosition(position);
  team.Host().Transform().SetLocalAngles({0, angle, 0});
}

float ClipLength(const TeamControl& team) {
  return team.MainDancerControl()->Role()->Animation()->GetCurAnimationClipLength();
}

void ShowName(const TeamControl& team, bool isShown) {
  if (team.GameFollowName()) team.GameFollowName()->Host().SetActive(isShown);
}

}  // namespace

DancePerformance::DancePerformance(Stage stage, Dancers mine, Dancers opponent)
    : stage_(std::move(stage)), mine_(std::move(mine)), opponent_(std::move(opponent)) {}

Routine DancePerformance::Play() {
  co_await ShowBothCrews();
  ShowVs(true);
  co_await Seconds(kVsTime);
  ShowVs(false);
  co_await Tease();

  LetWatch(Side::Opponent);
  LookUp();
  ShowTurn(Side::Mine, MivoLocalization::Get("txt_battle_my_turn"));
  co_await Seconds(kTitleTime);
  HideTurn();
  co_await PlayOwnTurn();
  LookUp();
  co_await Seconds(0.5f);

  mine_.team->InitRolesidebysidePos();
  LetWatch(Side::Mine);
  opponent_.team->SetAudienceState(false);
  ShowTurn(Side::Opponent, MivoLocalization::Format("txt_battle_their_turn", OpponentName()));
  Cheer();
  co_await Seconds(kTitleTime);
  HideTurn();
  GameCameraAniControl::ClearCameraAnim();
  StartMusic(Side::Opponent);
  co_await Turn(Side::Opponent);
  StopMusic();
  co_await EndOfFrame();
  mine_.team->SetAudienceState(false);
  co_await Seconds(1);
  GameCameraAniControl::ClearCameraAnim();
}

Routine DancePerformance::PlayOwnTurn() {
  StartMusic(Side::Mine);
  co_await Turn(Side::Mine);
  StopMusic();
}

Routine DancePerformance::ShowBothCrews() {
  LetAudienceDance();
  MivoAudio::PlayOnTarget(stage_.host->Host(), "sound_effect/cheer_loop");
  stage_.places->Host().SetActive(true);
  const auto stand = [](TeamControl& team, const Transform& place, float angle) {
    team.SetRoleVisble(true);
    team.InitRolesidebysidePos();
    ShowName(team, true);
    Place(team, place.LocalPosition(), angle);
    team.PlayStandBy();
  };
  stand(*mine_.team, *stage_.places->GroupLeft, -kFaceAngle);
  stand(*opponent_.team, *stage_.places->GroupRight, kFaceAngle);
  co_await Seconds(Film(stage_.isDay ? "CameraAnim/camera@dance_day" : "CameraAnim/camera@dance_night"));
}

// Three side by side, the nearest one large, need the width of a usual screen. One alone is seen from nearer.
Routine DancePerformance::Tease() {
  const float usual = stage_.camera->FieldOfView();
  const auto film = [this, usual](TeamControl& team, float cameraSide, const std::string& rig) {
    constexpr float kUsual = 16 / 9.0f, kNearer = 0.9f;
    const float share = team.TeamRoleNum() == 1 ? kNearer : std::max(kUsual / stage_.camera->Aspect(), 1.0f);
    stage_.camera->SetFieldOfView(glm::degrees(2 * std::atan(std::tan(glm::radians(usual / 2)) * share)));
    const float length = Film(rig);
    team.LetLeaderStandNearest(cameraSide);
    team.Playprovoke();
    return Seconds(length);
  };
  co_await film(*mine_.team, 1, "CameraAnim/camera@dance_right");
  co_await film(*opponent_.team, -1, "CameraAnim/camera@dance_left");
  stage_.camera->SetFieldOfView(usual);
}

Routine DancePerformance::Turn(Side side) {
  TeamControl& team = *Of(side).team;
  team.SetRoleVisble(true);
  team.InitRoleCommonPos();
  Place(team, Vector3(0), 0);
  ShowName(team, false);
  MivoRoot::GetInstance<DressClothStateSignal>()->Dispatch();
  OnTurnStarted(side);
  co_await DanceMoves(side);
  ClearEffects();
  OnTurnEnded(side);
}

// The music does not wait for slow frames, but game time does. So moves and the last pose last as long as the
// music says, and who fell behind it catches up.
Routine DancePerformance::DanceMoves(Side side) {
  const auto clips = MivoRoot::GetInstance<AnimationConfigData>();
  TeamControl& team = *Of(side).team;
  const ListOf<GameSkillsData>& moves = Of(side).moves;
  const auto catchUp = [&team](double seconds) {
    team.Advance(static_cast<float>(seconds));
    GameCameraAniControl::Advance(static_cast<float>(seconds));
  };
  constexpr double kUnnoticed = 0.001;
  double passed = 0;  // of the present move
  LetAudienceDance();
  for (std::size_t i = 0; i <= moves.size(); ++i) {
    const bool isPose = i == moves.size();
    if (!isPose && !moves[i]) continue;
    if (isPose) {
      std::string rig = "CameraAnim/camera@dance_end_0" + std::to_string(team.TeamRoleNum());
      team.PlayEndPos(rig);
      Film(rig, Aside(side));
    } else {
      const GameSkillsData& move = *moves[i];
      team.Play(clips->GetKvAnimationData(move.AnimName));
      Film(move.AniCameraPath + "_" + std::to_string(team.TeamRoleNum()), Aside(side));
      // Every second one.
      if (i % 2 == 1) stage_.host->Run(MivoWait::WaitForTime(move.CheerTime, [this] { CheerMove(); }));
    }
    if (passed > kUnnoticed) catchUp(passed);
    const double length = ClipLength(team);
    while (passed + Time::UnscaledDelta() / 2 < length) {
      if (side == Side::Mine && !isPose)
        OnMoveProgress(static_cast<int>(i), static_cast<float>(passed / length));
      co_await NextFrame();
      if (Time::Scale() == 0) continue;
      passed += Time::RealDelta();
      const double lost = Time::RealDelta() - Time::Delta();
      if (lost < kUnnoticed) continue;
      catchUp(lost);
      if (const auto audience = Audience()) audience->Advance(static_cast<float>(lost));
    }
    passed -= length;
  }
}

Ref<Animator> DancePerformance::Audience() const {
  return stage_.scene->Find<Animator>();
}

// Starts anew with each music, so that all move on its beat.
void DancePerformance::LetAudienceDance() const {
  if (const auto audience = Audience()) audience->Play("Play");
}

void DancePerformance::Cheer() {
  MivoAudio::PlaySound(KvRandom::Bool() ? "sound_effect/contest_13_handclap" : "sound_effect/small_cheer");
}

// ---- Effects

void DancePerformance::StartEffects(Side side, ListOf<GameSceneEffectData> effects) {
  effects_ = stage_.host->Run(ReplayEffects(side, std::move(effects)));
}

// One a frame at most: those of one time come one after another.
Routine DancePerformance::ReplayEffects(Side side, ListOf<GameSceneEffectData> effects) {
  EffectClock clock;
  for (const auto& effect : effects) {
    if (!effect) continue;
    while (clock.Now() < effect->m_Time) {
      co_await EndOfFrame();
      clock.Tick();
    }
    shownEffects_.Show(effect->Category(), effect->m_Index, *Of(side).team, stage_.effects, effect->m_Time);
    co_await EndOfFrame();
    clock.Tick();
  }
}

void DancePerformance::ClearEffects() {
  stage_.host->Stop(effects_);
  shownEffects_.Clear();
  KvTool::RemoveAllChildren(stage_.effects->Host());
}

// ---- Camera

float DancePerformance::Film(const std::string& rig, float aside) const {
  return GameCameraAniControl::CreateCameraAnim(rig, stage_.rigs, aside)->Length();
}

void DancePerformance::LookUp() const {
  GameCameraAniControl::ClearCameraAnim();
  Transform& camera = stage_.camera->Host().Transform();
  camera.SetLocalPosition(kTitleView);
  camera.SetLocalAngles(kTitleAngles);
}

void DancePerformance::LetWatch(Side side) const {
  constexpr float kCloseTogether = 0.55f;
  TeamControl& team = *Of(side).team;
  Place(team, kWatchPlace, kWatchAngle);
  team.StepApart(kCloseTogether, 0);
  team.SetAudienceState(true);
}

}  // namespace Game
