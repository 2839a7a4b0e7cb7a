// Makes providers by the names of their classes.
#pragma once

#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/Format.h"
#include "engine/core/Types.h"
#include "engine/scene/Scenes.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

template <class TInterface>
struct ReflectiveFactory {
  static_assert(std::is_abstract_v<TInterface>, "only interfaces have providers");

  // What is registered with Types::AddProvider for this contract, in that order.
  static const std::vector<const Type*>& Implementors() { return Types::Providers(TypeOf<TInterface>()); }

  // The name may come from data, so only implementors are made. None, after an error, for anything else.
  static std::shared_ptr<TInterface> CreateProvider(std::string_view className) {
    for (const Type* type : Implementors()) {
      if (type->Name() == className || type->FullName() == className) return CreateProvider(*type);
    }
    CoreLogger::LogError(Format("{0} is no provider of {1}", className, TypeOf<TInterface>().Name()));
    return nullptr;
  }
  // The first implementor that can be made without arguments.
  static std::shared_ptr<TInterface> CreateProvider() {
    for (const Type* type : Implementors()) {
      if (auto provider = CreateProvider(*type)) return provider;
    }
    return nullptr;
  }
  // The first one in the loaded scenes, else one that is made for all who ask.
  static Ref<TInterface> FindProvider() {
    if (const auto found = Scenes::FindComponent<TInterface>()) return found;
    static std::shared_ptr<TInterface> made;
    if (!made) made = CreateProvider();
    return made ? Ref<TInterface>(made) : nullptr;
  }
  static std::shared_ptr<TInterface> CreateProvider(const Type& implementor) {
    return implementor.CanCreate() ? std::dynamic_pointer_cast<TInterface>(implementor.Create()) : nullptr;
  }
};

}  // namespace Orvane
