/*
 * Turns numbers into text and back. Laid-out text goes through ExactDigits, which holds a value as
 * decimal digits and the power of ten of the first; it is rounded there, then General or FixedText
 * writes it power by power. AppendShortest leaves the digits to std::to_chars instead. Reading
 * takes away what std::from_chars does not accept, such as a leading plus, and gives none unless
 * the rest is used up to its end. The two directions meet: NumberText reads its own text back to
 * choose its length, and ExactDigits reads its exponent with ParseInt32.
 */
#include "engine/core/Number.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/Text.h"

namespace engine {
namespace {

const char* SpecialText(double value) {
  if (std::isnan(value)) return "NaN";
  return value > 0 ? "Infinity" : "-Infinity";
}

std::string General(ExactDigits number, int digits) {
  number.Round(digits);
  if (number.digits.empty()) return "0";
  std::string text = number.isNegative ? "-" : "";
  const int exponent = number.exponent;
  // Must come after rounding, which can raise the exponent: 9.5 to one digit becomes 10, whose
  // exponent 1 is no longer below the digit count, so the text is "1E+01".
  if (exponent >= digits || exponent <= -5) {
    text += number.digits[0];
    if (number.digits.size() > 1) text.append(".").append(number.digits, 1);
    text += exponent < 0 ? "E-" : "E+";
    if (std::abs(exponent) < 10) text += '0';
    return text + std::to_string(std::abs(exponent));
  }
  for (int power = std::max(exponent, 0); power >= 0; --power) text += number.At(power);
  // The power of the last stored digit. 1234.5 has exponent 3 and five digits, so this is -1 and
  // one decimal follows; for 100000 it is 5 and no point is written.
  const int last = exponent + 1 - static_cast<int>(number.digits.size());
  if (last < 0) text += '.';
  for (int power = -1; power >= last; --power) text += number.At(power);
  return text;
}

template <class T>
std::string ReadableBack(T value, int digits, int moreDigits) {
  if (!std::isfinite(value)) return SpecialText(value);
  const ExactDigits exact(static_cast<double>(value));
  const std::string text = General(exact, digits);
  T back = 0;
  const auto end = std::from_chars(text.data(), text.data() + text.size(), back);
  // Reading back can also fail by overflow: the largest double, rounded up to 15 digits, is more
  // than a double can hold, and so gets 17.
  return end.ec == std::errc() && back == value ? text : General(exact, moreDigits);
}

template <class T>
void Shortest(std::string& out, T value) {
  char text[64];
  const T magnitude = std::abs(value);
  // Zero is asked for apart, as it lies below the lower bound and would otherwise come out with an
  // exponent.
  const bool isPlain = magnitude == 0 || (magnitude >= T(1e-5) && magnitude < T(1e15));
  const auto format = isPlain ? std::chars_format::fixed : std::chars_format::scientific;
  out.append(text, std::to_chars(text, text + sizeof text, value, format).ptr);
}

// Tells a number too small to be told from 0 from one that is too large. Its digits and form are right.
bool IsTiny(std::string_view text) {
  const std::size_t letter = std::min(text.find_first_of("eE"), text.size());
  const std::size_t point = std::min(text.find('.'), letter);
  const std::size_t first = text.find_first_of("123456789");
  // Roughly the power of ten of the first digit that is not 0: -3 for "0.001", but 3 for "123",
  // one too many. That does no harm, since a text that is out of range lies far from 1. "1e-400"
  // gives 1 - 400, which is tiny.
  const std::int64_t power = static_cast<std::int64_t>(point) - static_cast<std::int64_t>(first);
  const std::string_view exponent = text.substr(std::min(letter + 1, text.size()));
  if (exponent.empty()) return power < 0;
  if (const auto shift = ParseInt32(exponent)) return power + *shift < 0;
  // The exponent does not even fit 32 bits, so its sign alone decides.
  return exponent[0] == '-';
}

template <class T>
std::optional<T> ReadReal(std::string_view text) {
  T value = 0;
  const auto end = std::from_chars(text.data(), text.data() + text.size(), value);
  // On a range error from_chars still moves its end past the whole number, so this check holds for
  // numbers too large or too small as well.
  if (end.ptr != text.data() + text.size() || end.ec == std::errc::invalid_argument) return std::nullopt;
  if (end.ec == std::errc()) return value;
  if (!IsTiny(text)) return std::nullopt;
  return text[0] == '-' ? -T(0) : T(0);
}

template <class T>
std::optional<T> ParseReal(std::string_view text) {
  // Most numbers come without anything to take away.
  if (!text.empty() && IsDigit(text[0])) {
    if (const auto value = ReadReal<T>(text)) return value;
  }

  text = Trim(text);
  if (text == "NaN") return std::numeric_limits<T>::quiet_NaN();
  if (text == "Infinity") return std::numeric_limits<T>::infinity();
  if (text == "-Infinity") return -std::numeric_limits<T>::infinity();

  std::string plain;
  if (!text.empty() && (text[0] == '-' || text[0] == '+')) {
    if (text[0] == '-') plain = "-";
    text.remove_prefix(1);
  }
  // Asked after the sign is gone, so "+-5" is refused here, and so are "inf" and "nan", which
  // from_chars would take.
  if (text.empty() || (!IsDigit(text[0]) && text[0] != '.')) return std::nullopt;
  const std::size_t whole = std::min(text.find_first_of(".eE"), text.size());
  // Commas go only from the part before the point or exponent, without regard to groups of three:
  // "1,234.5" becomes "1234.5", while "1.2,3" keeps its comma and is refused below.
  std::copy_if(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(whole), std::back_inserter(plain),
               [](char c) { return c != ','; });
  plain += text.substr(whole);
  if (plain.find_first_not_of("0123456789.eE+-") != plain.npos) return std::nullopt;
  return ReadReal<T>(plain);
}

template <class T>
std::optional<T> ParseWhole(std::string_view text) {
  // Most numbers come without anything to take away.
  if (text.empty() || !IsDigit(text.front()) || !IsDigit(text.back())) text = Trim(text);
  // from_chars takes no plus. It is removed only before a digit, or "+-5" would read as -5.
  if (text.size() > 1 && text[0] == '+' && IsDigit(text[1])) text.remove_prefix(1);
  T value = 0;
  const auto end = std::from_chars(text.data(), text.data() + text.size(), value);
  if (end.ec != std::errc() || end.ptr != text.data() + text.size()) return std::nullopt;
  return value;
}

}  // namespace

std::string NumberText(double value) {
  return ReadableBack(value, 15, 17);
}
std::string NumberText(float value) {
  return ReadableBack(value, 7, 9);
}

std::string GeneralText(double value, int digits) {
  return std::isfinite(value) ? General(ExactDigits(value), digits) : SpecialText(value);
}
std::string GeneralText(float value, int digits) {
  return GeneralText(static_cast<double>(value), digits);
}

std::string FixedText(double value, int decimals) {
  if (!std::isfinite(value)) return SpecialText(value);
  ExactDigits number(value);
  // This may carry into a new first digit or leave nothing: with two decimals, 0.006 becomes 0.01,
  // and -0.001 becomes "0.00" without its sign.
  number.RoundToDecimals(decimals);
  std::string text = number.isNegative ? "-" : "";
  for (int power = std::max(number.exponent, 0); power >= 0; --power) text += number.At(power);
  if (decimals > 0) text += '.';
  for (int power = -1; power >= -decimals; --power) text += number.At(power);
  return text;
}

void AppendShortest(std::string& out, double value) {
  Shortest(out, value);
}
void AppendShortest(std::string& out, float value) {
  Shortest(out, value);
}

std::optional<double> ParseDouble(std::string_view text) {
  return ParseReal<double>(text);
}
std::optional<float> ParseFloat(std::string_view text) {
  return ParseReal<float>(text);
}
std::optional<std::int32_t> ParseInt32(std::string_view text) {
  return ParseWhole<std::int32_t>(text);
}
std::optional<std::int64_t> ParseInt64(std::string_view text) {
  return ParseWhole<std::int64_t>(text);
}
std::optional<std::uint64_t> ParseUint64(std::string_view text) {
  return ParseWhole<std::uint64_t>(text);
}

// The value must be finite, since the text is taken apart at its point and "e". Negative zero
// counts as not negative, and any zero ends with no digits and exponent 0.
ExactDigits::ExactDigits(double value) : isNegative(value < 0) {
  // No double has more digits than these.
  constexpr int kMostDigits = 767;
  char text[kMostDigits + 16];
  const auto end = std::to_chars(text, text + sizeof text, std::abs(value), std::chars_format::scientific,
                                 kMostDigits - 1);
  const std::string_view all(text, static_cast<std::size_t>(end.ptr - text));
  const std::size_t letter = all.find('e');
  digits = all[0];
  digits += all.substr(2, letter - 2);
  digits.erase(digits.find_last_not_of('0') + 1);
  exponent = ParseInt32(all.substr(letter + 1)).value_or(0);
}

// The sign is turned in unsigned arithmetic, because the lowest int64 has no positive counterpart
// and negating it would overflow.
ExactDigits::ExactDigits(std::int64_t value)
    : ExactDigits(value < 0 ? 0 - static_cast<std::uint64_t>(value) : static_cast<std::uint64_t>(value)) {
  isNegative = value < 0;
}

ExactDigits::ExactDigits(std::uint64_t value) : digits(std::to_string(value)) {
  // Taken before the zeros at the end go, as they count for the size of the number: 1500 has
  // exponent 3 and digits "15".
  exponent = static_cast<int>(digits.size()) - 1;
  digits.erase(digits.find_last_not_of('0') + 1);
}

void ExactDigits::Round(int count) {
  if (count >= static_cast<int>(digits.size())) return;
  // The first dropped digit is enough to decide, and as the digits carry no sign, a half goes away
  // from zero. A negative count means that the number lies wholly below the last place kept, so it
  // never rounds up.
  const bool isUp = count >= 0 && digits[static_cast<std::size_t>(count)] >= '5';
  digits.resize(static_cast<std::size_t>(std::max(count, 0)));
  if (isUp) {
    // Nines that take the carry become zeros, which are not stored: "1996" to three digits goes
    // from "199" to "1" and then "2". If nothing is left, the carry makes a new first digit one
    // power higher.
    digits.erase(digits.find_last_not_of('9') + 1);
    if (digits.empty()) {
      digits = "1";
      ++exponent;
    } else {
      ++digits.back();
    }
  }
  digits.erase(digits.find_last_not_of('0') + 1);
  if (digits.empty()) {
    isNegative = false;
    exponent = 0;
  }
}

char ExactDigits::At(int power) const {
  const int place = exponent - power;
  return place >= 0 && place < static_cast<int>(digits.size()) ? digits[static_cast<std::size_t>(place)]
                                                               : '0';
}

}  // namespace engine
