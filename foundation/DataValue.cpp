#include "foundation/DataValue.h"

#include <algorithm>
#include <cmath>
#include <concepts>
#include <limits>
#include <utility>

#include "engine/core/Number.h"
#include "engine/core/Text.h"

namespace Orvane {
namespace {

using Kind = ConversionError::Kind;

[[noreturn]] void RefuseSize() {
  throw ConversionError(Kind::Overflow, "the number is too large for its type");
}

// ---- Numbers into each other

template <std::integral To, std::integral From>
To Number(From value) {
  if (!std::in_range<To>(value)) RefuseSize();
  return static_cast<To>(value);
}

template <std::integral To>
To Number(double value) {
  const double whole = std::nearbyint(value);
  const double end = std::ldexp(1.0, std::numeric_limits<To>::digits);
  // The negated test also catches what is not a number.
  if (!(whole >= static_cast<double>(std::numeric_limits<To>::min()) && whole < end)) RefuseSize();
  return static_cast<To>(whole);
}

template <std::floating_point To, class From>
To Number(From value) {
  const To converted = static_cast<To>(value);
  if (std::isinf(converted) && !std::isinf(static_cast<double>(value))) RefuseSize();
  return converted;
}

Decimal ToDecimal(const ExactDigits& number) {
  std::string text = number.isNegative ? "-" : "";
  const int last = std::min(number.exponent + 1 - static_cast<int>(number.digits.size()), 0);
  for (int power = std::max(number.exponent, 0); power >= last; --power) {
    if (power == -1) text += '.';
    text += number.At(power);
  }
  const auto decimal = Decimal::Parse(text);
  if (!decimal) RefuseSize();
  return *decimal;
}

Decimal ToDecimal(double value, int digits) {
  if (!std::isfinite(value)) RefuseSize();
  ExactDigits exact(value);
  exact.Round(digits);
  return ToDecimal(exact);
}

// ---- Texts

template <class To>
std::optional<To> Read(std::string_view text) {
  if constexpr (std::same_as<To, bool>) {
    const std::string_view word = Trim(text);
    if (EqualsIgnoreCase(word, "true")) return true;
    return EqualsIgnoreCase(word, "false") ? std::optional(false) : std::nullopt;
  } else if constexpr (std::same_as<To, char16_t>) {
    if (text.empty()) return std::nullopt;
    const char32_t character = TakeCharacter(text);
    return text.empty() && character <= 0xFFFF ? std::optional(static_cast<To>(character)) : std::nullopt;
  } else if constexpr (std::floating_point<To>) {
    const auto number = ParseDouble(text);
    return number ? std::optional(Number<To>(*number)) : std::nullopt;
  } else if constexpr (std::integral<To>) {
    if (const auto number = ParseInt64(text)) return Number<To>(*number);
    const auto number = ParseUint64(text);
    return number ? std::optional(Number<To>(*number)) : std::nullopt;
  } else {
    return To::Parse(text);
  }
}

template <class To>
To ReadOrThrow(const std::string& text) {
  if (auto value = Read<To>(text)) return *value;
  throw ConversionError(Kind::Format, "\"" + text + "\" cannot be read as its type");
}

// ---- Everything into each other

template <class To, class Held>
To Convert(const Held& held) {
  constexpr bool isWhole = std::integral<Held> && !std::same_as<Held, bool>;
  if constexpr (std::same_as<To, Held>) {
    return held;
  } else if constexpr (std::same_as<To, char16_t>) {
    if constexpr (isWhole) return static_cast<To>(Number<std::uint16_t>(held));
  } else if constexpr (std::same_as<To, Decimal>) {
    if constexpr (std::floating_point<Held>) return ToDecimal(held, std::same_as<Held, float> ? 7 : 15);
    if constexpr (isWhole && !std::same_as<Held, char16_t>) return ToDecimal(ExactDigits(held));
    if constexpr (std::same_as<Held, bool>) return ToDecimal(ExactDigits(std::int64_t{held}));
  } else if constexpr (std::is_arithmetic_v<To>) {
    if constexpr (std::same_as<Held, Decimal>) {
      if (const auto whole = ParseInt64(held.Text())) return Convert<To>(*whole);
      return Convert<To>(ParseDouble(held.Text()).value_or(0));
    } else if constexpr (std::same_as<Held, char16_t>) {
      if constexpr (std::integral<To> && !std::same_as<To, bool>) return Number<To>(+held);
    } else if constexpr (std::is_arithmetic_v<Held>) {
      if constexpr (std::same_as<To, bool>)
        return held != 0;
      else
        return Number<To>(+held);
    }
  }
  throw ConversionError(Kind::Invalid, "the value is of another kind");
}

}  // namespace

std::optional<Decimal> Decimal::Parse(std::string_view text) {
  constexpr std::string_view kMost = "79228162514264337593543950335";
  std::string plain(Trim(text));
  std::erase(plain, ',');
  if (plain.starts_with('+')) plain.erase(0, 1);
  const std::size_t start = plain.starts_with('-') ? 1 : 0;
  const std::size_t point = std::min(plain.find('.'), plain.size());

  std::string whole = plain.substr(start, point - start);
  const std::string fraction = point < plain.size() ? plain.substr(point + 1) : "";
  std::string digits = whole + fraction;
  if (digits.empty() ||
      !std::all_of(digits.begin(), digits.end(), [](char c) { return c >= '0' && c <= '9'; }))
    return std::nullopt;
  digits.erase(0, digits.find_first_not_of('0'));
  if (digits.size() > kMost.size() || (digits.size() == kMost.size() && digits > kMost)) return std::nullopt;

  whole.erase(0, whole.find_first_not_of('0'));
  Decimal decimal;
  decimal.text_ =
      (start ? "-" : "") + (whole.empty() ? "0" : whole) + (fraction.empty() ? "" : "." + fraction);
  return decimal;
}

std::string Guid::Text() const {
  std::string text = engine::ToHex({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
  for (const std::size_t place : {20, 16, 12, 8}) text.insert(place, 1, '-');
  return text;
}

template <class T>
T ConvertValue(const DataValue& value) {
  constexpr bool isRead = std::is_arithmetic_v<T> || std::same_as<T, Decimal>;
  constexpr bool canBeMissing = isRead || std::same_as<T, Uri>;
  if (const auto* nothing = std::get_if<Nothing>(&value)) {
    if constexpr (std::same_as<T, TimeSpan>) {
      if (*nothing == Nothing::Absent) return TimeSpan(std::numeric_limits<std::int64_t>::min());
    }
    if (*nothing == Nothing::Absent || (canBeMissing && *nothing == Nothing::NoValue)) return T();
  }
  return std::visit(
      [](const auto& held) -> T {
        using Held = std::decay_t<decltype(held)>;
        if constexpr (isRead && std::same_as<Held, std::string>)
          return ReadOrThrow<T>(held);
        else if constexpr (std::same_as<T, std::int32_t> &&
                           OneOf<Held, Nothing, std::shared_ptr<ObjectNode>, std::shared_ptr<ArrayNode>>)
          return T();
        else
          return Convert<T>(held);
      },
      value);
}

template bool ConvertValue(const DataValue&);
template std::int8_t ConvertValue(const DataValue&);
template std::uint8_t ConvertValue(const DataValue&);
template std::int16_t ConvertValue(const DataValue&);
template std::uint16_t ConvertValue(const DataValue&);
template std::int32_t ConvertValue(const DataValue&);
template std::uint32_t ConvertValue(const DataValue&);
template std::int64_t ConvertValue(const DataValue&);
template std::uint64_t ConvertValue(const DataValue&);
template float ConvertValue(const DataValue&);
template double ConvertValue(const DataValue&);
template Decimal ConvertValue(const DataValue&);
template char16_t ConvertValue(const DataValue&);
template DateTime ConvertValue(const DataValue&);
template DateOffset ConvertValue(const DataValue&);
template TimeSpan ConvertValue(const DataValue&);
template Guid ConvertValue(const DataValue&);
template Uri ConvertValue(const DataValue&);

std::string DefaultText(const DataValue& value) {
  return std::visit(
      [](const auto& held) -> std::string {
        using Held = std::decay_t<decltype(held)>;
        if constexpr (std::same_as<Held, std::string>) {
          return held;
        } else if constexpr (std::same_as<Held, char16_t>) {
          std::string text;
          AppendCharacter(text, held);
          return text;
        } else if constexpr (std::floating_point<Held>) {
          return GeneralText(held);
        } else if constexpr (std::same_as<Held, bool>) {
          return held ? "True" : "False";
        } else if constexpr (std::integral<Held>) {
          return std::to_string(held);
        } else if constexpr (requires { held.Text(); }) {
          return held.Text();
        } else {
          return "";
        }
      },
      value);
}

}  // namespace Orvane
