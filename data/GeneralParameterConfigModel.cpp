/*
 * Looks up tuning parameters by id and turns their text into the type that the caller asks for.
 * The getters share GetText, which finds the parameter and checks its type; they then parse the
 * text where needed and fall back to the caller's default. They change nothing, and parse again at
 * each call.
 */
#include "data/GeneralParameterConfigModel.h"

#include "engine/core/Number.h"
#include "engine/core/Text.h"

namespace Orvane {

void GeneralParameterConfigData::Members(MemberList& list) {
  list("id", id);
  list("type", type);
  list("value", value);
  list("description", description);
}

std::string GeneralParameterConfigData::ToLogString() const {
  return Format("GeneralParameterConfigData: Id:{0}, Type:{1}, Value:{2}, Description:{3}", id, type, value,
                description);
}

std::optional<std::string> GeneralParameterConfigModel::GetText(const std::string& getter,
                                                                const std::string& id,
                                                                const std::string& type) const {
  const auto parameter = Find(id);
  if (!parameter) {
    CoreLogger::LogWarning(loggerModule_, getter + ": id=\"" + id + "\" not found. Returning default value.");
    return std::nullopt;
  }
  // The comparison is exact and nothing is converted: a parameter stored as "int" gives GetFloat
  // only its default.
  if (parameter->type != type) {
    CoreLogger::LogWarning(loggerModule_, getter + ": called for id=\"" + id + "\" that stored as type=" +
                                              parameter->type + ". Returning default value.");
    return std::nullopt;
  }
  return parameter->value;
}

std::string GeneralParameterConfigModel::GetString(const std::string& id,
                                                   const std::string& defaultValue) const {
  // The default replaces only a missing result, so a stored text that is empty is returned as it
  // is.
  return GetText("GetString", id, "string").value_or(defaultValue);
}

int GeneralParameterConfigModel::GetInt(const std::string& id, int defaultValue) const {
  const auto text = GetText("GetInt", id, "int");
  // Two ways lead to the default: GetText gave none, or the text is no integer, such as "abc".
  // GetText warns only about the first.
  return text ? ParseInt32(*text).value_or(defaultValue) : defaultValue;
}

float GeneralParameterConfigModel::GetFloat(const std::string& id, float defaultValue) const {
  const auto text = GetText("GetFloat", id, "float");
  return text ? ParseFloat(*text).value_or(defaultValue) : defaultValue;
}

bool GeneralParameterConfigModel::GetBool(const std::string& id, bool defaultValue) const {
  const auto text = GetText("GetBool", id, "bool");
  if (text && EqualsIgnoreCase(Trim(*text), "true")) return true;
  if (text && EqualsIgnoreCase(Trim(*text), "false")) return false;
  // Reached without a text and also with one that is neither word: " TRUE " counts as true, but
  // "1" or "yes" ends here.
  return defaultValue;
}

}  // namespace Orvane
