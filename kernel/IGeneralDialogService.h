// Shows the framework's one message box.
#pragma once

#include <memory>

#include "kernel/Service.h"

namespace Orvane {

class GeneralDialogData;
class IModalHandle;

class IGeneralDialogService : public virtual IService {
 public:
  // "isOverriding" and "stacking" are those of IModalityManager::Add.
  virtual std::shared_ptr<IModalHandle> Show(std::shared_ptr<GeneralDialogData> data, bool isOverriding,
                                             bool isCloseOnOutSideTap, bool stacking) = 0;
};

// Shows nothing and gives no handle.
class NullGeneralDialogService : public NullService, public IGeneralDialogService {
 public:
  std::shared_ptr<IModalHandle> Show(std::shared_ptr<GeneralDialogData> /*data*/, bool /*isOverriding*/,
                                     bool /*isCloseOnOutSideTap*/, bool /*stacking*/) override {
    return nullptr;
  }
};

}  // namespace Orvane
