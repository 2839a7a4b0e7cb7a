#include "publishing/PopupHandle.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/scene/Time.h"

namespace Orvane {
namespace {

std::shared_ptr<LocationResult> Failure(const ApplicationLocation::Shared& location) {
  auto result = std::make_shared<LocationResult>();
  result->location = location;
  return result;
}

template <class... Values>
void Note(std::string_view format, const ApplicationLocation::Shared& location, const Values&... values) {
  Log::Info("PopupHandle for location: " + Format(format, location ? location->Name() : "", values...));
}

}  // namespace

void PopupHandle::Open(Callback<SharedResult> resultCallback, float timeout) {
  popupResult_.AddOnce(std::move(resultCallback));
  Open(timeout);
}

void PopupHandle::Open(float timeout) {
  if (IsReady()) return Show();
  Note("{0} - not ready for immediate request: {1}", location_, timeout <= 0);
  if (timeout > 0) {
    routineRunner_->StartRoutine(WaitForLocation(Shared(this), timeout));
    return;
  }
  Note("{0} - open failed because location not ready", location_);
  OnLocationShown(Failure(location_));
}

// Callers seldom keep the handle: what it waits for does.
void PopupHandle::Show() {
  locationClosed_ = false;
  locationManager_->locationClosedSignal().AddListener(Shared(this), &PopupHandle::OnLocationClosed);
  locationManager_->Show(location_)
      .Then({Shared(this), &PopupHandle::OnLocationShown})
      .OnError({Shared(this), &PopupHandle::OnShowFailed});
}

void PopupHandle::OnShowFailed(std::string error) {
  Note("{0} - open failed because exception: {1}", location_, error);
  OnLocationShown(Failure(location_));
}

Routine PopupHandle::WaitForLocation(std::shared_ptr<PopupHandle> self, float timeout) {
  self->locationManager_->locationLoadedSignal().AddListener(self, &PopupHandle::OnLocationLoaded);
  self->locationLoaded_ = false;
  // A paused game waits no longer.
  const double end = Time::Real() + timeout;
  while (Time::Real() < end && !self->locationLoaded_) co_await NextFrame();
  self->locationManager_->locationLoadedSignal().RemoveListener(self, &PopupHandle::OnLocationLoaded);
  if (self->locationLoaded_) {
    Note("{0} - Attempting to show loaded location", self->location_);
    self->Open(-1);
  } else {
    self->OnLocationShown(Failure(self->location_));
  }
}

void PopupHandle::OnLocationLoaded(SharedResult result) {
  if (result->location != location_) return;
  Note("{0} - location was loaded", location_);
  locationLoaded_ = true;
}

void PopupHandle::OnLocationShown(SharedResult result) {
  popupResult_.Dispatch(result);
  if (!result->success) OnLocationClosed(result);
}

void PopupHandle::OnLocationClosed(SharedResult result) {
  if (result->location != location_) return;
  if (!locationClosed_) {
    locationManager_->locationClosedSignal().RemoveListener(Shared(this), &PopupHandle::OnLocationClosed);
    locationClosed_ = true;
  }
  popupClosed_.Dispatch(result);
}

}  // namespace Orvane
