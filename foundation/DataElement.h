// The data tree: JSON in memory, for configuration and server messages.
//
//   const auto config = DataElement::Parse(text);
//   Connect(config["server"]["ip"], config["server"]["port"]);
//
// Look-ups never fail: what is missing reads as the Null element, which finds nothing in turn. Copies of an
// object or array share what is in it, so a change is seen through all of them. An element may also be absent
// altogether; a JSON null inside an object is stored so. The tree belongs to the main thread.
#pragma once

#include <boost/describe/enum.hpp>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <optional>
#include <ostream>
#include <ranges>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "foundation/DataValue.h"

namespace Orvane {

enum class DataType { String, Number, Object, Array, Boolean, Null };
BOOST_DESCRIBE_ENUM(DataType, String, Number, Object, Array, Boolean, Null)

class DataElement;
using DataPair = std::pair<std::string, DataElement>;

// What an element can be made of, beside texts.
template <class T>
concept DataScalar = OneOf<T, bool, std::int8_t, std::uint8_t, std::int16_t, std::uint16_t, std::int32_t,
                           std::uint32_t, std::int64_t, std::uint64_t, float, double, Decimal, char16_t,
                           DateTime, DateOffset, TimeSpan, Guid, Uri>;
// What it can be turned into.
template <class T>
concept DataTarget = DataScalar<T> || std::same_as<T, std::string>;

class DataElement {
 public:
  // Absent.
  DataElement();
  DataElement(const DataElement& other);
  DataElement(DataElement&& other) noexcept;
  DataElement& operator=(const DataElement& other);
  DataElement& operator=(DataElement&& other) noexcept;
  ~DataElement();
  template <DataScalar T>
  DataElement(const T& value);
  DataElement(std::string text);
  DataElement(std::string_view text);
  // None makes an element without a value; its type is Null.
  DataElement(const char* text);
  DataElement(const std::optional<std::string>& text);

  // Throws a JsonError when the text is no JSON object or array.
  static DataElement Parse(std::string text);
  static const DataElement& Null();
  // A list becomes an array, a map with texts as keys an object, an empty optional an absent element, all
  // else a plain value.
  template <class T>
  static DataElement ToDataElement(const T& value);
  // Null for what is no plain value.
  template <class T>
  static DataElement ToDataPrimitive(const T& value);

  // Nothing was found.
  bool IsNull() const { return Holds(Nothing::Null); }
  bool IsAbsent() const { return Holds(Nothing::Absent); }
  // This element itself: its copies, but no other one that merely looks alike.
  bool IsSame(const DataElement& other) const;
  Orvane::DataType DataType() const;

  // Members of an object, items of an array.
  std::size_t Count() const;
  bool ContainsKey(std::string_view key) const;
  DataElement operator[](std::string_view key) const;
  DataElement operator[](const char* key) const { return (*this)[std::string_view(key)]; }
  // Throws std::out_of_range when the array has no such index.
  DataElement operator[](int index) const;
  // Does nothing on an element of another type.
  void Set(std::string_view key, DataElement child);
  void Set(int index, DataElement item);

  // As they are now, in their order; empty for an element of another type.
  std::vector<DataPair> GetDataPairs() const;
  std::vector<DataElement> GetItems() const;

  // An absent element is 0, an empty text, the earliest time. What cannot be converted throws a
  // ConversionError; only for a 32-bit integer, an object, an array and Null are 0 too.
  template <DataTarget T>
  T As() const {
    if constexpr (std::same_as<T, std::string>)
      return ToString();
    else if constexpr (std::same_as<T, Uri>)
      return IsAbsent() ? ErrorUri() : ConvertValue<T>(value_);
    else
      return ConvertValue<T>(value_);
  }
  template <DataTarget T>
  operator T() const {
    return As<T>();
  }

  // The JSON of an object or array; a parsed one that is unchanged gives the very text it was read from.
  // Otherwise the value for people to read.
  std::string ToString() const;
  // JSON, with values that only ToString of their parent refuses: a time, a Guid, a Uri.
  void Save(std::ostream& stream) const;

  // Adds the members of the other object whose keys this one lacks. Objects inside are not merged.
  void Merge(const DataElement& other);

  const DataValue& Value() const { return value_; }

  // As it stands between the quotes of a JSON text. Control characters stay as they are.
  static std::string EscapeString(std::string_view text);

  // What no address was given for.
  static const Uri& ErrorUri();

 protected:
  explicit DataElement(std::shared_ptr<ObjectNode> node);
  explicit DataElement(std::shared_ptr<ArrayNode> node);
  // None when it is something else.
  ObjectNode* Object() const;
  ArrayNode* Array() const;
  TreeNode* Node() const;
  void Write(std::string& out, bool takesAll) const;

 private:
  friend class JsonTreeParser;

  static std::uint64_t NewId();

  bool Holds(Nothing nothing) const {
    const auto* held = std::get_if<Nothing>(&value_);
    return held && *held == nothing;
  }
  bool HasChangedSince(std::uint64_t change) const;

  DataValue value_;
  std::uint64_t id_ = 0;  // of a plain value; 0 for all else
};

// A plain value.
class DataPrimitve : public DataElement {
 public:
  using DataElement::DataElement;
  explicit DataPrimitve(const DataElement& element);

  int ToInt() const { return As<std::int32_t>(); }
  // A text as it is, a number as JSON has it. Throws std::logic_error for all else.
  std::string GetFormattedString() const;
};

class DataObject : public DataElement {
 public:
  DataObject();
  DataObject(std::initializer_list<DataPair> members);
  // Shares an element that is an object.
  explicit DataObject(const DataElement& element);

  // Throws when the key is there already.
  void Add(std::string_view key, DataElement child);
  void AddRange(const std::vector<DataPair>& members);
  bool Remove(std::string_view key);
  void Clear();
  // The same for a key with its child. It is there only with that very child.
  void Add(const DataPair& member) { Add(member.first, member.second); }
  bool Remove(const DataPair& member);
  bool Contains(const DataPair& member) const;
  // Over what the array has from that index on. Throws std::out_of_range when there is no room for all.
  void CopyTo(std::vector<DataPair>& array, int index) const;
  // None when there is no such key.
  std::optional<DataElement> TryGetValue(std::string_view key) const;
  std::vector<std::string> Keys() const;
  std::vector<DataElement> Values() const;
  bool IsReadOnly() const { return false; }
};

class DataArray : public DataElement {
 public:
  DataArray();
  DataArray(std::initializer_list<DataElement> items);
  // Shares an element that is an array.
  explicit DataArray(const DataElement& element);

  // An absent item is left out.
  void Add(DataElement item);
  // Absent ones stay.
  void AddRange(const std::vector<DataElement>& items);
  void Insert(int index, DataElement item);
  void RemoveAt(int index);
  // The first item that is the same.
  bool Remove(const DataElement& item);
  // -1 when there is none.
  int IndexOf(const DataElement& item) const;
  bool Contains(const DataElement& item) const { return IndexOf(item) >= 0; }
  void Clear();
  // As that of an object.
  void CopyTo(std::vector<DataElement>& array, int index) const;
  bool IsReadOnly() const { return false; }
};

template <class T>
DataElement DataElement::ToDataPrimitive(const T& value) {
  if constexpr (DataScalar<T> || std::convertible_to<const T&, std::string_view>) {
    return value;
  } else if constexpr (requires { *value, value.has_value(); }) {
    return value ? ToDataPrimitive(*value) : Null();
  } else {
    return Null();
  }
}

template <class T>
DataElement DataElement::ToDataElement(const T& value) {
  if constexpr (requires { *value, value.has_value(); }) {
    return value ? ToDataElement(*value) : DataElement();
  } else if constexpr (std::convertible_to<const T&, DataElement>) {
    return value;
  } else if constexpr (!std::ranges::range<const T>) {
    return ToDataPrimitive(value);
  } else if constexpr (requires { value.begin()->first; }) {
    DataObject object;
    for (const auto& [key, child] : value) object.Add(key, ToDataElement(child));
    return object;
  } else {
    DataArray array;
    for (const auto& item : value) array.AddRange({ToDataElement(item)});
    return array;
  }
}

}  // namespace Orvane
