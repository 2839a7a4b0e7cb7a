#include "studio/screens/MivoGenericSceneBase.h"

#include "engine/assets/Resources.h"
#include "engine/input/Input.h"
#include "engine/ui/Pointers.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoSceneModuleBase.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/screens/MivoWait.h"

namespace Tamsel {

void MivoGenericSceneBase::Members(MemberList& list) {
  BackButtonView::Members(list);
  list("BackSceneID", BackSceneID);
}

// ---- Life

void MivoGenericSceneBase::OnRegister() {
  BackButtonView::OnRegister();
  // None when the scene was opened by itself, without the game.
  if (!sceneModule_) return;
  sceneModule_->SetSceneManager(this);
  if (const auto& scene = sceneModule_->Data()) sceneID_ = scene->sceneId;
}

void MivoGenericSceneBase::AddListeners() {
  BackButtonView::AddListeners();
  SubscribeToBackButtonEvent();
  Listen(uiButtonClickSignal_, &MivoGenericSceneBase::OnUIButtonClick);
  Listen(loadFinishedSignal_, &MivoGenericSceneBase::OnLoadingFinished);
  Listen(loadStartSignal_, &MivoGenericSceneBase::OnLoadingStart);
}

void MivoGenericSceneBase::RemoveListeners() {
  UnSubscribeFromBackButtonEvent();
  BackButtonView::RemoveListeners();
}

void MivoGenericSceneBase::OnStarted() {
  BackButtonView::OnStarted();
  initScene();
  initCharacter();
  initUI();
  if (!globalData_ || globalData_->CurSceneID() != MivoSceneID::None) return;
  // The first scene of the run: no change of scenes will tell that it is there.
  globalData_->curSceneID = sceneID_;
  globalData_->frontSceneID = MivoSceneID::None;
  Run(MivoWait::WaitForFrame(1, {this, &MivoGenericSceneBase::OnLoadingFinished}));
}

void MivoGenericSceneBase::initScene() {
  mainController_ = MivoMainController::Instance();
}

void MivoGenericSceneBase::Clear() {
  PlayEnd();
  cleanUI();
  cleanCharacter();
  cleanScene();
}

Routine MivoGenericSceneBase::ClearLoadAssets() {
  co_await EndOfFrame();
  co_await EndOfFrame();
  Resources::FreeUnused();
}

void MivoGenericSceneBase::OnLoadingFinished() {
  Pointers::SetDragThreshold(static_cast<int>(Input::TapWay()));
  PlayStart();
}

// ---- Buttons and the back key

void MivoGenericSceneBase::OnUIButtonClick(Ref<MivoUINormalButton> button) {
  if (button->UseButtonID()) {
    OnButtonClickWithButtonId(button, button->ButtonID());
  } else {
    OnButtonClickWithButtonName(button, button->ButtonKey());
  }
}

void MivoGenericSceneBase::OnButtonClickWithButtonId(const Ref<MivoUINormalButton>& /*button*/,
                                                     MivoUIButtonID buttonID) {
  if (buttonID == MivoUIButtonID::Common_Back) OnBackButtonClick();
}

void MivoGenericSceneBase::OnBackButtonClick() {
  MivoMainController::EnterScene(BackSceneID);
}

bool MivoGenericSceneBase::OnBackButtonPress() {
  Log::Info("Scene OnBackButtonPress");
  if (!mainController_ || !mainController_->TouchEnable()) return true;
  Log::Info("Scene OnBackButtonPress11111");
  if (MivoMainController::isPopupShowing()) return true;
  Log::Info("Scene OnBackButtonPress22222");
  if (BackSceneID != MivoSceneID::None) {
    OnBackButtonClick();
  } else if (backButtonService_) {
    backButtonService_->DefaultBackButtonAction();
  }
  return true;
}

}  // namespace Tamsel
