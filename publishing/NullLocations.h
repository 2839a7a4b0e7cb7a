// Stand in for the publishing side's locations: there is never anything to show.
#pragma once

#include "engine/core/Log.h"
#include "engine/injection/Inject.h"
#include "publishing/ILocationManager.h"
#include "publishing/IPopupHandle.h"

namespace Orvane {

// Never calls back.
class NullPopupHandle : public Object, public IPopupHandle {
 public:
  NullPopupHandle() = default;
  explicit NullPopupHandle(const ApplicationLocation::Shared& location) : location_(location) {}

  ResultSignal& Closed() override { return closed_; }
  ApplicationLocation::Shared Location() const override { return location_; }
  void SetLocation(const ApplicationLocation::Shared& location) override { location_ = location; }
  std::string Name() const override { return "Null Popup"; }
  void Open(float /*timeout*/) override { Log::Info("NullPopupHandle.Open"); }
  void Open(Callback<Result> /*resultCallback*/, float timeout) override { Open(timeout); }
  bool IsReady() const override { return false; }

 private:
  ResultSignal closed_;  // nobody dispatches it
  ApplicationLocation::Shared location_;
};

class NullLocations : public Injectable, public ILocationManager {
 public:
  // Never resolves.
  Promise<std::shared_ptr<LocationResult>> Show(const Location& /*location*/) override { return never_; }
  bool IsReady(const Location& /*location*/) const override { return false; }
  bool IsViewVisible() const override { return false; }
  std::shared_ptr<IPopupHandle> Get(const Location& /*location*/) override {
    return std::make_shared<NullPopupHandle>();
  }
  LocationLoadedSignal& locationLoadedSignal() override { return *loadedSignal_; }
  LocationClosedSignal& locationClosedSignal() override { return *closedSignal_; }

 private:
  Inject<LocationLoadedSignal> loadedSignal_{this};
  Inject<LocationClosedSignal> closedSignal_{this};
  Promise<std::shared_ptr<LocationResult>> never_;
};

}  // namespace Orvane
