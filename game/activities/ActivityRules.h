// What the activities have in common for the player's hand and purse.
#pragma once

namespace Game {

// Degrees that a character turns under a finger.
constexpr float kTurnPerPixel = -0.5f;
// Of a character who waits, before it strikes another pose.
constexpr int kIdlesBetweenPoses = 2;

// For everything that is put on for the first time: clothes, colours. Points fill the gold bar.
constexpr int kItemCoins = 3;
constexpr int kFullItemPoints = 35, kLaterItemPoints = 25;
// For each step of a treatment, in spa and clinic. The eighth fills the bar.
constexpr int kStepCoins = 5, kStepPoints = 13;

}  // namespace Game
