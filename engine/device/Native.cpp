/*
 * Carries the game's calls by name to the phone's classes, and the phone's messages back. Calls,
 * fields and constructors meet in Invoke, which asks the test script first and then runs the
 * function from the class's member table. Messages wait in PhoneRun::Later, and their receivers
 * are called from there.
 */
#include "engine/device/Native.h"

#include <any>
#include <utility>

#include "engine/device/NativeMembers.h"
#include "engine/device/PhoneClasses.h"
#include "engine/device/PhoneRun.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"

namespace engine {
namespace {

Native::Script script;

// No value means that the script leaves the access to the phone; a value holding none is an answer
// of its own.
std::optional<NativeValue> AskScript(const std::string& className, std::string_view method,
                                     const NativeArguments& arguments) {
  if (!script) return std::nullopt;
  // The copy lives on when the script replaces itself.
  const Native::Script asked = script;
  return asked({className, std::string(method), arguments});
}

std::string KindsOf(const NativeArguments& arguments) {
  // In the order of NativeValue's alternatives, since index() picks the word. A new kind needs its
  // word at the same place.
  static constexpr const char* kKinds[] = {"none", "bool", "int32", "int64", "double", "text", "object"};
  std::string kinds;
  for (const NativeValue& value : arguments) {
    if (!kinds.empty()) kinds += ", ";
    kinds += kKinds[value.index()];
  }
  return kinds;
}

NativeValue Invoke(const std::string& className, std::string_view method,
                   const NativeMembers::Function* function, NativeBody* self,
                   const NativeArguments& arguments) {
  // Asked before the function is checked, so a script can answer even for methods that the class
  // does not list.
  if (auto scripted = AskScript(className, method, arguments)) return *std::move(scripted);
  const std::string name = className + "." + std::string(method);
  if (!function) throw NativeError("the phone has no " + name);
  auto result = (*function)(self, arguments);
  // An empty result means that number or kinds of the arguments did not fit; a method that returns
  // nothing gives none instead.
  if (!result) throw NativeError(name + " does not take (" + KindsOf(arguments) + ")");
  return *std::move(result);
}

[[noreturn]] void RefuseNone(std::string_view method) {
  throw NativeError("there is no native object to call " + std::string(method) + " on");
}

}  // namespace

NativeClass Native::FindClass(std::string_view name) {
  PhoneRun::Now();
  // Only none counts here. The script can hide a class, but any other answer still leads to the
  // table, so it cannot invent one.
  if (const auto scripted = AskScript(std::string(name), "class", {});
      scripted && std::holds_alternative<std::monostate>(*scripted)) {
    return {};
  }
  const auto found = NativeClasses().find(name);
  return found == NativeClasses().end() ? NativeClass() : NativeClass(found->second);
}

NativeObject Native::Listener(Callback<std::string, std::string> callback) {
  return NativeObject(std::make_shared<NativeListener>(std::move(callback)));
}

void NativeListener::Tell(const NativeObject& listener, std::string method, std::string text) {
  // None, or an object of another class, gives null here and the message is dropped.
  const auto body = std::dynamic_pointer_cast<NativeListener>(listener.Body());
  if (!body) return;
  // The message shares ownership of the listener, which therefore lives until it is told, even if
  // the game has let go of it.
  PhoneRun::Now().Later(
      [body, method = std::move(method), text = std::move(text)] { body->callback_(method, text); });
}

void Native::Send(std::string objectName, std::string operation, std::optional<std::string> text) {
  PhoneRun::Now().Later(
      [objectName = std::move(objectName), operation = std::move(operation), text = std::move(text)] {
        // Looked up when the message is delivered, not when it is sent: an object created in
        // between gets it, one that is gone does not.
        const Ref<SceneObject> receiver = Scenes::Find(objectName);
        // Without a text the operation gets an empty std::any, which differs from an empty text.
        if (receiver) receiver->Call(operation, text ? std::any(*text) : std::any());
      });
}

void Native::SetScript(Script newScript) {
  script = std::move(newScript);
}

std::string NativeObject::ClassName() const {
  return body_ ? body_->Members().Name() : "none";
}

NativeValue Native::Call(const NativeObject& object, std::string_view method, NativeArguments arguments) {
  // Has to come before Body() is followed, which is null for none.
  if (!object) RefuseNone(method);
  const NativeMembers& members = object.Body()->Members();
  // The object outlives its own call.
  const std::shared_ptr<NativeBody> body = object.Body();
  return Invoke(members.Name(), method, members.Method(method), body.get(), arguments);
}

NativeValue Native::Field(const NativeObject& object, std::string_view name) {
  return Call(object, name, {});
}

NativeObject Native::New(const NativeMembers* members, NativeArguments arguments) {
  if (!members) RefuseNone("new");
  NativeObject made;
  // None passes as an empty object; a text or a number, as a script might give, is refused.
  if (!FromNative(Invoke(members->Name(), "new", members->Maker(), nullptr, arguments), made)) {
    RefuseNativeResult("new");
  }
  return made;
}

NativeValue Native::CallStatic(const NativeMembers* members, std::string_view method,
                               NativeArguments arguments) {
  if (!members) RefuseNone(method);
  return Invoke(members->Name(), method, members->StaticMethod(method), nullptr, arguments);
}

NativeValue Native::StaticField(const NativeMembers* members, std::string_view name) {
  return CallStatic(members, name, {});
}

const std::map<std::string, const NativeMembers*, std::less<>>& NativeClasses() {
  static const auto classes = [] {
    std::map<std::string, const NativeMembers*, std::less<>> all;
    for (const auto& list : {SystemClasses(), ServiceClasses()}) {
      // emplace keeps the first of two equal names, so a system class wins over a service class.
      for (const NativeMembers* members : list) all.emplace(members->Name(), members);
    }
    return all;
  }();
  return classes;
}

void RefuseNativeResult(std::string_view method) {
  throw NativeError(std::string(method) + " gives another kind of value");
}

}  // namespace engine
