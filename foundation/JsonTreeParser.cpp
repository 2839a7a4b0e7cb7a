/*
 * Builds the data tree by recursive descent over the tokens of a JsonReader. Each Read function
 * begins with its value's first token already read and ends on its last. Finished children wait in
 * members_ and items_, which all open levels share as stacks: a level notes the size at its start,
 * takes what lies above it into its node and cuts the stack back.
 */
#include "foundation/JsonTreeParser.h"

#include "engine/core/Number.h"
#include "foundation/DataNodes.h"

namespace Orvane {

DataElement JsonTreeParser::Parse(std::string_view text) {
  JsonTreeParser parser(text);
  const JsonToken first = parser.in_.Next();
  if (first != JsonToken::ObjectStart && first != JsonToken::ArrayStart)
    parser.in_.Fail("expected an object or array");
  return parser.ReadValue();
}

DataElement JsonTreeParser::ReadValue() {
  switch (in_.Token()) {
    case JsonToken::ObjectStart:
      return ReadObject();
    case JsonToken::ArrayStart:
      return ReadArray();
    case JsonToken::Text:
      return in_.Text();
    case JsonToken::Number:
      return ReadNumber();
    case JsonToken::Bool:
      return in_.Bool();
    default:
      // Null as an object's member keeps its name, with an absent value; only arrays drop it.
      return {};
  }
}

DataElement JsonTreeParser::ReadObject() {
  const std::size_t first = members_.size();
  while (in_.Next() == JsonToken::Name) {
    std::string name(in_.Text());
    // Steps from the name to the first token of the value, where ReadValue has to begin.
    in_.Next();
    DataElement child = ReadValue();
    members_.emplace_back(std::move(name), std::move(child));
  }
  auto node = std::make_shared<ObjectNode>();
  node->members.Reserve(members_.size() - first);
  // A name that comes again keeps its place and gets the later value.
  for (std::size_t i = first; i < members_.size(); ++i)
    node->members.Put(std::move(members_[i].first), std::move(members_[i].second));
  members_.erase(members_.begin() + static_cast<std::ptrdiff_t>(first), members_.end());
  return DataElement(std::move(node));
}

DataElement JsonTreeParser::ReadArray() {
  // A position and not an iterator, since nested arrays may make the vector grow. For [1,[2,3]]
  // the inner array notes 1, takes the 2 and 3 above it, and leaves only the 1 for the outer one.
  const std::size_t before = items_.size();
  while (in_.Next() != JsonToken::ArrayEnd) {
    // Null items are left out; readers of stored texts rely on it.
    if (in_.Token() != JsonToken::Null) items_.push_back(ReadValue());
  }
  auto node = std::make_shared<ArrayNode>();
  const auto first = items_.begin() + static_cast<std::ptrdiff_t>(before);
  node->items.assign(std::move_iterator(first), std::move_iterator(items_.end()));
  items_.erase(first, items_.end());
  return DataElement(std::move(node));
}

DataElement JsonTreeParser::ReadNumber() const {
  const std::string_view text = in_.Text();
  if (!in_.IsWhole()) {
    if (const auto number = ParseDouble(text)) return *number;
  } else {
    // The narrowest type comes first: 9223372036854775807 is still an int64, one more needs the
    // uint64, and 18446744073709551616 goes on to Decimal.
    if (const auto number = ParseInt64(text)) return *number;
    if (const auto number = ParseUint64(text)) return *number;
    if (const auto number = Decimal::Parse(text)) return *number;
  }
  in_.Fail("the number " + std::string(text) + " is too large");
}

}  // namespace Orvane
