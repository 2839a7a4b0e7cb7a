// The base of every popup. It grows from nothing, and shrinks away at a click on its close button, at the
// back key, and when all popups are to go. Its template (engine/scene/Template.h) carries an AppModalView and
// names the object that grows:
//
//   { "name": "Note", "rect": { "extraSize": [560, 320] },
//     "components": [ { "AppModalView": {} },
//                     { "MivoGenericPopupBase": { "scaleParent": "Panel", "popupKey": "Note" } } ],
//     "children": [
//       { "name": "Panel", "rect": { "extraSize": [560, 320] },
//         "components": [ { "Image": { "sprite": "ui/panels/panel-560x320" } } ],
//         "children": [
//           { "name": "Close", "extends": "ui/TextButton", "rect": { "offset": [0, -90, 0] },
//             "components": [ { "MivoUINormalButton": { "buttonId": {"first": "Popup_Close"} } } ] } ] } ] }
//
//   MivoMainController::ShowPopup("Popup/Note", IModalMaskType::Masked);
//
// Masked, it lets no touch through to what lies behind. While it is open, it hears every button of the game.
// The scene behind hears those of the popup, too: a key or id that it knows, such as "Video" on the map, acts
// there.
#pragma once

#include <string>

#include "engine/core/Event.h"
#include "scenes-ui/BackButtonView.h"
#include "studio/screens/MivoUIButtonID.h"
#include "studio/screens/MivoUIButtonSignals.h"
#include "studio/screens/PopupSignals.h"

namespace Orvane {
class AppModalView;
class SoundManager;
}  // namespace Orvane

namespace Tamsel {

class MivoMainController;
class MivoUINormalButton;

class MivoGenericPopupBase : public BackButtonView {
 public:
  // Called once it has closed, after MivoPopupClosedSignal.
  Callback<> onClose;

  // Whether it moves while the game is paused.
  bool IgnoreTimeScale() const { return isIgnoringTimeScale_; }
  void SetIgnoreTimeScale(bool ignore) { isIgnoringTimeScale_ = ignore; }

  virtual void ShowPopup();
  // Shrinks it, then closes it. Asking again meanwhile changes nothing.
  virtual void CloseBtnClick();
  // From then on its buttons feel no taps.
  bool IsClosing() const { return isClosing_; }

  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 protected:
  virtual void Init();
  virtual void Clean();
  virtual void OnShowFinished() {}
  virtual void ClosePopup();
  virtual void OnUIButtonClick(Ref<MivoUINormalButton> button);
  virtual void OnButtonClickWithButtonId(MivoUIButtonID buttonID);
  virtual void OnButtonClickWithButtonName(const std::string& /*buttonName*/) {}
  bool OnBackButtonPress() override;

  void AddListeners() override;
  void RemoveListeners() override;

  Inject<MivoPopupShowSignal> popupShowSignal_{this};
  Inject<MivoPopupClosedSignal> popupClosedSignal_{this};
  Inject<MivoRemovePopupSignal> closeSignal_{this};
  Inject<SoundManager> soundManagerPop_{this};
  Inject<MivoUIButtonClickSignal> uiButtonClickSignal_{this};

  Ref<MivoMainController> mainController_;
  Ref<SceneObject> scaleParent_;  // what grows and shrinks
  Ref<SceneObject> origin_;       // where from and where to; without one it stays in its place
  Ref<AppModalView> modalView_;
  float normalAniTime_ = 0.5f;  // seconds
  std::string popupKey_;

 private:
  void Scale(float size, Callback<> then);

  bool needsAudio_ = true;
  bool isIgnoringTimeScale_ = true;
  bool isClosing_ = false;
};

}  // namespace Tamsel

// An alert with one or two buttons. The back key stands for the default one, or for the only one.
class PermissionPopupControl : public Tamsel::MivoGenericPopupBase {
 public:
  void Members(MemberList& list) override;

 protected:
  bool OnBackButtonPress() override;
  void OnButtonClickWithButtonName(const std::string& buttonName) override;

 private:
  Ref<Tamsel::MivoUINormalButton> defaultButton_;
};
