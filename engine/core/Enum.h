// Names of enumeration values. An enumeration gets them where it is defined: BOOST_DESCRIBE_ENUM(Kind, A, B).
#pragma once

#include <array>
#include <boost/describe/enum.hpp>
#include <boost/describe/enumerators.hpp>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

template <class E>
concept NamedEnum = std::is_enum_v<E> && boost::describe::has_describe_enumerators<E>::value;

struct EnumEntry {
  std::int64_t value;
  const char* name;
};

// One table for each enumeration, in the order of its definition. Functions that go through any of them are
// compiled once.
template <NamedEnum E>
inline constexpr auto kEnumEntries = []<template <class...> class List, class... Entry>(List<Entry...>) {
  return std::array{EnumEntry{static_cast<std::int64_t>(Entry::value), Entry::name}...};
}(boost::describe::describe_enumerators<E>());

std::string EnumName(std::span<const EnumEntry> entries, std::int64_t value);
std::optional<std::int64_t> ParseEnum(std::span<const EnumEntry> entries, std::string_view text);

// A value without a name gives its number.
template <NamedEnum E>
std::string EnumName(E value) {
  return EnumName(kEnumEntries<E>, static_cast<std::int64_t>(value));
}

// Minds case; a number stands for itself.
template <NamedEnum E>
std::optional<E> ParseEnum(std::string_view text) {
  const auto number = ParseEnum(kEnumEntries<E>, text);
  if (!number || !std::in_range<std::underlying_type_t<E>>(*number)) return std::nullopt;
  return static_cast<E>(*number);
}

template <NamedEnum E>
std::vector<std::string> EnumNames() {
  std::vector<std::string> names;
  for (const EnumEntry& entry : kEnumEntries<E>) names.emplace_back(entry.name);
  return names;
}

}  // namespace engine
