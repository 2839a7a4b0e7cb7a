// The way of thirty wins, five of which bring a trophy. After a battle that was won the new step lights up,
// and a trophy flies to the player.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "game/progress/GameGlobalData.h"
#include "studio/MivoGenericPopupBase.h"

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
  Ref<Image> _progress, _completeFlags;
  std::shared_ptr<Sprite> _unCompleteSprite, _completeSprite;
  std::string _effectName;  // a template
};

// A win that brings a trophy.
class TargetTrophy : public NodeControl {
 public:
  void InitUI(int done, int target) override;
  const Ref<Image>& Trophyicon() const { return _trophyicon; }

  void Members(MemberList& list) override;

 protected:
  void OnComplete() override;

 private:
  void ShowWon(bool isWon);

  int _TargetNum = 0;
  Ref<Image> _trophyicon;
  Ref<Label> _winNum;
};

class TrophyPopupControl : public MivoGenericPopupBase {
 public:
  void ShowPopup() override;
  void CloseBtnClick() override;
  void Members(MemberList& list) override;

 protected:
  void Init() override;
  void OnShowFinished() override;

 private:
  void BuildTrack();
  // Brings the present win to the middle of the screen.
  Routine Center();
  Routine ShowNewWin();
  void UpdateTip(int count);
  bool IsAfterBattle() const { return GlobalData->CurSceneID() == MivoSceneID::Contest; }

  Inject<GameRecordStateModel> RecordStateModel{this};
  Inject<GameGlobalData> GlobalData{this};

  Ref<Image> profileBG_, _profileImage, _prizeTrophy;
  Ref<Label> _battleInfo, _tips;
  Ref<LineLayout> _progressPanel;
  Ref<SceneObject> _prizeTrophyRoot, _mask, _light;
  Ref<ScrollView> _scrollRect;
  std::vector<Ref<NodeControl>> _allNodeControls;
  Ref<NodeControl> _goleNode;  // of the win to look at
  bool _haveRepair = false;    // it is not the player's last win
  float contentWidth = 0;
};

}  // namespace Game
