// The show as it happens: with the player's own effects, a bar that fills with each move, and a picture for
// the memories.
#pragma once

#include <string>

#include "game/contest/DancePerformance.h"

namespace Game {

class ContestSceneManager;

class ContestPerformance final : public DancePerformance {
 public:
  explicit ContestPerformance(ContestSceneManager& scene);

 protected:
  void ShowVs(bool isOn) override;
  void ShowTurn(Side side, const std::string& title) override;
  void HideTurn() override;
  void StartMusic(Side side) override;
  void StopMusic() override;
  std::string OpponentName() const override;
  void OnTurnStarted(Side side) override;
  void OnTurnEnded(Side side) override;
  float Aside(Side side) const override;
  void OnMoveProgress(int move, float part) override;

 private:
  // Some seconds into the player's turn.
  Routine ScreenShoot();

  ContestSceneManager& scene_;
};

}  // namespace Game
