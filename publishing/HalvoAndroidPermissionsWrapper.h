#pragma once

#include <string>
#include <vector>

#include "engine/core/Log.h"
#include "engine/injection/Inject.h"
#include "engine/injection/Promise.h"
#include "kernel/KernelRecords.h"
#include "publishing/AndroidPermissionsWrapper.h"

namespace Orvane {

// What the player allows the game on this phone.
class IAndroidPermissionWrapper {
 public:
  virtual ~IAndroidPermissionWrapper() = default;
  virtual bool IsPermissionGranted(const std::string& permission) = 0;
  // Whether the player should first be told what it is for.
  virtual bool ShouldShowRequestPermissionRationale(const std::string& permission) = 0;
  // Of several requests at a time all get the first answer.
  virtual Promise<PermissionRequestResult> RequestPermissions(
      const std::vector<std::string>& permissions) = 0;
};

class HalvoAndroidPermissionsWrapper : public Injectable, public IAndroidPermissionWrapper {
 public:
  bool IsPermissionGranted(const std::string& permission) override;
  bool ShouldShowRequestPermissionRationale(const std::string& permission) override;
  Promise<PermissionRequestResult> RequestPermissions(const std::vector<std::string>& permissions) override;

 private:
  void OnResult(std::vector<std::string> permissions, std::vector<bool> granted);

  Inject<Logger> logger_{this};

  Promise<PermissionRequestResult> answer_;  // to all who wait now
  bool isAsking_ = false;
};

}  // namespace Orvane
