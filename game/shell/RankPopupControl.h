// The fans ranking: fifty dancers, and the player among them. When the player has won fans, the own row climbs
// to its new place before their eyes.
//
// The template "Camera_Rank" opens by itself and takes itself away. While its "FTUEFlag" is active, stories wait.
#pragma once

#include <vector>

#include "engine/injection/Signal.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiRect.h"
#include "game/shell/GameGlobalData.h"
#include "scenes-ui/GameView.h"
#include "scenes-ui/IBackButtonService.h"
#include "studio/MivoUIButtonSignals.h"

namespace Orvane {
class BackButtonService;
}

namespace Game {

// The ranking has closed.
struct RankPopupCloseSignal : Signal<> {};

class RankItemButton : public GameView {
 public:
  static Ref<RankItemButton> Create(const Ref<Transform>& parent, const RankCharacterData& data);

  void SetNumber(int place);

  void Members(MemberList& list) override;

 private:
  void SetData(const RankCharacterData& data);

  Ref<SceneObject> bgImage1;  // of the player's row
  Ref<Image> rankIcon, headIcon, headBg;
  Ref<Label> rankText, nameText, scoreText;
};

class RankPopupControl : public GameView, public IBackButtonListener {
 public:
  void CloseBtnClick();

  void SubscribeToBackButtonEvent() override;
  void UnSubscribeFromBackButtonEvent() override;
  bool HandleBackButtonPress() override { return OnBackButtonPress(); }
  virtual bool OnBackButtonPress();

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;

 private:
  void OnUIButtonClick(Ref<MivoUINormalButton> button);
  Routine Show();
  Routine LoadRankItems();
  Routine ShowRankAnim(int last, int cur);
  Routine DoHandTips();
  // The content's height at which a place stands in the middle of the window.
  float HeightOf(int place) const;
  void ClosePopup();

  Inject<GameRecordStateModel> recordStateModel{this};
  Inject<RankPopupCloseSignal> rankCloseSignal{this};
  Inject<MivoUIButtonClickSignal> buttonClickSignal{this};
  Inject<BackButtonService> backButtonService{this};

  Ref<SceneObject> m_ScaleParent, m_Origin;  // what grows, and where from
  float m_AnimDuration = 0.8f;
  Ref<ScrollView> m_ScrollRect;
  Ref<UiRect> content;
  Ref<SceneObject> m_ftueFlag;
  std::vector<Ref<RankItemButton>> rows_;  // by place
  bool m_enableClose = false, isClosing_ = false;
};

}  // namespace Game
