// Every story of the tutorial. Each call makes a new one, which nobody has started yet.
#pragma once

#include <memory>

#include "game/tutorial/FTUEStory.h"

namespace Game {

class FTUEStoryFactory {
 public:
  using Story = std::shared_ptr<FTUEStory>;

  static Story GetIntroSceneFTUE();              // 1: the intro; its end leads to the map
  static Story GetMapSceneFTUE();                // 2: to the first challenge
  static Story GameDUSceneFTUE();                // 3: what to do in the dress-up
  static Story GameDUSceneEndFTUE();             // 4: to the first battle
  static Story GetContestStoryFTUE();            // 5: after the first battle, still on the stage
  static Story GetSecondMapSceneFTUE();          // 5: after the first battle, on the map
  static Story GetMapSceneAfterBattleTwoFTUE();  // 6: how to switch the character
  static Story GetHintBattleFTUE();              // 7: items with a bonus, in a battle
  static Story GetHintDUFTUE();                  // 8: items with a bonus, in the dress-up
  static Story GetBattle3WinFTUE();              // 9
  static Story GetBattle3LoseFTUE();             // 10
  static Story GetBattle3WinMapFTUE();           // 11: to the next challenge
  static Story GetBattle4FTUE();                 // 12: a word after each later battle
  // The one of these that belongs to the battle that was danced last. None after the second.
  static Story GetLastWordsFTUE();
  static Story GetHintMapFTUE();  // 99: where the profile is
  static Story GymSceneFTUE();    // 100: from the dance studio to the dress-up
};

}  // namespace Game
