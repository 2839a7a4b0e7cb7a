// The colours of skin among which players choose. The beauty salon's pictures of them are drawn from this
// same list.
#pragma once

#include <glm/vec3.hpp>

namespace Game {

// Of 255. The shader doubles them.
struct SkinColour {
  glm::vec3 girl, boy;
};

inline constexpr SkinColour kSkinColours[] = {
    {{147, 130, 130}, {160, 154, 154}}, {{140, 110, 107}, {145, 129, 128}}, {{120, 95, 82}, {125, 101, 88}},
    {{100, 74, 65}, {112, 89, 81}},     {{90, 67, 51}, {100, 77, 61}},      {{70, 46, 34}, {88, 63, 50}},
};

}  // namespace Game
