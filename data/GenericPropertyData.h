// Named extra values of configs and states, kept as texts.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>

#include "data/StoredData.h"

namespace Orvane {

// A template is the name of an object template.
enum class PropertyType { Bool, Float, Image, Int, Template, String };
BOOST_DESCRIBE_ENUM(PropertyType, Bool, Float, Image, Int, Template, String)

class GenericPropertyData {
 public:
  GenericPropertyData() = default;
  GenericPropertyData(const std::string& id, PropertyType type, const std::string& value)
      : id(id), type(type), value(value) {}

  std::string id;
  PropertyType type = PropertyType::Bool;
  std::string value;

  void Members(MemberList& list);
  std::shared_ptr<GenericPropertyData> Clone() const { return std::make_shared<GenericPropertyData>(*this); }
  std::string ToString() const;
};

// A property that is missing is added when it is read, too.
struct GenericPropertyListExtensions {
  using List = ListOf<GenericPropertyData>;

  // True only for the text "true".
  static bool GetBoolProperty(List& properties, const std::string& id);
  // These two throw std::invalid_argument when the text is no number.
  static float GetIntProperty(List& properties, const std::string& id);
  static float GetFloatProperty(List& properties, const std::string& id);
  static std::string GetStringProperty(List& properties, const std::string& id);
  static std::string GetImageProperty(List& properties, const std::string& id);

  // A property that is there keeps its type.
  static void SetProperty(List& properties, const std::string& id, bool flag);
  static void SetProperty(List& properties, const std::string& id, PropertyType type,
                          const std::string& value);

 private:
  static GenericPropertyData& GetOrCreate(List& properties, const std::string& id, PropertyType type,
                                          const std::string& defaultValue);
  static float GetNumber(List& properties, const std::string& id, PropertyType type);
};

}  // namespace Orvane
