#include "engine/core/Text.h"

#include <locale.h>
#include <wctype.h>

#include <algorithm>
#include <array>
#include <cstdint>

namespace engine {
namespace {

constexpr char32_t kNoCharacter = 0xFFFD;
constexpr std::string_view kBlanks = " \t\n\v\f\r";
constexpr std::string_view kBase64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

bool IsAscii(char c) {
  return static_cast<unsigned char>(c) < 0x80;
}
char LowerAscii(char c) {
  return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
}
char UpperAscii(char c) {
  return c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c;
}

using CaseTable = wint_t (*)(wint_t, locale_t);

// The letters' cases come from the C library, but never from the language that the system is set to.
std::string ChangeCase(std::string_view text, char (*ascii)(char), CaseTable table) {
  static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  std::string out;
  out.reserve(text.size());
  while (!text.empty()) {
    if (IsAscii(text[0])) {
      out += ascii(text[0]);
      text.remove_prefix(1);
      continue;
    }
    const std::string_view before = text;
    const char32_t character = TakeCharacter(text);
    if (character == kNoCharacter || !unicode) {
      out.append(before.substr(0, before.size() - text.size()));
    } else {
      AppendCharacter(out, static_cast<char32_t>(table(static_cast<wint_t>(character), unicode)));
    }
  }
  return out;
}

}  // namespace

char32_t TakeCharacter(std::string_view& text) {
  const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
  const unsigned first = byte(0);
  const std::size_t length = first < 0x80   ? 1
                             : first < 0xC2 ? 0
                             : first < 0xE0 ? 2
                             : first < 0xF0 ? 3
                             : first < 0xF5 ? 4
                                            : 0;
  char32_t character = length == 1 ? first : first & (0x7Fu >> length);
  bool isGood = length > 0 && length <= text.size();
  for (std::size_t i = 1; isGood && i < length; ++i) {
    isGood = (byte(i) & 0xC0) == 0x80;
    character = character << 6 | (byte(i) & 0x3F);
  }
  // Longer forms than needed, halves of pairs and numbers past the last character are none.
  if (length == 3 && (character < 0x800 || (character >= 0xD800 && character < 0xE000))) isGood = false;
  if (length == 4 && (character < 0x10000 || character > 0x10FFFF)) isGood = false;
  text.remove_prefix(isGood ? length : 1);
  return isGood ? character : kNoCharacter;
}

void AppendCharacter(std::string& out, char32_t character) {
  if (character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) character = kNoCharacter;
  const auto rest = [&](int shift) { out += static_cast<char>(0x80 | (character >> shift & 0x3F)); };
  if (character < 0x80) {
    out += static_cast<char>(character);
  } else if (character < 0x800) {
    out += static_cast<char>(0xC0 | character >> 6);
    rest(0);
  } else if (character < 0x10000) {
    out += static_cast<char>(0xE0 | character >> 12);
    rest(6);
    rest(0);
  } else {
    out += static_cast<char>(0xF0 | character >> 18);
    rest(12);
    rest(6);
    rest(0);
  }
}

std::size_t Utf16Length(std::string_view text) {
  std::size_t units = 0;
  while (!text.empty()) units += TakeCharacter(text) > 0xFFFF ? 2 : 1;
  return units;
}

std::string_view CutUtf16(std::string_view text, std::size_t units) {
  std::string_view rest = text;
  while (!rest.empty()) {
    const std::string_view before = rest;
    const std::size_t size = TakeCharacter(rest) > 0xFFFF ? 2 : 1;
    if (size > units) return text.substr(0, text.size() - before.size());
    units -= size;
  }
  return text;
}

std::string Lower(std::string_view text) {
  return ChangeCase(text, LowerAscii, towlower_l);
}
std::string Upper(std::string_view text) {
  return ChangeCase(text, UpperAscii, towupper_l);
}

bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [](char x, char y) { return LowerAscii(x) == LowerAscii(y); });
}

std::string_view Trim(std::string_view text) {
  const std::size_t first = text.find_first_not_of(kBlanks);
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string> parts;
  std::size_t place = separator.empty() ? text.npos : text.find(separator);
  while (place != text.npos) {
    parts.emplace_back(text.substr(0, place));
    text.remove_prefix(place + separator.size());
    place = text.find(separator);
  }
  parts.emplace_back(text);
  return parts;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view by) {
  std::string out;
  std::size_t place = what.empty() ? text.npos : text.find(what);
  while (place != text.npos) {
    out.append(text.substr(0, place)).append(by);
    text.remove_prefix(place + what.size());
    place = text.find(what);
  }
  return out.append(text);
}

std::string ToBase64(std::string_view bytes) {
  std::string out;
  out.reserve((bytes.size() + 2) / 3 * 4);
  for (std::size_t i = 0; i < bytes.size(); i += 3) {
    const std::size_t count = std::min<std::size_t>(bytes.size() - i, 3);
    std::uint32_t three = 0;
    for (std::size_t k = 0; k < 3; ++k)
      three = three << 8 | (k < count ? static_cast<unsigned char>(bytes[i + k]) : 0u);
    for (std::size_t k = 0; k < 4; ++k) out += k <= count ? kBase64[three >> (18 - 6 * k) & 63] : '=';
  }
  return out;
}

std::optional<std::string> FromBase64(std::string_view text) {
  static constexpr auto kValues = [] {
    std::array<std::int8_t, 256> values;
    values.fill(-1);
    for (std::size_t i = 0; i < 64; ++i)
      values[static_cast<unsigned char>(kBase64[i])] = static_cast<std::int8_t>(i);
    return values;
  }();
  std::string out;
  out.reserve(text.size() / 4 * 3);
  std::uint32_t bits = 0;
  int digits = 0, padding = 0;
  for (const char c : text) {
    if (kBlanks.find(c) != kBlanks.npos) continue;
    const int value = c == '=' ? 0 : kValues[static_cast<unsigned char>(c)];
    // Nothing but padding follows padding, and it can only stand for the last two digits of four.
    if (value < 0 || (padding > 0 && (c != '=' || digits == 0)) || (c == '=' && digits < 2))
      return std::nullopt;
    if (c == '=') ++padding;
    bits = bits << 6 | static_cast<std::uint32_t>(value);
    if (++digits < 4) continue;
    for (int k = 0; k < 3 - padding; ++k) out += static_cast<char>(bits >> (16 - 8 * k) & 0xFF);
    digits = 0;
  }
  if (digits != 0) return std::nullopt;
  return out;
}

std::string ToHex(std::string_view bytes) {
  std::string out;
  out.reserve(bytes.size() * 2);
  for (const char c : bytes) {
    out += "0123456789abcdef"[static_cast<unsigned char>(c) >> 4];
    out += "0123456789abcdef"[c & 15];
  }
  return out;
}

std::optional<std::string> FromHex(std::string_view text) {
  if (text.size() % 2 != 0) return std::nullopt;
  std::string out;
  for (std::size_t i = 0; i < text.size(); i += 2) {
    const int high = HexDigit(text[i]), low = HexDigit(text[i + 1]);
    if (high < 0 || low < 0) return std::nullopt;
    out += static_cast<char>(high * 16 + low);
  }
  return out;
}

int HexDigit(char digit) {
  if (digit >= '0' && digit <= '9') return digit - '0';
  const char letter = LowerAscii(digit);
  return letter >= 'a' && letter <= 'f' ? letter - 'a' + 10 : -1;
}

std::string EscapeForm(std::string_view text) {
  std::string out;
  for (const char c : text) {
    const char lower = LowerAscii(c);
    if ((lower >= 'a' && lower <= 'z') || (c >= '0' && c <= '9') ||
        std::string_view("-_.~").find(c) != std::string_view::npos) {
      out += c;
    } else if (c == ' ') {
      out += '+';
    } else {
      out += '%';
      out += "0123456789ABCDEF"[static_cast<unsigned char>(c) >> 4];
      out += "0123456789ABCDEF"[c & 15];
    }
  }
  return out;
}

}  // namespace engine
