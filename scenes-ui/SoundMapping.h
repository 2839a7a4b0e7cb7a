// The sounds of what happens in the interface, as the settings "SoundMapping" name them. A game that brings
// "CustomSoundMapping" replaces all of them.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Resources.h"
#include "foundation/Foundation.h"

namespace Orvane {

class SoundMapping : public SettingsAsset {
 public:
  using SoundList = std::vector<std::string>;

  // Without any settings, one with the names below.
  static std::shared_ptr<SoundMapping> Map();
  // The path of one of the sounds, by chance; of the one sound.
  static std::string GetSoundClipPathForEventType(const SoundList& soundList);
  static std::string GetSoundClipPathForEventType(const std::string& soundName);

  SoundList GeneralButtonClick{"general_button"};
  SoundList MenuSlideIn{"menu_slide_in"};
  SoundList MenuSlideOut{"menu_slide_out"};
  SoundList MatchStart{"match_start"};
  SoundList MatchEndList{"match_start"};

  void Members(MemberList& list) override;
};

}  // namespace Orvane
