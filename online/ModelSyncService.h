#pragma once

#include <memory>

#include "data/StoredData.h"
#include "engine/injection/Inject.h"
#include "engine/injection/Promise.h"
#include "engine/scene/Routine.h"
#include "online/ISyncService.h"

namespace Orvane {

// Keeps the player's records and the config tables in step with the game server.
class ModelSyncService : public Injectable, public ISyncService {
 public:
  // Resolves once the first sync is done, has taken too long, or is not wanted. The start of the game waits
  // for it.
  virtual Promise<> TryConnectToServer() = 0;
  // For developers: sends one config row to the server.
  virtual Routine UploadConfig(std::shared_ptr<IConfigData> row) = 0;
};

// For a game without a server: all stays on the device.
class NullModelSyncService : public ModelSyncService {
 public:
  int GetMaxProgress() override { return 0; }
  void ReportMaxProgress(int /*maxProgress*/) override {}
  void SyncData() override {}
  void GetServerTime() override {}
  Promise<> TryConnectToServer() override {
    done_.Resolve();
    return done_;
  }
  Routine UploadConfig(std::shared_ptr<IConfigData> /*row*/) override { co_return; }

 private:
  Promise<> done_;
};

}  // namespace Orvane
