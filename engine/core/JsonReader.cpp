#include "engine/core/JsonReader.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "engine/core/Number.h"
#include "engine/core/Text.h"

namespace engine {
namespace {

// The first quote or backslash from here on, or the end. Eight characters at a time: most of a text is text.
inline const char* FindQuoteOrBackslash(const char* at, const char* end, char quote) {
  static_assert(std::endian::native == std::endian::little);
  constexpr std::uint64_t kOnes = 0x0101010101010101, kHighs = 0x8080808080808080;
  const std::uint64_t quotes = kOnes * static_cast<unsigned char>(quote), backslashes = kOnes * '\\';
  for (; end - at >= 8; at += 8) {
    std::uint64_t eight;
    std::memcpy(&eight, at, 8);
    // Subtracting borrows from a zero byte, which a match becomes; the lowest borrow is always a true one.
    const std::uint64_t a = eight ^ quotes, b = eight ^ backslashes;
    const std::uint64_t found = (((a - kOnes) & ~a) | ((b - kOnes) & ~b)) & kHighs;
    if (found) return at + std::countr_zero(found) / 8;
  }
  while (at != end && *at != quote && *at != '\\') ++at;
  return at;
}

// The four digits of a \u escape; -1 when they are none.
int HexUnit(const char* at, const char* end) {
  if (end - at < 4) return -1;
  int unit = 0;
  for (int i = 0; i < 4; ++i) {
    const int digit = HexDigit(at[i]);
    if (digit < 0) return -1;
    unit = unit * 16 + digit;
  }
  return unit;
}

}  // namespace

JsonError::JsonError(const std::string& message, int line, int column)
    : std::runtime_error("line " + std::to_string(line) + ", column " + std::to_string(column) + ": " +
                         message),
      line(line),
      column(column) {}

JsonReader::JsonReader(std::string_view text, int maxDepth)
    : begin_(text.data()),
      end_(text.data() + text.size()),
      at_(begin_),
      start_(begin_),
      maxDepth_(std::min(maxDepth, kGreatestDepth)),
      counted_(begin_),
      lineStart_(begin_) {}

// What it calls for nearly every token is inline, or the compiler would not copy it into here.
JsonToken JsonReader::Next() {
  if (expect_ == Expect::Nothing) return token_ = JsonToken::End;
  SkipBlanks();
  start_ = at_;
  const char next = at_ == end_ ? '\0' : *at_;
  switch (expect_) {
    case Expect::FirstName:
      return token_ = next == '}' ? Close() : ReadName();
    case Expect::FirstItem:
      return token_ = next == ']' ? Close() : ReadValue();
    case Expect::CommaOrEnd:
      if (next != ',') return token_ = Close();
      ++at_;
      SkipBlanks();
      start_ = at_;
      return token_ = isInObject_ ? ReadName() : ReadValue();
    default:
      return token_ = ReadValue();
  }
}

void JsonReader::Skip() {
  if (token_ == JsonToken::Name) Next();
  if (token_ != JsonToken::ObjectStart && token_ != JsonToken::ArrayStart) return;
  for (const int outside = depth_ - 1; depth_ > outside;) Next();
}

inline JsonToken JsonReader::ReadValue() {
  if (at_ == end_) FailExpecting("a value");
  switch (*at_) {
    case '{':
      return Open(true);
    case '[':
      return Open(false);
    case '"':
    case '\'':
      ReadText();
      ValueDone();
      return JsonToken::Text;
    case 't':
      ReadWord("true");
      flag_ = true;
      return JsonToken::Bool;
    case 'f':
      ReadWord("false");
      flag_ = false;
      return JsonToken::Bool;
    case 'n':
      ReadWord("null");
      return JsonToken::Null;
    default:
      if (*at_ != '-' && !IsDigit(*at_)) FailExpecting("a value");
      ReadNumber();
      ValueDone();
      return JsonToken::Number;
  }
}

inline JsonToken JsonReader::ReadName() {
  if (at_ == end_ || (*at_ != '"' && *at_ != '\'')) FailExpecting("a name in quotes");
  ReadText();
  SkipBlanks();
  if (at_ == end_ || *at_ != ':') FailExpecting("\":\"");
  ++at_;
  expect_ = Expect::Value;
  return JsonToken::Name;
}

inline JsonToken JsonReader::Open(bool isObject) {
  if (depth_ >= maxDepth_) FailAt(at_, "more than " + std::to_string(maxDepth_) + " levels");
  const std::uint64_t bit = std::uint64_t{1} << (depth_ % 64);
  std::uint64_t& bits = objects_[static_cast<std::size_t>(depth_ / 64)];
  bits = isObject ? bits | bit : bits & ~bit;
  ++depth_;
  ++at_;
  isInObject_ = isObject;
  expect_ = isObject ? Expect::FirstName : Expect::FirstItem;
  return isObject ? JsonToken::ObjectStart : JsonToken::ArrayStart;
}

inline JsonToken JsonReader::Close() {
  const bool wasObject = isInObject_;
  if (at_ == end_ || *at_ != (wasObject ? '}' : ']'))
    FailExpecting(wasObject ? "\",\" or \"}\"" : "\",\" or \"]\"");
  ++at_;
  --depth_;
  const int above = std::max(depth_ - 1, 0);
  isInObject_ = objects_[static_cast<std::size_t>(above / 64)] >> (above % 64) & 1;
  ValueDone();
  return wasObject ? JsonToken::ObjectEnd : JsonToken::ArrayEnd;
}

inline void JsonReader::ReadText() {
  const char quote = *at_;
  const char* from = ++at_;
  at_ = FindQuoteOrBackslash(from, end_, quote);
  if (at_ != end_ && *at_ == quote) {
    value_ = {from, static_cast<std::size_t>(at_ - from)};
    ++at_;
    return;
  }
  decoded_.clear();
  while (at_ != end_ && *at_ != quote) {
    decoded_.append(from, at_);
    from = at_ = ReadEscape(at_ + 1);
    at_ = FindQuoteOrBackslash(from, end_, quote);
  }
  if (at_ == end_) FailAt(start_, "a text without its closing quote");
  decoded_.append(from, at_);
  value_ = decoded_;
  ++at_;
}

// Takes what stands behind the backslash and returns the place after it.
const char* JsonReader::ReadEscape(const char* at) {
  static constexpr std::string_view kLetters = "bfnrt\"\\/'", kMeanings = "\b\f\n\r\t\"\\/'";
  if (at == end_) return at;
  if (const std::size_t letter = kLetters.find(*at); letter != kLetters.npos) {
    decoded_ += kMeanings[letter];
    return at + 1;
  }
  const int first = *at == 'u' ? HexUnit(at + 1, end_) : -1;
  if (first < 0) FailAt(at - 1, "an unknown escape in a text");
  at += 5;
  char32_t character = static_cast<char32_t>(first);
  if (first >= 0xD800 && first < 0xDC00 && end_ - at >= 6 && at[0] == '\\' && at[1] == 'u') {
    const int second = HexUnit(at + 2, end_);
    if (second >= 0xDC00 && second < 0xE000) {
      character = static_cast<char32_t>(0x10000 + (first - 0xD800) * 0x400 + (second - 0xDC00));
      at += 6;
    }
  }
  AppendCharacter(decoded_, character);
  return at;
}

inline void JsonReader::ReadNumber() {
  const char* at = at_;
  const auto digits = [&] {
    if (at == end_ || !IsDigit(*at)) FailAt(start_, "a number that is not complete");
    while (at != end_ && IsDigit(*at)) ++at;
  };
  if (*at == '-') ++at;
  if (at != end_ && *at == '0') {
    ++at;
  } else {
    digits();
  }
  flag_ = true;
  if (at != end_ && *at == '.') {
    flag_ = false;
    ++at;
    digits();
  }
  if (at != end_ && (*at == 'e' || *at == 'E')) {
    flag_ = false;
    ++at;
    if (at != end_ && (*at == '+' || *at == '-')) ++at;
    digits();
  }
  value_ = {at_, static_cast<std::size_t>(at - at_)};
  at_ = at;
}

void JsonReader::ReadWord(std::string_view word) {
  if (std::string_view(at_, static_cast<std::size_t>(end_ - at_)).substr(0, word.size()) != word) {
    FailExpecting("a value");
  }
  at_ += word.size();
  ValueDone();
}

inline void JsonReader::SkipBlanks() {
  for (; at_ != end_; ++at_) {
    const char c = *at_;
    if (c == ' ' || (c >= '\t' && c <= '\r')) continue;
    if (c != '/') return;
    SkipComment();
    if (at_ == end_) return;
  }
}

// Ends on the last character of the comment.
void JsonReader::SkipComment() {
  const std::string_view rest(at_, static_cast<std::size_t>(end_ - at_));
  if (rest.starts_with("//")) {
    at_ = std::min(at_ + std::min(rest.find('\n'), rest.size()), end_);
  } else if (rest.starts_with("/*")) {
    const std::size_t close = rest.find("*/", 2);
    if (close == rest.npos) FailAt(at_, "a comment without its end");
    at_ += close + 1;
  } else {
    FailExpecting("a value or a comment");
  }
}

int JsonReader::Line() const {
  Locate(start_);
  return line_;
}

int JsonReader::Column() const {
  Locate(start_);
  return static_cast<int>(start_ - lineStart_) + 1;
}

void JsonReader::Fail(const std::string& message) const {
  FailAt(start_, message);
}

void JsonReader::Locate(const char* place) const {
  if (place < counted_) {
    counted_ = lineStart_ = begin_;
    line_ = 1;
  }
  while (counted_ != place) {
    const void* const found = std::memchr(counted_, '\n', static_cast<std::size_t>(place - counted_));
    if (!found) break;
    counted_ = lineStart_ = static_cast<const char*>(found) + 1;
    ++line_;
  }
  counted_ = place;
}

void JsonReader::FailAt(const char* place, const std::string& message) const {
  Locate(place);
  throw JsonError(message, line_, static_cast<int>(place - lineStart_) + 1);
}

void JsonReader::FailExpecting(const char* what) const {
  if (at_ == end_) FailAt(at_, std::string("expected ") + what + ", but the text ends");
  std::string_view rest(at_, static_cast<std::size_t>(end_ - at_));
  std::string found;
  AppendCharacter(found, TakeCharacter(rest));
  FailAt(at_, std::string("expected ") + what + ", but found \"" + found + "\"");
}

}  // namespace engine
