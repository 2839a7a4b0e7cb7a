/*
 * Reads and writes named properties that are kept as texts in a list owned by the caller. Getters
 * and setters alike reach their property through GetOrCreate, so even a read can lengthen the
 * list, which is why they take it by non-const reference. Numbers are parsed from the text at each
 * read.
 */
#include "data/GenericPropertyData.h"

#include <stdexcept>

#include "engine/core/Format.h"
#include "engine/core/Number.h"

namespace Orvane {

void GenericPropertyData::Members(MemberList& list) {
  list("id", id);
  list("type", type);
  list("value", value);
}

std::string GenericPropertyData::ToString() const {
  return Format("[GenericPropertyData: Id={0}, Type={1}, Value={2}]", id, EnumName(type), value);
}

GenericPropertyData& GenericPropertyListExtensions::GetOrCreate(List& properties, const std::string& id,
                                                                PropertyType type,
                                                                const std::string& defaultValue) {
  for (const auto& property : properties) {
    // Only the id is compared, and the first match wins. The type and default passed in matter
    // only for a new property; an existing one is returned unchanged, even if its type differs.
    if (property && property->id == id) return *property;
  }
  properties.push_back(std::make_shared<GenericPropertyData>(id, type, defaultValue));
  // The reference is to the object that the shared pointer owns, not to a slot of the list, so it
  // stays valid when the list grows, as long as something still owns the property.
  return *properties.back();
}

float GenericPropertyListExtensions::GetNumber(List& properties, const std::string& id, PropertyType type) {
  // A missing property is created with "0", so it reads as 0 and does not throw.
  const std::string& text = GetOrCreate(properties, id, type, "0").value;
  if (const auto number = ParseFloat(text)) return *number;
  throw std::invalid_argument("the property " + id + " is no number: " + text);
}

bool GenericPropertyListExtensions::GetBoolProperty(List& properties, const std::string& id) {
  return GetOrCreate(properties, id, PropertyType::Bool, "False").value == "true";
}

float GenericPropertyListExtensions::GetIntProperty(List& properties, const std::string& id) {
  // The text is parsed as a float here too: "2.5" comes back as 2.5 and is not cut to 2.
  return GetNumber(properties, id, PropertyType::Int);
}

float GenericPropertyListExtensions::GetFloatProperty(List& properties, const std::string& id) {
  return GetNumber(properties, id, PropertyType::Float);
}

std::string GenericPropertyListExtensions::GetStringProperty(List& properties, const std::string& id) {
  return GetOrCreate(properties, id, PropertyType::String, "").value;
}

std::string GenericPropertyListExtensions::GetImageProperty(List& properties, const std::string& id) {
  return GetStringProperty(properties, id);
}

void GenericPropertyListExtensions::SetProperty(List& properties, const std::string& id, bool flag) {
  SetProperty(properties, id, PropertyType::Bool, flag ? "true" : "false");
}

void GenericPropertyListExtensions::SetProperty(List& properties, const std::string& id, PropertyType type,
                                                const std::string& value) {
  // For a new property this repeats the text just stored; for an existing one it is what replaces
  // the old text.
  GetOrCreate(properties, id, type, value).value = value;
}

}  // namespace Orvane
