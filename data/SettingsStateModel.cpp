#include "data/SettingsStateModel.h"

namespace Orvane {

void SettingsStateData::Members(MemberList& list) {
  list("sound", sound);
  list("music", music);
  list("vibration", vibration);
  list("language", language);
  list("properties", properties);
}

bool SettingsStateModel::Toggle(bool& setting) {
  setting = !setting;
  return Save();
}

bool SettingsStateModel::SetLanguage(const std::string& newLang) {
  data_->language = newLang;
  return Save();
}

}  // namespace Orvane
