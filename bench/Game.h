// For figures of the game as it runs. The screen is a single pixel, which leaves the graphics driver next to
// nothing to do.
#pragma once

#include <string>

#include "studio/screens/MivoSceneID.h"

// Starts the game with a player of its own, until buttons can be injected. False when it does not start.
bool StartGame();
// As a button does, until the curtain is open. False when the scene does not open.
bool EnterScene(MivoSceneID id, const std::string& name);
// The same, but only the scene's first picture is drawn: what it takes the machine to open the scene, without
// the frames of the curtain that players see meanwhile.
bool OpenScene(MivoSceneID id, const std::string& name);
// Leaves the screen as other figures expect it.
void EndGame();
