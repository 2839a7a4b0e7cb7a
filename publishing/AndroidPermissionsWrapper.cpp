#include "publishing/AndroidPermissionsWrapper.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/PhoneNames.h"
#include "foundation/QvPlayerPrefs.h"
#include "publishing/HalvoEventSystem.h"

namespace {

std::shared_ptr<AndroidPermissionsWrapper> instance;

constexpr char kRefused[] = "PermissionRequestFlag";

}  // namespace

Ref<AndroidPermissionsWrapper> AndroidPermissionsWrapper::Instance() {
  if (instance) return instance;
  const auto made = std::make_shared<AndroidPermissionsWrapper>();
  made->native_ = made->MakeNativeObject();
  if (made->native_) instance = made;
  return instance;
}

void AndroidPermissionsWrapper::Reset() {
  instance = nullptr;
}

NativeObject AndroidPermissionsWrapper::MakeNativeObject() {
  const NativeClass player = Native::FindClass(PhoneNames::kPlayer);
  const auto activity = player ? player.StaticField<NativeObject>("currentActivity") : NativeObject();
  if (!activity) {
    Log::Error("failed to get activity java object.");
    return nullptr;
  }
  const NativeClass delegate = Native::FindClass(PhoneNames::kPermissionsDelegate);
  if (!delegate) {
    Log::Error("failed to create delegate java object.");
    return nullptr;
  }
  const NativeClass permissions = Native::FindClass(PhoneNames::kPermissions);
  if (!permissions) {
    Log::Error("was not able to initiate java object.");
    return nullptr;
  }
  return permissions.New(activity, delegate.New());
}

bool AndroidPermissionsWrapper::CheckSelfPermission(const std::string& permission) const {
  return native_.Call<bool>("checkSelfPermission", permission);
}

bool AndroidPermissionsWrapper::ShouldShowRequestPermissionRationale(const std::string& permission) const {
  return native_.Call<bool>("shouldShowRequestPermissionRationale", permission);
}

void AndroidPermissionsWrapper::RequestPermissions(const std::vector<std::string>& permissions) const {
  // The phone tells the hub, which passes the answer on.
  Orvane::HalvoEventSystem::Instance();
  std::string names;
  for (const std::string& permission : permissions) names += (names.empty() ? "" : ";") + permission;
  native_.Call("requestPermissions", names);
}

std::pair<std::vector<std::string>, std::vector<bool>> AndroidPermissionsWrapper::ReadResult(
    const std::string& message) {
  const std::vector<std::string> parts = Split(message, ";");
  std::vector<std::string> permissions;
  std::vector<bool> granted;
  for (std::size_t i = 0; i + 1 < parts.size(); i += 2) {
    permissions.push_back(parts[i]);
    granted.push_back(EqualsIgnoreCase(Trim(parts[i + 1]), "true"));
  }
  return {permissions, granted};
}

// ---- Refusals

std::optional<int> AndroidPermissionsWrapper::RefusedBit(std::string_view permission) {
  if (permission == PhoneNames::kCameraPermission) return 1;
  // One question covers both.
  if (permission == PhoneNames::kReadPermission || permission == PhoneNames::kWritePermission) return 2;
  return std::nullopt;
}

bool AndroidPermissionsWrapper::WasRefused(int bit) {
  return (Orvane::QvPlayerPrefs::GetValue(kRefused, 0) & bit) != 0;
}

void AndroidPermissionsWrapper::RememberRefusal(int bit) {
  Orvane::QvPlayerPrefs::SetValue(kRefused, Orvane::QvPlayerPrefs::GetValue(kRefused, 0) | bit);
  Orvane::QvPlayerPrefs::Save();
}

void AndroidPermissionsWrapper::OpenAppSettings() {
  const auto activity = Native::FindClass(PhoneNames::kPlayer).StaticField<NativeObject>("currentActivity");
  const auto action = Native::FindClass("android.provider.Settings")
                          .StaticField<std::string>("ACTION_APPLICATION_DETAILS_SETTINGS");
  const auto address =
      Native::FindClass("android.net.Uri")
          .CallStatic<NativeObject>("parse", "package:" + activity.Call<std::string>("getPackageName"));
  activity.Call("startActivity", Native::FindClass("android.content.Intent").New(action, address));
}

// ---- PermissionAnswer

PermissionAnswer::PermissionAnswer(AndroidPermissionsWrapper& phone, std::string permission)
    : phone_(&phone), permission_(std::move(permission)) {
  phone.OnRequestPermissionsResultEvent().Add(this, &PermissionAnswer::OnResult);
  phone.RequestPermissions({permission_});
}

PermissionAnswer::~PermissionAnswer() {
  if (phone_) phone_->OnRequestPermissionsResultEvent().Remove(this, &PermissionAnswer::OnResult);
}

void PermissionAnswer::OnResult(const std::vector<std::string>& names, const std::vector<bool>& granted) {
  // The question was broken off, and the phone does not ask again by itself.
  if (names.empty()) isGranted_ = false;
  for (std::size_t i = 0; i < names.size(); ++i) {
    Log::Info("RequestPermission: [" + names[i] + "]<->[" + permission_ +
              "]: " + (granted[i] ? "True" : "False"));
    if (names[i] != permission_) continue;
    isGranted_ = granted[i];
    return;
  }
}
