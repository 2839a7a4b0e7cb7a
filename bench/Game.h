// For figures of the game as it runs. The screen is a single pixel, which leaves the graphics driver next to
// nothing to do.
#pragma once

// Starts the game with a player of its own, until buttons can be injected. False when it does not start.
bool StartGame();
// Leaves the screen as other figures expect it.
void EndGame();
