// Conveniences for maps, for names of enumeration values, and for JSON trees.
#pragma once

#include <concepts>
#include <memory>
#include <string_view>
#include <type_traits>

#include "engine/core/Enum.h"
#include "engine/core/Text.h"
#include "foundation/DataElement.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoDataExtensions {
 public:
  // With each value, or with each key and its value, in the map's order.
  template <class Map, class Action>
  static void ForEach(Map&& map, const Action& action) {
    for (auto&& [key, value] : map) {
      if constexpr (std::invocable<const Action&, decltype((key)), decltype((value))>) {
        action(key, value);
      } else {
        action(value);
      }
    }
  }
  // The type's default for a missing key.
  template <class Map>
  static typename Map::mapped_type GetValue(const Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type() : found->second;
  }
  // The same, and the default stays in the map.
  template <class Map>
  static typename Map::mapped_type& GetOrAddDefaultValue(Map& map, const typename Map::key_type& key) {
    return map[key];
  }
  // For maps of shared objects: a missing one is made.
  template <class Map>
  static typename Map::mapped_type& GetOrAddNewValue(Map& map, const typename Map::key_type& key) {
    const auto [place, isNew] = map.try_emplace(key);
    if (isNew) place->second = std::make_shared<typename Map::mapped_type::element_type>();
    return place->second;
  }

  // One name, several with commas between them, whose values are combined, or a number. Case counts. False
  // for anything else, and the result is 0.
  template <NamedEnum E>
  static bool ToEnum(std::string_view text, E& result) {
    using Number = std::underlying_type_t<E>;
    result = E{};
    Number sum = 0;
    while (true) {
      const std::size_t comma = text.find(',');
      const auto value = ParseEnum<E>(Trim(text.substr(0, comma)));
      if (!value) return false;
      sum = static_cast<Number>(sum | static_cast<Number>(*value));
      if (comma == std::string_view::npos) break;
      text.remove_prefix(comma + 1);
    }
    result = static_cast<E>(sum);
    return true;
  }
};

class KvJsonExtensions {
 public:
  // False, too, for a tree that is no object.
  static bool ContainsKey(const Orvane::DataElement& data, std::string_view key) {
    return data.ContainsKey(key);
  }
};

}  // namespace Tamsel
