#include "studio/debug/GlobalSettingData.h"

#include "engine/core/Members.h"

namespace Tamsel {

MultiPlatformItem::MultiPlatformItem(MultiPlatformType platform) : curPlatform(platform) {
  switch (platform) {
    case MultiPlatformType::iOS:
      allowOrientations = LandscapeRight | LandscapeLeft;
      iconFolder = "_Game/Tamsel/GameCommon/PublishIcons/iOS";
      scriptingDefs = "NO_GPGS";
      break;
    case MultiPlatformType::GooglePlay:
      allowOrientations = LandscapeRight | LandscapeLeft;
      iconFolder = "_Game/Tamsel/GameCommon/PublishIcons/GP";
      scriptingDefs = "GOOGLE_PLAY";
      break;
    case MultiPlatformType::Amazon:
      allowOrientations = LandscapeLeft;
      iconFolder = "_Game/Tamsel/GameCommon/PublishIcons/AM";
      scriptingDefs = "AMAZON";
      break;
  }
}

void MultiPlatformItem::Members(MemberList& list) {
  list("foldout", foldout);
  list("curPlatform", curPlatform);
  list("isSelected", isSelected);
  list("bundleId", bundleId);
  list("bundleVersion", bundleVersion);
  list("iconFolder", iconFolder);
  list("scriptingDefs", scriptingDefs);
  list("splitBinary", splitBinary);
  list("allowOrientations", allowOrientations);
  list("bundleVersionCode", bundleVersionCode);
  list("keystoreName", keystoreName);
  list("keyaliasName", keyaliasName);
}

std::shared_ptr<GlobalSettingData> GlobalSettingData::Instance() {
  static std::shared_ptr<GlobalSettingData> settings;
  if (!settings) settings = Resources::Load<GlobalSettingData>("GlobalSettingData");
  return settings;
}

void GlobalSettingData::Members(MemberList& list) {
  SettingsAsset::Members(list);
  list("isDebugMode", isDebugMode);
  list("allPlatformItems", allPlatformItems);
}

}  // namespace Tamsel
