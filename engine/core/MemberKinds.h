// The kinds of members, by C++ type. Included by Members.h.
#pragma once

#include "engine/core/Members.h"

namespace engine {

// ---- Values without parts: in the source file, so that they are compiled once.

template <class T>
concept SimpleValue =
    std::same_as<T, bool> || std::same_as<T, std::int32_t> || std::same_as<T, std::int64_t> ||
    std::same_as<T, std::uint32_t> || std::same_as<T, float> || std::same_as<T, double> ||
    std::same_as<T, std::string> || std::same_as<T, std::optional<std::string>> || std::same_as<T, Vector2> ||
    std::same_as<T, Vector3> || std::same_as<T, Vector4> || std::same_as<T, Quaternion> ||
    std::same_as<T, Rect> || std::same_as<T, Colour> || std::same_as<T, Colour32>;

template <SimpleValue T>
struct SimpleKind final : MemberKind {
  void Write(const void* value, JsonWriter& out) const override;
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override;
  void Copy(const void* from, void* to, CopyOf) const override {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
  }
};

std::int64_t ReadWhole(const JsonReader& in, std::int64_t low, std::int64_t high);

// Stored as a number; scenes and templates write the name.
struct AnyEnumKind : MemberKind {
  void Write(const void* value, JsonWriter& out) const override { out.Number(Number(value)); }
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override;
  void Copy(const void* from, void* to, CopyOf) const override { SetNumber(to, Number(from)); }

 protected:
  struct Range {
    std::int64_t low, high;
  };
  constexpr AnyEnumKind(const std::type_info& type, Range range, std::span<const EnumEntry> names)
      : type(type), range(range), names(names) {}
  virtual std::int64_t Number(const void* value) const = 0;
  virtual void SetNumber(void* value, std::int64_t number) const = 0;

  const std::type_info& type;
  const Range range;
  const std::span<const EnumEntry> names;  // none for one that scenes never fill
};

template <class T>
struct EnumKind final : AnyEnumKind {
  using Limits = std::numeric_limits<std::underlying_type_t<T>>;
  constexpr EnumKind() : AnyEnumKind(typeid(T), {Limits::min(), Limits::max()}, Names()) {}
  std::int64_t Number(const void* value) const override {
    return static_cast<std::int64_t>(*static_cast<const T*>(value));
  }
  void SetNumber(void* value, std::int64_t number) const override {
    *static_cast<T*>(value) = static_cast<T>(number);
  }
  static constexpr std::span<const EnumEntry> Names() {
    if constexpr (NamedEnum<T>) return kEnumEntries<T>;
    return {};
  }
};

// ---- Values with parts

template <HasMembers T>
struct RecordKind final : MemberKind {
  void Write(const void* value, JsonWriter& out) const override {
    TableOf(*static_cast<const T*>(value)).Write(value, out);
  }
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override {
    TableOf(*static_cast<const T*>(value)).Read(value, in, links);
  }
  void Copy(const void* from, void* to, CopyOf copyOf) const override {
    // The target's own members: the source may be of a class below, with more of them.
    TableOf(*static_cast<const T*>(to)).Copy(from, to, copyOf);
  }
};

// A new record of the same class as the given one, as far as that can be told.
template <class T>
std::shared_ptr<T> NewLike(const T& record) {
  if constexpr (requires { record.Fresh(); }) {
    return std::dynamic_pointer_cast<T>(record.Fresh());
  } else {
    return std::make_shared<T>();
  }
}

// Null is none: an optional value, or a record of its own.
template <class Pointer, class T>
struct NullableKind final : MemberKind {
  void Write(const void* value, JsonWriter& out) const override {
    const auto& pointer = *static_cast<const Pointer*>(value);
    if (pointer) {
      KindOf<T>().Write(&*pointer, out);
    } else {
      out.Null();
    }
  }
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override {
    auto& pointer = *static_cast<Pointer*>(value);
    if (in.Token() == JsonToken::Null) {
      pointer = {};
      return;
    }
    if constexpr (std::same_as<Pointer, std::shared_ptr<T>>) {
      // The value replaces the old one as a whole, and what others hold of that one does not change.
      Pointer fresh = New();
      KindOf<T>().Read(&*fresh, in, links);
      pointer = std::move(fresh);
    } else {
      // In place, since links lead to where the value is.
      Pointer old = std::exchange(pointer, New());
      try {
        KindOf<T>().Read(&*pointer, in, links);
      } catch (...) {
        pointer = std::move(old);
        throw;
      }
    }
  }
  void Copy(const void* from, void* to, CopyOf copyOf) const override {
    const auto& source = *static_cast<const Pointer*>(from);
    Pointer copy{};
    if (source) {
      if constexpr (std::same_as<Pointer, std::shared_ptr<T>>) {
        copy = NewLike<T>(*source);
      } else {
        copy.emplace();
      }
      KindOf<T>().Copy(&*source, &*copy, copyOf);
    }
    *static_cast<Pointer*>(to) = std::move(copy);
  }
  static Pointer New() {
    if constexpr (std::same_as<Pointer, std::shared_ptr<T>>) {
      return std::make_shared<T>();
    } else {
      return Pointer(std::in_place);
    }
  }
};

// How many items or members the array or object has that has just started.
std::size_t CountItems(const JsonReader& in);

template <class T>
struct ListKind final : MemberKind {
  using List = std::vector<T>;
  static constexpr bool kIsRecord = requires(T item) { item.use_count(); };
  void Write(const void* value, JsonWriter& out) const override {
    out.StartArray();
    for (const T& item : *static_cast<const List*>(value)) KindOf<T>().Write(&item, out);
    out.EndArray();
  }
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override {
    List items;
    if (in.Token() == JsonToken::ArrayStart) {
      // Links lead to where the values are, so the list must not grow any more.
      if (links) items.reserve(CountItems(in));
      while (in.Next() != JsonToken::ArrayEnd) {
        // Nobody who goes through a stored list expects a record that is none.
        if (kIsRecord && !links && in.Token() == JsonToken::Null) continue;
        items.emplace_back();
        KindOf<T>().Read(&items.back(), in, links);
      }
    } else if (in.Token() != JsonToken::Null) {
      throw WrongKind(in, "a list");
    }
    *static_cast<List*>(value) = std::move(items);
  }
  void Copy(const void* from, void* to, CopyOf copyOf) const override {
    const auto& source = *static_cast<const List*>(from);
    List copy(source.size());
    for (std::size_t i = 0; i < source.size(); ++i) KindOf<T>().Copy(&source[i], &copy[i], copyOf);
    *static_cast<List*>(to) = std::move(copy);
  }
};

// std::vector<bool> has no items with an address.
struct BoolListKind final : MemberKind {
  void Write(const void* value, JsonWriter& out) const override;
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override;
  void Copy(const void* from, void* to, CopyOf copyOf) const override;
};

template <class T>
struct MapKind final : MemberKind {
  using Map = TextMap<T>;
  void Write(const void* value, JsonWriter& out) const override {
    out.StartObject();
    for (const auto& [key, item] : *static_cast<const Map*>(value)) {
      out.Name(key);
      KindOf<T>().Write(&item, out);
    }
    out.EndObject();
  }
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override {
    Map items;
    if (in.Token() == JsonToken::ObjectStart) {
      if (links) items.Reserve(CountItems(in));
      while (in.Next() != JsonToken::ObjectEnd) {
        // Links lead into the first value, so nothing may take its place.
        if (links && items.Has(std::string(in.Text()))) throw WrongKind(in, "each name once");
        T& item = items[std::string(in.Text())];
        item = T();
        if (links) {
          in.Next();
          KindOf<T>().Read(&item, in, links);
        } else {
          const std::string key(in.Text());
          in.Next();
          if (!ReadStored(KindOf<T>(), &item, key, in)) items.Remove(key);
        }
      }
    } else if (in.Token() != JsonToken::Null) {
      throw WrongKind(in, "an object");
    }
    *static_cast<Map*>(value) = std::move(items);
  }
  void Copy(const void* from, void* to, CopyOf copyOf) const override {
    Map copy = *static_cast<const Map*>(from);
    for (const auto& [key, item] : *static_cast<const Map*>(from))
      KindOf<T>().Copy(&item, copy.Find(key), copyOf);
    *static_cast<Map*>(to) = std::move(copy);
  }
};

// Texts are what most lists and maps hold: these are compiled once, too.
extern template struct ListKind<std::string>;
extern template struct MapKind<std::string>;

// ---- What only scenes and templates fill

[[noreturn]] void RefuseToStore();

// All that a reference does, whatever it leads to.
struct AnyRefKind : MemberKind {
  void Write(const void*, JsonWriter&) const override { RefuseToStore(); }
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override;
  void Copy(const void* from, void* to, CopyOf copyOf) const override;

 protected:
  virtual const std::type_info& TargetType() const = 0;
  virtual Object* Target(const void* ref) const = 0;
  // False for a target of another type: then the reference stays as it is.
  virtual bool SetTarget(void* ref, Object* target) const = 0;
};

template <class T>
struct RefKind final : AnyRefKind {
  const std::type_info& TargetType() const override { return typeid(T); }
  Object* Target(const void* ref) const override { return static_cast<const Ref<T>*>(ref)->Target(); }
  bool SetTarget(void* ref, Object* target) const override {
    T* const found = dynamic_cast<T*>(target);
    if (found || !target) *static_cast<Ref<T>*>(ref) = found;
    return found != nullptr;
  }
};

struct AnyAssetKind : MemberKind {
  void Write(const void*, JsonWriter&) const override { RefuseToStore(); }
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override;

 protected:
  virtual const Type& AssetType() const = 0;
  virtual void Set(void* value, const std::shared_ptr<Asset>& asset) const = 0;
};

template <class T>
struct AssetKind final : AnyAssetKind {
  const Type& AssetType() const override { return TypeOf<T>(); }
  void Set(void* value, const std::shared_ptr<Asset>& asset) const override {
    *static_cast<std::shared_ptr<T>*>(value) = std::static_pointer_cast<T>(asset);
  }
  void Copy(const void* from, void* to, CopyOf) const override {
    *static_cast<std::shared_ptr<T>*>(to) = *static_cast<const std::shared_ptr<T>*>(from);
  }
};

// The calls that files give an event. Listeners that code added belong to one object and are not copied.
struct EventKind final : MemberKind {
  void Write(const void*, JsonWriter&) const override { RefuseToStore(); }
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override;
  void Copy(const void* from, void* to, CopyOf copyOf) const override;
};

// ---- The kind of a type

template <class T>
struct KindFor {
  static_assert(HasMembers<T>, "this type cannot be a stored member: it lists no members of its own");
  using Kind = RecordKind<T>;
};
template <SimpleValue T>
struct KindFor<T> {
  using Kind = SimpleKind<T>;
};
template <class T>
requires std::is_enum_v<T>
struct KindFor<T> {
  using Kind = EnumKind<T>;
};
template <class T>
requires(!SimpleValue<std::optional<T>>) struct KindFor<std::optional<T>> {
  using Kind = NullableKind<std::optional<T>, T>;
};
template <class T>
struct KindFor<std::vector<T>> {
  using Kind = ListKind<T>;
};
template <>
struct KindFor<std::vector<bool>> {
  using Kind = BoolListKind;
};
template <class T>
struct KindFor<TextMap<T>> {
  using Kind = MapKind<T>;
};
template <class T>
struct KindFor<Ref<T>> {
  using Kind = RefKind<T>;
};
template <class T>
struct KindFor<std::shared_ptr<T>> {
  using Kind =
      std::conditional_t<std::derived_from<T, Asset>, AssetKind<T>, NullableKind<std::shared_ptr<T>, T>>;
};
template <class... A>
struct KindFor<Event<A...>> {
  using Kind = EventKind;
};

template <class T>
const MemberKind& KindOf() {
  // It holds nothing that would have to be given back.
  [[clang::no_destroy]] static constinit const typename KindFor<T>::Kind kind;
  return kind;
}

// ---- Properties and operations

template <class T>
constexpr bool kIsRef = false;
template <class T>
constexpr bool kIsRef<Ref<T>> = true;

template <class C, class Value, class Set>
struct PropertyKind final : MemberKind {
  using Plain = std::remove_cvref_t<Value>;
  static_assert(!kIsRef<Plain>,
                "a reference is listed as a member, so that it can be filled once its target exists");
  PropertyKind(Value (C::*get)() const, Set set) : get(get), set(set) {}
  void Write(const void* object, JsonWriter& out) const override {
    const Plain value = (static_cast<const C*>(object)->*get)();
    KindOf<Plain>().Write(&value, out);
  }
  void Read(void* object, JsonReader& in, TemplateLinks* links) const override {
    Plain value = (static_cast<const C*>(object)->*get)();
    KindOf<Plain>().Read(&value, in, links);
    (static_cast<C*>(object)->*set)(std::move(value));
  }
  void Copy(const void* from, void* to, CopyOf copyOf) const override {
    const Plain value = (static_cast<const C*>(from)->*get)();
    Plain copy{};
    KindOf<Plain>().Copy(&value, &copy, copyOf);
    (static_cast<C*>(to)->*set)(std::move(copy));
  }
  Value (C::*get)() const;
  Set set;
};

template <class C, class Value, class R, class Argument>
void MemberList::Property(const char* name, Value (C::*get)() const, R (C::*set)(Argument)) {
  Add(name, std::make_shared<PropertyKind<C, Value, R (C::*)(Argument)>>(get, set));
}

// The value as T. Numbers change into each other; anything else must fit.
template <class T>
T ValueAs(const std::any& value) {
  if (const T* same = std::any_cast<T>(&value)) return *same;
  if constexpr (std::is_arithmetic_v<T>) {
    if (const auto* number = std::any_cast<int>(&value)) return static_cast<T>(*number);
    if (const auto* number = std::any_cast<float>(&value)) return static_cast<T>(*number);
    if (const auto* number = std::any_cast<double>(&value)) return static_cast<T>(*number);
    if (const auto* number = std::any_cast<std::int64_t>(&value)) return static_cast<T>(*number);
    if (const auto* number = std::any_cast<bool>(&value)) return static_cast<T>(*number);
  }
  throw std::invalid_argument("expected " + ShortTypeText(typeid(T)) + ", got " +
                              (value.has_value() ? ShortTypeText(value.type()) : "nothing"));
}

template <class C, class R>
void MemberList::Operation(const char* name, R (C::*function)()) {
  Add({name,
       false,
       [function](Object& target, const std::any&) { (static_cast<C&>(target).*function)(); },
       {}});
}

template <class C, class R, class Parameter>
void MemberList::Operation(const char* name, R (C::*function)(Parameter)) {
  using Value = std::remove_cvref_t<Parameter>;
  engine::Operation operation{name, true, {}, {}};
  operation.call = [function](Object& target, const std::any& value) {
    (static_cast<C&>(target).*function)(ValueAs<Value>(value));
  };
  if constexpr (SimpleValue<Value> || std::is_enum_v<Value>) {
    operation.readValue = [](JsonReader& in, TemplateLinks& links) {
      Value value{};
      KindOf<Value>().Read(&value, in, &links);
      return std::any(std::move(value));
    };
  }
  Add(std::move(operation));
}

}  // namespace engine
