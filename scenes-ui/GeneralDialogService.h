#pragma once

#include "kernel/IGeneralDialogService.h"
#include "kernel/IModalityManager.h"
#include "scenes-ui/GeneralDialogData.h"

namespace Orvane {

// Shows the message box as a popup.
class GeneralDialogService : public BehaviourService, public IGeneralDialogService {
 public:
  std::shared_ptr<IModalHandle> Show(std::shared_ptr<GeneralDialogData> data, bool isOverriding,
                                     bool isCloseOnOutSideTap, bool stacking) override;

 protected:
  Routine InitService(Ref<IServiceResolver> resolver) override;

 private:
  Ref<IModalityManager> modalityManager_;
};

}  // namespace Orvane
