#pragma once

#include <memory>
#include <string>

#include "engine/assets/Resources.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Switches of the framework that ship with the game, in the framework's resource "TovoSettingsData".
class TovoSettingsData : public SettingsAsset {
 public:
  // Where the editor keeps the asset.
  static constexpr char GAME_SPECIFIC_PATH[] = "Assets/_Game/Orvane";
  static constexpr char GAME_SPECIFIC_RES[] = "Assets/_Game/Orvane/Resources";

  // The shipped asset, or one with these defaults when there is none.
  static const std::shared_ptr<TovoSettingsData>& Instance();

  // Inside the editor the game talks to its server only with this; outside it always may.
  bool IsConnectionEnabled() const { return isConnectionEnabled_; }
  void SetIsConnectionEnabled(bool enabled) { isConnectionEnabled_ = enabled; }
  // Without it, friends' scores are asked for every time.
  bool SocialScoreRefreshCoolDownEnabled() const { return socialScoreRefreshCoolDownEnabled_; }
  void SetSocialScoreRefreshCoolDownEnabled(bool enabled) { socialScoreRefreshCoolDownEnabled_ = enabled; }
  // Shows the debug canvas in a debug build.
  bool IsDebugEnabled() const { return isDebugEnabled_; }
  void SetIsDebugEnabled(bool enabled) { isDebugEnabled_ = enabled; }
  // Starts the timer for rewards.
  bool IsRewardSystemEnabled() const { return isRewardSystemEnabled_; }
  void SetIsRewardSystemEnabled(bool enabled) { isRewardSystemEnabled_ = enabled; }
  bool isEventSystemEnabled() const { return isEventSystemEnabled_; }
  void SetisEventSystemEnabled(bool enabled) { isEventSystemEnabled_ = enabled; }
  // Lets the framework's log write Info and Debug lines.
  bool IsCoreLoggerEnabled() const { return isCoreLoggerEnabled_; }
  void SetIsCoreLoggerEnabled(bool enabled);
  bool IsShowingSessionStartInEditor() const { return isShowingSessionStartInEditor_; }
  void SetIsShowingSessionStartInEditor(bool showing) { isShowingSessionStartInEditor_ = showing; }

  void Members(MemberList& list) override;
  std::string ToString() const;

 private:
  bool isConnectionEnabled_ = true;
  bool socialScoreRefreshCoolDownEnabled_ = true;
  bool isDebugEnabled_ = true;
  bool isRewardSystemEnabled_ = true;
  bool isEventSystemEnabled_ = true;
  bool isCoreLoggerEnabled_ = false;
  bool isShowingSessionStartInEditor_ = false;
};

}  // namespace Orvane
