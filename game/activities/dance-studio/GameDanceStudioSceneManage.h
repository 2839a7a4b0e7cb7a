// The dance studio: a teacher dances some moves, and the player repeats them by tapping their pictures. Every
// round has one move more. All of it keeps to the music's beat.
#pragma once

#include <set>
#include <string>

#include "game/activities/ActivitySceneBase.h"
#include "game/activities/dance-studio/GameDanceStudioUIControl.h"
#include "game/progress/TutorialPosition.h"

namespace Game {

enum class DanceStudioSceneStatus {
  DanceStudioSceneStatus_None,
  DanceStudioSceneStatus_Init,
  DanceStudioSceneStatus_SelectDiff,
  DanceStudioSceneStatus_Teaching,
  DanceStudioSceneStatus_Play,
  DanceStudioSceneStatus_Finished
};

class GameDanceStudioSceneManage : public ActivitySceneBase {
 public:
  const Ref<MivoRoleEntity>& RoleTeacher() const { return roleTeacher_; }

  void OnFrame() override;
  void OnPause(bool isPaused) override;
  void Members(MemberList& list) override;

 protected:
  // Thumbs that take turns overlap, and a move that is not heard makes the next one wrong.
  bool NeedsTwoFingers() const override { return true; }
  void AddListeners() override;
  void initScene() override;
  void initCharacter() override;
  void initUI() override;
  void KeepEarned() override;
  bool IsTutorial() const override { return PositionOf(*recordStateModel_) == TutorialPosition::ToTraining; }
  void PlaySceneBgMusic() override;
  void OnLoadingFinished() override;
  void HandleGlodBarComplete() override;
  void OnPopupClose(const std::string& key) override;

 private:
  enum class Dancer { Teacher, Player };

  void CreateTeacher();
  static void Place(const MivoRoleEntity& role, const std::string& controller, Vector3 position,
                    Vector3 angles, float size);

  void KeepTeacherInView() const;
  void HelpWhoRests(bool areMovesThere);

  void ChangeSceneStatus(DanceStudioSceneStatus status);

  // ---- A training
  Routine ShowTeaching();
  Routine ShowRound();
  Routine ShowMoves();
  Routine ShowPlayerDance();
  Routine ShowFinish();
  // Until the next one of the music.
  Routine WaitForBeat();
  double SinceBeat() const;
  // From that beat on; but for the clip's last moment, so that the next one can begin on the beat.
  Routine Dance(Ref<MivoRoleEntity> role, KvAnimation clip);
  void Light(Dancer dancer);
  void StandBy() const;
  // The teacher does, from this beat on. Praise comes first.
  void ClapAlong() const;

  void OnDanceSkillButtonClick(Ref<GameDanceStudioSkillIconButton> button);
  void OnRightMove();
  void OnWrongMove();
  void Praise();
  static void PlayDanceClickEffect(SkillIcon icon);
  void ShowHandClickGuide();
  void HideHandClickGuide();
  void OnTryAgainClose();
  void BeginAnew();

  // ---- Its reward
  void SetSceneProcress(int size);
  bool HasDoneAllRounds() const { return studioData_->m_CurRounds >= sequenceLength_; }
  void CompleteTraining();
  void AddVisit() override;

  Inject<GameDanceStudioSkillIconBtnClickSignal> skillClickSignal_{this};
  Inject<GameDanceStudioData> studioData_{this};
  Inject<GoldFlyToScoreBarFinishSignal> goldFlySignal_{this};
  Inject<GoldScoreBarResetSignal> goldResetSignal_{this};

  Ref<SceneObject> guidParent_;
  Ref<GameDanceStudioUIControl> danceStudioUIControl_;
  Ref<SceneObject> lightTrans_;

  DanceStudioSceneStatus sceneStatus_ = DanceStudioSceneStatus::DanceStudioSceneStatus_Init;
  Ref<MivoRoleEntity> roleTeacher_;
  Ref<KvGuideManager> guideManager_;
  RoutineHandle training_;
  GameDanceStudioData::Moves cacheDiffcultAnimations_;  // what a video brings back
  int sequenceLength_ = 0;                              // rounds of this visit
  int curSkillIconIndex_ = -1;                          // the last move that was tapped rightly
  int teacherRound_ = 0;
  bool finished_ = false;
  bool hasLookedAway_ = false;  // since the teacher has begun
  float restTime_ = 0;
  bool isHelped_ = false;            // in this round
  std::set<int> sceneProcressStep_;  // sequences that have earned their gold
  // The last one that was waited for, by the real clock, as if the music had never paused.
  double beat_ = 0;
  double pauseStart_ = 0;
};

}  // namespace Game
