// Names of enumeration values. An enumeration gets them where it is defined: BOOST_DESCRIBE_ENUM(Kind, A, B).
#pragma once

#include <boost/describe/enum.hpp>
#include <boost/describe/enumerators.hpp>
#include <boost/mp11/algorithm.hpp>
#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

template <class E>
concept NamedEnum = std::is_enum_v<E> && boost::describe::has_describe_enumerators<E>::value;

// A value without a name gives its number.
template <NamedEnum E>
std::string EnumName(E value) {
  std::string name;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto entry) {
    if (entry.value == value && name.empty()) name = entry.name;
  });
  return name.empty() ? std::to_string(static_cast<std::underlying_type_t<E>>(value)) : name;
}

// Minds case; a number stands for itself.
template <NamedEnum E>
std::optional<E> ParseEnum(std::string_view text) {
  std::optional<E> found;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto entry) {
    if (!found && text == entry.name) found = entry.value;
  });
  if (found) return found;
  std::underlying_type_t<E> number = 0;
  const auto end = std::from_chars(text.data(), text.data() + text.size(), number);
  if (end.ec != std::errc() || end.ptr != text.data() + text.size()) return std::nullopt;
  return static_cast<E>(number);
}

template <NamedEnum E>
std::vector<std::string> EnumNames() {
  std::vector<std::string> names;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>(
      [&](auto entry) { names.emplace_back(entry.name); });
  return names;
}

}  // namespace engine
