// The logic root of a scene: each scene has one object with a subclass of it. Its steps come in this order:
//
//   initScene, initCharacter, initUI    when the scene is there
//   PlayStart                           when the loading screen has gone: the player may play
//   OnLoadingStart                      when another scene is asked for
//   PlayEnd, cleanUI, cleanCharacter, cleanScene
//
// It hears every button of the game, and the back key, which leads to the scene BackSceneID.
#pragma once

#include <string>

#include "scenes-ui/BackButtonView.h"
#include "studio/screens/MivoGlobalData.h"
#include "studio/screens/MivoSceneID.h"
#include "studio/screens/MivoUIButtonID.h"
#include "studio/screens/MivoUIButtonSignals.h"
#include "studio/screens/SceneSignals.h"

namespace Tamsel {

class MivoMainController;
class MivoSceneModuleBase;
class MivoUINormalButton;

class MivoGenericSceneBase : public BackButtonView {
 public:
  // None: the back key leaves the game.
  MivoSceneID BackSceneID = MivoSceneID::None;

  MivoSceneID SceneID() const { return sceneID_; }

  // For the change of scenes: ends the play and cleans up.
  virtual void Clear();
  // Frees what nothing uses any more, once the things that were destroyed in this frame have gone.
  static Routine ClearLoadAssets();

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  virtual void initCharacter() {}
  virtual void cleanCharacter() {}
  virtual void initScene();
  virtual void cleanScene() {}
  virtual void initUI() {}
  virtual void cleanUI() {}
  virtual void PlayStart() {}
  virtual void PlayEnd() {}
  virtual void OnLoadingStart(MivoSceneID /*nextSceneID*/) {}
  virtual void OnLoadingFinished();
  bool OnBackButtonPress() override;
  virtual void OnBackButtonClick();
  virtual void OnButtonClickWithButtonId(const Ref<MivoUINormalButton>& button, MivoUIButtonID buttonID);
  virtual void OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& /*button*/,
                                           const std::string& /*pButtonName*/) {}

  void OnRegister() override;
  void AddListeners() override;
  void RemoveListeners() override;

  Inject<MivoGlobalData> globalData_{this};
  Inject<MivoSceneLoadingFinishSignal> loadFinishedSignal_{this};
  Inject<MivoSceneLoadingStartSignal> loadStartSignal_{this};
  Inject<MivoUIButtonClickSignal> uiButtonClickSignal_{this};
  Inject<MivoSceneModuleBase> sceneModule_{this};

  Ref<MivoMainController> mainController_;  // from initScene on

 private:
  void OnUIButtonClick(Ref<MivoUINormalButton> button);

  MivoSceneID sceneID_ = MivoSceneID::None;
};

}  // namespace Tamsel
