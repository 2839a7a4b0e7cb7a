// Tells types apart, even those that are only declared: a header can name a type without including it.
#pragma once

#include <string_view>

namespace engine {

template <class T>
constexpr std::string_view FunctionText() {
  return __PRETTY_FUNCTION__;
}

template <class T>
constexpr std::string_view SpellType() {
  // Only the type differs from one text to the next, so its place is looked for once.
  constexpr std::string_view example = FunctionText<int>();
  constexpr auto start = example.rfind("int"), rest = example.size() - start - 3;
  const std::string_view text = FunctionText<T>();
  return text.substr(start, text.size() - start - rest);
}

// One for each type; its address is what counts.
struct TypeTag {
  std::string_view spelling;  // "Orvane::TeamData"

  // "TeamData"
  constexpr std::string_view Name() const {
    // Colons inside template arguments do not count.
    const auto colon = spelling.substr(0, spelling.find('<')).rfind(':');
    return colon == std::string_view::npos ? spelling : spelling.substr(colon + 1);
  }
};

template <class T>
inline constexpr TypeTag kTypeTag{SpellType<T>()};

}  // namespace engine
