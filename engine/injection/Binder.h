// Binder: the list of what can be injected, and the maker of it.
//
//   binder.Bind<IGameDB>().To<GameDB>().Singleton().CrossContext();
//   binder.Bind<ObjectPool>().ToValue(pool);
//   binder.Get<IGameDB>()->InitDB();
//
// Every context has a binder of its own, and all contexts share one more: a look-up tries the own bindings,
// then the shared ones. What a binding needs for its object is looked up where the binding was made, not
// where it is asked for. A binding made stays as it is: binding its key again is an error, unless it is weak.
#pragma once

#include <boost/unordered/unordered_flat_map.hpp>
#include <concepts>
#include <cstddef>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Types.h"
#include "engine/core/TypeTag.h"
#include "engine/injection/Inject.h"

namespace engine {

class Binder;

// Something is asked for that cannot be given. Names it, and who asked.
struct InjectionError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A binding that cannot be made. What was bound before stays.
struct BindingError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

struct BindingKeyHash {
  std::size_t operator()(const BindingKey& key) const {
    const std::size_t type = std::hash<const void*>()(key.type);
    return key.name.empty() ? type : type ^ std::hash<std::string>()(key.name);
  }
};

// One provider, to which one or more keys lead.
struct BindingRecord {
  std::vector<bool (*)(const Object&)> checks;  // IsA for each key's type
  const Type* provider = nullptr;               // makes the objects; none for a value
  ProvidedContent object;                       // the value, or the singleton once it is made
  Binder* home = nullptr;                       // where it was made, and where its needs are looked up
  Binder* holder = nullptr;                     // whose list it is in
  bool isSingleton = false;
  bool isWeak = false;
  bool isFilled = false;  // the value's own members

  bool IsReady() const { return (provider || isFilled) && object.IsHere(); }
};

// Whether an object is what a key promises. T may be an interface.
template <class T>
bool IsA(const Object& object) {
  return dynamic_cast<const T*>(&object) != nullptr;
}

// Says more about a new binding. Valid until the binding is removed.
class BindingBase {
 protected:
  explicit BindingBase(std::shared_ptr<BindingRecord> record) : record_(std::move(record)) {}
  void SetProvider(const Type& type);
  void SetValue(ProvidedContent value);
  void AddKey(const TypeTag& type, const BindingName& name, bool (*check)(const Object&));
  void MoveToShared();

  std::shared_ptr<BindingRecord> record_;
};

template <class T>
class Binding : public BindingBase {
 public:
  // The class to make. Without it, T itself is made.
  template <class C>
  requires(std::derived_from<C, T>) Binding& To() { return To(TypeOf<C>()); }
  Binding& To(const Type& type) {
    SetProvider(type);
    return *this;
  }

  // The object itself. A plain object is shared; what others own, such as a component, is only remembered.
  template <class U>
  requires(std::convertible_to<U*, T*>) Binding& ToValue(const std::shared_ptr<U>& value) {
    SetValue({value, Ref<U>(value).Target(), nullptr});
    return *this;
  }
  template <class U>
  requires(std::convertible_to<U*, T*>) Binding& ToValue(const Provided<U>& value) {
    SetValue({value.Content().owner, value.Content().object, nullptr});
    return *this;
  }
  Binding& ToValue(const Ref<T>& value) {
    SetValue({nullptr, value.Target(), nullptr});
    return *this;
  }

  // One object, made at the first request, in place of a new one for each.
  Binding& Singleton() {
    record_->isSingleton = true;
    return *this;
  }

  // Another key that leads to the same object.
  template <class K>
  Binding& Also(const BindingName& name = {}) {
    AddKey(kTypeTag<K>, name, &IsA<K>);
    return *this;
  }

  // Every context sees it.
  Binding& CrossContext() {
    MoveToShared();
    return *this;
  }

  // A later bind of the same key replaces it.
  Binding& Weak() {
    record_->isWeak = true;
    return *this;
  }

 private:
  friend class Binder;
  using BindingBase::BindingBase;
};

class Binder : public Object, public std::enable_shared_from_this<Binder> {
 public:
  // "shared" is the binder that all contexts have in common; none makes a binder that stands alone.
  explicit Binder(std::shared_ptr<Binder> shared = nullptr) : shared_(std::move(shared)) {}
  ~Binder() override;
  Binder(const Binder&) = delete;
  Binder& operator=(const Binder&) = delete;

  // Until more is said, each request and each member gets a new T.
  template <class T>
  Binding<T> Bind(const BindingName& name = {}) {
    return Binding<T>(Bind(kTypeTag<T>, name, TypeOf<T>(), &IsA<T>));
  }
  // Makes a binding in place of the shared one, if there is one. Members that are filled already keep their
  // object.
  template <class T>
  Binding<T> Rebind(const BindingName& name = {}) {
    if (Has<T>(name)) Shared().Unbind<T>(name);
    return Bind<T>(name);
  }
  // Removes an own binding, no shared one. Objects that were handed out stay valid.
  template <class T>
  void Unbind(const BindingName& name = {}) {
    Unbind(kTypeTag<T>, name);
  }

  // Whether a request would find a binding. Builds nothing.
  template <class T>
  bool Has(const BindingName& name = {}) const {
    return Has(kTypeTag<T>, name);
  }

  // The object; none when T is not bound.
  template <class T>
  Provided<T> Find(const BindingName& name = {}) {
    return Provided<T>(Find(kTypeTag<T>, name));
  }
  // The object, or an InjectionError.
  template <class T>
  Provided<T> Get(const BindingName& name = {}) {
    return Provided<T>(Get(kTypeTag<T>, name));
  }

  // Fills the members of an object made by hand and calls its OnInjected(). Does nothing the second time.
  void Inject(Injected& object);

  // Bindings from a server's text: an array of {"Bind": type, "To": type, "Options": ["ToSingleton",
  // "CrossContext", "Weak"]}. Only pairs that are registered as contract and provider are taken; a
  // BindingError means that nothing of the text was bound.
  void BindFromJson(std::string_view text);

  Binder& Shared() { return shared_ ? *shared_ : *this; }

  std::string Describe() const override;

 private:
  friend class BindingBase;
  friend class CommandBinder;
  friend class Context;

  // The same for all types, so that a use costs its caller no more than a call.
  std::shared_ptr<BindingRecord> Bind(const TypeTag& tag, const BindingName& name, const Type& type,
                                      bool (*check)(const Object&));
  void Unbind(const TypeTag& tag, const BindingName& name);
  bool Has(const TypeTag& tag, const BindingName& name) const;
  ProvidedContent Find(const TypeTag& tag, const BindingName& name);
  ProvidedContent Get(const TypeTag& tag, const BindingName& name);

  std::shared_ptr<BindingRecord> Add(const BindingKey& key, const Type& type, bool (*check)(const Object&));
  void CheckFree(const BindingKey& key) const;
  void Enter(const BindingKey& key, const std::shared_ptr<BindingRecord>& record);
  void Remove(const BindingKey& key);
  // Valid until a binding changes.
  const std::shared_ptr<BindingRecord>& Look(const BindingKey& key) const;

  // The first gives none for a key that is not bound, the second throws.
  ProvidedContent Resolve(const BindingKey& key, const Object& asker);
  ProvidedContent Demand(const BindingKey& key, const Object& asker);
  static ProvidedContent Provide(const std::shared_ptr<BindingRecord>& record, const Object& asker);
  ProvidedContent Make(const std::shared_ptr<BindingRecord>& record);

  // A member without a name takes a signal's value of its type first.
  void Fill(Injected& target, const std::vector<SignalValue>& values);
  // Logs what is missing and goes on.
  void FillView(Injected& target, const Object& view);
  void Remember(Injectable& object);
  static void ForgetBroken(std::size_t step);

  // Every member of every view is looked up here, for which a standard map takes three times as long.
  boost::unordered_flat_map<BindingKey, std::shared_ptr<BindingRecord>, BindingKeyHash> bindings_;
  std::shared_ptr<Binder> shared_;
  Ref<Object> context_;
  std::vector<Ref<Injectable>> filled_;  // their members are emptied in the end
  std::size_t filledLimit_ = 64;         // at which those that are gone are dropped from the list
};

// Makes an object that can share itself, as Injectable promises.
std::shared_ptr<Object> MakeInjected(const Type& type);

}  // namespace engine
