// What is seen: cameras draw meshes, sprites, particles and the interface onto the screen or into pictures.
//
// Everything here belongs to the main thread. Include the header of what you need; this one only starts the
// folder up.
#pragma once

namespace engine {

// Types that scenes name, the kinds of file behind textures, sprites, materials and models, and the drawing
// of each frame.
void RegisterViewTypes();

}  // namespace engine
