#pragma once

#include <string>

#include "engine/injection/Inject.h"
#include "foundation/Foundation.h"

namespace Orvane {

// What the game is doing now. Nothing of it is stored.
class GameStateModel : public Injectable {
 public:
  bool GameStarted() const { return gameStarted_; }
  void StartGame() { gameStarted_ = true; }

  const std::string& CurrentSceneName() const { return currentSceneName_; }
  void StartScene(const std::string& sceneName) { currentSceneName_ = sceneName; }

 private:
  bool gameStarted_ = false;
  std::string currentSceneName_;
};

}  // namespace Orvane
