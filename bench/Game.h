// For figures of the game as it runs. The screen is so small that the graphics driver has next to nothing to
// do: what remains is ours. How many pixels are drawn is counted.
#pragma once

#include <functional>
#include <string>

#include "bench/Figure.h"
#include "engine/scene/FrameLoop.h"
#include "studio/screens/MivoSceneID.h"

// Starts the game with a new player, up to the second in which buttons can be injected. False when it does
// not start.
bool StartGame();
// As a button does, until the curtain is open. False when the scene does not open.
bool EnterScene(MivoSceneID id, const std::string& name);

// What it takes to open a scene, from the button to its first picture: without the frames of the curtain that
// players see meanwhile. "prepare" comes before.
Figure Opening(const std::string& figure, MivoSceneID id, const std::string& name,
               const std::function<void()>& prepare);
// A frame, once "open" has shown what there is to see. It returns false when that does not come.
Figure Frames(const std::string& figure, const std::function<bool()>& open,
              const std::function<void()>& draw = engine::FrameLoop::Step);
