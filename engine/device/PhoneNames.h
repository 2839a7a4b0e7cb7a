// Names that the game and the phone agree on, as far as the phone's own services do not come with names.
// Classes and methods with names of their own are called by these: "android.os.Build", "getRewardedAds".
#pragma once

namespace engine {

struct PhoneNames {
  // Static field currentActivity.
  static constexpr char kPlayer[] = "dance.phone.Player";
  // New(activity, delegate). The delegate is a Native::Listener, which gets "onRequestPermissionsResult", or
  // an object of the next class, which sends "OnPermissionsRequestResult" to kEventObject.
  static constexpr char kPermissions[] = "dance.phone.Permissions";
  static constexpr char kPermissionsDelegate[] = "dance.phone.PermissionsDelegate";
  // New(). Its method Check(activity) fetches the expansion file.
  static constexpr char kDownloadClient[] = "dance.phone.DownloadClient";
  // Static instance(): the phone's language, installed programs.
  static constexpr char kCommon[] = "dance.phone.Common";
  // Static kShare(text, file, address, subject, type, chooser, title); all but chooser may be none.
  static constexpr char kSharePlugin[] = "dance.phone.Share";
  static constexpr char kShare[] = "share";
  // Static kStart(configuration, activity) of "ServiceManager".
  static constexpr char kStart[] = "start";

  static constexpr char kCameraPermission[] = "android.permission.CAMERA";
  static constexpr char kReadPermission[] = "android.permission.READ_EXTERNAL_STORAGE";
  static constexpr char kWritePermission[] = "android.permission.WRITE_EXTERNAL_STORAGE";

  // The scene objects that the phone sends its messages to.
  static constexpr char kPluginObject[] = "QvPluginsObject";
  static constexpr char kEventObject[] = "HalvoEventSystem";
};

}  // namespace engine
