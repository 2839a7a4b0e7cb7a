// Small helpers of the publisher's side, and what is known about its build.
#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "engine/assets/Resources.h"
#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Native.h"
#include "publishing/IAnalyticsService.h"
#include "publishing/PlayerPrivacy.h"

namespace Orvane {

struct HalvoUtils {
  using Path = std::filesystem::path;

  // With the seconds since the start before it.
  static void NativeLog(const std::string& line);
  static std::string BundleIdentifier();
  static std::string bundleVersion();
  // None off the phone.
  static NativeObject CurrentActivity();

  // A file that ships with the game; none, and false, when it is missing.
  static std::optional<std::string> ReadStreamingAssetsFile(const std::string& relativePath);
  static bool CopyStreamingAssetsFile(const std::string& relativePath, const Path& destinationFilePath);
  // Has the phone unpack an archive that ships with the game.
  static void Unzip(const std::string& streamingAssetsZipFilePath, const Path& destinationFolder);
  // Keeps no old file: one that is there already is an error, and so is a missing source.
  static void DirectoryCopy(const Path& sourceDirName, const Path& destDirName, bool copySubDirs);
  static void MakeDir(const std::string& path);
  // What the publisher's services are told at their start. "{}", after an error, when no file has it.
  static std::string ReadHalvoConfigFromFile();

  // {"a" : "1","b" : "2"}
  static std::string BuildJsonStringFromDict(const TextMap<std::string>& map);
  static std::string BuildJsonStringFromDict(const IAnalyticsService::EventParams& map);
  static NativeObject CreateJavaJSONObjectFromDictionary(const IAnalyticsService::EventParams& map);
  static NativeObject CreateJavaHashMapFromDictionary(const TextMap<std::string>& map);

  static ConsentType StringToConsentType(const std::string& text);
  // The first value whose name holds the text, or is a part of it, in any case. Without one, an error and the
  // first value of all.
  template <NamedEnum T>
  static T GetEnumFromString(const std::string& text) {
    for (const std::string& name : EnumNames<T>()) {
      const std::string a = Lower(name), b = Lower(text);
      if (a.find(b) != std::string::npos || b.find(a) != std::string::npos) return *ParseEnum<T>(name);
    }
    Log::Error("Didn't match enum " + ShortTypeText(typeid(T)) + " value of " + text);
    return T();
  }
};

// Which of the publisher's packages are in this build: each leaves a file behind.
struct HalvoVersionsMgr {
  static bool IsPackageExist(std::string pkgName);
  static bool IsGLDInstalled() { return IsPackageExist("HalvoGameLevelData"); }
  static bool IsRewardedAdsInstalled() { return IsPackageExist("HalvoRewardedAds"); }
  static bool IsMonetizationInstalled() { return IsPackageExist("HalvoMonetization"); }
  static bool IsBannersInstalled() { return IsPackageExist("HalvoBanners"); }
  static bool IsSplashInstalled() { return IsPackageExist("HalvoSplash"); }
  static bool IsGoogleAnalyticsInstalled() { return IsPackageExist("HalvoGoogleAnalytics"); }
  static bool IsCrashMonitoringToolInstalled() { return IsPackageExist("HalvoCrashTool"); }
  static bool IsAppsFlyerInstalled() { return IsPackageExist("HalvoAppsFlyer"); }
};

// Written when the game is built; it may be missing.
class HalvoSerializedData : public SettingsAsset {
 public:
  std::string engineVersion, productName, bundleIdentifier, bundleVersion, androidBundleVersionCode,
      halvoVersion, buildTime, engineScriptingBackend;

  // What follows "HalvoCore:" in the version, up to the next comma.
  std::string halvoCoreVersion() const;
  std::string ToString() const;
  void Members(MemberList& list) override;
};

class HalvoInternalSettingsData : public SettingsAsset {
 public:
  bool socialGamePackage = false;

  // The shipped asset, or one with these defaults.
  static std::shared_ptr<HalvoInternalSettingsData> Instance();
  std::string ToString() const;
  void Members(MemberList& list) override;
};

}  // namespace Orvane
