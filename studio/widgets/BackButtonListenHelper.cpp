/*
 * Passes the back key to the panel on the same object. Registering, starting and the frame after
 * starting each offer a moment to subscribe, and the one set in the scene is taken. A press then
 * asks the owner whether it holds the key, and closes it if it is showing.
 */
#include "studio/widgets/BackButtonListenHelper.h"

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "studio/screens/MivoWait.h"

namespace Tamsel {

void BackButtonListenHelper::Members(MemberList& list) {
  BackButtonView::Members(list);
  list("listenStartPoint", listenStartPoint_);
}

// ---- When it listens

void BackButtonListenHelper::AddListeners() {
  BackButtonView::AddListeners();
  RegisterListener(ListenStartPoint::OnRegister);
}

void BackButtonListenHelper::OnStarted() {
  BackButtonView::OnStarted();
  RegisterListener(ListenStartPoint::OnStart);
  if (listenStartPoint_ != ListenStartPoint::AfterStart) return;
  Run(MivoWait::WaitForFrame(1, [self = Ref<BackButtonListenHelper>(this)] {
    if (self) self->RegisterListener(ListenStartPoint::AfterStart);
  }));
}

void BackButtonListenHelper::RemoveListeners() {
  UnRegisterListener();
  BackButtonView::RemoveListeners();
}

// Called at several moments, but only the chosen one gets through, and the flag prevents a second
// subscription. With OnStart, the call from AddListeners does nothing and the one from OnStarted
// subscribes.
void BackButtonListenHelper::RegisterListener(ListenStartPoint startPoint) {
  if (isListening_ || startPoint != listenStartPoint_) return;
  SubscribeToBackButtonEvent();
  isListening_ = true;
}

void BackButtonListenHelper::UnRegisterListener() {
  if (!isListening_) return;
  UnSubscribeFromBackButtonEvent();
  isListening_ = false;
}

// ---- The panel

Ref<IBackButtonOwner> BackButtonListenHelper::Owner() {
  // Kept once found; while there is none, each call looks again.
  if (!owner_) owner_ = Host().Get<IBackButtonOwner>();
  return owner_;
}

bool BackButtonListenHelper::IsBackButtonHeld() {
  const Ref<IBackButtonOwner> owner = Owner();
  return owner && owner->IsBackButtonHeld();
}

void BackButtonListenHelper::TriggerCloseButton() {
  const Ref<IBackButtonOwner> owner = Owner();
  if (owner && owner->IsShowed()) owner->TriggerCloseButton();
}

// True means the key was held, even if the panel was not showing and nothing was closed.
bool BackButtonListenHelper::OnBackButtonPress() {
  if (!IsBackButtonHeld()) return false;
  TriggerCloseButton();
  return true;
}

}  // namespace Tamsel
