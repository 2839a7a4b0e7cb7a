// What the engine knows of a class: its name, what it can be asked for, how to make one. Classes that files
// and servers may name stand in one registry; a name outside it is an error, whoever asks.
//
// Each folder registers its types in one function, which the program calls at its start.
#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <typeinfo>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/TypeTag.h"

namespace engine {

class MemberTable;
class Type;

template <class T>
Type& TypeOf();

// "TeamData" and "Orvane.TeamData", taken from the compiler.
std::string ShortTypeText(const std::type_info& type);
template <class T>
std::string ClassName(const T& object) {
  return ShortTypeText(typeid(object));
}
template <class T>
std::string FullClassName(const T& object) {
  return TypeText(typeid(object));
}

// What the compiler knows of a class. It is data, so that each of the many classes costs hardly any code.
struct TypeFacts {
  const std::type_info& info;
  const TypeTag& tag;
  Object* (*maker)() = nullptr;  // none when it cannot be made without arguments
  std::uint32_t handlers = 0;
  // Classes of a family, such as components, are below its head without saying so.
  Type& (*family)() = nullptr;
};

class Type {
 public:
  explicit Type(const TypeFacts& facts);

  const std::string& Name() const { return name_; }
  const std::string& FullName() const { return fullName_; }
  const std::type_info& Info() const { return facts_.info; }
  const TypeTag& Tag() const { return facts_.tag; }

  bool Is(const Type& other) const { return this == &other || IsBelow(other); }
  // Strictly: a type is not below itself.
  bool IsBelow(const Type& other) const;

  bool CanCreate() const { return facts_.maker != nullptr; }
  // Constructs without calling Made().
  std::unique_ptr<Object> Construct() const;
  std::shared_ptr<Object> Create() const;

  // Adding a component of this type to a scene object first adds a missing U.
  template <class U>
  Type& Requires() {
    required_.push_back(&TypeOf<U>());
    return *this;
  }
  const std::vector<Type*>& Required() const { return required_; }

  // Bits that a family of classes keeps for itself, such as which frame handlers a component has.
  std::uint32_t Handlers() const { return facts_.handlers; }

  // The stored members, listed by the first object of the class that is asked.
  const MemberTable& Members(const Object& sample) const;

 private:
  friend class Types;
  const TypeFacts& facts_;
  std::string name_, fullName_;
  std::vector<Type*> bases_, required_;
  mutable std::shared_ptr<const MemberTable> members_;
};

template <class T>
Object* New() {
  return new T();
}

template <class T>
constexpr TypeFacts FactsOf() {
  TypeFacts facts{typeid(T), kTypeTag<T>};
  if constexpr (std::derived_from<T, Object> && std::is_default_constructible_v<T>) facts.maker = &New<T>;
  if constexpr (requires { T::template HandlersOf<T>(); }) facts.handlers = T::template HandlersOf<T>();
  if constexpr (requires { typename T::Family; }) {
    if constexpr (!std::same_as<typename T::Family, T>) facts.family = &TypeOf<typename T::Family>;
  }
  return facts;
}
template <class T>
inline constexpr TypeFacts kTypeFacts = FactsOf<T>();

// It lasts as long as the program: whatever ends last may still be asked for its type.
Type& MakeType(const TypeFacts& facts) noexcept;

// The description of T, registered or not.
template <class T>
Type& TypeOf() {
  static Type& type = MakeType(kTypeFacts<T>);
  return type;
}

class Types {
 public:
  // Registers T under its full name, with the bases and interfaces it can be asked for.
  template <class T, class... Bases>
  static Type& Add(std::string_view fullName) {
    return Add(TypeOf<T>(), fullName, {&TypeOf<Bases>()...});
  }
  // Registers each class under the name that it has in the code, such as "Game.MapBall". Add is for those
  // that files name otherwise, and for those with bases to be asked for.
  template <class... Classes>
  static void AddAll() {
    for (Type* type : {&TypeOf<Classes>()...}) Add(*type, std::string(type->FullName()), {});
  }

  // By full name, or by short name when only one type has it. None when unknown.
  static const Type* Find(std::string_view name);
  // The registered type of an object, by its class. None when it is not registered.
  static const Type* Of(const Object& object);

  // Contract and provider that may be bound by name. Nothing else can be.
  template <class Contract, class Class>
  static void AddProvider() {
    static_assert(std::derived_from<Class, Contract>);
    AddProvider(TypeOf<Contract>(), TypeOf<Class>());
  }
  static bool IsProvider(const Type& contract, const Type& provider);
  // Those of a contract, in the order in which they were added.
  static const std::vector<const Type*>& Providers(const Type& contract);

 private:
  static Type& Add(Type& type, std::string_view fullName, std::initializer_list<Type*> bases);
  static void AddProvider(const Type& contract, const Type& provider);
};

}  // namespace engine
