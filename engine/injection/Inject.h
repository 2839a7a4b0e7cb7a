// Members that the injection container fills:
//
//   class InitCommand : public GameCommand {
//     Inject<IGameDB> gameDB{this};
//     Inject<SceneObject> root{this, "contextView"};
//     void OnInjected() override;
//
// They are filled base class first, then in the order of declaration; OnInjected() runs once all are set.
// They work in views, in commands and in every class below Injectable. T may be only declared where the
// member stands.
#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/core/Enum.h"
#include "engine/core/Object.h"
#include "engine/core/TypeTag.h"

namespace engine {

// Tells several bindings of one type apart. Numbers and enumeration values become their text; an empty name
// is none.
class BindingName {
 public:
  BindingName() = default;
  BindingName(std::string text) : text_(std::move(text)) {}
  BindingName(std::string_view text) : text_(text) {}
  BindingName(const char* text) : text_(text) {}
  template <std::integral N>
  BindingName(N number) : text_(std::to_string(number)) {}
  template <NamedEnum E>
  BindingName(E value) : text_(EnumName(value)) {}

  const std::string& Text() const { return text_; }

 private:
  std::string text_;
};

// What is asked for.
struct BindingKey {
  const TypeTag* type;
  std::string name;

  bool operator==(const BindingKey&) const = default;
  std::string Text() const;
};

// What a request or a member got, whatever its type.
struct ProvidedContent {
  std::shared_ptr<void> owner;    // shares a plain object, or a value that came with a signal
  Ref<Object> object;             // notices when a component goes
  mutable void* value = nullptr;  // the thing as its T; for objects found when it is first used

  bool IsHere() const { return owner || object; }
  void* Get(void* (*cast)(Object*)) const;
};

// A dispatched value, as a command's members take it.
struct SignalValue {
  const TypeTag* type;
  ProvidedContent content;

  template <class T>
  static SignalValue Of(const std::shared_ptr<T>& value) {
    return {&kTypeTag<T>, {value, nullptr, value.get()}};
  }
  template <class T>
  static SignalValue Of(const Ref<T>& value) {
    return {&kTypeTag<T>, {nullptr, value.Target(), nullptr}};
  }
  template <class T>
  static SignalValue Of(const T& value) {
    return Of(std::make_shared<T>(value));
  }
};

[[noreturn]] void ThrowNotProvided(const TypeTag& type);

// Something from the container. It reads like a pointer, shares the ownership of plain objects and holds
// components as a Ref does.
template <class T>
class Provided {
 public:
  Provided() = default;
  explicit Provided(ProvidedContent content) : content_(std::move(content)) {}

  // For one call; none when there is none, and when a component is gone.
  T* Get() const {
    if constexpr (std::is_polymorphic_v<T>) {
      return static_cast<T*>(content_.Get([](Object* object) -> void* { return dynamic_cast<T*>(object); }));
    } else {
      return content_.IsHere() ? static_cast<T*>(content_.value) : nullptr;
    }
  }
  T* operator->() const {
    if (T* target = Get()) return target;
    ThrowNotProvided(kTypeTag<T>);
  }
  T& operator*() const { return *operator->(); }

  // A bool is read with *, so that nobody takes "there is one" for its value.
  explicit operator bool() const requires(!std::same_as<T, bool>) { return content_.IsHere(); }

  const ProvidedContent& Content() const { return content_; }

  // To pass it on. Only plain objects and values can be shared; the scene owns its components.
  template <class U>
  requires(std::convertible_to<T*, U*>) operator Ref<U>() const { return Ref<U>(Get()); }
  template <class U>
  requires(std::convertible_to<T*, U*>) operator std::shared_ptr<U>() const {
    return content_.owner ? std::shared_ptr<U>(content_.owner, Get()) : nullptr;
  }

 protected:
  ProvidedContent content_;
};

class InjectedMember;

// The part of an object that knows its injected members.
class Injected {
 public:
  // Runs once, after all members are set.
  virtual void OnInjected() {}

 protected:
  Injected() = default;
  ~Injected() = default;
  Injected(const Injected&) = delete;
  Injected& operator=(const Injected&) = delete;

 private:
  friend class Binder;
  friend class InjectedMember;
  InjectedMember* first_ = nullptr;
  InjectedMember* last_ = nullptr;
  bool isInjected_ = false;
};

// What the container knows of a member. The members of an object are a list.
class InjectedMember {
 public:
  InjectedMember(Injected* owner, ProvidedContent& content, const TypeTag& type, const BindingName& name);
  InjectedMember(Injected* owner, ProvidedContent& content, const TypeTag& type);
  ~InjectedMember();
  InjectedMember(const InjectedMember&) = delete;
  InjectedMember& operator=(const InjectedMember&) = delete;

  ProvidedContent& content;
  BindingKey key;
  InjectedMember* next = nullptr;

 private:
  Injected& owner_;
};

template <class T>
class Inject : public Provided<T> {
 public:
  explicit Inject(Injected* owner) : member_(owner, this->content_, kTypeTag<T>) {}
  Inject(Injected* owner, const BindingName& name) : member_(owner, this->content_, kTypeTag<T>, name) {}

 private:
  InjectedMember member_;
};

// The base of plain classes with injected members. The container makes them and shares them.
class Injectable : public Object, public Injected, public std::enable_shared_from_this<Injectable> {
 protected:
  // For callbacks that keep this object alive until they are dropped:
  //   service->Connect().Then({Shared(this), &InitCommand::OnConnected});
  template <class T>
  static std::shared_ptr<T> Shared(T* self) {
    return std::shared_ptr<T>(self->shared_from_this(), self);
  }
};

}  // namespace engine
