// Numbers as text and back, always with "." and never by the system's language.
//
// Texts are rounded from the number's exact digits, a half away from zero. What is no number is "NaN",
// "Infinity" or "-Infinity"; these three read back too.
#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// 15 significant digits, or 17 when 15 do not read back the same (float: 7 and 9): "100000", "1E+15",
// "1E-05".
std::string NumberText(double value);
std::string NumberText(float value);
template <std::integral T>
std::string NumberText(T value) {
  return std::to_string(value);
}

// For people to read: the same form with so many significant digits and no more, so that 0.1 + 0.2 is "0.3".
std::string GeneralText(double value, int digits = 15);
std::string GeneralText(float value, int digits = 7);

// Always with so many decimals: "1234.50".
std::string FixedText(double value, int decimals);

// Appends the shortest text that reads back the same, in the form of JSON. The value must be finite.
void AppendShortest(std::string& out, double value);
void AppendShortest(std::string& out, float value);

constexpr bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}

// Reading allows blanks round the number and a sign. A fraction or too large a number is none for an integer.
// Real numbers may have a fraction, an exponent and "," between digits before the point; too large a number
// is none.
std::optional<double> ParseDouble(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<std::int32_t> ParseInt32(std::string_view text);
std::optional<std::int64_t> ParseInt64(std::string_view text);
std::optional<std::uint64_t> ParseUint64(std::string_view text);

// All digits of a finite number, for who lays out a text of his own.
struct ExactDigits {
  explicit ExactDigits(double value);
  explicit ExactDigits(std::int64_t value);
  explicit ExactDigits(std::uint64_t value);

  // Keeps the first so many digits. A number that comes to 0 loses its sign.
  void Round(int count);
  void RoundToDecimals(int decimals) { Round(exponent + 1 + decimals); }
  // The digit worth 10 to this power.
  char At(int power) const;

  bool isNegative = false;
  std::string digits;  // without zeros at either end; empty for 0
  int exponent = 0;    // the power of ten of the first digit
};

}  // namespace engine
