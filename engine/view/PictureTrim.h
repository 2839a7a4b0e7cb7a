// What the file of a picture leaves out: clear edges, and all but a strip of a middle that is the same from
// one end to the other. A large plain panel then takes no more memory than a small one.
#pragma once

#include <cstddef>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/Colour.h"

namespace engine {

struct PictureTrim {
  // In pixels of the whole picture. "from" are clear before the first that is kept, "gap" are left out at
  // "cut".
  struct Side {
    int size, from, cut, gap;
    int kept;  // how many there are in the file
  };
  Side across, up;

  // None for a file that has all pixels.
  static std::optional<PictureTrim> Of(std::span<const std::byte> file);
  // The whole picture again.
  std::vector<Colour32> Restore(std::span<const Colour32> kept) const;
};

}  // namespace engine
