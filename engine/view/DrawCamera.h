// For the sources of this folder.
#pragma once

namespace engine {

class Camera;

// Draws one camera's picture now.
void DrawCamera(Camera& camera, bool laysOut);

}  // namespace engine
