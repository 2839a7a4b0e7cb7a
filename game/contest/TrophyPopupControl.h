// The way of thirty wins, five of which bring a trophy. The player's portrait stands where the player is, and
// the next trophy shines beside the wins that lead to it. After a battle that was won the portrait hops on,
// the new step lights up, and a trophy flies to the player.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "game/progress/GameGlobalData.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Game {

// A win on the way.
class NodeControl : public Component {
 public:
  // "target" is its number; so many are done.
  virtual void InitUI(int done, int target);
  void ShowComplete();

  void Members(MemberList& list) override;

 protected:
  virtual void OnComplete();

 private:
  Ref<Image> progress_, completeFlags_;
  std::shared_ptr<Sprite> unCompleteSprite_, completeSprite_;
  std::string effectName_;  // a template
};

// A win that brings a trophy.
class TargetTrophy : public NodeControl {
 public:
  void InitUI(int done, int target) override;
  const Ref<Image>& Trophyicon() const { return trophyicon_; }

  void Members(MemberList& list) override;

 protected:
  void OnComplete() override;

 private:
  void ShowWon(bool isWon);

  int targetNum_ = 0;
  Ref<Image> trophyicon_;
  Ref<Label> winNum_;
};

class TrophyPopupControl : public MivoGenericPopupBase {
 public:
  void ShowPopup() override;
  void CloseBtnClick() override;
  void OnResized() override;
  void Members(MemberList& list) override;

 protected:
  void Init() override;
  void OnShowFinished() override;
  void OnButtonClickWithButtonName(const std::string& buttonName) override;

 private:
  void BuildTrack();
  // Brings the present win to the middle of the screen, once its place is known.
  Routine Center();
  void ShowGoal();
  Routine ShowNewWin();
  // After so many wins.
  void UpdateTip(int count);
  void ShowNext(int wins);
  // Puts the portrait on that step.
  void StandAt(int win, float time);
  bool IsAfterBattle() const { return globalData_->CurSceneID() == MivoSceneID::Contest; }

  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<GameGlobalData> globalData_{this};

  Ref<Image> profileBG_, profileImage_, prizeTrophy_;
  Ref<Label> battleInfo_, tips_;
  Ref<LineLayout> progressPanel_;
  Ref<SceneObject> prizeTrophyRoot_, mask_, light_;
  Ref<SceneObject> winner_;  // the player, who holds a new trophy up
  Ref<SceneObject> hero_;    // and to whom it flies
  Ref<Image> nextTrophy_;
  Ref<SceneObject> battle_;  // the way to the next win, on the map only
  Ref<ScrollView> scrollRect_;
  std::vector<Ref<NodeControl>> allNodeControls_;
  Ref<NodeControl> goleNode_;  // of the win to look at
  bool haveRepair_ = false;    // it is not the player's last win
  float contentWidth_ = 0;
  float margin_ = 0, tipSize_ = 0;  // of page and words, as the template has them
};

}  // namespace Game
