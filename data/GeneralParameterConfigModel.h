// Values that can be tuned without a new build. Each is a text with a type.
#pragma once

#include <optional>
#include <string>

#include "data/ConfigModel.h"

namespace Orvane {

class GeneralParameterConfigData : public Stored<GeneralParameterConfigData, IConfigData> {
 public:
  std::string id;
  std::string type;  // "string", "int", "float" or "bool"
  std::string value;
  std::string description;  // for those who edit the table

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "general_parameter_config"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
};

// Always answers: a value that is missing, of another type or unreadable is the caller's default.
class GeneralParameterConfigModel : public ConfigModel<GeneralParameterConfigData> {
 public:
  std::string GetString(const std::string& id, const std::string& defaultValue) const;
  int GetInt(const std::string& id, int defaultValue) const;
  float GetFloat(const std::string& id, float defaultValue) const;
  bool GetBool(const std::string& id, bool defaultValue) const;

 private:
  // The stored text; none, after a warning, when there is none of that type.
  std::optional<std::string> GetText(const std::string& getter, const std::string& id,
                                     const std::string& type) const;
};

}  // namespace Orvane
