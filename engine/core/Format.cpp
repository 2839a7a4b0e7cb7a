#include "engine/core/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/DateTime.h"
#include "engine/core/Number.h"

namespace engine {
namespace {

[[noreturn]] void FailPattern(std::string_view pattern) {
  throw FormatError("a value cannot be written by the pattern \"" + std::string(pattern) + "\"");
}

// Lays out digits with at least so many before and after the point. The number is rounded already.
void AppendDigits(std::string& out, const ExactDigits& number, int leastWhole, int leastDecimals,
                  bool isGrouped) {
  const bool hasWhole = !number.digits.empty() && number.exponent >= 0;
  const int whole = std::max(leastWhole, hasWhole ? number.exponent + 1 : 0);
  const int used = static_cast<int>(number.digits.size()) - number.exponent - 1;
  const int decimals = std::max(leastDecimals, number.digits.empty() ? 0 : used);
  if (number.isNegative) out += '-';
  for (int power = whole - 1; power >= 0; --power) {
    out += number.At(power);
    if (isGrouped && power > 0 && power % 3 == 0) out += ',';
  }
  if (decimals > 0) out += '.';
  for (int power = -1; power >= -decimals; --power) out += number.At(power);
}

// "0.00", "##.###"
void AppendByDigitPattern(std::string& out, ExactDigits number, std::string_view pattern) {
  if (pattern.find_first_not_of("0#.") != pattern.npos) FailPattern(pattern);
  const std::size_t point = std::min(pattern.find('.'), pattern.size());
  const std::string_view whole = pattern.substr(0, point);
  const std::string_view decimals = pattern.substr(std::min(point + 1, pattern.size()));
  if (decimals.find('.') != decimals.npos) FailPattern(pattern);
  const std::size_t firstZero = std::min(whole.find('0'), whole.size());
  number.RoundToDecimals(static_cast<int>(decimals.size()));
  AppendDigits(out, number, static_cast<int>(whole.size() - firstZero),
               static_cast<int>(decimals.find_last_of('0') + 1), false);
}

void AppendByPattern(std::string& out, ExactDigits number, std::string_view pattern, bool isWhole) {
  const char letter = static_cast<char>(pattern[0] & ~0x20);
  if (letter != 'D' && letter != 'F' && letter != 'N')
    return AppendByDigitPattern(out, std::move(number), pattern);

  int count = letter == 'D' ? 1 : 2;
  const std::string_view digits = pattern.substr(1);
  if (!digits.empty()) {
    const auto end = std::from_chars(digits.data(), digits.data() + digits.size(), count);
    if (end.ptr != digits.data() + digits.size() || count < 0 || count > 99) FailPattern(pattern);
  }
  if (letter == 'D') {
    if (!isWhole) FailPattern(pattern);
    return AppendDigits(out, number, std::max(count, 1), 0, false);
  }
  number.RoundToDecimals(count);
  AppendDigits(out, number, 1, count, letter == 'N');
}

template <class Date>
std::string DateText(const Date& date, std::string_view pattern) {
  try {
    return pattern.empty() ? date.Text() : date.Text(pattern);
  } catch (const std::invalid_argument&) {
    FailPattern(pattern);
  }
}

}  // namespace

FormatValue::FormatValue(const DateTime& value) : kind_(Kind::Date), whole_(value.Ticks()) {}
FormatValue::FormatValue(const DateOffset& value)
    : kind_(Kind::DateAndOffset), whole_(value.Time().Ticks()), offset_(value.Offset().Ticks()) {}
FormatValue::FormatValue(const TimeSpan& value) : kind_(Kind::Span), whole_(value.Ticks()) {}

void FormatValue::Append(std::string& out, std::string_view pattern) const {
  const bool isPlain = pattern.empty();
  switch (kind_) {
    case Kind::Text:
      out += text_;
      return;
    case Kind::Character:
      out += static_cast<char>(whole_);
      return;
    case Kind::Bool:
      out += whole_ ? "True" : "False";
      return;
    case Kind::Whole:
      if (isPlain) {
        out += std::to_string(whole_);
      } else {
        AppendByPattern(out, ExactDigits(whole_), pattern, true);
      }
      return;
    case Kind::Unsigned:
      if (isPlain) {
        out += std::to_string(static_cast<std::uint64_t>(whole_));
      } else {
        AppendByPattern(out, ExactDigits(static_cast<std::uint64_t>(whole_)), pattern, true);
      }
      return;
    case Kind::Real:
    case Kind::Float:
      if (isPlain || !std::isfinite(real_)) {
        out += GeneralText(real_, kind_ == Kind::Float ? 7 : 15);
      } else {
        AppendByPattern(out, ExactDigits(real_), pattern, false);
      }
      return;
    case Kind::Date:
      out += DateText(DateTime(whole_), pattern);
      return;
    case Kind::DateAndOffset:
      out += DateText(DateOffset(DateTime(whole_), TimeSpan(offset_)), pattern);
      return;
    case Kind::Span:
      if (!isPlain) FailPattern(pattern);
      out += TimeSpan(whole_).Text();
  }
}

std::string FormatList(std::string_view format, std::initializer_list<FormatValue> values) {
  const auto fail = [&](const char* why) {
    throw FormatError("the format \"" + std::string(format) + "\" " + why);
  };
  std::string out;
  for (std::size_t i = 0; i < format.size(); ++i) {
    const char c = format[i];
    if (c != '{' && c != '}') {
      out += c;
      continue;
    }
    if (i + 1 < format.size() && format[i + 1] == c) {
      out += c;
      ++i;
      continue;
    }
    const std::size_t close = format.find('}', i);
    if (c == '}' || close == format.npos) fail("has a single brace");
    const std::string_view place = format.substr(i + 1, close - i - 1);
    std::size_t index = 0;
    const auto end = std::from_chars(place.data(), place.data() + place.size(), index);
    const std::string_view rest = place.substr(static_cast<std::size_t>(end.ptr - place.data()));
    if (end.ec != std::errc() || (!rest.empty() && rest[0] != ':')) fail("has a place without a number");
    if (index >= values.size()) fail("names a value that is not given");
    values.begin()[index].Append(out, rest.empty() ? rest : rest.substr(1));
    i = close;
  }
  return out;
}

}  // namespace engine
