// One change of scenes, from the first frame of its object to the last. It keeps touches out, brings the
// loading screen up, clears and unloads the old scene, loads the new one with its module, waits until that is
// set up, shows an ad where one may be shown, and takes the loading screen away.
//
// Only MivoMainController::EnterScene makes one.
#pragma once

#include <string>

#include "scenes-ui/GameView.h"
#include "studio/screens/MivoSceneID.h"
#include "studio/screens/PopupSignals.h"
#include "studio/screens/SceneSignals.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoGlobalData;
class MivoSceneTransitionBase;
class MivoStartModule;

class MivoSceneSwitchControl : public GameView {
 public:
  static constexpr char DEFAULT_TRANSITION_ASSET_PATH[] = "UI Scene Transition";

  static Ref<MivoSceneSwitchControl> Create(MivoSceneID id, const std::string& transitionAssetPath = "");

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  virtual void PlayLoadScene();
  void AddListeners() override;

 private:
  void SceneInitFinish(bool isFinished) { isSceneInitFinished_ = isFinished; }

  Routine ChangeScene();
  Routine LeaveOldScene();
  Routine EnterNewScene();
  Routine ShowInterstitial();
  Routine TakeLoadingScreenAway();
  void Finish();

  Inject<MivoGlobalData> globalData_{this};
  Inject<MivoSceneInitFinishSignal> sceneInitFinishSignal_{this};
  Inject<MivoSceneLoadingFinishSignal> sceneLoadingFinishSignal_{this};
  Inject<MivoSceneLoadingStartSignal> sceneLoadingStartSignal_{this};
  Inject<MivoRemovePopupSignal> removePopupSignal_{this};
  Inject<MivoStartModule> startModule_{this};

  MivoSceneID enterSceneID_ = MivoSceneID::None;
  Ref<MivoSceneTransitionBase> transition_;
  bool unloadsAssets_ = false;  // while the empty scene is loaded

  bool isSceneInitFinished_ = true;
  RoutineHandle interstitial_;  // ends with the ad
  bool isInterstitialShown_ = false;
};

}  // namespace Tamsel
