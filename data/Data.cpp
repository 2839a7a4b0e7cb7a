#include "data/Data.h"

#include "data/TovoSettingsData.h"
#include "data/UploadConfig.h"

namespace Orvane {

void RegisterDataTypes() {
  Types::Add<TovoSettingsData>("Orvane.TovoSettingsData");
  Types::Add<UploadConfig>("Orvane.UploadConfig");
}

}  // namespace Orvane
