// Girls against boys: the fans of both over all battles, and who has won the last one. The player's side is
// the left one. It slides in from above.
#pragma once

#include <memory>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Camera.h"
#include "engine/view/Particles.h"
#include "game/progress/GameGlobalData.h"
#include "game/progress/GameRecordStateModel.h"
#include "scenes-ui/GameView.h"

namespace Game {

class RoleScorePanelControl : public GameView {
 public:
  // Shows what the record says, beside the screen. Of that, so many fans of each side are yet to fly there.
  void InitUI(int newGirlFans = 0, int newBoyFans = 0);
  void SetPanelEnable(bool enable);
  // Who stands for a side. Where nobody does when it slides in, it is the girl or the boy who can be played.
  void ShowHead(RoleGender gender, std::shared_ptr<Sprite> head);
  // Leaves, and comes back with what the record says now.
  void RefreshScore();

  // New fans fly to a side from a point of the screen, given in fractions of it, and are counted there.
  void UpdateGirlScore(int score, Vector3 point) { UpdateScore(girl_, score, point); }
  void UpdateBoyScore(int score, Vector3 point) { UpdateScore(boy_, score, point); }

  // Both bars are alike then: who has won a battle may still have fewer fans in all.
  Routine HideNumbers();
  void ShowWinnerCorwn(bool isGirlWin);
  void ShowWinnerCorwnwithoutAnim(bool isGirlWin);

  void OnCreated() override;
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  struct Side {
    Ref<Label> score;
    Ref<UiRect> progress;
    Ref<Particles> effect;
    Ref<Image> head;
    bool hasHead = false;
    Ref<SceneObject> crown;  // may be missing
    int number = 0;
  };

  void TakeMissingHeads();
  void UpdateScore(Side& side, int score, Vector3 point);
  void Count(Side& side, int score);
  void ShowNumber(Side& side, int number);
  void SetProgress(float girlShare);
  static void ShowBar(const Side& side, float length, bool isLeft);
  void ChangeSides();
  void Slide(bool isIn, Callback<> then = nullptr);

  Inject<Game::GameRecordStateModel> gameRecordStateModel_{this};
  Inject<GameGlobalData> gameGlobalData_{this};

  Side girl_, boy_;
  bool girlsAreLeft_ = true;
  Ref<Camera> renderCamera_;
  float posY_ = 60;  // in it is so far below its edge, out so far above
};

}  // namespace Game
