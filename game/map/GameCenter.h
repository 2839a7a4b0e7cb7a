// The player's achievements: the way to the phone's own screens, and what the game itself shows of them.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/progress/GameCenterData.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Game {

// The profile's buttons to the phone's game service, for players who may use it. Other machines have none.
class GameCenter : public GameView {
 public:
  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void InitStatus();
  void OnUIButtonClick(Ref<MivoUINormalButton> button);

  Inject<MivoUIButtonClickSignal> uiButtonClickSignal_{this};
  Ref<SceneObject> gameCenterIOS_, gameCenterGP_, leaderBoardGP_;
};

// Says that some clothes have to be won, and leads on to the achievements.
class ViewAchievementsPopup : public MivoGenericPopupBase {
 protected:
  void OnButtonClickWithButtonName(const std::string& buttonName) override;
};

// How far the player has come in one of the things that count, and the way to where it is done.
class AchievementCard : public GameView {
 public:
  void OnStarted() override;
  void AddListeners() override;
  void Members(MemberList& list) override;

 private:
  void Go(Ref<MivoUINormalButton> button);

  Inject<GameGlobalData> globalData_{this};
  Inject<MivoRemovePopupSignal> removePopupSignal_{this};

  AchievementFamily family_ = AchievementFamily::Training;
  Ref<MivoUINormalButton> button_;
  Ref<Image> bar_;
  Ref<Label> count_;
  std::vector<Ref<SceneObject>> stars_;  // of the steps that were reached
  Ref<SceneObject> go_, done_;
  Ref<SceneObject> hint_;  // on the card whose next star is nearest
};

}  // namespace Game
