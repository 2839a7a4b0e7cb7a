// How makeup was put on, for the player's record: coat over coat, each all over the face or only where a
// finger went.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "studio/Studio.h"

namespace Tamsel {

// Points of the face's texture, from (0, 0) to (1, 1), one stroke after another.
using MakeupStrokes = std::vector<std::vector<Vector2>>;

struct MakeupCoat {
  int index = 0;          // of the item within its category
  MakeupStrokes strokes;  // none: all over
};

// A point as the record keeps it. Who paints with these gets the same picture again.
Vector2 SnapStroke(Vector2 point);

// Of very many points only the last ones are kept, as much lies over the others by then. To be called before
// each writing. True when some have gone: the face has to be painted anew, or it would change at the next
// start.
bool DropOldest(std::vector<MakeupCoat>& coats);

// Short texts, such as "3;5:AbCdEfGh". What makes no sense in a text is left out: it may come from elsewhere.
std::string WriteCoats(const std::vector<MakeupCoat>& coats);
std::vector<MakeupCoat> ReadCoats(std::string_view text);

}  // namespace Tamsel
