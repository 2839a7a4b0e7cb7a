// A button's picture, for those that have a name of their own.
#pragma once

#include <string_view>

#include "content/art/pictures/ButtonBody.h"

namespace art {

// `size` is that of the button; the canvas has kButtonMargin around it.
void DrawRoundButton(Canvas& canvas, int size, const Paint& paint, std::string_view icon);

}  // namespace art
