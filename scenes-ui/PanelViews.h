// Panels that an animator opens and closes. Both need one on their object.
#pragma once

#include "engine/injection/Signal.h"
#include "scenes-ui/AppModalView.h"
#include "scenes-ui/GameView.h"

namespace Orvane {

// Whether the game's own controls shall hide. For whoever shows such controls.
struct InnerPopUpHideHudElementsSignal : Signal<bool> {};

// Plays "openPanel" and "closePanel" round an AppModalView. The animation of the close calls
// OnCloseAnimationComplete at its end.
class GameModalView : public MainView {
 public:
  static constexpr const char* CLOSE_TRIGGER = "closePanel";
  static constexpr const char* OPEN_TRIGGER = "openPanel";

  void Close();
  void OnCloseAnimationComplete();

  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  void OnOpenComplete();

  Ref<AppModalView> appModalView_;
  Ref<Animator> animator_;
};

// A panel inside of a screen, opened and closed by the screen's buttons.
class InnerPopUpOpenClose : public View {
 public:
  Ref<SceneObject> maskObject;  // shown while the panel is open; may be none
  bool hideHudElements = false;

  void OpenPanel();
  void ClosePanel();

  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  void Show(bool isOpen);

  Inject<InnerPopUpHideHudElementsSignal> hideHudElementsSignal_{this};
  Ref<Animator> animator_;
};

}  // namespace Orvane
