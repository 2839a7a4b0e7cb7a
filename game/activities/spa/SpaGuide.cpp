#include "game/activities/spa/SpaGuide.h"

#include <algorithm>

#include "engine/core/Members.h"

namespace Game {

void SpaGuide::Members(MemberList& list) {
  Component::Members(list);
  list("icons", icons_);
}

void SpaGuide::InitState(const std::vector<int>& finished) {
  for (std::size_t i = 0; i < icons_.size(); ++i) {
    icons_[i]->SetActive(std::ranges::count(finished, static_cast<int>(i)) == 0);
  }
}

}  // namespace Game
