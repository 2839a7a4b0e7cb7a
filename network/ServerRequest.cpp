#include "network/ServerRequest.h"

#include <algorithm>

#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "foundation/StringExtensions.h"

namespace Orvane {
namespace {

std::string Escape(std::string_view value, std::string_view unsafe) {
  std::string escaped;
  for (const char c : value) {
    if (c > ' ' && c < '\x7f' && unsafe.find(c) == std::string_view::npos) {
      escaped += c;
    } else {
      escaped += '%' + Upper(ToHex({&c, 1}));
    }
  }
  return escaped;
}

}  // namespace

std::string InPath(std::string_view value) {
  // Servers read an escaped dot or slash as what it stands for.
  const std::string plain = Lower(value), dots = Replace(plain, "%2e", ".");
  if (dots == "." || dots == ".." || plain.find("%2f") != std::string::npos ||
      plain.find("%5c") != std::string::npos)
    throw BadPathValue(Format("\"{0}\" cannot be a part of a path", ForLog(value)));
  return Escape(value, "\"#&<>/?\\");
}

std::string ForLog(std::string_view text) {
  std::string line = SSubstring(text, 200);
  std::ranges::replace_if(
      line, [](char c) { return (c >= 0 && c < ' ') || c == '\x7f'; }, ' ');
  return line;
}

std::string InQuery(std::string_view value) {
  return Escape(value, "\"#&<>");
}

}  // namespace Orvane
