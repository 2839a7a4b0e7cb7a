// Texts by key and language.
#pragma once

#include <string>

#include "data/ConfigModel.h"
#include "data/SettingsStateModel.h"

namespace Orvane {

class TextConfigData : public Stored<TextConfigData, IConfigData> {
 public:
  std::string id;
  std::string key;
  std::string value;
  std::string lang;  // as the player's settings name it

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "text_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
};

class TextConfigModel : public ConfigModel<TextConfigData> {
 public:
  // In the player's language; empty when there is none.
  std::string GetText(const std::string& key) const;

 private:
  Inject<SettingsStateModel> settings_{this};
};

}  // namespace Orvane
