#include "data/Data.h"

#include "data/TovoSettingsData.h"

namespace Orvane {

void RegisterDataTypes() {
  Types::Add<TovoSettingsData>("Orvane.TovoSettingsData");
}

}  // namespace Orvane
