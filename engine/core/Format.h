// Texts with places for values: Format("{0:D3} of {1}", 7, name) gives "007 of Ann". A place names its value
// by number; "{{" and "}}" are braces. After a colon it may have a pattern:
//
//   D3                       a whole number with at least three digits
//   F2, N2                   two decimals; N also groups the digits: "1,234.50"
//   0.00, 00, ##.###         digits: a 0 always stands, a # only when needed
//   yyyy-MM-dd and the like  for dates, see DateTime.h
//
// Without a pattern a real number has up to 15 digits (float: 7), and a bool is "True" or "False". Texts and
// bools ignore patterns. A format that is wrong, or names a value that is not given, throws a FormatError.
#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

class DateOffset;
class DateTime;
class TimeSpan;

struct FormatError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Any value that Format takes. Texts are not copied.
class FormatValue {
 public:
  enum class Kind { Text, Character, Bool, Whole, Unsigned, Real, Float, Date, DateAndOffset, Span };

  FormatValue(std::string_view text) : kind_(Kind::Text), text_(text) {}
  FormatValue(const std::string& text) : FormatValue(std::string_view(text)) {}
  FormatValue(const char* text) : FormatValue(text ? std::string_view(text) : std::string_view()) {}
  FormatValue(const std::optional<std::string>& text) : FormatValue(text ? std::string_view(*text) : "") {}
  template <std::integral T>
  FormatValue(T value)
      : kind_(std::same_as<T, bool>       ? Kind::Bool
              : std::same_as<T, char>     ? Kind::Character
              : std::unsigned_integral<T> ? Kind::Unsigned
                                          : Kind::Whole),
        whole_(static_cast<std::int64_t>(value)) {}
  FormatValue(double value) : kind_(Kind::Real), real_(value) {}
  FormatValue(float value) : kind_(Kind::Float), real_(value) {}
  FormatValue(const DateTime& value);
  FormatValue(const DateOffset& value);
  FormatValue(const TimeSpan& value);

  void Append(std::string& out, std::string_view pattern) const;

 private:
  Kind kind_;
  std::string_view text_;
  std::int64_t whole_ = 0;  // or the ticks of a date or span
  std::int64_t offset_ = 0;
  double real_ = 0;
};

std::string FormatList(std::string_view format, std::initializer_list<FormatValue> values);

template <class... Values>
std::string Format(std::string_view format, const Values&... values) {
  return FormatList(format, {FormatValue(values)...});
}

}  // namespace engine
