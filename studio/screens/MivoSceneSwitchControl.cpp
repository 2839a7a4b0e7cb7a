#include "studio/screens/MivoSceneSwitchControl.h"

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "kernel/StartFailure.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoAdsControl.h"
#include "studio/screens/MivoGenericSceneBase.h"
#include "studio/screens/MivoGlobalData.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoSceneTransitionBase.h"
#include "studio/screens/MivoStartModule.h"
#include "studio/screens/TouchLock.h"

namespace Tamsel {

void MivoSceneSwitchControl::Members(MemberList& list) {
  GameView::Members(list);
  list("unloadAssetsAfterLoadEmptyScene", unloadsAssets_);
}

Ref<MivoSceneSwitchControl> MivoSceneSwitchControl::Create(MivoSceneID id,
                                                           const std::string& transitionAssetPath) {
  const auto control = MivoLoad::InstantiateOrCreate<MivoSceneSwitchControl>(
      transitionAssetPath.empty() ? DEFAULT_TRANSITION_ASSET_PATH : transitionAssetPath);
  control->enterSceneID_ = id;
  return control;
}

void MivoSceneSwitchControl::AddListeners() {
  GameView::AddListeners();
  Listen(sceneInitFinishSignal_, &MivoSceneSwitchControl::SceneInitFinish);
}

void MivoSceneSwitchControl::OnStarted() {
  GameView::OnStarted();
  transition_ = Host().Find<MivoSceneTransitionBase>();
  PlayLoadScene();
}

void MivoSceneSwitchControl::PlayLoadScene() {
  Scenes::KeepAlive(Host());
  Run(ChangeScene());
}

// Each part is a routine of its own: one that fails is logged, and the next one goes on. The player always
// arrives somewhere, and can touch it.
Routine MivoSceneSwitchControl::ChangeScene() {
  {
    const TouchLock lock;
    co_await LeaveOldScene();
    co_await EnterNewScene();
    co_await ShowInterstitial();
    co_await TakeLoadingScreenAway();
  }
  Finish();
}

Routine MivoSceneSwitchControl::LeaveOldScene() {
  // The next scene has its own.
  MivoMainController::SetCanvas_UI(nullptr);
  MivoMainController::SetUICamera(nullptr);
  MivoGlobalData::EnterSceneID = enterSceneID_;
  sceneLoadingStartSignal_->Dispatch(enterSceneID_);
  removePopupSignal_->Dispatch();
  if (transition_) co_await transition_->TransitionInAsync();
  co_await EndOfFrame();

  co_await startModule_->ClearCurrSceneAsync();
  co_await EndOfFrame();

  startModule_->UnloadCurrScene();
  removePopupSignal_->Dispatch();  // those that opened meanwhile
  if (!unloadsAssets_) co_return;
  co_await EndOfFrame();
  Resources::FreeUnused();
  co_await EndOfFrame();
}

Routine MivoSceneSwitchControl::EnterNewScene() {
  // The old scene may have been left in a pause.
  MivoMainController::Instance()->EndPause();
  co_await Seconds(0.5f);

  globalData_->SetCurSceneID(enterSceneID_);
  // Asked before the scene is there: it may report in its first frame.
  isSceneInitFinished_ = !startModule_->GetSceneWaitInit(enterSceneID_);
  startModule_->LoadScene(enterSceneID_);
  co_await EndOfFrame();
  while (Scenes::Loading()) co_await EndOfFrame();
  // The scene could not be read, or nobody in it leads on: the player would look at an empty page.
  if (Scenes::Name() == MivoStartModule::EMPTY_SCENE_NAME || !Scenes::FindComponent<MivoGenericSceneBase>())
    co_return StartFailure::ReportMissingFiles();

  // A scene that failed on the way never reports. What there is of it has a way back at least.
  constexpr float kPatience = 20;
  const float start = Time::Now();
  while (!isSceneInitFinished_ && Time::Now() - start < kPatience) co_await EndOfFrame();
  if (!isSceneInitFinished_) Log::Error(EnumName(enterSceneID_) + " has not said that it is set up");
}

Routine MivoSceneSwitchControl::ShowInterstitial() {
  if (!globalData_->CanShowInterstitialBetweenScene(globalData_->FrontSceneID(), enterSceneID_)) co_return;
  const Ref<MivoAdsControl> ads = MivoMainController::AdsControl();
  if (!ads) co_return;
  interstitial_ =
      Run(ads->ShowInterstitial([self = Ref(this)] { self->isInterstitialShown_ = true; }, nullptr));
  while (!isInterstitialShown_ && !interstitial_.Ended()) co_await EndOfFrame();
}

Routine MivoSceneSwitchControl::TakeLoadingScreenAway() {
  if (transition_) {
    if (isInterstitialShown_) co_await Seconds(0.5f);
    co_await transition_->TransitionOutAsync();
    if (Host().ChildCount() > 0) Host().Child(0)->Transform().SetLocalScale(Vector3(0));
  }
  // Nothing happens behind an ad.
  do {
    co_await EndOfFrame();
  } while (!interstitial_.Ended());
}

void MivoSceneSwitchControl::Finish() {
  // What the old scene locked is unlocked as well.
  MivoMainController::Instance()->SetTouchEnable(true);
  sceneLoadingFinishSignal_->Dispatch();
  MivoMainController::sceneSwitchControl_ = nullptr;
  MivoMainController::CleanResources();
  Destroy(Host());
}

}  // namespace Tamsel
