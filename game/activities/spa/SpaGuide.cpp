#include "game/activities/spa/SpaGuide.h"

#include <algorithm>

namespace Game {

void SpaGuide::InitState(const std::vector<int>& finished) {
  int index = 0;
  for (const auto& mark : Host().Children()) mark->SetActive(std::ranges::count(finished, index++) == 0);
}

}  // namespace Game
