#include "scenes-ui/SoundMapping.h"

#include "engine/core/Members.h"
#include "foundation/SequenceExtensions.h"

namespace Orvane {

std::shared_ptr<SoundMapping> SoundMapping::Map() {
  for (const char* name : {"CustomSoundMapping", "SoundMapping"}) {
    if (const auto map = Resources::Load<SoundMapping>(name)) return map;
  }
  return std::make_shared<SoundMapping>();
}

std::string SoundMapping::GetSoundClipPathForEventType(const SoundList& soundList) {
  return GetSoundClipPathForEventType(GetRandomItem(soundList));
}

std::string SoundMapping::GetSoundClipPathForEventType(const std::string& soundName) {
  return "Sounds/" + soundName;
}

void SoundMapping::Members(MemberList& list) {
  SettingsAsset::Members(list);
  list("GeneralButtonClick", GeneralButtonClick);
  list("MenuSlideIn", MenuSlideIn);
  list("MenuSlideOut", MenuSlideOut);
  list("MatchStart", MatchStart);
  list("MatchEndList", MatchEndList);
}

}  // namespace Orvane
