// Every motion of the game: who has it, what it is called, how it feels and how it goes.
#pragma once

#include <span>
#include <string_view>

#include "content/art/moves/Motion.h"

namespace art {

// The boy dances what the girl does in a mirror, so that a couple looks at each other.
enum class Cast { Girl, Boy, Both, Crowd, Camera };

struct Piece {
  Cast cast;
  std::string_view name;
  const Feel& feel;
  std::string_view score;
  bool loop = false;
  std::string_view file = "";  // where it differs from the name: some pieces share a file
};

std::span<const Piece> Repertoire();

}  // namespace art
