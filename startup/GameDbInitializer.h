#pragma once

#include <memory>

#include "data/GameDB.h"
#include "kernel/Module.h"

namespace Orvane {

// Opens the local database with the application and closes it at its end. Without a database there is no
// game: the program quits. The first time that something cannot be saved the player is told.
class GameDbInitializer : public Module {
 public:
  // None until the module is initialised.
  const std::shared_ptr<Orvane::GameDB>& GameDB() const { return gameDB_; }

  void OnFrame() override;
  void OnPause(bool isPaused) override;
  void OnDestroyed() override;

 protected:
  Routine ModuleInitializer() override;

 private:
  std::shared_ptr<Orvane::GameDB> gameDB_;
  bool isPlayerWarned_ = false;
};

}  // namespace Orvane
