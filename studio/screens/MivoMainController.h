// The root of the studio framework: one object that lives for the whole run, from the template
// "MivoMainController". It holds the game's modules and what all scenes use, changes scenes and opens popups.
//
// Its static functions need Instance(), which is there from the controller's first frame on.
#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "kernel/IModalityManager.h"
#include "studio/modules/MivoModuleContainer.h"
#include "studio/records/MivoGlobalRecordModel.h"
#include "studio/screens/MivoSceneID.h"
#include "studio/sound/MivoAudioID.h"

namespace engine {
class Camera;
class Gestures;
}  // namespace engine

namespace Orvane {
class AppModalView;
class NetworkCheck;
}  // namespace Orvane

namespace Tamsel {

class MivoAdsControl;
class MivoFingerGestureController;
class MivoPluginManager;
class MivoSceneSwitchControl;
class MivoStartModule;

class MivoMainController : public MivoModuleContainer {
 public:
  static const Ref<MivoMainController>& Instance() { return instance_; }

  // The game's start module, which the next controller takes. To be named before the application starts.
  static void SetStartModuleType(const Type& type) { startModuleType_ = &type; }

  // ---- Scenes and popups

  // The only way to change scenes. Refused while a change is under way, and for a scene that is not
  // registered.
  static void EnterScene(MivoSceneID ID);
  // The change that is under way, or none.
  static const Ref<MivoSceneSwitchControl>& SceneSwitchControl() { return sceneSwitchControl_; }

  // By its template's name. It comes in front of the present one.
  static void ShowPopup(const std::string& name, IModalMaskType maskType = IModalMaskType::NonMasked,
                        MivoAudioID audioID = MivoAudioID::None);
  // Its T, or none.
  template <class T>
  static Ref<T> ShowPopup(const std::string& name, IModalMaskType maskType = IModalMaskType::NonMasked,
                          MivoAudioID audioID = MivoAudioID::None) {
    const Ref<SceneObject> popup = OpenPopup(name, maskType, audioID);
    return popup ? popup->Find<T>(Scope::All) : nullptr;
  }
  static bool isPopupShowing();

  // ---- Views of the present scene; none when it has none

  static Ref<Camera> MainCamera();
  static Ref<Camera> UICamera();
  static void SetUICamera(const Ref<Camera>& camera);
  static Ref<SceneObject> Canvas_UI();
  static void SetCanvas_UI(const Ref<SceneObject>& canvas);

  // ---- Touches

  // Whether fingers count at all. Whoever takes them for a while uses a TouchLock: it cannot be forgotten.
  bool TouchEnable() const { return isTouchEnabled_ && touchLocks_ == 0; }
  void SetTouchEnable(bool isEnabled);

  static Ref<MivoFingerGestureController> FingerControl();
  static void SetFingerEnable(bool enable);
  // Whether something of the interface is there. Points are pixels from the lower left.
  bool IsUITouched() const;
  static bool IsPointerOverUIObject(Vector2 screenPosition);

  // ---- What serves all scenes

  static Ref<MivoAdsControl> AdsControl();
  static Ref<MivoPluginManager> PluginManager();
  const Ref<MivoStartModule>& StartModule() const { return startModule_; }

  // Lets go of what no longer serves anything, one frame later.
  static void CleanResources();
  static void PauseGame();
  static void ResumeGame();
  static void CleanGlobalModules();

  void OnStarted() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 private:
  friend class MivoSceneSwitchControl;
  friend class TouchLock;

  static Ref<SceneObject> OpenPopup(const std::string& name, IModalMaskType maskType, MivoAudioID audioID);
  void AddTouchLock(int change);
  void ShowScreenMask();
  // The next scene runs at its usual speed, and can be paused again.
  void EndPause();
  Routine CountPlayTime();

  static inline Ref<MivoMainController> instance_;
  static inline Ref<MivoSceneSwitchControl> sceneSwitchControl_;
  static inline const Type* startModuleType_ = nullptr;

  Inject<NetworkCheck> networkCheck_{this};
  Inject<MivoGlobalRecordModel> globalRecordModel_{this};
  Inject<IModalityManager> popManager_{this};

  Ref<MivoAdsControl> adsControl_;
  Ref<MivoPluginManager> pluginManager_;
  Ref<Camera> uiCamera_;
  Ref<SceneObject> canvasUI_;
  Ref<SceneObject> screenMask_;  // takes all touches while it is active
  Ref<Gestures> gestureRecognizer_;
  Ref<MivoFingerGestureController> fingerControl_;
  Ref<MivoStartModule> startModule_;

  bool isTouchEnabled_ = true;
  int touchLocks_ = 0;
  bool isGamePaused_ = false;
  float curTimeScale_ = 1;  // from before the pause
};

}  // namespace Tamsel
