#pragma once

#include <optional>
#include <string>

#include "data/GenericPropertyData.h"
#include "data/StateModel.h"

namespace Orvane {

class SettingsStateData : public Stored<SettingsStateData, IStateData> {
 public:
  bool sound = true;
  bool music = true;
  bool vibration = true;
  std::optional<std::string> language;  // none until the player chooses one
  ListOf<GenericPropertyData> properties;

  void Members(MemberList& list) override;
  std::string GetStateName() const override { return "settingsState"; }
  std::string ToLogString() const override { return ToJson(*this); }
};

// What the player has switched on and off. Changes are saved at once; the result tells whether that worked.
class SettingsStateModel : public StateModel<SettingsStateData> {
 public:
  bool SoundOn() const { return data_->sound; }
  bool ToggleSound() { return Set(data_->sound, !data_->sound); }
  bool MusicOn() const { return data_->music; }
  bool ToggleMusic() { return Set(data_->music, !data_->music); }
  bool VibrationOn() const { return data_->vibration; }
  bool ToogleVibration() { return Set(data_->vibration, !data_->vibration); }

  const std::optional<std::string>& Language() const { return data_->language; }
  bool SetLanguage(const std::string& newLang) { return Set(data_->language, newLang); }
};

}  // namespace Orvane
