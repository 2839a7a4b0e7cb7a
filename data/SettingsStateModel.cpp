#include "data/SettingsStateModel.h"

namespace Orvane {

void SettingsStateData::Members(MemberList& list) {
  list("sound", sound);
  list("music", music);
  list("vibration", vibration);
  list("language", language);
  list("properties", properties);
}

}  // namespace Orvane
