#include "engine/sound/Mixer.h"

namespace engine {

Mixer::GroupList Mixer::Find(std::string_view text) const {
  GroupList found;
  for (const auto& group : groups_) {
    if (group->Name().find(text) != std::string::npos) found.push_back(group);
  }
  return found;
}

}  // namespace engine
