#include "engine/core/JsonWriter.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/JsonReader.h"
#include "engine/core/Number.h"
#include "engine/core/Text.h"

namespace engine {
namespace {

template <class T>
void AppendReal(std::string& out, T value) {
  constexpr T kMost = std::numeric_limits<T>::max();
  AppendShortest(out, std::isnan(value) ? T(0) : std::clamp(value, -kMost, kMost));
}

}  // namespace

void JsonWriter::Name(std::string_view name) {
  Separate();
  Quote(name);
  out_ += style_ == JsonStyle::Indented ? ": " : ":";
  isAfterName_ = true;
}

void JsonWriter::Text(std::string_view text) {
  Separate();
  Quote(text);
}

void JsonWriter::Number(double value) {
  Separate();
  AppendReal(out_, value);
}

void JsonWriter::Number(float value) {
  Separate();
  AppendReal(out_, value);
}

void JsonWriter::Whole(std::int64_t value) {
  Word(std::to_string(value));
}
void JsonWriter::Whole(std::uint64_t value) {
  Word(std::to_string(value));
}

void JsonWriter::Word(std::string_view word) {
  Separate();
  out_ += word;
}

void JsonWriter::Open(char bracket) {
  Separate();
  out_ += bracket;
  ++depth_;
  isFirst_ = true;
}

void JsonWriter::Close(char bracket) {
  --depth_;
  if (!isFirst_) BreakLine();
  out_ += bracket;
  isFirst_ = false;
}

// What stands between the last thing written and the next.
void JsonWriter::Separate() {
  if (isAfterName_) {
    isAfterName_ = false;
    return;
  }
  if (!isFirst_) out_ += ',';
  if (depth_ > 0) BreakLine();
  isFirst_ = false;
}

void JsonWriter::BreakLine() {
  if (style_ != JsonStyle::Indented) return;
  out_ += '\n';
  out_.append(static_cast<std::size_t>(depth_) * 2, ' ');
}

void JsonWriter::Quote(std::string_view text) {
  const auto escapeUnit = [&](char32_t unit) {
    out_ += "\\u";
    for (int shift = 12; shift >= 0; shift -= 4) out_ += "0123456789abcdef"[unit >> shift & 15];
  };
  const auto isPlain = [&](char c) {
    return static_cast<unsigned char>(c) >= ' ' && c != '"' && c != '\\' &&
           (style_ != JsonStyle::Ascii || static_cast<unsigned char>(c) < 0x7F);
  };
  out_ += '"';
  while (!text.empty()) {
    const auto special = std::find_if_not(text.begin(), text.end(), isPlain);
    const std::size_t count = static_cast<std::size_t>(special - text.begin());
    out_.append(text.substr(0, count));
    text.remove_prefix(count);
    if (text.empty()) break;

    static constexpr std::string_view kSpecial = "\"\\\b\f\n\r\t", kLetters = "\"\\bfnrt";
    const char32_t character = TakeCharacter(text);
    if (const std::size_t letter = kSpecial.find(*special); letter != kSpecial.npos) {
      out_ += '\\';
      out_ += kLetters[letter];
    } else if (character > 0xFFFF) {
      escapeUnit(0xD800 + ((character - 0x10000) >> 10));
      escapeUnit(0xDC00 + (character & 0x3FF));
    } else {
      escapeUnit(character);
    }
  }
  out_ += '"';
}

namespace {

std::string Written(const JsonReader& in) {
  switch (in.Token()) {
    case JsonToken::ObjectStart:
      return "{";
    case JsonToken::ObjectEnd:
      return "}";
    case JsonToken::ArrayStart:
      return "[";
    case JsonToken::ArrayEnd:
      return "]";
    case JsonToken::Bool:
      return in.Bool() ? "true" : "false";
    case JsonToken::Null:
      return "null";
    case JsonToken::Number:
      return std::string(in.Text());
    default:
      break;
  }
  std::string text;
  if (in.Token() != JsonToken::End) JsonWriter(text).Text(in.Text());
  return in.Token() == JsonToken::Name ? text + ':' : text;
}

}  // namespace

std::string StandardJson(std::string_view text) {
  std::string out;
  JsonReader in(text);
  do {
    in.Next();
    const bool isEnd = in.Token() == JsonToken::ObjectEnd || in.Token() == JsonToken::ArrayEnd;
    const bool isFirst = out.empty() || out.back() == '{' || out.back() == '[' || out.back() == ':';
    if (!isEnd && !isFirst) out += ',';
    out += Written(in);
  } while (in.Depth() > 0);
  return out;
}

}  // namespace engine
