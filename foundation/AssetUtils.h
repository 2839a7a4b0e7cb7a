// Files that ship with the game, lists of names among them, and what the platform is.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Resources.h"
#include "engine/device/Application.h"
#include "foundation/Foundation.h"

// A desktop player, where some work for phones makes no sense.
inline bool IsStandalone(RuntimePlatform platform = Application::Platform()) {
  return platform == RuntimePlatform::MacPlayer || platform == RuntimePlatform::WindowsPlayer;
}

struct SettingsAssetUtility {
  // Assets are made where the game is built. The game itself makes none.
  template <class T>
  static void CreateAsset(std::string_view /*fileName*/) {}
};

namespace Orvane {

inline bool IsEditor(RuntimePlatform platform) {
  return platform == RuntimePlatform::MacEditor || platform == RuntimePlatform::WindowsEditor;
}

// A package that is an address is read over the web, which holds the game up for 8 seconds at the most.
struct AssetUtils {
  // A file of the package; none when it is missing or cannot be read.
  static std::optional<std::string> ReadStreamingAssetsFile(std::string_view relativePath);
  // Replaces what is there. True when it was written.
  static bool CopyStreamingAssetsFile(std::string_view relativePath,
                                      const std::filesystem::path& destination);
  // Nothing is unpacked ahead: files leave the package one by one.
  static void UnzipAndroidStreamingAsset() {}
};

// Names of resources or bundles.
class StringListAsset : public SettingsAsset {
 public:
  std::vector<std::string> strings;
  void Members(MemberList& list) override;
};

}  // namespace Orvane
