#pragma once

#include <string>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "foundation/Foundation.h"

namespace Orvane {

// What the game did last, for the report of a crash.
class ICrashTools {
 public:
  virtual ~ICrashTools() = default;
  virtual void AddBreadCrumb(const std::string& crumb) = 0;
  virtual void ClearAllBreadCrumbs() = 0;
};

class NullHalvoCrashTools : public Object, public ICrashTools {
 public:
  void AddBreadCrumb(const std::string& crumb) override {
    Log::Info("NullHalvoCrashTools.AddBreadCrumb: " + crumb);
  }
  void ClearAllBreadCrumbs() override { Log::Info("NullHalvoCrashTools.ClearAllBreadCrumbs"); }
};

}  // namespace Orvane
