// The popups of the game: one on top, those that it covers, and those that wait until all others are closed.
// All stand below the first canvas of the application's object. The first one brings the mask, and the last
// one that closes takes it away.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "kernel/IModalityManager.h"

namespace Orvane {

class IModalsCanvas;

class ModalityManager : public BehaviourService, public IModalityManager {
 public:
  std::shared_ptr<IModalHandle> Add(std::shared_ptr<IModalHandle> handle, bool isOverriding,
                                    bool isStacking) override;
  bool IsModalPresent() const override { return current_ != nullptr; }
  std::string ModalName() const override { return current_ ? current_->Name() : ""; }
  // Closes the one on top and forgets the others: covered ones stay hidden.
  void CloseAllModals() override;

  void OnDestroyed() override;

 protected:
  Routine InitService(Ref<IServiceResolver> resolver) override;

 private:
  using Handles = std::vector<std::shared_ptr<IModalHandle>>;

  void Cover(bool staysVisible);
  void Open(std::shared_ptr<IModalHandle> handle);
  void UpdateMask();
  void OnClosed(Ref<IModalHandle> handle);
  void ShowNext();
  void OnMaskClick();

  Handles queueModals_;
  Handles sustainedModals_;  // covered ones, the oldest first
  std::shared_ptr<IModalHandle> current_;
  Ref<IModalsCanvas> modalsCanvas_;
  Ref<SceneObject> modalsParent_;
};

}  // namespace Orvane
