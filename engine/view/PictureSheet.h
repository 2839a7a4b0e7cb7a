// Small pictures of the interface, copied side by side on to one texture: a list of icons is then drawn at
// once instead of one by one. For the sources of this folder.
#pragma once

#include "engine/core/Math.h"

namespace engine {

class Texture;

class PictureSheet {
 public:
  struct Place {
    Texture* sheet;
    Rect part;  // in texture coordinates
  };

  // Where a copy of the picture lies, in the size of one of its levels. None when it is too large, is not
  // clear all around, or finds no room.
  static const Place* Of(Texture& picture, int level);
  // The device has deleted a texture, and may give its name to another one.
  static void Forget(unsigned name);
  // Once a frame, while nothing waits to be drawn: begins a new sheet when most of a full one is no longer
  // seen.
  static void Trim();
};

}  // namespace engine
