#pragma once

#include "scenes-ui/GeneralDialogData.h"
#include "scenes-ui/IGeneralDialogService.h"
#include "scenes-ui/IModalityManager.h"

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
