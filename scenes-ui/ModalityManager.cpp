#include "scenes-ui/ModalityManager.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "foundation/CoreLogger.h"
#include "scenes-ui/ModalsCanvas.h"

namespace Orvane {

Routine ModalityManager::InitService(Ref<IServiceResolver> /*resolver*/) {
  const Ref<Canvas> canvas = Host().Find<Canvas>();
  if (!canvas) {
    CoreLogger::LogError("ModalsService", "cannot find parent canvas in scene");
    co_return;
  }
  modalsParent_ = canvas->Host();
  modalsCanvas_ = modalsParent_->Get<IModalsCanvas>();
  if (modalsCanvas_) modalsCanvas_->MaskClickEvent().Add(this, &ModalityManager::OnMaskClick);
}

std::shared_ptr<IModalHandle> ModalityManager::Add(std::shared_ptr<IModalHandle> handle, bool isOverriding,
                                                   bool isStacking) {
  // A second entry for one popup would outlive it, and the mask with it.
  if (handle == current_ || std::ranges::count(sustainedModals_, handle)) return handle;
  std::erase(queueModals_, handle);

  if (current_ && !isOverriding && !isStacking) {
    queueModals_.push_back(handle);
    return handle;
  }
  Cover(isOverriding && isStacking);
  Open(handle);
  return handle;
}

// One that wants the mask has it over others, too: without it fingers would reach the scene.
void ModalityManager::UpdateMask() {
  if (!modalsCanvas_) return;
  const auto wantsMask = [](const auto& handle) { return handle->MaskType() != IModalMaskType::NonMasked; };
  const bool isMasked = (current_ && wantsMask(current_)) || std::ranges::any_of(sustainedModals_, wantsMask);
  isMasked ? modalsCanvas_->ShowMask() : modalsCanvas_->HideMask();
}

// Makes room on top.
void ModalityManager::Cover(bool staysVisible) {
  while (current_) {
    const auto covered = current_;
    if (!staysVisible) covered->MoveToBackground();
    // One that was closing has ended instead, and another one may have come up.
    if (current_ != covered) continue;
    sustainedModals_.push_back(covered);
    return;
  }
}

void ModalityManager::Open(std::shared_ptr<IModalHandle> handle) {
  current_ = handle;
  UpdateMask();
  handle->SetParent(modalsParent_);
  handle->CloseCompleteEvent().Add(this, &ModalityManager::OnClosed);
  handle->Open();
}

void ModalityManager::OnClosed(Ref<IModalHandle> handle) {
  handle->CloseCompleteEvent().Remove(this, &ModalityManager::OnClosed);
  handle->Destroy();
  if (handle == current_.get()) return ShowNext();
  const auto isClosed = [&](const auto& other) { return handle == other.get(); };
  std::erase_if(sustainedModals_, isClosed);
  std::erase_if(queueModals_, isClosed);
}

void ModalityManager::ShowNext() {
  current_ = nullptr;
  if (!sustainedModals_.empty()) {
    current_ = sustainedModals_.back();
    sustainedModals_.pop_back();
    UpdateMask();
    current_->RetunToForeground();
  } else if (!queueModals_.empty()) {
    // Taken out first: one that cannot open reports its close at once.
    const auto next = queueModals_.front();
    queueModals_.erase(queueModals_.begin());
    Open(next);
  } else {
    UpdateMask();
  }
}

void ModalityManager::OnMaskClick() {
  if (current_ && current_->MaskType() == IModalMaskType::CloseOnOutSideTap) current_->Close();
}

void ModalityManager::CloseAllModals() {
  if (!current_) return;
  // The close may end within the call, and must not bring one of these up.
  sustainedModals_.clear();
  queueModals_.clear();
  current_->Close();
}

void ModalityManager::OnDestroyed() {
  // What closes from now on goes with the application.
  sustainedModals_.clear();
  queueModals_.clear();
  current_ = nullptr;
}

}  // namespace Orvane
