// Every motion of the game: who has it, what it is called, how it feels and how it goes.
#pragma once

#include <span>
#include <string_view>

#include "content/art/moves/Motion.h"

namespace art {

// The boy dances what the girl does in a mirror, so that a couple looks at each other. "Alike" has both go
// the same way: a crew of girls and boys stands in one row.
enum class Cast { Girl, Boy, Both, Alike, Crowd, Camera };

// Scores are written for the girl: in the boy's mirror, L is his right side.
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
