// Texts that tell people what the members of an enumeration mean. An enumeration gets them beside its
// definition:
//
//   template <>
//   inline const EnumDesc<Hat> kDescriptions<Hat>{{Hat::Cap, {"cap", "with a peak"}}};
//
//   KvEnum::Get(Hat::Cap, 1);  // "with a peak"
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "engine/core/Types.h"

template <engine::NamedEnum E>
using EnumDesc = std::map<E, std::vector<std::string>>;

template <engine::NamedEnum E>
inline const EnumDesc<E> kDescriptions;

class KvEnum {
 public:
  // An index past a member's texts throws std::out_of_range. A member without texts is an error in the log,
  // and gives an empty one.
  template <engine::NamedEnum E>
  static std::string Get(E p, std::size_t index = 0) {
    const auto found = kDescriptions<E>.find(p);
    if (found != kDescriptions<E>.end()) return found->second.at(index);
    engine::Log::Error("Can not found such desc for field `" + engine::EnumName(p) + "` in type `" +
                       engine::ShortTypeText(typeid(E)) + "`");
    return "";
  }
};
