#include "scenes-ui/GeneralDialogService.h"

#include "kernel/ServiceResolver.h"
#include "scenes-ui/AppModalHandle.h"

namespace Orvane {

Routine GeneralDialogService::InitService(Ref<IServiceResolver> resolver) {
  modalityManager_ = resolver->Get<IModalityManager>();
  co_return;
}

std::shared_ptr<IModalHandle> GeneralDialogService::Show(std::shared_ptr<GeneralDialogData> data,
                                                         bool isOverriding, bool isCloseOnOutSideTap,
                                                         bool stacking) {
  const auto handle = std::make_shared<AppModalHandleOf<std::shared_ptr<GeneralDialogData>>>(
      "GamePopups/GenericDialog", std::move(data));
  handle->SetMaskType(isCloseOnOutSideTap ? IModalMaskType::CloseOnOutSideTap : IModalMaskType::Masked);
  return modalityManager_->Add(handle, isOverriding, stacking);
}

}  // namespace Orvane
