// The phone's side of the native bridge. A class of the phone derives NativeBodyOf and lists once what the
// game can call:
//
//   class Activity : public NativeBodyOf<Activity> {
//    public:
//     static constexpr char kName[] = "Activity";
//     static void List(NativeMembers& list) {
//       list("getPackageName", &Activity::PackageName);
//     }
//
// Methods take and return bool, int32, int64, double, text, optional text and NativeObject. They never call
// the game: what they have to tell goes through Native::Send or NativeListener::Tell.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <utility>

#include "engine/device/Native.h"

namespace engine {

class NativeBody : public std::enable_shared_from_this<NativeBody> {
 public:
  virtual ~NativeBody() = default;
  virtual const NativeMembers& Members() const = 0;
};

class NativeMembers {
 public:
  // None when the arguments are of other kinds.
  using Function =
      std::function<std::optional<NativeValue>(NativeBody* self, const NativeArguments& arguments)>;

  template <class C>
  static const NativeMembers& Of() {
    static const NativeMembers members(C::kName, &C::List);
    return members;
  }

  const std::string& Name() const { return name_; }

  // Methods of an object; plain functions serve where the object does not matter.
  template <class C, class R, class... A>
  void operator()(const char* name, R (C::*method)(A...)) {
    methods_[name] = [method](NativeBody* self, const NativeArguments& arguments) {
      return Apply<R, A...>(
          arguments, [&](auto&... values) -> R { return (static_cast<C*>(self)->*method)(values...); });
    };
  }
  template <class R, class... A>
  void operator()(const char* name, R (*function)(A...)) {
    methods_[name] = Plain(function);
  }
  template <class R, class... A>
  void Static(const char* name, R (*function)(A...)) {
    statics_[name] = Plain(function);
  }
  // A class without it cannot be made by the game.
  template <class R, class... A>
  void New(R (*make)(A...)) {
    make_ = Plain(make);
  }

  // Fields are read through functions without arguments.
  const Function* Method(std::string_view name) const { return Find(methods_, name); }
  const Function* StaticMethod(std::string_view name) const { return Find(statics_, name); }
  const Function* Maker() const { return make_ ? &make_ : nullptr; }

 private:
  using Functions = std::map<std::string, Function, std::less<>>;

  NativeMembers(const char* name, void (*list)(NativeMembers&)) : name_(name) { list(*this); }

  static const Function* Find(const Functions& functions, std::string_view name) {
    const auto found = functions.find(name);
    return found == functions.end() ? nullptr : &found->second;
  }

  template <class R, class... A>
  static Function Plain(R (*function)(A...)) {
    return [function](NativeBody*, const NativeArguments& arguments) {
      return Apply<R, A...>(arguments, [&](auto&... values) -> R { return function(values...); });
    };
  }

  template <class R, class... A, class F>
  static std::optional<NativeValue> Apply(const NativeArguments& arguments, F&& call) {
    std::tuple<std::remove_cvref_t<A>...> values;
    if (arguments.size() != sizeof...(A)) return std::nullopt;
    const bool fits = std::apply(
        [&](auto&... each) {
          std::size_t i = 0;
          return (FromNative(arguments[i++], each) && ...);
        },
        values);
    if (!fits) return std::nullopt;
    if constexpr (std::is_void_v<R>) {
      std::apply(call, values);
      return NativeValue();
    } else {
      return ToNative(std::apply(call, values));
    }
  }

  std::string name_;
  Functions methods_, statics_;
  Function make_;
};

template <class C>
class NativeBodyOf : public NativeBody {
 public:
  const NativeMembers& Members() const override { return NativeMembers::Of<C>(); }
};

// What Native::Listener gives the game.
class NativeListener : public NativeBodyOf<NativeListener> {
 public:
  static constexpr char kName[] = "Listener";
  static void List(NativeMembers&) {}

  explicit NativeListener(Callback<std::string, std::string> callback) : callback_(std::move(callback)) {}
  // Calls the game back among the next frame's messages.
  static void Tell(const NativeObject& listener, std::string method, std::string text);

 private:
  Callback<std::string, std::string> callback_;
};

// All classes of the phone, by name.
const std::map<std::string, const NativeMembers*, std::less<>>& NativeClasses();

}  // namespace engine
