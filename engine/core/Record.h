// Stored records: structures that are kept as JSON text. Any structure with a list of members can be one.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Members.h"

namespace engine {

// "2024-01-31T12:00:00.0000000Z", in UTC.
struct IsoDate : DateTime {
  using DateTime::DateTime;
  IsoDate(DateTime date) : DateTime(date) {}
};

// "01/31/2024 12:00:00".
struct InvariantDate : DateTime {
  using DateTime::DateTime;
  InvariantDate(DateTime date) : DateTime(date) {}
};

// The base of records that are handled through an interface. Derive a class T of them from RecordOf<T>.
class Record {
 public:
  virtual ~Record() = default;
  virtual void Members(MemberList& /*list*/) {}
  // A new record of the same class, as its constructor leaves it.
  virtual std::shared_ptr<Record> Fresh() const = 0;
};

template <class Self, class Base = Record>
class RecordOf : public Base {
 public:
  std::shared_ptr<Record> Fresh() const override { return std::make_shared<Self>(); }
};

template <HasMembers T>
std::string ToJson(const T& record, JsonStyle style = JsonStyle::Compact) {
  std::string text;
  JsonWriter out(text, style);
  KindOf<T>().Write(&record, out);
  return text;
}

// Overlays the record with the text. False, with the reason, when the text is no JSON or holds a wrong kind
// of value; the record may then be half read. With a list for what is passed over, a wrong kind of value
// costs only the member that has it, and the list names each.
bool ReadJson(std::string_view text, const MemberKind& kind, void* record, std::string& error,
              std::vector<std::string>* passedOver = nullptr);

template <HasMembers T>
bool ReadJson(std::string_view text, T& record, std::string& error,
              std::vector<std::string>* passedOver = nullptr) {
  return ReadJson(text, KindOf<T>(), &record, error, passedOver);
}

// The record, or the reason why there is none.
template <class T>
struct Parsed {
  std::shared_ptr<T> record;
  std::string error;

  explicit operator bool() const { return record != nullptr; }
};

template <HasMembers T>
Parsed<T> FromJson(std::string_view text) {
  Parsed<T> parsed{std::make_shared<T>(), {}};
  if (!ReadJson(text, *parsed.record, parsed.error)) parsed.record = nullptr;
  return parsed;
}

// A copy with copies of all records that it owns.
template <HasMembers T>
std::shared_ptr<T> Copy(const T& record) {
  std::shared_ptr<T> copy = NewLike(record);
  KindOf<T>().Copy(&record, copy.get(), nullptr);
  return copy;
}

template <class Date>
struct DateKind final : MemberKind {
  void Write(const void* value, JsonWriter& out) const override;
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override;
  void Copy(const void* from, void* to, CopyOf) const override {
    *static_cast<Date*>(to) = *static_cast<const Date*>(from);
  }
};
template <>
struct KindFor<IsoDate> {
  using Kind = DateKind<IsoDate>;
};
template <>
struct KindFor<InvariantDate> {
  using Kind = DateKind<InvariantDate>;
};

}  // namespace engine
