// Makes providers by the names of their classes.
#pragma once

#include <memory>
#include <string_view>
#include <type_traits>

#include "engine/core/Format.h"
#include "engine/core/Types.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

template <class TInterface>
struct ReflectiveFactory {
  static_assert(std::is_abstract_v<TInterface>, "only interfaces have providers");

  // The name may come from data, so only what is registered with Types::AddProvider for this contract is
  // made. None, after an error, for anything else.
  static std::shared_ptr<TInterface> CreateProvider(std::string_view className) {
    const Type* type = Types::Find(className);
    if (!type || !Types::IsProvider(TypeOf<TInterface>(), *type)) {
      CoreLogger::LogError(Format("{0} is no provider of {1}", className, TypeOf<TInterface>().Name()));
      return nullptr;
    }
    return std::dynamic_pointer_cast<TInterface>(type->Create());
  }
};

}  // namespace Orvane
