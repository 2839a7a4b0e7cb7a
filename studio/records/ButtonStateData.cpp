#include "studio/records/ButtonStateData.h"

#include <algorithm>

namespace Tamsel {

ButtonStateData& ButtonStateData::Instance() {
  static ButtonStateData instance;
  return instance;
}

void ButtonStateData::AddRelease(const std::string& key) {
  if (!IsReleased(key)) releaseItems_.push_back(key);
}

bool ButtonStateData::IsReleased(const std::string& key) const {
  return std::ranges::count(releaseItems_, key) > 0;
}

void ButtonStateData::RemoveRelease(const std::string& key) {
  std::erase(releaseItems_, key);
}

}  // namespace Tamsel
