// Marks for colour, size and style in log texts.
#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <string_view>

#include "engine/core/Enum.h"
#include "engine/core/Format.h"
#include "foundation/Foundation.h"

enum class Colors {
  aqua,
  black,
  blue,
  brown,
  cyan,
  darkblue,
  fuchsia,
  green,
  grey,
  lightblue,
  lime,
  magenta,
  maroon,
  navy,
  olive,
  purple,
  red,
  silver,
  teal,
  white,
  yellow
};
BOOST_DESCRIBE_ENUM(Colors, aqua, black, blue, brown, cyan, darkblue, fuchsia, green, grey, lightblue, lime,
                    magenta, maroon, navy, olive, purple, red, silver, teal, white, yellow)

// The colour is a name or "#" and hexadecimal digits.
inline std::string Colored(std::string_view text, std::string_view colour) {
  return Format("<color={0}>{1}</color>", colour, text);
}
inline std::string Colored(std::string_view text, Colors colour) {
  return Colored(text, EnumName(colour));
}
inline std::string Sized(std::string_view text, int size) {
  return Format("<size={0}>{1}</size>", size, text);
}
inline std::string Bold(std::string_view text) {
  return Format("<b>{0}</b>", text);
}
inline std::string Italics(std::string_view text) {
  return Format("<i>{0}</i>", text);
}
