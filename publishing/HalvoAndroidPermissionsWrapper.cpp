/*
 * Asks the phone for permissions through AndroidPermissionsWrapper and gives the outcome as a
 * promise. Where there is no such wrapper, every permission counts as refused. A request
 * subscribes OnResult to the result event, and OnResult unsubscribes again and resolves the
 * promise shared by all who asked meanwhile.
 */
#include "publishing/HalvoAndroidPermissionsWrapper.h"

#include <utility>

#include "engine/core/Log.h"

namespace Orvane {
namespace {

constexpr char kPermissionsTag[] = "HalvoAndroidPermissionsWrapper";

}  // namespace

bool HalvoAndroidPermissionsWrapper::IsPermissionGranted(const std::string& permission) {
  logger_->Info(kPermissionsTag, "IsPermissionGranted :" + permission);
  const auto phone = AndroidPermissionsWrapper::Instance();
  return phone && phone->CheckSelfPermission(permission);
}

bool HalvoAndroidPermissionsWrapper::ShouldShowRequestPermissionRationale(const std::string& permission) {
  logger_->Info(kPermissionsTag, "ShouldShowRequestPermissionRationale :" + permission);
  const auto phone = AndroidPermissionsWrapper::Instance();
  return phone && phone->ShouldShowRequestPermissionRationale(permission);
}

Promise<PermissionRequestResult> HalvoAndroidPermissionsWrapper::RequestPermissions(
    const std::vector<std::string>& permissions) {
  // Copied before asking, because OnResult replaces answer_. Without a phone it runs inside this
  // very call, and returning answer_ would then give a fresh promise that nobody has resolved.
  const Promise<PermissionRequestResult> answer = answer_;
  const auto phone = AndroidPermissionsWrapper::Instance();
  if (!phone) {
    // A vector<bool> of a given size starts as all false, so two permissions give {false, false}.
    OnResult(permissions, std::vector<bool>(permissions.size()));
    return answer;
  }
  if (!std::exchange(isAsking_, true))
    phone->OnRequestPermissionsResultEvent().Add(this, &HalvoAndroidPermissionsWrapper::OnResult);
  phone->RequestPermissions(permissions);
  return answer;
}

void HalvoAndroidPermissionsWrapper::OnResult(std::vector<std::string> permissions,
                                              std::vector<bool> granted) {
  if (std::exchange(isAsking_, false)) {
    AndroidPermissionsWrapper::Instance()->OnRequestPermissionsResultEvent().Remove(
        this, &HalvoAndroidPermissionsWrapper::OnResult);
  }
  // answer_ is already a new promise when the old one resolves, so a listener that asks again at
  // once waits for the next result.
  std::exchange(answer_, {}).Resolve(PermissionRequestResult::Create(permissions, granted));
}

}  // namespace Orvane
