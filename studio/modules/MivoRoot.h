// The game context's bindings for code that is not injected. Usable once the application has built that
// context.
#pragma once

#include <concepts>
#include <memory>

#include "engine/injection/Context.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoRoot {
 public:
  // None until the application has built it.
  static Ref<engine::Context> Context();

  // One object, made when it is first asked for.
  template <class T>
  static Binding<T> Bind(const BindingName& name = {}) {
    return Bindings().Bind<T>(name).Singleton();
  }
  template <class T, class C>
  static Binding<T> BindType(const BindingName& name = {}) {
    return Bind<T>(name).template To<C>();
  }
  template <class T>
  static Binding<T> BindType(const Type& type, const BindingName& name = {}) {
    return Bind<T>(name).To(type);
  }
  // A component is only remembered. A plain object is shared, and its injected members are filled.
  template <class T>
  static Binding<T> BindValue(const Ref<T>& value, const BindingName& name = {}) {
    return Bindings().Bind<T>(name).ToValue(value);
  }
  template <class T, std::derived_from<T> C>
  static Binding<T> BindValue(const std::shared_ptr<C>& value, const BindingName& name = {}) {
    if constexpr (std::derived_from<C, Injected>) Bindings().Inject(*value);
    return Bindings().Bind<T>(name).ToValue(value);
  }
  // Each dispatch of the signal T runs a new C.
  template <class T, class C>
  static CommandBinding BindCommand(const BindingName& name = {}) {
    return Commands().Bind<T>(name).template To<C>();
  }
  template <class T>
  static void Unbind(const BindingName& name = {}) {
    Bindings().Unbind<T>(name);
  }

  template <class T>
  static bool Has(const BindingName& name = {}) {
    return Bindings().Has<T>(name);
  }

  // None when there is none.
  template <class T>
  static Provided<T> GetInstance(const BindingName& name = {}) {
    const Ref<engine::Context> context = Context();
    return context ? context->Binder().Find<T>(name) : Provided<T>();
  }

  // These leave a binding that is there as it is.
  template <class T>
  static void StuffBind(const BindingName& name = {}) {
    if (!Bindings().Has<T>(name)) Bind<T>(name);
  }
  template <class T, class C>
  static void StuffBindType(const BindingName& name = {}) {
    if (!Bindings().Has<T>(name)) BindType<T, C>(name);
  }
  template <class T>
  static void StuffBindType(const Type& type, const BindingName& name = {}) {
    if (!Bindings().Has<T>(name)) BindType<T>(type, name);
  }
  template <class T>
  static void StuffBindValue(const Ref<T>& value, const BindingName& name = {}) {
    if (!Bindings().Has<T>(name)) BindValue<T>(value, name);
  }

 private:
  static Binder& Bindings() { return Context()->Binder(); }
  static CommandBinder& Commands() { return Context()->Commands(); }
};

}  // namespace Tamsel
