// Where the player makes up the dance: places for the moves above, all moves below. The crew shows each move
// that is used, and the whole routine on request. What is chosen stays here until the dance begins.
#pragma once

#include <vector>

#include "game/contest/ContestData.h"
#include "game/tutorial/RestGuide.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/widgets/MivoScrollControl.h"

namespace Game {

class ContestSceneManager;
class GameDanceNextButton;
class GameDanceShowSkillButton;

class GameDanceSelectDanceUIControl : public GameView {
 public:
  // Fixes the routine for the battle.
  void SaveSelectSkill();

  // The crew dances what there is so far.
  void ShowCurSelectSkill();
  void StopCurSelectSkill();

  // The first empty place, or none.
  Ref<GameDanceSelectSkillItemButton> GetLastSelectSkill() const;
  // The place under this point of the screen, or none.
  Ref<GameDanceSelectSkillItemButton> GetTouchSelectSkillItem(Vector2 position) const;
  // The dance may begin: at most bonus places are empty.
  bool IsFillOver() const;
  // The move's picture flies to the place, which takes the move over.
  void FlyToSkillParent(const std::shared_ptr<GameSkillsData>& skillData, const Ref<Image>& image,
                        const Ref<GameDanceSelectSkillItemButton>& place) {
    Run(FlyToPlace(skillData, image, place));
  }
  // For the places, whenever one is filled or emptied.
  void ShowPlayDanceButton();

  // The moves that bring extra fans glow, and one of them is in sight.
  void LightBonusMoves();
  // While somebody speaks nothing looks out from behind the words.
  void ShowHint(bool isOn);

  void OnStarted() override;
  void OnFrame() override;
  void OnPause(bool isPaused) override;
  // The list of moves gets its width.
  void OnResized() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  // A panel of this step, with its places on and beside the screen.
  struct Slide {
    Ref<SceneObject> panel;
    bool isVertical;
    float on, off;
  };
  std::vector<Slide> Slides() const;

  void InitMoves();
  // The place that may stay empty decides battles: it beats until it is filled, and a hand shows a move for
  // it. None ends that.
  void InviteTo(const Ref<GameDanceSelectSkillItemButton>& gift);
  // The first move that could be added now, or none.
  Ref<GameDanceSkillListItemButton> FreeMove() const;
  bool IsInSight(const GameDanceSkillListItemButton& move) const;
  void ContstStepCommond(ContestStep step);
  // Whatever a finger drags.
  void PutBackMoves();
  void OnDanceSkillBtnClick(Ref<GameDanceSkillListItemButton> button,
                            Ref<GameDanceSelectSkillItemButton> place);
  Routine FlyToPlace(std::shared_ptr<GameSkillsData> move, Ref<Image> image,
                     Ref<GameDanceSelectSkillItemButton> place);
  void SetCurSelectTip(const Ref<GameDanceSelectSkillItemButton>& place);
  Routine ShowRoutine();

  Inject<GameDanceSkillItemBtnClickSignal> danceSkillItemBtnClickSignal_{this};
  Inject<ContestStepControlSignal> stepSignal_{this};
  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<Game::ContestData> contestData_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<Game::ContestGlobalData> contestGlobalData_{this};

  Ref<MivoScrollControl> skillItemScroll_;
  float moveWidth_ = 0;  // in the list, about
  Ref<GameDanceShowSkillButton> showSkillBtn_;
  Ref<GameDanceNextButton> nextBtn_;
  Ref<SceneObject> selectSkillTrans_, skillsTrans_, backToStage_, selectDone_, musicButton_;
  std::vector<Ref<GameDanceSkillListItemButton>> buttonList_;
  std::vector<Ref<GameDanceSelectSkillItemButton>> selectSkills_;  // in the order of the dance
  Ref<GameDanceSelectSkillItemButton> gift_;                       // beats now
  RoutineHandle preview_;
  RestGuide restGuide_{6};
  bool isOpen_ = false;  // it is this step's turn
};

// The dance may begin.
class GameDanceNextButton : public MivoUINormalButton {
 public:
  void Show();
  void Hide();
  // A hand that points at it.
  void ShowTip();
  void HideTip();

  void OnClick() override;
  void Members(MemberList& list) override;

 private:
  bool inShow_ = false, hasTip_ = false;
  Ref<SceneObject> tip_;
};

// Lets the crew dance the routine. Grey until it is complete.
class GameDanceShowSkillButton : public MivoUINormalButton {
 public:
  void ChangeButtonStatus(bool enable);
  bool IsTouchEnabled() const override { return enable_ && MivoUINormalButton::IsTouchEnabled(); }

  void Members(MemberList& list) override;

 private:
  bool enable_ = false;
  Ref<Image> icon_;
  Colour onColour_{1, 1, 1, 1}, offColour_{0.6f, 0.58f, 0.75f, 1};
};

}  // namespace Game
