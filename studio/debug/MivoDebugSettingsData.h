// Switches for developers. Each reads as off, in debug builds too, whatever the settings file says.
#pragma once

#include <memory>

#include "engine/assets/Resources.h"
#include "engine/core/Math.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoDebugSettingsData : public SettingsAsset {
 public:
  // The settings "MivoDebugSettingsData", or defaults without them.
  static MivoDebugSettingsData& Instance();

  bool IsResourceLogEnabled() const { return false; }
  void SetIsResourceLogEnabled(bool isOn) { isResourceLogEnabled_ = isOn; }
  bool IsGlobalEnabled() const { return false; }
  void SetIsGlobalEnabled(bool isOn) { isGlobalEnabled_ = isOn; }
  bool IsGodModeEnabled() const { return false; }
  void SetIsGodModeEnabled(bool isOn) { isGodModeEnabled_ = isOn; }
  bool IsSkipRVPopupEnabled() const { return false; }
  void SetIsSkipRVPopupEnabled(bool isOn) { isSkipRVPopupEnabled_ = isOn; }
  bool IsFPSHudEnabled() const { return false; }
  void SetIsFPSHudEnabled(bool isOn) { isFPSHudEnabled_ = isOn; }
  bool IsNotificationTestModeEnabled() const { return false; }
  void SetIsNotificationTestModeEnabled(bool isOn) { isNotificationTestModeEnabled_ = isOn; }
  bool IsSkipInterstitialEnabled() const { return false; }
  void SetIsSkipInterstitialEnabled(bool isOn) { isSkipInterstitialEnabled_ = isOn; }
  bool IsDebugStoreMode() const { return false; }
  void SetIsDebugStoreMode(bool isOn) { isDebugStoreMode_ = isOn; }
  bool IsFlurryLogEnabled() const { return false; }
  void SetIsFlurryLogEnabled(bool isOn) { isFlurryLogEnabled_ = isOn; }
  bool IsDebugLogEnabled() const { return false; }
  void SetIsDebugLogEnabled(bool isOn) { isDebugLogEnabled_ = isOn; }

  // As fractions of the screen.
  Vector2 FPSHudStartPos() const { return fpsHudStartPos_; }
  void SetFPSHudStartPos(Vector2 position) { fpsHudStartPos_ = position; }
  // Seconds.
  float VirtualODRDownloadTime() const { return virtualODRDownloadTime_; }
  void SetVirtualODRDownloadTime(float seconds) { virtualODRDownloadTime_ = seconds; }

  void Members(MemberList& list) override;

 private:
  bool isResourceLogEnabled_ = false;
  float virtualODRDownloadTime_ = 1;
  bool isGlobalEnabled_ = true;
  bool isGodModeEnabled_ = false;
  bool isSkipRVPopupEnabled_ = false;
  bool isFPSHudEnabled_ = false;
  Vector2 fpsHudStartPos_;
  bool isNotificationTestModeEnabled_ = false;
  bool isSkipInterstitialEnabled_ = false;
  bool isDebugStoreMode_ = false;
  bool isFlurryLogEnabled_ = false;
  bool isDebugLogEnabled_ = false;
};

}  // namespace Tamsel
