#pragma once

#include "engine/device/Application.h"
#include "publishing/IAppInfo.h"

namespace Orvane {

class AppInfoService : public Object, public IAppInfo {
 public:
  std::string ApplicationId() const override { return Application::Id(); }
  std::string BundleIdentifier() const override { return Application::Id(); }
  std::string BundleVersion() const override { return Application::Version(); }
};

}  // namespace Orvane
