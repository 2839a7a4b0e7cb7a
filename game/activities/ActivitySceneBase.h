// The base of all activities. It does what the challenge asks of each of them: it shows the tasks, leads on
// and back, and ticks the task once the gold bar is full. An activity adds only its own play.
//
// Its scene gives it a "challengePanel" (the template "ui/ChallengePanel") and a "backButton"; both may be
// missing.
#pragma once

#include <string>

#include "game/common/ChallengePanel.h"
#include "game/common/GameGenericSceneBase.h"
#include "game/tutorial/RestGuide.h"

namespace Game {

class ActivitySceneBase : public GameGenericSceneBase {
 public:
  // How often the player has completed this activity, where it counts that.
  int Visits() const;

  void OnPause(bool isPaused) override;
  void OnQuit() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void initScene() override;
  void initUI() override;
  void PlayEnd() override;
  void OnLoadingFinished() override;
  void SceneComplete() override;
  void OnBackButtonClick() override;
  void OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& button, const std::string& name) override;

  // The tutorial is played in this scene now: it allows no way back.
  virtual bool IsTutorial() const { return false; }
  // The gold bar is full. Completes the activity when the challenge asked for it. Stories of the tutorial
  // start here. All that it changes is stored as one change with the rest of the activity's end.
  virtual void HandleGlodBarComplete();
  // The player leaves, or turns away from the game: stores what is earned but still on its way. Who comes
  // back sees it arrive all the same.
  virtual void KeepEarned();

  // The challenge wants this activity, and it was not done when the player came.
  bool HasOpenTask() const { return hasOpenTask_; }
  void ReportTask();
  // Reports the activity as done, opens the panel and ticks the task there.
  void CompleteTask(bool needHide = true);
  // The same where the panel lies over things to choose from: it waits until fingers rest.
  void CompleteTaskAtRest();
  void SetVisits(int count);
  // Once, however often it is told.
  void CountVisit();
  bool IsCounted() const { return isCounted_; }
  // Stores one more, in whatever the activity counts.
  virtual void AddVisit() { SetVisits(Visits() + 1); }
  static constexpr float kPanelTime = 0.4f;  // until the panel shows the new tick
  // See ChallengePanel::ShowPopup.
  void ShowChallengePanel(float delay, Callback<> action, bool needHide = true);
  void HideChallengePanel();
  // Leads whoever rests to that button. To be called in each frame: with WayOn() by activities whose own
  // hints end there.
  void LeadTo(const Ref<SceneObject>& next) { nextGuide_.OnFrame(next); }
  // Stars and hearts fly up from there, for something done well.
  void ThrowStars(Vector3 place);

  Inject<GoldSocreBarCompleteSignal> goldScoreBarCompleteSignal_{this};
  Inject<MivoSceneCompleteSignal> sceneCompleteSignal_{this};
  Inject<IGameDB> gameDB_{this};

  Ref<ChallengePanel> challengePanel_;
  Ref<SceneObject> backButton_;

 private:
  Routine ShowTickAtRest();

  bool hasOpenTask_ = false;
  bool isCounted_ = false;
  Ref<SceneObject> stars_;
  RestGuide nextGuide_{4};
};

}  // namespace Game
