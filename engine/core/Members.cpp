/*
 * Turns C++ values into JSON and back through tables that hold a name, an offset and a MemberKind
 * for each listed member. MemberTable runs a sample object's Members function once; afterwards
 * Write, Read and Copy walk the table and hand each member's address to its kind. The
 * TemplateLinks pointer chooses the mode: without it members go through ReadStored, with it
 * through TemplateLinks::ReadMember, and references are linked later. Both of these can catch
 * WrongKind, skip the rest of the faulty value and let reading go on behind it.
 */
#include "engine/core/Members.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <unordered_map>

#include "engine/core/Number.h"
#include "engine/core/SparseText.h"

namespace engine {
namespace {

std::string Shown(const JsonReader& at) {
  switch (at.Token()) {
    case JsonToken::ObjectStart:
      return "an object";
    case JsonToken::ArrayStart:
      return "a list";
    case JsonToken::Name:
    case JsonToken::Text:
      return "\"" + std::string(at.Text()) + "\"";
    case JsonToken::Number:
      return std::string(at.Text());
    case JsonToken::Bool:
      return at.Bool() ? "true" : "false";
    default:
      return "null";
  }
}

float ReadFloat(const JsonReader& in) {
  const auto number = in.Token() == JsonToken::Number ? ParseFloat(in.Text()) : std::nullopt;
  if (!number) throw WrongKind(in, "a number");
  return *number;
}

// Reads the parts of a vector, colour or rectangle.
template <std::size_t count>
void ReadParts(JsonReader& in, float (&parts)[count], std::size_t least, const char* expected) {
  // The parts go into the caller's local array, so a list that fails halfway leaves the member
  // itself alone. Parts between "least" and "count" may be absent and then keep what the caller
  // put there.
  if (in.Token() != JsonToken::ArrayStart) throw WrongKind(in, expected);
  std::size_t i = 0;
  while (in.Next() != JsonToken::ArrayEnd) {
    // Checked before the write: a fourth number for a Vector3 is refused here and does not land
    // behind the array.
    if (i == count) throw WrongKind(in, expected);
    parts[i++] = ReadFloat(in);
  }
  if (i < least) throw WrongKind(in, expected);
}

void WriteParts(JsonWriter& out, std::initializer_list<float> parts) {
  out.StartArray();
  for (const float part : parts) out.Number(part);
  out.EndArray();
}

// "#RRGGBB" or "#RRGGBBAA".
Colour32 ReadHexColour(const JsonReader& in) {
  const std::string_view text = in.Text();
  std::uint32_t value = 0;
  const char* end = text.data() + text.size();
  const bool isShort = text.size() == 7;
  // The length is tested first, so that text[0] exists. At most eight hex digits remain, which fit
  // into 32 bits, and any other character stops from_chars before "end".
  if ((!isShort && text.size() != 9) || text[0] != '#' ||
      std::from_chars(text.data() + 1, end, value, 16).ptr != end) {
    throw WrongKind(in, "a colour such as \"#FF8000\" or \"#FF800080\"");
  }
  // Without alpha the colour is opaque: "#FF8000" gives 0xFF8000, which becomes 0xFF8000FF and so
  // the bytes 255, 128, 0, 255.
  if (isShort) value = value << 8 | 0xff;
  return {static_cast<std::uint8_t>(value >> 24), static_cast<std::uint8_t>(value >> 16),
          static_cast<std::uint8_t>(value >> 8), static_cast<std::uint8_t>(value)};
}

Colour ReadColour(JsonReader& in) {
  if (in.Token() == JsonToken::Text) return ReadHexColour(in);
  // The ones matter for alpha: a list of three numbers, such as [1, 0.5, 0], leaves the fourth
  // part at 1.
  float parts[4] = {1, 1, 1, 1};
  ReadParts(in, parts, 3, "a colour");
  return {parts[0], parts[1], parts[2], parts[3]};
}

// ---- Simple values: one pair of functions for each type.

void WriteValue(JsonWriter& out, bool value) {
  out.Bool(value);
}
void WriteValue(JsonWriter& out, std::int32_t value) {
  out.Number(value);
}
void WriteValue(JsonWriter& out, std::uint32_t value) {
  out.Number(value);
}
void WriteValue(JsonWriter& out, std::int64_t value) {
  out.Number(value);
}
void WriteValue(JsonWriter& out, float value) {
  out.Number(value);
}
void WriteValue(JsonWriter& out, double value) {
  out.Number(value);
}
void WriteValue(JsonWriter& out, const std::string& value) {
  out.Text(value);
}
// None is written as null and an empty text as a text, so reading can tell the two apart.
void WriteValue(JsonWriter& out, const std::optional<std::string>& value) {
  if (value) {
    out.Text(*value);
  } else {
    out.Null();
  }
}
void WriteValue(JsonWriter& out, Vector2 v) {
  WriteParts(out, {v.x, v.y});
}
void WriteValue(JsonWriter& out, Vector3 v) {
  WriteParts(out, {v.x, v.y, v.z});
}
void WriteValue(JsonWriter& out, Vector4 v) {
  WriteParts(out, {v.x, v.y, v.z, v.w});
}
// A rotation is stored as its angles; the matching ReadValue turns them back with FromAngles.
void WriteValue(JsonWriter& out, const Quaternion& turn) {
  WriteValue(out, ToAngles(turn));
}
void WriteValue(JsonWriter& out, const Rect& r) {
  WriteParts(out, {r.x, r.y, r.width, r.height});
}
void WriteValue(JsonWriter& out, const Colour& c) {
  WriteParts(out, {c.r, c.g, c.b, c.a});
}
// Written as a list of four numbers like any Colour. The "#RRGGBB" form is accepted when reading
// but not produced here.
void WriteValue(JsonWriter& out, Colour32 c) {
  WriteValue(out, Colour(c));
}

void ReadValue(JsonReader& in, bool& value) {
  if (in.Token() != JsonToken::Bool) throw WrongKind(in, "true or false");
  value = in.Bool();
}
// For bool the plain overload above wins over this template. T must have limits that fit into
// std::int64_t: the maximum of std::uint64_t would arrive in ReadWhole as -1 and refuse every
// number from 0 up.
template <std::integral T>
void ReadValue(JsonReader& in, T& value) {
  value = static_cast<T>(ReadWhole(in, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
}
void ReadValue(JsonReader& in, double& value) {
  const auto number = in.Token() == JsonToken::Number ? ParseDouble(in.Text()) : std::nullopt;
  if (!number) throw WrongKind(in, "a number");
  value = *number;
}
void ReadValue(JsonReader& in, float& value) {
  value = ReadFloat(in);
}
// A null counts as an empty text here; the overload for std::optional keeps it apart as none.
void ReadValue(JsonReader& in, std::string& value) {
  if (in.Token() == JsonToken::Null) {
    value.clear();
  } else if (in.Token() == JsonToken::Text) {
    value = in.Text();
  } else {
    throw WrongKind(in, "a text");
  }
}
void ReadValue(JsonReader& in, std::optional<std::string>& value) {
  if (in.Token() == JsonToken::Null) {
    value.reset();
  } else {
    ReadValue(in, value.emplace());
  }
}
void ReadValue(JsonReader& in, Vector2& value) {
  float parts[2];
  ReadParts(in, parts, 2, "two numbers");
  value = {parts[0], parts[1]};
}
void ReadValue(JsonReader& in, Vector3& value) {
  float parts[3];
  ReadParts(in, parts, 3, "three numbers");
  value = {parts[0], parts[1], parts[2]};
}
void ReadValue(JsonReader& in, Vector4& value) {
  float parts[4];
  ReadParts(in, parts, 4, "four numbers");
  value = {parts[0], parts[1], parts[2], parts[3]};
}
void ReadValue(JsonReader& in, Quaternion& value) {
  Vector3 angles;
  ReadValue(in, angles);
  value = FromAngles(angles);
}
void ReadValue(JsonReader& in, Rect& value) {
  Vector4 parts;
  ReadValue(in, parts);
  value = {parts.x, parts.y, parts.z, parts.w};
}
void ReadValue(JsonReader& in, Colour& value) {
  value = ReadColour(in);
}
void ReadValue(JsonReader& in, Colour32& value) {
  value = ReadColour(in).Bytes();
}

}  // namespace

// The base class gets the place as well as the message. TemplateLinks::ReadMember passes the line
// to Report separately and therefore uses "reason", while ReadStored records what().
WrongKind::WrongKind(const JsonReader& at, const std::string& expected)
    : JsonError("expected " + expected + ", got " + Shown(at), at.Line(), at.Column()),
      reason("expected " + expected + ", got " + Shown(at)) {}

// Both bounds are allowed values. For a std::int32_t the range ends at 2147483647, so 3000000000
// is refused instead of being cut down by the cast in ReadValue.
std::int64_t ReadWhole(const JsonReader& in, std::int64_t low, std::int64_t high) {
  const auto number = in.Token() == JsonToken::Number && in.IsWhole() ? ParseInt64(in.Text()) : std::nullopt;
  if (!number || *number < low || *number > high) {
    throw WrongKind(in, "a whole number from " + NumberText(low) + " to " + NumberText(high));
  }
  return *number;
}

// Counts the direct items of the list or object on whose opening bracket the reader stands. A
// second reader runs ahead over the rest of the text, so "in" does not move.
std::size_t CountItems(const JsonReader& in) {
  JsonReader ahead(in.Rest());
  ahead.Next();
  std::size_t count = 0;
  while (true) {
    const JsonToken token = ahead.Next();
    // Depth 0 means that the bracket opened by the first Next has been closed.
    if (ahead.Depth() == 0) return count;
    // In an object the values count, not their names: {"a": 1, "b": [2, 3]} gives 2, as the inner
    // list is one item and Skip passes over its contents.
    if (token == JsonToken::Name) continue;
    ++count;
    if (token == JsonToken::ArrayStart || token == JsonToken::ObjectStart) ahead.Skip();
  }
}

// The address must be that of a T, since nothing checks the cast. WriteValue and ReadValue have to
// be declared above these templates: overloads in the unnamed namespace would not be found if they
// came later.
template <SimpleValue T>
void SimpleKind<T>::Write(const void* value, JsonWriter& out) const {
  WriteValue(out, *static_cast<const T*>(value));
}

template <SimpleValue T>
void SimpleKind<T>::Read(void* value, JsonReader& in, TemplateLinks*) const {
  ReadValue(in, *static_cast<T*>(value));
}

// The overloads are visible in this file alone, so a new simple type needs its pair of functions
// above and a line here.
template struct SimpleKind<bool>;
template struct SimpleKind<std::int32_t>;
template struct SimpleKind<std::uint32_t>;
template struct SimpleKind<std::int64_t>;
template struct SimpleKind<float>;
template struct SimpleKind<double>;
template struct SimpleKind<std::string>;
template struct SimpleKind<std::optional<std::string>>;
template struct SimpleKind<Vector2>;
template struct SimpleKind<Vector3>;
template struct SimpleKind<Vector4>;
template struct SimpleKind<Quaternion>;
template struct SimpleKind<Rect>;
template struct SimpleKind<Colour>;
template struct SimpleKind<Colour32>;

template struct ListKind<std::string>;
template struct MapKind<std::string>;

// std::vector<bool> packs its items into bits, which have no address of their own to hand to a
// MemberKind. Hence this separate kind.
void BoolListKind::Write(const void* value, JsonWriter& out) const {
  out.StartArray();
  for (const bool item : *static_cast<const std::vector<bool>*>(value)) out.Bool(item);
  out.EndArray();
}

void BoolListKind::Read(void* value, JsonReader& in, TemplateLinks*) const {
  // Collected aside and moved in at the end: a wrong item throws before the old list is touched. A
  // null leaves "items" empty and so clears the list.
  std::vector<bool> items;
  if (in.Token() == JsonToken::ArrayStart) {
    while (in.Next() != JsonToken::ArrayEnd) {
      bool item = false;
      ReadValue(in, item);
      items.push_back(item);
    }
  } else if (in.Token() != JsonToken::Null) {
    throw WrongKind(in, "a list");
  }
  *static_cast<std::vector<bool>*>(value) = std::move(items);
}

void BoolListKind::Copy(const void* from, void* to, CopyOf) const {
  *static_cast<std::vector<bool>*>(to) = *static_cast<const std::vector<bool>*>(from);
}

// A std::logic_error is no WrongKind, so ReadStored does not pass over it, even when it collects
// faults: listing such a member in a record is a mistake in the program, not in the text.
void RefuseToStore() {
  throw std::logic_error("references, assets and events belong to scenes, not to stored records");
}

void AnyEnumKind::Read(void* value, JsonReader& in, TemplateLinks* links) const {
  // Stored records hold enumerations as numbers, templates as names. An enumeration without names
  // is a number in both.
  if (!links || names.empty()) {
    SetNumber(value, ReadWhole(in, range.low, range.high));
    return;
  }
  const auto number = in.Token() == JsonToken::Text ? ParseEnum(names, in.Text()) : std::nullopt;
  // A known name is still refused when its number lies outside the range of the member.
  if (!number || *number < range.low || *number > range.high) {
    throw WrongKind(in, "one of the names of " + ShortTypeText(type));
  }
  SetNumber(value, *number);
}

void AnyAssetKind::Read(void* value, JsonReader& in, TemplateLinks* links) const {
  if (in.Token() == JsonToken::Null) {
    Set(value, nullptr);
    return;
  }
  if (!links || in.Token() != JsonToken::Text) throw WrongKind(in, "the path of a resource");
  // When nothing could be loaded, the member keeps the asset it had.
  if (const auto loaded = links->Load(AssetType(), in.Text(), in)) Set(value, loaded);
}

void AnyRefKind::Read(void* value, JsonReader& in, TemplateLinks* links) const {
  if (in.Token() == JsonToken::Null) {
    SetTarget(value, nullptr);
    return;
  }
  if (!links || in.Token() != JsonToken::Text) throw WrongKind(in, "the path of an object");
  // The target may not exist yet, so the lambda keeps the address of the member until the objects
  // are there. The member must not move or be replaced before that, which is why MemberTable::Read
  // refuses a repeated member when it has links. The result of SetTarget tells Link whether the
  // candidate was accepted.
  links->Link(in.Text(), ShortTypeText(TargetType()), in,
              [this, value](Object& candidate) { return SetTarget(value, &candidate); });
}

void AnyRefKind::Copy(const void* from, void* to, CopyOf copyOf) const {
  Object* const target = Target(from);
  // Inside a copied tree the reference moves to the copy of its target; without copyOf it stays
  // with the original. A target that SetTarget does not accept leaves the reference empty.
  if (!SetTarget(to, target && copyOf ? copyOf(target) : target)) SetTarget(to, nullptr);
}

void EventKind::Read(void* value, JsonReader& in, TemplateLinks* links) const {
  if (!links) RefuseToStore();
  links->ReadCalls(*static_cast<EventBase*>(value), in);
}

void EventKind::Copy(const void* from, void* to, CopyOf copyOf) const {
  const auto& source = static_cast<const EventBase*>(from)->storedCalls;
  auto& calls = static_cast<EventBase*>(to)->storedCalls;
  calls = source;
  // Without copyOf the copied calls go on addressing the original targets.
  if (!copyOf) return;
  for (StoredCall& call : calls) {
    if (Object* target = call.target.Get()) call.target = copyOf(target);
  }
}

void EventBase::RaiseStored(const std::any& value) const {
  // An operation may change the stored calls of this very event; the loop runs over a copy so that
  // its iterators stay valid.
  const auto snapshot = storedCalls;
  for (const StoredCall& call : snapshot) {
    // Asked anew for each call, because an earlier one may have done away with the target.
    Object* target = call.target.Get();
    if (!target || !call.operation) continue;
    // A value stored with the call takes precedence over the one the event was raised with.
    Guard(target, [&] { call.operation->call(*target, call.value.has_value() ? call.value : value); });
  }
}

// ---- Tables

namespace {

// How deep the reader stands behind the value that begins at its present token.
int DepthBehind(const JsonReader& in) {
  // Depth already counts a bracket that has just been opened. For a list inside one object it is
  // 2, and 2 - 1 = 1 is the depth behind the list; a plain number there is at depth 1 and stays
  // so.
  const bool isOpen = in.Token() == JsonToken::ObjectStart || in.Token() == JsonToken::ArrayStart;
  return in.Depth() - isOpen;
}

}  // namespace

bool ReadStored(const MemberKind& kind, void* value, std::string_view name, JsonReader& in) {
  // Taken before reading, because Read moves the reader.
  const int depth = DepthBehind(in);
  try {
    kind.Read(value, in, nullptr);
    return true;
  } catch (const WrongKind& error) {
    // Without a place to collect faults, the first one ends the reading.
    if (!in.passedOver) throw;
    in.passedOver->push_back(std::string(name) + ": " + error.what());
  }
  while (in.Depth() > depth) in.Next();
  return false;
}

bool TemplateLinks::ReadMember(const std::string& name, JsonReader& in, const std::function<void()>& read) {
  const int line = in.Line(), depth = DepthBehind(in);
  try {
    read();
    // The order of the handlers counts: WrongKind is itself a JsonError and has to be caught
    // before the general one, which gives up.
    return true;
  } catch (const WrongKind& error) {
    Report(error.line, name + ": " + error.reason);
  } catch (const JsonError&) {
    throw;  // The text itself is broken: nobody can read on.
  } catch (const std::exception& error) {
    // Other exceptions carry no place, so the line where the value began is reported.
    Report(line, name + ": " + error.what());
  }
  while (in.Depth() > depth) in.Next();
  return false;
}

void TemplateLinks::UnknownMember(std::string_view name, const JsonReader& at, std::string_view owner,
                                  const std::vector<std::string>& known) const {
  std::string names;
  for (const std::string& other : known) names += (names.empty() ? "" : ", ") + other;
  Report(at.Line(),
         "unknown member \"" + std::string(name) + "\" of " + std::string(owner) + ", which has: " + names);
}

void TemplateLinks::RepeatedMember(std::string_view name, const JsonReader& at) const {
  Report(at.Line(), "the member \"" + std::string(name) + "\" comes twice");
}

namespace {

// Keeps one item for each name: a later one takes over the position of the earlier. If the base
// class lists a and b, and the subclass c and a, the result is the subclass's a, then b, then c.
// MemberTable::Write follows this order.
template <class Named>
std::vector<Named> WithoutOverridden(std::vector<Named> listed) {
  std::vector<Named> all;
  for (Named& item : listed) {
    const auto old =
        std::find_if(all.begin(), all.end(), [&](const Named& other) { return other.name == item.name; });
    if (old == all.end()) {
      all.push_back(std::move(item));
    } else {
      *old = std::move(item);
    }
  }
  return all;
}

// The pointer leads into the vector and holds as long as that is not changed; a MemberTable fills
// its vectors in the constructor and leaves them alone afterwards.
template <class Named>
const Named* FindNamed(const std::vector<Named>& all, std::string_view name) {
  const auto found =
      std::find_if(all.begin(), all.end(), [&](const Named& item) { return item.name == name; });
  return found == all.end() ? nullptr : &*found;
}

}  // namespace

// The offset makes sense just for a member that lies inside the sample object itself, not for
// something it points to. The kind is kept by address and must outlive the table.
void MemberList::Add(const char* name, const void* member, const MemberKind& kind) {
  const auto offset = static_cast<const char*>(member) - static_cast<const char*>(object_);
  members_.push_back({name, static_cast<std::size_t>(offset), &kind});
}

// A property has no storage of its own: with offset 0 its kind receives the address of the whole
// object. The Member shares ownership of the kind and so keeps it alive.
void MemberList::Add(const char* name, std::shared_ptr<const MemberKind> property) {
  const MemberKind* const kind = property.get();
  members_.push_back({name, 0, kind, std::move(property)});
}

void MemberList::Add(engine::Operation operation) {
  operations_.push_back(std::move(operation));
}

// What remains of the sample is offsets and kinds, so the table serves other objects of the same
// class, and the sample may go.
MemberTable::MemberTable(const std::type_info& owner, const void* sample, Lister lister) : owner_(&owner) {
  MemberList list(sample);
  lister(sample, list);
  members_ = WithoutOverridden(std::move(list.members_));
  operations_ = WithoutOverridden(std::move(list.operations_));
}
MemberTable::MemberTable(MemberTable&&) noexcept = default;
MemberTable::~MemberTable() = default;

// Objects travel as untyped addresses and the offsets count from there. If the class with the
// members were not at the start of the object, these addresses would not agree.
void RefuseBases(const std::type_info& type) {
  throw std::logic_error(TypeText(type) + ": the base class with the listed members must be the first one");
}

const Member* MemberTable::Find(std::string_view name) const {
  return FindNamed(members_, name);
}

const Operation* MemberTable::FindOperation(std::string_view name) const {
  return FindNamed(operations_, name);
}

namespace {

struct SparseTextKind final : MemberKind {
  static const SparseText& In(const void* value) { return *static_cast<const SparseText*>(value); }
  static SparseText& In(void* value) { return *static_cast<SparseText*>(value); }

  void Write(const void* value, JsonWriter& out) const override { out.Text(In(value).text); }
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override {
    // Goes through the kind of std::string, so a null clears the text here too.
    KindOf<std::string>().Read(&In(value).text, in, links);
  }
  void Copy(const void* from, void* to, CopyOf /*copyOf*/) const override { In(to) = In(from); }
};

}  // namespace

template <>
const MemberKind& KindOf<SparseText>() {
  // There must be a single instance, because MemberTable::Write recognises sparse texts by the
  // address of their kind.
  static const SparseTextKind kind;
  return kind;
}

void MemberTable::Write(const void* object, JsonWriter& out) const {
  const MemberKind* sparse = &KindOf<SparseText>();
  out.StartObject();
  for (const Member& member : members_) {
    // An empty sparse text is left out altogether. Since Read keeps the value of absent members,
    // it comes back empty when read into an object whose text is empty.
    if (member.kind == sparse && SparseTextKind::In(member.In(object)).text.empty()) continue;
    out.Name(member.name);
    member.kind->Write(member.In(object), out);
  }
  out.EndObject();
}

void MemberTable::Read(void* object, JsonReader& in, TemplateLinks* links) const {
  if (in.Token() != JsonToken::ObjectStart) throw WrongKind(in, "an object");
  // Texts mostly have the members in the order in which they were written.
  std::size_t next = 0;
  // Links lead into what has been read, so nothing may take its place.
  std::vector<bool> isRead(links ? members_.size() : 0);
  while (in.Next() != JsonToken::ObjectEnd) {
    // Tries the member behind the last one found before searching. With members a, b, c and the
    // text a, c, b, the name a is met at once, while c and b cost a search.
    const Member* member =
        next < members_.size() && members_[next].name == in.Text() ? &members_[next] : Find(in.Text());
    if (!member) {
      if (links) {
        std::vector<std::string> known;
        for (const Member& other : members_) known.push_back(other.name);
        links->UnknownMember(in.Text(), in, ShortTypeText(*owner_), known);
      }
      // The reader stands on the name; this passes over its value as well.
      in.Skip();
      continue;
    }
    // One past the index of this member, hence "next - 1" below. After the last member it equals
    // the size, which the test above allows for.
    next = static_cast<std::size_t>(member - members_.data()) + 1;
    if (!links) {
      in.Next();
      ReadStored(*member->kind, member->In(object), member->name, in);
    } else if (isRead[next - 1]) {
      // The first value stays, as links may already hold its address. Without links the later
      // value overwrites the earlier.
      links->RepeatedMember(member->name, in);
      in.Skip();
    } else {
      // Marked before reading, so a second value is refused even if the first one turns out to be
      // faulty.
      isRead[next - 1] = true;
      in.Next();
      links->ReadMember(member->name, in, [&] { member->kind->Read(member->In(object), in, links); });
    }
  }
}

// Both addresses must belong to objects of the class of this table. What the class does not list
// stays as it is in "to".
void MemberTable::Copy(const void* from, void* to, CopyOf copyOf) const {
  for (const Member& member : members_) member.kind->Copy(member.In(from), member.In(to), copyOf);
}

const MemberTable& PolymorphicTable(const std::type_info& type, const std::function<MemberTable()>& make) {
  // The tables are held by pointer and not removed, so returned references stay valid while the
  // map grows.
  static std::unordered_map<std::type_index, std::unique_ptr<const MemberTable>> tables;
  auto& table = tables[type];
  // If "make" throws, as RefuseBases does, the entry stays empty and the next call tries again.
  if (!table) table = std::make_unique<const MemberTable>(make());
  return *table;
}

}  // namespace engine
