// One list of members serves reading, writing, copying and template loading. A class names its stored members
// once:
//
//   void Members(MemberList& list) override {
//     GameView::Members(list);                         // the base class's first
//     list("popupKey", popupKey);
//     list.Property("age", &Popup::Age, &Popup::SetAge);
//     list.Operation("OnCloseClick", &Popup::OnCloseClick);  // callable from templates and by name
//   }
//
// Plain records have the same function without "override". What is not listed is not stored. The class whose
// members are listed comes first among the bases.
#pragma once

#include <any>
#include <cstddef>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <typeinfo>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Colour.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/JsonReader.h"
#include "engine/core/JsonWriter.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Types.h"

namespace engine {

// The text holds another kind of value than the member. The JSON itself is sound: reading may go on behind
// it.
struct WrongKind : JsonError {
  WrongKind(const JsonReader& at, const std::string& expected);
  std::string reason;  // without the place in the text
};

// What reading a scene or template offers beyond stored records: names for enumerations, paths for objects
// and assets.
class TemplateLinks {
 public:
  virtual ~TemplateLinks() = default;

  // Once all objects of the file exist, "take" is offered the object at the path and its components, until it
  // accepts.
  virtual void Link(std::string_view path, std::string wanted, const JsonReader& at,
                    std::function<bool(Object&)> take) = 0;
  // None, after an error, when it is missing.
  virtual std::shared_ptr<Asset> Load(const Type& type, std::string_view path, const JsonReader& at) = 0;
  // Reads the list of calls of an event.
  virtual void ReadCalls(EventBase& event, JsonReader& in) = 0;
  // Reads one member. A value that it cannot take is reported and skipped, and false is returned.
  virtual bool ReadMember(const std::string& name, JsonReader& in, const std::function<void()>& read);
  // "owner" is what has no such member, "known" what it has instead.
  void UnknownMember(std::string_view name, const JsonReader& at, std::string_view owner,
                     const std::vector<std::string>& known) const;
  void RepeatedMember(std::string_view name, const JsonReader& at) const;

 protected:
  // Logs a fault in the file, with its place.
  virtual void Report(int line, const std::string& text) const = 0;
};

// Where the copy of an object is, while a tree of objects is being copied; the object itself when it is not
// copied.
using CopyOf = Object* (*)(Object* original);

class MemberKind;

// Reads the value of a stored record's member or of a map's key, on whose first token the reader stands.
// False when it was passed over (see JsonReader::passedOver): then it is as it was, but for the sound parts
// of a record in it.
bool ReadStored(const MemberKind& kind, void* value, std::string_view name, JsonReader& in);

// What can be done with a value of one C++ type, given its address.
class MemberKind {
 public:
  virtual ~MemberKind() = default;
  virtual void Write(const void* value, JsonWriter& out) const = 0;
  // The reader stands on the first token of the value and is left on its last. "links" is none for stored
  // records.
  virtual void Read(void* value, JsonReader& in, TemplateLinks* links) const = 0;
  // "copyOf" is none for stored records: these are copied with all records that they own.
  virtual void Copy(const void* from, void* to, CopyOf copyOf) const = 0;
};

template <class T>
const MemberKind& KindOf();

struct Member {
  std::string name;
  std::size_t offset;  // from the start of the object
  const MemberKind* kind;
  std::shared_ptr<const MemberKind> ownKind = nullptr;  // of a property

  const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
  void* In(void* object) const { return static_cast<char*>(object) + offset; }
};

// A function that may be called by name, with one value or none.
struct Operation {
  std::string name;
  bool takesValue;
  std::function<void(Object& target, const std::any& value)> call;
  std::function<std::any(JsonReader& in, TemplateLinks& links)> readValue;
};

class MemberList {
 public:
  explicit MemberList(const void* object) : object_(object) {}

  template <class T>
  void operator()(const char* name, T& member) {
    Add(name, &member, KindOf<std::remove_const_t<T>>());
  }

  // A computed member. Reading sets it like any other.
  template <class C, class Value, class R, class Argument>
  void Property(const char* name, Value (C::*get)() const, R (C::*set)(Argument));

  // Takes one value or none.
  template <class C, class R>
  void Operation(const char* name, R (C::*function)());
  template <class C, class R, class Parameter>
  void Operation(const char* name, R (C::*function)(Parameter));

 private:
  friend class MemberTable;
  // What needs no type is compiled once: hundreds of classes list their members.
  void Add(const char* name, const void* member, const MemberKind& kind);
  void Add(const char* name, std::shared_ptr<const MemberKind> property);
  void Add(engine::Operation operation);

  const void* object_;
  std::vector<Member> members_;
  std::vector<engine::Operation> operations_;
};

template <class T>
concept HasMembers = requires(T& object, MemberList& list) {
  object.Members(list);
};

[[noreturn]] void RefuseBases(const std::type_info& type);

// The members of one class, in the order in which they are listed. What a subclass lists again takes the
// place of the base class's.
class MemberTable {
 public:
  template <HasMembers T>
  static MemberTable Of(const T& sample) {
    const void* start = &sample;
    if constexpr (std::is_polymorphic_v<T>) {
      if (dynamic_cast<const void*>(&sample) != start) RefuseBases(typeid(sample));
    }
    return MemberTable(typeid(sample), start, [](const void* object, MemberList& list) {
      const_cast<T*>(static_cast<const T*>(object))->Members(list);
    });
  }
  MemberTable(MemberTable&&) noexcept;
  ~MemberTable();

  const std::vector<Member>& Members() const { return members_; }
  const Member* Find(std::string_view name) const;
  const Operation* FindOperation(std::string_view name) const;

  void Write(const void* object, JsonWriter& out) const;
  // Overlays the object: absent members keep their value, unknown keys are skipped, a repeated key counts
  // last. With links, unknown and repeated keys are faults, and the first counts.
  void Read(void* object, JsonReader& in, TemplateLinks* links) const;
  void Copy(const void* from, void* to, CopyOf copyOf) const;

 private:
  using Lister = void (*)(const void* object, MemberList& list);
  MemberTable(const std::type_info& owner, const void* sample, Lister lister);
  const std::type_info* owner_;
  std::vector<Member> members_;
  std::vector<Operation> operations_;
};

// The table of a plain record; that of a polymorphic class belongs to the class of the object.
template <HasMembers T>
const MemberTable& TableOf(const T& object) {
  if constexpr (std::is_polymorphic_v<T>) {
    return PolymorphicTable(typeid(object), [&] { return MemberTable::Of(object); });
  } else {
    static const MemberTable table = MemberTable::Of(object);
    return table;
  }
}
const MemberTable& PolymorphicTable(const std::type_info& type, const std::function<MemberTable()>& make);

}  // namespace engine

#include "engine/core/MemberKinds.h"
