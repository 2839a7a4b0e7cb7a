// The plain values that the data tree holds.
#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>

#include "engine/core/DateTime.h"
#include "foundation/Foundation.h"

namespace Orvane {

template <class T, class... Types>
concept OneOf = (std::same_as<T, Types> || ...);

// A decimal number, kept as it is written, trailing zeros included. It has up to 29 digits, and its whole
// part is less than 2 to the 96th.
class Decimal {
 public:
  Decimal() = default;
  // With "," between digits if need be, without an exponent. None when it is no number or too large.
  static std::optional<Decimal> Parse(std::string_view text);
  const std::string& Text() const { return text_; }
  bool operator==(const Decimal&) const = default;

 private:
  std::string text_ = "0";
};

struct Guid {
  std::array<std::uint8_t, 16> bytes{};

  // "00112233-4455-6677-8899-aabbccddeeff"
  std::string Text() const;
  bool operator==(const Guid&) const = default;
};

struct Uri {
  std::string address;

  const std::string& Text() const { return address; }
  bool operator==(const Uri&) const = default;
};

struct TreeNode;
struct ObjectNode;
struct ArrayNode;

enum class Nothing {
  Absent,   // there is no element at all
  NoValue,  // an element that was made of a missing text
  Null,     // what a look-up gives when it finds nothing
};

// Integers are kept as 64 bits, whatever they were made of. Objects and arrays are shared.
using DataValue = std::variant<Nothing, bool, std::int64_t, std::uint64_t, float, double, Decimal,
                               std::string, char16_t, DateTime, DateOffset, TimeSpan, Guid, Uri,
                               std::shared_ptr<ObjectNode>, std::shared_ptr<ArrayNode>>;

// A value that cannot be had as the type that was asked for.
struct ConversionError : std::runtime_error {
  enum class Kind {
    Invalid,   // there is no such conversion
    Format,    // the text is no such value
    Overflow,  // the number does not fit
  };
  ConversionError(Kind kind, const std::string& message) : std::runtime_error(message), kind(kind) {}
  Kind kind;
};

// T is bool, an integer, a real number, Decimal, char16_t, DateTime, DateOffset, TimeSpan, Guid or Uri.
//
// What is absent or has no value is 0 or the earliest time; for a 32-bit integer, Null, an object and an
// array are 0 too. Real numbers become the nearest integer, halves the even one. A bool is 1 or 0, and any
// number but 0 is true. Texts are read.
template <class T>
T ConvertValue(const DataValue& value);

// For people: "True", 15 digits (float: 7). Of plain values only.
std::string DefaultText(const DataValue& value);

}  // namespace Orvane
