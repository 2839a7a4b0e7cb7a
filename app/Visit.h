// For developers and for pictures: goes straight to any scene of the game, with a player who has come that
// far. This player is made for the visit and goes with it; the real one's progress is not touched.
#pragma once

#include <filesystem>
#include <string>

class Visit {
 public:
  // Before the game starts, as it always does.
  explicit Visit(std::string scene);
  ~Visit();
  Visit(const Visit&) = delete;

  // Before each frame. Enters the scene as soon as the game has opened its first one.
  void OnFrame();

 private:
  void Enter() const;

  const std::string scene_;
  std::filesystem::path folder_;
  bool hasEntered_ = false;
};
