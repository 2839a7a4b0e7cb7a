#include "scenes-ui/ScenesUi.h"

#include "engine/core/Types.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"
#include "kernel/BindShared.h"
#include "scenes-ui/AssetManager.h"
#include "scenes-ui/AssetPreloader.h"
#include "scenes-ui/BackButtonService.h"
#include "scenes-ui/GeneralDialogService.h"
#include "scenes-ui/ListViews.h"
#include "scenes-ui/ModalityManager.h"
#include "scenes-ui/ModalsCanvas.h"
#include "scenes-ui/MusicManager.h"
#include "scenes-ui/ObjectPool.h"
#include "scenes-ui/PanelViews.h"
#include "scenes-ui/RoutineRunner.h"
#include "scenes-ui/SceneCamera.h"
#include "scenes-ui/SceneController.h"
#include "scenes-ui/SceneInjectionBridge.h"
#include "scenes-ui/SceneManager.h"
#include "scenes-ui/SceneProxy.h"
#include "scenes-ui/SettingsViews.h"
#include "scenes-ui/SmallViews.h"
#include "scenes-ui/SoundManager.h"
#include "scenes-ui/SoundManagerPlayer.h"
#include "scenes-ui/SoundMapping.h"
#include "scenes-ui/TransitionEffects.h"
#include "scenes-ui/UGuiGeneralDialog.h"

namespace Orvane {

void RegisterScenesUiTypes() {
  Types::Add<SceneCamera, GameView>("Orvane.SceneCamera").Requires<Camera>();
  Types::Add<CameraMovementData>("Orvane.CameraMovementData");

  Types::Add<ObjectPool>("Orvane.ObjectPool");
  Types::Add<ModalityManager, IModalityManager>("Orvane.ModalityManager").Requires<ObjectPool>();
  Types::Add<ModalsCanvas, IModalsCanvas>("Orvane.ModalsCanvas");
  Types::Add<AppModalView>("Orvane.AppModalView");
  Types::Add<AnimatorModalView, AppModalView>("Orvane.AnimatorModalView").Requires<Animator>();
  Types::Add<BaseModalView, GameView>("Orvane.BaseModalView").Requires<AppModalView>();
  Types::Add<GameModalView, MainView>("Orvane.GameModalView").Requires<AppModalView>().Requires<Animator>();
  Types::Add<InnerPopUpOpenClose>("Orvane.InnerPopUpOpenClose").Requires<Animator>();
  Types::Add<GeneralDialogService, IGeneralDialogService>("Orvane.GeneralDialogService");
  Types::Add<UGuiGeneralDialog, BaseModalView>("Orvane.UGuiGeneralDialog");

  Types::Add<GenericViewList<>>("Orvane.GenericViewList");
  Types::Add<ToggleViewList<>>("Orvane.ToggleViewList").Requires<ToggleGroup>();
  Types::Add<GoToggleViewList<>>("Orvane.GoToggleViewList");
  Types::AddAll<GoToggle, ViewToggle>();

  Types::Add<SoundToggleButtonView, MainView>("Orvane.SoundToggleButtonView");
  Types::Add<MusicToggleButtonView, MainView>("Orvane.MusicToggleButtonView");
  Types::Add<VibrationToggleButtonView, MainView>("Orvane.VibrationToggleButtonView");
  Types::Add<OpenSettingsButtonView, MainView>("Orvane.OpenSettingsButtonView");
  Types::AddAll<ButtonClickSound, ButtonClickBasicSound, GestureController>();
  Types::Add<ShowDropRoseView, GameView>("Orvane.Tamsel.ShowDropRoseView");
  Types::Add<CircularProgressBar>("CircularProgressBar");

  Types::Add<SceneManager, ISceneManager>("Orvane.SceneManager");
  Types::Add<SceneController, TaskFactory>("Orvane.SceneController");
  Types::Add<SceneInjectionBridge>("Orvane.SceneInjectionBridge").Requires<SceneController>();
  Types::Add<ObjectHider>("Orvane.ObjectHider");
  Types::Add<SceneLoader, ObjectHider>("Orvane.SceneLoader");
  Types::Add<ResourcesLoader>("Orvane.ResourcesLoader");
  Types::Add<AssetManager, TaskFactory, IAssetManager>("Orvane.AssetManagement.AssetManager");
  Types::Add<AssetPreloader, SceneEntry>("Orvane.AssetPreloader");
  Types::Add<SceneTransition, SceneExit>("Orvane.SceneTransition");
  Types::Add<SceneFadeOutIn, SceneTransition>("Orvane.SceneFadeOutIn");
  Types::Add<SceneCrossfade, SceneTransition>("Orvane.SceneCrossfade");
  Types::Add<ShaderSceneTransition, SceneTransition>("Orvane.ShaderSceneTransition");

  Types::AddAll<MusicManagerEvents, SoundManagerPlayer>();
  Types::Add<SoundMapping, SettingsAsset>("Orvane.SoundMapping");
  Types::Add<BackButtonService, MainView>("Orvane.BackButtonService");
}

void BindScenesUi(Binder& binder) {
  binder.Bind<IRoutineRunner>().To<RoutineRunner>().Singleton().CrossContext();
  BindShared<SoundManager, InnerPopUpHideHudElementsSignal>(binder);
}

}  // namespace Orvane
