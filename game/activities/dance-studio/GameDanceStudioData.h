// The state of a training in the dance studio: the moves, the levels, and how far the player has come.
//
// A training of n rounds: the teacher dances one move, then two, and so on, and the player repeats them.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "characters/KvAnimationData.h"
#include "engine/core/Math.h"
#include "game/progress/GameGlobalData.h"

namespace Game {

enum class SkillIcon { SkillIcon_Body, SkillIcon_Hand, SkillIcon_Head, SkillIcon_Foot, SkillIcon_None };
BOOST_DESCRIBE_ENUM(SkillIcon, SkillIcon_Body, SkillIcon_Hand, SkillIcon_Head, SkillIcon_Foot, SkillIcon_None)

struct DanceStudioSkillData {
  int m_skillLevel;
  int m_sequenceLength;  // rounds
};

struct GameStudioAnimationData {
  KvAnimation m_AnimationData;
  SkillIcon m_Skill = SkillIcon::SkillIcon_None;
};

class GameDanceStudioData : public Injectable {
 public:
  using Moves = std::vector<GameStudioAnimationData>;

  // Where everything stands.
  static constexpr Vector3 MainCameraInitPos{0, 1.055f, 3.286f}, MainCameraInitEulerAngles{5, -180, 0};
  static constexpr Vector3 PlayerInitPos{-0.81f, 0, -0.08f}, PlayerInitEulerAngles{0, 15, 0};
  static constexpr Vector3 TeacheInitPos{0.78f, 0, -0.08f}, TeacheInitEulerAngles{0, -15, 0};

  static constexpr int m_FirstStarRounds = 1, m_SecondStarRounds = 2, m_ThirdStarRounds = 3;

  GameDanceStudioData();

  static std::string GetAnimatorControl(bool isGirl) { return isGirl ? "Studio_girl" : "Studio_boy"; }
  static std::string GetTeacherAnimatorControl() { return "Studio_boy"; }

  int GetCurSkillLevel() const;
  // That of the player's level, or the nearest one.
  const DanceStudioSkillData& GetStudioSkillData() const;

  // What the player does after a wrong tap.
  KvAnimation GetFaultAniData() const;
  // Adds a move by chance, other than the one that was drawn last.
  void GetDifficultAnimationData();
  // The player has repeated the whole sequence.
  void SetFinishStepData();
  // From the first round on.
  void Reset();
  // For who gives up.
  void ReduceLevel();

  Moves m_CurStudioAnimationDatas;  // the sequence
  int m_CurRounds = 0;              // done
  int m_CurStep = 1;                // the round that is shown
  int m_CurStarCount = 0;
  // The answer of the try-again popup.
  bool m_TryAgain = false, m_RVTryAgain = false;

  bool m_SkillIconCanTouch = false;
  // The only move that can be tapped; None for all.
  SkillIcon m_CurGuidSkillIcon = SkillIcon::SkillIcon_None;

 private:
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};

  Moves gameStudioAnimationDatas_;
  int fontSkillIndex_ = -1;  // drawn last
};

}  // namespace Game
