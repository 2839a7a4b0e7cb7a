#include "studio/screens/MivoMainController.h"

#include "engine/assets/Resources.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Gestures.h"
#include "engine/ui/Pointers.h"
#include "engine/view/Camera.h"
#include "scenes-ui/AppModalHandle.h"
#include "scenes-ui/AppModalView.h"
#include "studio/debug/MivoDebugSettingsData.h"
#include "studio/debug/MivoHudFPS.h"
#include "studio/screens/MivoAdsControl.h"
#include "studio/screens/MivoFingerGestureController.h"
#include "studio/screens/MivoGlobalData.h"
#include "studio/screens/MivoPluginManager.h"
#include "studio/screens/MivoSceneSwitchControl.h"
#include "studio/screens/MivoStartModule.h"
#include "studio/screens/MivoUIBasicModule.h"
#include "studio/screens/MivoWait.h"
#include "studio/sound/MivoAudio.h"

namespace Tamsel {

void MivoMainController::Members(MemberList& list) {
  MivoModuleContainer::Members(list);
  list("adsControl", adsControl_);
  list("pluginManager", pluginManager_);
  list("screenMask", screenMask_);
  list("gestureRecognizer", gestureRecognizer_);
  list("fingerControl", fingerControl_);
}

void MivoMainController::OnStarted() {
  instance_ = this;
  MivoModuleContainer::OnStarted();
  AddModule<MivoUIBasicModule>();
  if (startModuleType_) startModule_ = AddModule<MivoStartModule>(startModuleType_, "GameStartModule");
  MivoAudio::SetIsOn(true);
  if (startModule_) {
    startModule_->StartGame();
  } else {
    Log::Error("The game has no start module: no scene can be entered.");
  }
  const MivoDebugSettingsData& debug = MivoDebugSettingsData::Instance();
  if (debug.IsFPSHudEnabled()) Host().Add<MivoHudFPS>()->startPos = debug.FPSHudStartPos();
  Run(CountPlayTime());
  if (globalRecordModel_) globalRecordModel_->SetSessionNumber(globalRecordModel_->SessionNumber() + 1);
}

void MivoMainController::OnDestroyed() {
  MivoModuleContainer::OnDestroyed();
  if (instance_ != this) return;
  instance_ = nullptr;
  MivoAudio::Forget();
  MivoGlobalData::SetGamePlayIsStarted(false);
  MivoGlobalData::EnterSceneID = MivoSceneID::None;
}

// By game time: a pause is no play.
Routine MivoMainController::CountPlayTime() {
  while (true) {
    co_await Seconds(60);
    globalRecordModel_->SetGameDuration(globalRecordModel_->GameDuration() + 1);
  }
}

// ---- Scenes and popups

void MivoMainController::EnterScene(MivoSceneID ID) {
  Log::Info("EnterScene is " + EnumName(ID));
  if (sceneSwitchControl_) return;
  // Before anything is cleared: the player must not end where nothing leads on.
  const Ref<MivoStartModule>& scenes = Instance()->startModule_;
  if (!scenes || !scenes->CheckScene(ID)) return;
  sceneSwitchControl_ = MivoSceneSwitchControl::Create(ID);
}

Ref<SceneObject> MivoMainController::OpenPopup(const std::string& name, IModalMaskType maskType,
                                               MivoAudioID audioID) {
  MivoAudio::PlaySound(audioID);
  const auto handle = std::make_shared<AppModalHandle>(name, maskType);
  Instance()->popManager_->Add(handle, true, false);
  const Ref<AppModalView> view = handle->AppModalView();
  return view ? Ref<SceneObject>(view->Host()) : nullptr;
}

void MivoMainController::ShowPopup(const std::string& name, IModalMaskType maskType, MivoAudioID audioID) {
  OpenPopup(name, maskType, audioID);
}

bool MivoMainController::isPopupShowing() {
  return Instance()->popManager_->IsModalPresent();
}

// ---- Views of the present scene

Ref<Camera> MivoMainController::MainCamera() {
  return Camera::Main();
}

Ref<Camera> MivoMainController::UICamera() {
  Ref<Camera>& camera = Instance()->uiCamera_;
  if (!camera) {
    const Ref<SceneObject> object = Scenes::FindTagged("UICamera");
    if (object) camera = object->Get<Camera>();
  }
  return camera;
}

void MivoMainController::SetUICamera(const Ref<Camera>& camera) {
  Instance()->uiCamera_ = camera;
}

Ref<SceneObject> MivoMainController::Canvas_UI() {
  Ref<SceneObject>& canvas = Instance()->canvasUI_;
  if (!canvas) canvas = Scenes::FindTagged("Canvas_UI");
  return canvas;
}

void MivoMainController::SetCanvas_UI(const Ref<SceneObject>& canvas) {
  Instance()->canvasUI_ = canvas;
}

// ---- Touches

void MivoMainController::SetTouchEnable(bool isEnabled) {
  isTouchEnabled_ = isEnabled;
  ShowScreenMask();
}

void MivoMainController::AddTouchLock(int change) {
  touchLocks_ += change;
  ShowScreenMask();
}

void MivoMainController::ShowScreenMask() {
  if (screenMask_) screenMask_->SetActive(!TouchEnable());
}

Ref<MivoFingerGestureController> MivoMainController::FingerControl() {
  return Instance()->fingerControl_;
}

void MivoMainController::SetFingerEnable(bool enable) {
  if (const Ref<Gestures>& gestures = Instance()->gestureRecognizer_) gestures->SetEnabled(enable);
}

bool MivoMainController::IsUITouched() const {
  return IsPointerOverUIObject(Input::PointerPosition());
}

bool MivoMainController::IsPointerOverUIObject(Vector2 screenPosition) {
  return Pointers::IsOver(screenPosition);
}

// ---- What serves all scenes

Ref<MivoAdsControl> MivoMainController::AdsControl() {
  return Instance()->adsControl_;
}

Ref<MivoPluginManager> MivoMainController::PluginManager() {
  return Instance()->pluginManager_;
}

void MivoMainController::CleanResources() {
  Instance()->Run(MivoWait::WaitForFrame(1, &Resources::FreeUnused));
}

void MivoMainController::PauseGame() {
  if (Instance()->isGamePaused_) return;
  Instance()->isGamePaused_ = true;
  Instance()->curTimeScale_ = Time::Scale();
  Time::SetScale(0);
}

void MivoMainController::ResumeGame() {
  Instance()->isGamePaused_ = false;
  Time::SetScale(Instance()->curTimeScale_);
}

void MivoMainController::EndPause() {
  isGamePaused_ = false;
  curTimeScale_ = 1;
  Time::SetScale(1);
}

void MivoMainController::CleanGlobalModules() {
  Instance()->RemoveModule<MivoUIBasicModule>();
}

}  // namespace Tamsel
