// What is painted on the contest's stage by day and by night: the scene all round, what players choose for
// it, and the ground.
#pragma once

#include "content/art/pictures/Canvas.h"

namespace art {

enum class Hour { Day, Night };

// From the audience's left to its right, upright.
inline constexpr float kRound = 2048, kRise = 576;
void PaintRound(Canvas& canvas, Hour hour);

// A square, seen from above with the audience below it. `middle` is the dance floor's.
inline constexpr float kField = 512;
void PaintField(Canvas& canvas, Hour hour, float middle);

// A wall along one side of the stage, with a round sign on it.
struct WallSign {
  float x, y, radius;
};
inline constexpr float kWallWide = 1536, kWallHigh = 308;
inline constexpr float kWallStone = 26;  // on top, with its shadow
// Players choose among them; the first is number 1.
int CountWalls();
void PaintGraffiti(Canvas& canvas, int number, Hour hour, const WallSign& sign);

// What lies below the dancers' feet: round, and the same from all sides. Its lamps stand on the outermost
// part, which turns. 0 is the intro's; players choose among the others.
inline constexpr float kFloor = 768, kLampsFrom = 0.915f;
int CountGrounds();
void PaintGround(Canvas& canvas, int number);

}  // namespace art
