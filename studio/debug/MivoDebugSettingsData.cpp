#include "studio/debug/MivoDebugSettingsData.h"

#include "engine/core/Members.h"

namespace Tamsel {

MivoDebugSettingsData& MivoDebugSettingsData::Instance() {
  static std::shared_ptr<MivoDebugSettingsData> settings;
  if (!settings) settings = Resources::Load<MivoDebugSettingsData>("MivoDebugSettingsData");
  if (!settings) settings = Make<MivoDebugSettingsData>();
  return *settings;
}

void MivoDebugSettingsData::Members(MemberList& list) {
  SettingsAsset::Members(list);
  list("isResourceLogEnabled", isResourceLogEnabled_);
  list("virtualODRDownloadTime", virtualODRDownloadTime_);
  list("isGlobalEnabled", isGlobalEnabled_);
  list("isGodModeEnabled", isGodModeEnabled_);
  list("isSkipRVPopupEnabled", isSkipRVPopupEnabled_);
  list("isFPSHudEnabled", isFPSHudEnabled_);
  list("fpsHudStartPos", fpsHudStartPos_);
  list("isNotificationTestModeEnabled", isNotificationTestModeEnabled_);
  list("isSkipInterstitialEnabled", isSkipInterstitialEnabled_);
  list("isDebugStoreMode", isDebugStoreMode_);
  list("isFlurryLogEnabled", isFlurryLogEnabled_);
  list("isDebugLogEnabled", isDebugLogEnabled_);
}

}  // namespace Tamsel
