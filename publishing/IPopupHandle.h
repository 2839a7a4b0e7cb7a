#pragma once

#include <memory>
#include <string>

#include "engine/injection/Signal.h"
#include "foundation/Foundation.h"
#include "publishing/ApplicationLocation.h"

namespace Orvane {

struct LocationResult;

// Shows what a location has to show, and tells when that is over. Once it is open nobody needs to keep it.
class IPopupHandle {
 public:
  using Result = std::shared_ptr<LocationResult>;
  using ResultSignal = Signal<Result>;

  virtual ~IPopupHandle() = default;

  // When the location has closed, and when it could not be shown.
  virtual ResultSignal& Closed() = 0;
  virtual ApplicationLocation::Shared Location() const = 0;
  virtual void SetLocation(const ApplicationLocation::Shared& location) = 0;
  virtual std::string Name() const = 0;

  // Waits up to "timeout" real seconds until there is something to show; with 0 or less not at all.
  virtual void Open(float timeout) = 0;
  // Calls back once, with whether it was shown.
  virtual void Open(Callback<Result> resultCallback, float timeout) = 0;
  virtual bool IsReady() const = 0;
};

}  // namespace Orvane
