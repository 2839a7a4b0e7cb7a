// The interface: canvases with rectangles that hang on each other, what is seen in them, what players use,
// and the events that fingers make.
//
// Include the header of what you need; this one only starts the folder up.
#pragma once

namespace engine {

// Types that scenes name, and the places of pointer events and gestures in the frame. Input starts with it.
void RegisterUiTypes();

}  // namespace engine
