#pragma once

#include <string>

#include "engine/core/Files.h"
#include "engine/device/Application.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoPlatform {
 public:
  // What stands before the path of a local file where an address is wanted.
  static std::string LocalPathProtocalHeader() {
    return Application::Platform() == RuntimePlatform::Android ? "" : "file://";
  }
  // Of what comes with the program.
  static std::string StreamingAssetRootPath() {
    return LocalPathProtocalHeader() + Files::PackagedFolder().string() + "/";
  }
};

}  // namespace Tamsel
