#pragma once

#include "engine/injection/Inject.h"
#include "kernel/IRoutineRunner.h"
#include "publishing/ILocationManager.h"
#include "publishing/IPopupHandle.h"

namespace Orvane {

// Each Open ends with one result. When the location was shown, Closed follows as soon as it is over;
// otherwise at once.
class PopupHandle : public Injectable, public IPopupHandle {
 public:
  PopupHandle() = default;
  explicit PopupHandle(const ApplicationLocation::Shared& location) : location_(location) {}

  ResultSignal& Closed() override { return popupClosed_; }
  ResultSignal& Result() { return popupResult_; }
  ApplicationLocation::Shared Location() const override { return location_; }
  void SetLocation(const ApplicationLocation::Shared& location) override { location_ = location; }
  std::string Name() const override { return "HalvoPopup"; }
  bool IsReady() const override { return locationManager_->IsReady(location_); }

  void Open(float timeout) override;
  void Open(Callback<IPopupHandle::Result> resultCallback, float timeout) override;

 private:
  using SharedResult = IPopupHandle::Result;

  static Routine WaitForLocation(std::shared_ptr<PopupHandle> self, float timeout);
  void Show();
  void OnShowFailed(std::string error);
  void OnLocationLoaded(SharedResult result);
  void OnLocationShown(SharedResult result);
  void OnLocationClosed(SharedResult result);

  Inject<ILocationManager> locationManager_{this};
  Inject<IRoutineRunner> routineRunner_{this};

  ResultSignal popupResult_;
  ResultSignal popupClosed_;
  ApplicationLocation::Shared location_;
  bool locationLoaded_ = false;
  bool locationClosed_ = true;  // not listening for the end of the location
};

}  // namespace Orvane
