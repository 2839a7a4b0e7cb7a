// The game's way to the phone below it: classes and objects that are called by name, as phones have them.
//
//   NativeClass version = Native::FindClass("android.os.Build$VERSION");
//   if (version && version.StaticField<int>("SDK_INT") == 23) …
//
// Values are bool, int, int64, double, text, an object or none. A call with an unknown name or with other
// kinds of arguments throws NativeError, and so does any call on none. The phone never answers inside a call:
// what it has to tell comes in a later frame, in order, before the pointer events.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/Event.h"

namespace engine {

class NativeBody;
class NativeMembers;
class NativeObject;

struct NativeError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

using NativeValue =
    std::variant<std::monostate, bool, std::int32_t, std::int64_t, double, std::string, NativeObject>;
using NativeArguments = std::vector<NativeValue>;

// An object of the phone, or none. Copies name the same object, which lives as long as the last of them.
class NativeObject {
 public:
  NativeObject() = default;
  NativeObject(std::nullptr_t) {}
  NativeObject(std::shared_ptr<NativeBody> body) : body_(std::move(body)) {}

  explicit operator bool() const { return body_ != nullptr; }
  bool operator==(const NativeObject&) const = default;

  // None is taken as false, 0, an empty text or no object; R may be an optional text.
  template <class R = void, class... A>
  R Call(std::string_view method, const A&... arguments) const;
  template <class R>
  R Field(std::string_view name) const;

  // "none" without an object.
  std::string ClassName() const;
  const std::shared_ptr<NativeBody>& Body() const { return body_; }

 private:
  std::shared_ptr<NativeBody> body_;
};

// A class of the phone, or none.
class NativeClass {
 public:
  NativeClass() = default;
  explicit NativeClass(const NativeMembers* members) : members_(members) {}

  explicit operator bool() const { return members_ != nullptr; }

  template <class... A>
  NativeObject New(const A&... arguments) const;
  template <class R = void, class... A>
  R CallStatic(std::string_view method, const A&... arguments) const;
  template <class R>
  R StaticField(std::string_view name) const;

 private:
  const NativeMembers* members_ = nullptr;
};

// One access of the game to the phone. Fields count as methods without arguments, constructors are called
// "new".
struct NativeCall {
  std::string className, method;
  NativeArguments arguments;
};

class Native {
 public:
  // None when the phone has no such class.
  static NativeClass FindClass(std::string_view name);

  // An object for the phone to call, with the method's name and its text.
  static NativeObject Listener(Callback<std::string, std::string> callback);

  // How the phone answers: in the next frame, every component of the scene object that lists the operation
  // gets the text. Nobody there is no error.
  static void Send(std::string objectName, std::string operation, std::optional<std::string> text = "");

  // For tests: sees every access first, and may answer in the phone's place. FindClass asks with the method
  // "class", and none is then a missing class.
  using Script = std::function<std::optional<NativeValue>(const NativeCall& call)>;
  static void SetScript(Script script);

 private:
  friend class NativeObject;
  friend class NativeClass;
  static NativeValue Call(const NativeObject& object, std::string_view method, NativeArguments arguments);
  static NativeValue Field(const NativeObject& object, std::string_view name);
  static NativeObject New(const NativeMembers* members, NativeArguments arguments);
  static NativeValue CallStatic(const NativeMembers* members, std::string_view method,
                                NativeArguments arguments);
  static NativeValue StaticField(const NativeMembers* members, std::string_view name);
};

// ---- How C++ values cross over

// The value as the phone takes it. No text, nullptr and no object are none.
template <class T>
NativeValue ToNative(const T& value) {
  if constexpr (std::is_same_v<T, NativeValue>) {
    return value;
  } else if constexpr (std::is_same_v<T, std::nullptr_t> || std::is_same_v<T, std::nullopt_t>) {
    return {};
  } else if constexpr (std::is_same_v<T, bool>) {
    return value;
  } else if constexpr (std::is_integral_v<T>) {
    if constexpr (sizeof(T) < 4 || std::is_same_v<T, std::int32_t>) return static_cast<std::int32_t>(value);
    return static_cast<std::int64_t>(value);
  } else if constexpr (std::is_floating_point_v<T>) {
    return static_cast<double>(value);
  } else if constexpr (std::is_same_v<T, NativeObject>) {
    return value ? NativeValue(value) : NativeValue();
  } else if constexpr (std::is_convertible_v<T, std::shared_ptr<NativeBody>>) {
    return ToNative(NativeObject(value));
  } else if constexpr (std::is_same_v<T, std::optional<std::string>>) {
    return value ? NativeValue(*value) : NativeValue();
  } else {
    static_assert(std::is_convertible_v<T, std::string_view>, "no kind of value that phones know");
    return std::string(std::string_view(value));
  }
}

// False when the value is of another kind. Whole numbers become larger kinds.
template <class T>
bool FromNative(const NativeValue& value, T& result) {
  if constexpr (std::is_same_v<T, NativeValue>) {
    result = value;
    return true;
  } else if constexpr (std::is_same_v<T, std::optional<std::string>>) {
    if (const auto* text = std::get_if<std::string>(&value)) return result = *text, true;
    result.reset();
    return std::holds_alternative<std::monostate>(value);
  } else {
    if (std::holds_alternative<std::monostate>(value)) return result = T(), true;
    if (const T* same = std::get_if<T>(&value)) return result = *same, true;
    if constexpr (std::is_same_v<T, std::int64_t> || std::is_same_v<T, double>) {
      if (const auto* number = std::get_if<std::int32_t>(&value)) return result = *number, true;
    }
    return false;
  }
}

[[noreturn]] void RefuseNativeResult(std::string_view method);

template <class R>
R NativeResult(const NativeValue& value, std::string_view method) {
  if constexpr (!std::is_void_v<R>) {
    R result{};
    if (!FromNative(value, result)) RefuseNativeResult(method);
    return result;
  }
}

template <class R, class... A>
R NativeObject::Call(std::string_view method, const A&... arguments) const {
  return NativeResult<R>(Native::Call(*this, method, {ToNative(arguments)...}), method);
}
template <class R>
R NativeObject::Field(std::string_view name) const {
  return NativeResult<R>(Native::Field(*this, name), name);
}
template <class... A>
NativeObject NativeClass::New(const A&... arguments) const {
  return Native::New(members_, {ToNative(arguments)...});
}
template <class R, class... A>
R NativeClass::CallStatic(std::string_view method, const A&... arguments) const {
  return NativeResult<R>(Native::CallStatic(members_, method, {ToNative(arguments)...}), method);
}
template <class R>
R NativeClass::StaticField(std::string_view name) const {
  return NativeResult<R>(Native::StaticField(members_, name), name);
}

}  // namespace engine
