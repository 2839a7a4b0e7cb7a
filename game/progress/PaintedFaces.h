// Pictures of painted makeup. Painting it anew, stroke after stroke, takes up to half a second after a long
// visit to the beauty salon, so each picture is painted once: figures that are made up alike share it, and
// the next start finds it among the files that can be made again. Whoever finds none there, or a damaged one,
// just has to paint.
#pragma once

#include <memory>
#include <string>

#include "engine/view/Texture.h"
#include "game/Game.h"

namespace Game {

class PaintedFaces {
 public:
  // By all that the picture depends on. None when it has to be painted.
  static std::shared_ptr<Texture> Find(const std::string& makeup);
  // Nobody may paint on it from now on. Files are for what takes long.
  static void Keep(const std::string& makeup, const std::shared_ptr<Texture>& picture, bool inFile);
};

}  // namespace Game
