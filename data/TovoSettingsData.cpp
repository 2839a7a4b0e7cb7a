#include "data/TovoSettingsData.h"

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "foundation/CoreLogger.h"
#include "kernel/GameApplication.h"

namespace Orvane {

const std::shared_ptr<TovoSettingsData>& TovoSettingsData::Instance() {
  static std::shared_ptr<TovoSettingsData> instance;
  if (!instance) instance = GameApplication::LoadFrameworkResource<TovoSettingsData>("TovoSettingsData");
  if (!instance) instance = Make<TovoSettingsData>();
  return instance;
}

void TovoSettingsData::SetIsCoreLoggerEnabled(bool enabled) {
  isCoreLoggerEnabled_ = enabled;
  CoreLogger::SetEnabled(enabled);
}

void TovoSettingsData::Members(MemberList& list) {
  SettingsAsset::Members(list);
  list("isConnectionEnabled", isConnectionEnabled_);
  list("socialScoreRefreshCoolDownEnabled", socialScoreRefreshCoolDownEnabled_);
  list("isDebugEnabled", isDebugEnabled_);
  list("isRewardSystemEnabled", isRewardSystemEnabled_);
  list("isEventSystemEnabled", isEventSystemEnabled_);
  list.Property("isCoreLoggerEnabled", &TovoSettingsData::IsCoreLoggerEnabled,
                &TovoSettingsData::SetIsCoreLoggerEnabled);
  list("isShowingSessionStartInEditor", isShowingSessionStartInEditor_);
}

std::string TovoSettingsData::ToString() const {
  return Format("isConnectionEnabled:{0}", isConnectionEnabled_);
}

}  // namespace Orvane
