// What the build of each store's version is made with. Nothing in the game reads it, and it does not ship.
// The passwords of the signing key are not in it.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Resources.h"
#include "studio/Studio.h"

namespace Tamsel {

enum class MultiPlatformType { iOS, GooglePlay, Amazon };
BOOST_DESCRIBE_ENUM(MultiPlatformType, iOS, GooglePlay, Amazon)

struct MultiPlatformItem {
  // Any of these, added up.
  enum Orientation { Portrait = 1, PortraitUpsideDown = 2, LandscapeRight = 4, LandscapeLeft = 8 };

  MultiPlatformItem() = default;
  explicit MultiPlatformItem(MultiPlatformType platform);

  bool foldout = true;
  MultiPlatformType curPlatform = MultiPlatformType::iOS;
  bool isSelected = false;
  std::string bundleId;
  std::string bundleVersion = "0.0.1";
  std::string iconFolder;
  std::string scriptingDefs;  // between semicolons
  bool splitBinary = false;
  int allowOrientations = 0;
  int bundleVersionCode = 1;
  std::string keystoreName = "AndroidKeyStore/orvane.keystore";
  std::string keyaliasName = "orvane";

  void Members(MemberList& list);
};

class GlobalSettingData : public SettingsAsset {
 public:
  // None in the game.
  static std::shared_ptr<GlobalSettingData> Instance();

  bool isDebugMode = false;
  std::vector<MultiPlatformItem> allPlatformItems{MultiPlatformItem(MultiPlatformType::iOS),
                                                  MultiPlatformItem(MultiPlatformType::GooglePlay),
                                                  MultiPlatformItem(MultiPlatformType::Amazon)};

  void Members(MemberList& list) override;
};

}  // namespace Tamsel
