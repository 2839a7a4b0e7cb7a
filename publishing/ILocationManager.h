// Shows full-screen content at the game's locations: ads, and the publisher's other games.
#pragma once

#include <memory>
#include <string>

#include "engine/injection/Promise.h"
#include "publishing/ApplicationLocation.h"
#include "publishing/PublishingSignals.h"

namespace Orvane {

class IPopupHandle;

// How an attempt to show a location went.
struct LocationResult {
  ApplicationLocation::Shared location;
  bool sourceAssigned = false;  // somebody had something to show
  bool success = false;
  bool playsMusic = false;
  std::string message;  // why it was refused
};

class ILocationManager {
 public:
  using Location = ApplicationLocation::Shared;

  virtual ~ILocationManager() = default;
  // Resolves when the location is shown or cannot be. When it closes, the closed signal tells.
  virtual Promise<std::shared_ptr<LocationResult>> Show(const Location& location) = 0;
  virtual bool IsReady(const Location& location) const = 0;
  // Whether one is on the screen now.
  virtual bool IsViewVisible() const = 0;
  // A new handle for the location.
  virtual std::shared_ptr<IPopupHandle> Get(const Location& location) = 0;
  // Of all locations.
  virtual LocationLoadedSignal& locationLoadedSignal() = 0;
  virtual LocationClosedSignal& locationClosedSignal() = 0;
};

}  // namespace Orvane
