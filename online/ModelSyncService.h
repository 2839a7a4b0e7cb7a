#pragma once

#include <memory>

#include "data/StoredData.h"
#include "engine/injection/Inject.h"
#include "engine/scene/Routine.h"

namespace Orvane {

// Keeps the player's records and the config tables in step with the game server.
class ModelSyncService : public Injectable {
 public:
  // For developers: sends one config row to the server.
  virtual Routine UploadConfig(std::shared_ptr<IConfigData> row) = 0;
};

}  // namespace Orvane
