// What popups about the player's own music are made of.
#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "game/contest/GameMusicControl.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Game {

// A plain popup: it grows, and shrinks away when its close button calls DisappearPopupView.
class MivoUIPopupView : public Component {
 public:
  void AppearSelfView();
  // Does nothing where something else has to decide.
  void DisappearPopupView();
  void DisappearSelfView();

  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 private:
  Tween Scale(float size) const;
  void ClosePopup();

  bool handleDisappear_ = true;
  bool ignoreTimeScale_ = true;
  Ref<SceneObject> uiScaleParent_;             // what grows; without one, all of it
  Ref<SceneObject> grayBgObj_;                 // behind it
  std::vector<Ref<SceneObject>> reparentUis_;  // are to grow as well
  Event<> events_;                             // once it has closed
  Ref<SceneObject> popupRoot_;                 // goes with it
};

// Its close button works at once.
class GameMusicMutePopupView : public MivoGenericPopupBase {
 protected:
  void OnButtonClickWithButtonId(MivoUIButtonID buttonID) override;
};

// Tells the game its name.
class GameMusicPopupButton : public MivoUINormalButton {
 public:
  void OnClick() override;
  void Members(MemberList& list) override;

 private:
  Inject<MusicButtonSignal> musicButtonSignal_{this};

  std::string selfName_;
};

}  // namespace Game
