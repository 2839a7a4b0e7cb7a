// The tasks of the current challenge, as activities show them: a card for each with the way there, and the
// button to the battle, which pulses once all are done.
//
// An activity takes the template "ui/ChallengePanel". It lies there unseen until ShowPopup.
#pragma once

#include <memory>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/Particles.h"
#include "game/progress/GameGlobalData.h"
#include "scenes-ui/BackButtonView.h"
#include "studio/screens/MivoUIButtonSignals.h"

namespace Game {

class ChallengeTrophyButton;

// The activity of a task, as a small disc.
std::string DiscOf(MivoSceneID scene);

// One card. Its button has the card's index as key.
class ChallengeTaskUI : public GameView {
 public:
  void SetTaskData(int index, const std::shared_ptr<GameTaskData>& data);
  // The tick of a task that was done just now.
  Routine PlayAnim(bool complete);
  void FreshAnim() { Run(PlayAnim(complete_)); }
  bool LeadsOn() const { return go_ && go_->Active(); }
  const Ref<SceneObject>& Way() const { return go_; }
  // Lets the button that leads on beat.
  void Beckon(bool isNext);

  void Members(MemberList& list) override;

 private:
  void ShowTick(bool isShown);
  void EndAnim();

  Inject<GameGlobalData> gameGlobalData_{this};

  Ref<Image> card_, icon_;  // the icon tells the activity without a word
  Ref<Label> taskName_;
  Ref<SceneObject> isDone_, go_;
  Ref<MivoUINormalButton> normalButton_;
  Ref<Particles> particle_;
  bool mapPopup_ = false;  // shows a tick at once
  bool complete_ = false;
};

// What the panel and the map's popup share: the cards, and the button to the battle.
class ChallengeTasksView : public BackButtonView {
 public:
  // The button that beats: the way to the next task, or to the battle. There may be none.
  Ref<SceneObject> NextWay() const;

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;
  // Any button of the game.
  virtual void OnMivoUINormalButtonClick(Ref<MivoUINormalButton> button) = 0;

  void SetTasksData(const ListOf<GameTaskData>& tasks);
  void ShowBattle(bool isReady);

  Inject<MivoUIButtonClickSignal> buttonClickSignal_{this};
  Inject<GameGlobalData> gameGlobalData_{this};

  std::vector<Ref<ChallengeTaskUI>> tasks_;

 private:
  Ref<ChallengeTaskUI> NextTask() const;

  Ref<SceneObject> battleEnable_, battleUnEnable_;
};

class ChallengePanel : public ChallengeTasksView {
 public:
  // That of the present scene, if it has one, is shown.
  static bool IsOpen() { return present_ && present_->show_; }
  // It lies over that place of the interface, given in the world.
  static bool Covers(Vector3 position);

  bool Show() const { return show_; }
  float Width() const;  // that it takes from the screen
  // "action" is called so many seconds after it has come in; then ticks of new tasks are shown, and if
  // wanted it goes. With a time of 0 it just stays.
  void ShowPopup(Vector3 position, float time, Callback<> action, bool needHide);
  void HidePopup();

  void FreshTask();
  void FreshBasePanel();
  void Fresh() {
    FreshTask();
    FreshBasePanel();
  }
  void FreshTaskAnim();

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnResized() override;
  void Members(MemberList& list) override;

 protected:
  bool OnBackButtonPress() override;
  void OnMivoUINormalButtonClick(Ref<MivoUINormalButton> button) override;

 private:
  // Beside a whole crew, a narrow screen has the words below the pictures.
  void ChooseShape();
  Routine DelayFresh(float time, Callback<> action, bool needHide);
  void ScaleTo(float size, Callback<> then);
  void FreshTrophy();
  void OnTrophyButtonClick(int index, std::shared_ptr<ChallengeData> data, Vector3 position);

  static inline Ref<ChallengePanel> present_;

  Ref<ChallengeTrophyButton> trophy_;  // the opponent, who opens and closes the panel
  Ref<Image> portrait_;                // behind the head
  Ref<SceneObject> parent_;            // grows and shrinks
  Ref<SceneObject> card_;
  Ref<Label> title_;
  Ref<Image> rival_, rivalHead_;  // above the title
  Ref<SceneObject> grid_, battle_;
  Ref<SceneObject> narrowGrid_;       // none where all screens show the wide one
  float wideFrom_ = 0;                // width of the screen
  bool show_ = false, goes_ = false;  // is shown; goes by itself
  // It comes over what the player is busy with, such as clothes. Fingers that land until then meant that.
  double seenAt_ = 0;
  double landedAt_ = 0;  // the last one
};

}  // namespace Game
