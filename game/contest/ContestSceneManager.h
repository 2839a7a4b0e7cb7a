// The scene of a dance battle. It leads through the steps of ContestStep:
//
//   DesignStage <-> DesignDance -> PlayDance -> SaveVideo -> ShowFinalScore -> the result -> the map
//
// A player's first battle begins with the dance. What the player sets up lies in ContestData; the show itself
// is a DancePerformance, and the result a ContestResultShow, which leads to the map.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/motion/Animator.h"
#include "engine/view/Camera.h"
#include "game/common/GameGenericSceneBase.h"
#include "game/contest/AnimationConfigData.h"
#include "game/contest/ContestData.h"

namespace Game {

class ContestCamera;
class ContestCategoryButton;
class ContestDesignStageControl;
class ContestPerformance;
class ContestPlayDanceUIControl;
class ContestResultShow;
class DummyDancerControl;
class GameDanceSelectDanceUIControl;
class GameTalkControl;
class MainDancerControl;
class PlayerPositionControl;

class ContestSceneManager : public GameGenericSceneBase {
 public:
  ContestSceneManager();
  ~ContestSceneManager() override;

  // The player's crew shows this move. One at a time.
  void ShowCurSkill(const std::shared_ptr<GameSkillsData>& skillData);

  void OnStarted() override;
  void OnResized() override;
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void OnUnRegister() override;
  void AddListeners() override;
  void RemoveListeners() override;
  void initCharacter() override;
  void cleanCharacter() override;
  void initScene() override;
  void cleanScene() override;
  void PlayEnd() override;
  void OnLoadingFinished() override;
  void OnBackButtonClick() override;
  void OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& button, const std::string& name) override;
  void PlaySceneBgMusic() override;
  Routine PlayBgMusic() override;
  void OnPopupClose(const std::string& key) override;
  void Pause(bool isPause) override;
  // The outfit is complete, not the scene: the dance starts.
  void SceneComplete() override { stepSignal_->Dispatch(ContestStep::PlayDance); }

 private:
  friend class ContestPerformance;

  // ---- Characters
  // One a frame: all together they would hold the game up, and with it those who dance before the curtain.
  Routine BringDancers();
  Ref<MainDancerControl> InitMainDancer();
  Ref<DummyDancerControl> CreateTeamrole(const TeamRoleData& member);
  void CreateJudgment();
  // The scene is ready once the player's portrait is there.
  Routine TakePortrait();

  // ---- Steps
  void PartyStepCommond(ContestStep step);
  void DesignStage();
  void DesignDance();
  Routine HideSpeaker();
  void PlayDance();
  Routine Perform();
  void ShowFinalScore();
  // The place of the winner, and the medal.
  Routine ShowGetPride();
  void OnSelectCategory(Ref<ContestCategoryButton> button);
  void OnPick(ContestCategory category);
  void TryMusic();
  Routine ShowAllMoves();
  void OnDanceSkillItemBtnClick(Ref<GameDanceSkillListItemButton> button,
                                Ref<GameDanceSelectSkillItemButton> place);
  Routine ShowSkillDanceAni(std::shared_ptr<GameSkillsData> skillData);
  // The performance gets its own interface; what served the design goes.
  void UpdateSceneAssets();
  // Both crews and the referee stand before the audience.
  void ShowSoreViewPos();

  // ---- Music: a song of the player's own, or that of the stage
  void SetBGMEnable(bool enable);
  void PauseBgMusic(bool pause);
  void PauseSound();
  void ResumeSound();

  // ---- The result
  void OnDialogClose(DanceDialogType type);
  void ShowResult();
  void PlayOwnMusic();

  Inject<ContestStepControlSignal> stepSignal_{this};
  Inject<GameDanceSkillItemBtnClickSignal> danceSkillItemBtnClick_{this};
  Inject<ContestData> contestData_{this};
  Inject<GameTalkDialogCloseSignal> talkDialogCloseSignal_{this};
  Inject<Game::ContestGlobalData> contestGlobalData_{this};
  Inject<MivoSceneInitFinishSignal> sceneInitFinishSignal_{this};
  Inject<Game::AnimationConfigData> animationConfigData_{this};
  Inject<AppleMusicSoundSignal> appleMusicSoundControl_{this};

  // ---- From the scene
  Ref<Transform> cameraAnimRoot_, teammateParent_, effectRoot_;
  Ref<Transform> sceneModelRoot_, sceneDecorateRoot_, playerdecorateRoot_;
  Ref<Camera> uiRoot_;
  Ref<GameTalkControl> talkControl_;
  ContestStep startStep_ = ContestStep::None;   // of every battle but the first
  Ref<SceneObject> podium_;                     // may be missing
  std::vector<Ref<SceneObject>> canCleanedUI_;  // go when the performance begins
  float needShadowStrength_ = 0.5f, shadowFlowerY_ = -0.01f;

  // ---- While it runs
  Ref<ContestDesignStageControl> designStageControl_;
  Ref<GameDanceSelectDanceUIControl> danceSkillUIControl_;
  Ref<ContestPlayDanceUIControl> playDanceUIControl_;
  Ref<ContestResultShow> resultShow_;
  Ref<PlayerPositionControl> positionControl_;
  Ref<TeamControl> myTeam_, opponentTeam_;
  Ref<MivoRoleEntity> judgment_;
  Ref<Animator> mic_;
  Ref<Camera> mainCamera_;
  Ref<ContestCamera> camera_;
  std::unique_ptr<ContestPerformance> performance_;
  RoutineHandle skillPreview_;
  ContestCategory category_ = ContestCategory::Decorate;  // of the stage design, for the way back
  bool hasNewSpeakers_ = false;
  bool todance_ = false;
  bool curPlayMusicSong_ = false;  // the player's own song was playing before the pause

  // ---- To be put back as it was
  Ref<Transform> originParent_;
  int recordSleepTimeOut_ = 0;
  float recordShadowStrength_ = 0, shadowFlowerRecord_ = 0;
};

}  // namespace Game
