#include "foundation/DataElement.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Number.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Types.h"
#include "foundation/DataNodes.h"
#include "foundation/JsonTreeParser.h"
#include "foundation/SequenceExtensions.h"

namespace Orvane {
namespace {

// Counts all changes of all trees. It tells whether a text that was kept is still true.
std::uint64_t changes = 0;

void MarkChanged(auto* node) {
  node->changedAt = ++changes;
}

void Escape(std::string& out, std::string_view text) {
  for (;;) {
    const std::size_t special = std::min(text.find_first_of("\"\\"), text.size());
    out.append(text.substr(0, special));
    if (special == text.size()) return;
    out += '\\';
    out += text[special];
    text.remove_prefix(special + 1);
  }
}

void Quote(std::string& out, std::string_view text) {
  out += '"';
  Escape(out, text);
  out += '"';
}

template <class T>
void CopyInto(std::vector<T>& array, int index, const std::vector<T>& items) {
  if (index < 0 || std::ssize(array) - index < std::ssize(items))
    throw std::out_of_range("there is no room for all");
  std::ranges::copy(items, array.begin() + index);
}

void WriteReal(std::string& out, auto value) {
  const std::string text = NumberText(value);
  if (std::isfinite(value)) {
    out += text;
  } else {
    Quote(out, text);
  }
}

void WriteValue(std::string& out, const DataValue& value, bool takesAll) {
  std::visit(
      [&](const auto& held) {
        using Held = std::decay_t<decltype(held)>;
        if constexpr (std::same_as<Held, Nothing>) {
          out += "null";
        } else if constexpr (std::same_as<Held, bool>) {
          out += held ? "true" : "false";
        } else if constexpr (std::floating_point<Held>) {
          WriteReal(out, held);
        } else if constexpr (OneOf<Held, std::int64_t, std::uint64_t, Decimal>) {
          out += DefaultText(value);
        } else {
          if (!std::same_as<Held, std::string> && !takesAll) {
            throw std::logic_error("GetFormattedString from value type " + ShortTypeText(typeid(Held)));
          }
          Quote(out, DefaultText(value));
        }
      },
      value);
}

template <class T>
DataValue ToValue(const T& value) {
  if constexpr (std::integral<T> && !std::same_as<T, bool> && !std::same_as<T, char16_t>) {
    if constexpr (std::unsigned_integral<T> && sizeof(T) == 8)
      return std::uint64_t{value};
    else
      return std::int64_t{value};
  } else {
    return value;
  }
}

}  // namespace

// ---- Making. All here: so many kinds of values take the compiler long wherever they are copied.

std::uint64_t DataElement::NewId() {
  static std::uint64_t last = 0;
  return ++last;
}

DataElement::DataElement() = default;
DataElement::DataElement(const DataElement& other) = default;
DataElement::DataElement(DataElement&& other) noexcept = default;
DataElement& DataElement::operator=(const DataElement& other) = default;
DataElement& DataElement::operator=(DataElement&& other) noexcept = default;
DataElement::~DataElement() = default;

DataElement::DataElement(std::shared_ptr<ObjectNode> node) : value_(std::move(node)) {}
DataElement::DataElement(std::shared_ptr<ArrayNode> node) : value_(std::move(node)) {}

template <DataScalar T>
DataElement::DataElement(const T& value) : value_(ToValue(value)), id_(NewId()) {}
template DataElement::DataElement(const bool&);
template DataElement::DataElement(const std::int8_t&);
template DataElement::DataElement(const std::uint8_t&);
template DataElement::DataElement(const std::int16_t&);
template DataElement::DataElement(const std::uint16_t&);
template DataElement::DataElement(const std::int32_t&);
template DataElement::DataElement(const std::uint32_t&);
template DataElement::DataElement(const std::int64_t&);
template DataElement::DataElement(const std::uint64_t&);
template DataElement::DataElement(const float&);
template DataElement::DataElement(const double&);
template DataElement::DataElement(const Decimal&);
template DataElement::DataElement(const char16_t&);
template DataElement::DataElement(const DateTime&);
template DataElement::DataElement(const DateOffset&);
template DataElement::DataElement(const TimeSpan&);
template DataElement::DataElement(const Guid&);
template DataElement::DataElement(const Uri&);

DataElement::DataElement(std::string text) : value_(std::move(text)), id_(NewId()) {}
DataElement::DataElement(std::string_view text)
    : value_(std::in_place_type<std::string>, text), id_(NewId()) {}
DataElement::DataElement(const char* text)
    : value_(text ? DataValue(std::string(text)) : Nothing::NoValue), id_(NewId()) {}
DataElement::DataElement(const std::optional<std::string>& text)
    : value_(text ? DataValue(*text) : Nothing::NoValue), id_(NewId()) {}

bool DataElement::IsSame(const DataElement& other) const {
  return id_ == other.id_ && (id_ != 0 || value_ == other.value_);
}

const DataElement& DataElement::Null() {
  static const DataElement null = [] {
    DataElement element;
    element.value_ = Nothing::Null;
    return element;
  }();
  return null;
}

const Uri& DataElement::ErrorUri() {
  static const Uri uri{"http://0.0.0.0/"};
  return uri;
}

DataElement DataElement::Parse(std::string text) {
  // Some editors write it before everything else.
  constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
  if (text.starts_with(kByteOrderMark)) text.erase(0, kByteOrderMark.size());
  DataElement root = JsonTreeParser::Parse(text);
  root.Node()->text = std::make_unique<TreeText>(std::move(text), changes);
  return root;
}

// ---- Looking

ObjectNode* DataElement::Object() const {
  const auto* node = std::get_if<std::shared_ptr<ObjectNode>>(&value_);
  return node ? node->get() : nullptr;
}
ArrayNode* DataElement::Array() const {
  const auto* node = std::get_if<std::shared_ptr<ArrayNode>>(&value_);
  return node ? node->get() : nullptr;
}

DataType DataElement::DataType() const {
  return std::visit(
      [](const auto& held) {
        using Held = std::decay_t<decltype(held)>;
        if constexpr (std::same_as<Held, Nothing>)
          return Orvane::DataType::Null;
        else if constexpr (std::same_as<Held, bool>)
          return Orvane::DataType::Boolean;
        else if constexpr (std::same_as<Held, std::shared_ptr<ObjectNode>>)
          return Orvane::DataType::Object;
        else if constexpr (std::same_as<Held, std::shared_ptr<ArrayNode>>)
          return Orvane::DataType::Array;
        else if constexpr (OneOf<Held, std::int64_t, std::uint64_t, float, double, Decimal>)
          return Orvane::DataType::Number;
        else
          return Orvane::DataType::String;
      },
      value_);
}

std::size_t DataElement::Count() const {
  if (const auto* object = Object()) return object->members.Size();
  const auto* array = Array();
  return array ? array->items.size() : 0;
}

bool DataElement::ContainsKey(std::string_view key) const {
  const auto* object = Object();
  return object && object->members.Has(std::string(key));
}

DataElement DataElement::operator[](std::string_view key) const {
  const auto* object = Object();
  const DataElement* child = object ? object->members.Find(std::string(key)) : nullptr;
  return child ? *child : Null();
}

DataElement DataElement::operator[](int index) const {
  const auto* array = Array();
  return array ? array->items.at(static_cast<std::size_t>(index)) : Null();
}

void DataElement::Set(std::string_view key, DataElement child) {
  if (auto* object = Object()) {
    object->members[std::string(key)] = std::move(child);
    MarkChanged(object);
  }
}

void DataElement::Set(int index, DataElement item) {
  if (auto* array = Array()) {
    array->items.at(static_cast<std::size_t>(index)) = std::move(item);
    MarkChanged(array);
  }
}

std::vector<DataPair> DataElement::GetDataPairs() const {
  std::vector<DataPair> pairs;
  if (const auto* object = Object()) pairs.assign(object->members.begin(), object->members.end());
  return pairs;
}

std::vector<DataElement> DataElement::GetItems() const {
  const auto* array = Array();
  return array ? array->items : std::vector<DataElement>();
}

// ---- Writing

TreeNode* DataElement::Node() const {
  return Object() ? static_cast<TreeNode*>(Object()) : Array();
}

// Members that two trees share, and changes deep below, are why a parent cannot be told of each change.
bool DataElement::HasChangedSince(std::uint64_t change) const {
  if (const auto* object = Object()) {
    return object->changedAt > change ||
           std::any_of(object->members.begin(), object->members.end(),
                       [&](const auto& member) { return member.second.HasChangedSince(change); });
  }
  const auto* array = Array();
  return array && (array->changedAt > change ||
                   std::any_of(array->items.begin(), array->items.end(),
                               [&](const DataElement& item) { return item.HasChangedSince(change); }));
}

std::string DataElement::ToString() const {
  TreeNode* node = Node();
  if (!node) return DefaultText(value_);
  if (!node->text || (node->text->at != changes && HasChangedSince(node->text->at))) {
    std::string text;
    Write(text, false);
    node->text = std::make_unique<TreeText>(std::move(text));
  }
  node->text->at = changes;
  return node->text->text;
}

void DataElement::Save(std::ostream& stream) const {
  std::string text;
  Write(text, true);
  stream << text;
}

void DataElement::Write(std::string& out, bool takesAll) const {
  if (const auto* object = Object()) {
    out += '{';
    const char* separator = "";
    for (const auto& [key, child] : object->members) {
      out += separator;
      Quote(out, key);
      out += ": ";
      child.Write(out, takesAll);
      separator = ", ";
    }
    out += '}';
  } else if (const auto* array = Array()) {
    out += '[';
    const char* separator = "";
    for (const DataElement& item : array->items) {
      out += separator;
      item.Write(out, takesAll);
      separator = ", ";
    }
    out += ']';
  } else {
    WriteValue(out, value_, takesAll);
  }
}

std::string DataElement::EscapeString(std::string_view text) {
  std::string escaped;
  Escape(escaped, text);
  return escaped;
}

void DataElement::Merge(const DataElement& other) {
  auto* object = Object();
  const auto* source = other.Object();
  if (!object || !source || object == source) return;
  for (const auto& [key, child] : source->members) {
    if (!object->members.Has(key)) object->members[key] = child;
  }
  MarkChanged(object);
}

// ---- Plain values

DataPrimitve::DataPrimitve(const DataElement& element) : DataElement(element) {
  if (Object() || Array()) throw ConversionError(ConversionError::Kind::Invalid, "the element has parts");
}

std::string DataPrimitve::GetFormattedString() const {
  if (const auto* text = std::get_if<std::string>(&Value())) return *text;
  const auto type = DataType();
  if (type == Orvane::DataType::Boolean || type == Orvane::DataType::Null)
    throw std::logic_error("neither a number nor a text");
  std::string text;
  Write(text, false);
  return text;
}

// ---- Objects

DataObject::DataObject() : DataElement(std::make_shared<ObjectNode>()) {}

DataObject::DataObject(std::initializer_list<DataPair> members) : DataObject() {
  for (const auto& [key, child] : members) Add(key, child);
}

DataObject::DataObject(const DataElement& element) : DataElement(element) {
  if (!Object()) throw ConversionError(ConversionError::Kind::Invalid, "the element is no object");
}

void DataObject::Add(std::string_view key, DataElement child) {
  if (ContainsKey(key)) throw std::invalid_argument("the key \"" + std::string(key) + "\" is there already");
  Set(key, std::move(child));
}

void DataObject::AddRange(const std::vector<DataPair>& members) {
  for (const auto& [key, child] : members) Add(key, child);
}

bool DataObject::Remove(std::string_view key) {
  MarkChanged(Object());
  return Object()->members.Remove(std::string(key));
}

bool DataObject::Remove(const DataPair& member) {
  MarkChanged(Object());
  return Contains(member) && Remove(member.first);
}

bool DataObject::Contains(const DataPair& member) const {
  const DataElement* child = Object()->members.Find(member.first);
  return child && child->IsSame(member.second);
}

void DataObject::CopyTo(std::vector<DataPair>& array, int index) const {
  CopyInto(array, index, GetDataPairs());
}

std::vector<std::string> DataObject::Keys() const {
  return Select(Object()->members, [](const auto& member) { return member.first; });
}

std::vector<DataElement> DataObject::Values() const {
  return Select(Object()->members, [](const auto& member) { return member.second; });
}

void DataObject::Clear() {
  MarkChanged(Object());
  Object()->members.Clear();
}

std::optional<DataElement> DataObject::TryGetValue(std::string_view key) const {
  const DataElement* child = Object()->members.Find(std::string(key));
  return child ? std::optional(*child) : std::nullopt;
}

// ---- Arrays

DataArray::DataArray() : DataElement(std::make_shared<ArrayNode>()) {}

DataArray::DataArray(std::initializer_list<DataElement> items) : DataArray() {
  Array()->items = items;
}

DataArray::DataArray(const DataElement& element) : DataElement(element) {
  if (!Array()) throw ConversionError(ConversionError::Kind::Invalid, "the element is no array");
}

void DataArray::Add(DataElement item) {
  if (item.IsAbsent()) return;
  Array()->items.push_back(std::move(item));
  MarkChanged(Array());
}

void DataArray::AddRange(const std::vector<DataElement>& items) {
  Array()->items.insert(Array()->items.end(), items.begin(), items.end());
  MarkChanged(Array());
}

void DataArray::Insert(int index, DataElement item) {
  auto& items = Array()->items;
  if (index < 0 || static_cast<std::size_t>(index) > items.size()) throw std::out_of_range("no such place");
  items.insert(items.begin() + index, std::move(item));
  MarkChanged(Array());
}

void DataArray::RemoveAt(int index) {
  auto& items = Array()->items;
  if (index < 0 || static_cast<std::size_t>(index) >= items.size()) throw std::out_of_range("no such item");
  items.erase(items.begin() + index);
  MarkChanged(Array());
}

int DataArray::IndexOf(const DataElement& item) const {
  const auto& items = Array()->items;
  const auto found =
      std::find_if(items.begin(), items.end(), [&](const auto& own) { return own.IsSame(item); });
  return found == items.end() ? -1 : static_cast<int>(found - items.begin());
}

bool DataArray::Remove(const DataElement& item) {
  MarkChanged(Array());
  const int index = IndexOf(item);
  if (index >= 0) RemoveAt(index);
  return index >= 0;
}

void DataArray::Clear() {
  Array()->items.clear();
  MarkChanged(Array());
}

void DataArray::CopyTo(std::vector<DataElement>& array, int index) const {
  CopyInto(array, index, Array()->items);
}

}  // namespace Orvane
