// Classes by their simple names. Names may come from data, so only registered classes are found.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/Types.h"
#include "foundation/Foundation.h"

namespace Orvane {

struct ReflectionUtils {
  // None for an unknown class, and for one that needs arguments.
  static std::shared_ptr<Object> Create(std::string_view typeName) {
    const Type* type = Types::Find(typeName);
    return type && type->CanCreate() ? type->Create() : nullptr;
  }

  // At most one: a name that several classes have leads to none.
  static std::vector<const Type*> FindTypes(std::string_view name) {
    const Type* type = Types::Find(name);
    return type ? std::vector{type} : std::vector<const Type*>();
  }
  static std::vector<const Type*> FindTypes(std::string_view name, const Type& baseType) {
    auto types = FindTypes(name);
    std::erase_if(types, [&](const Type* type) { return !type->IsBelow(baseType); });
    return types;
  }
};

}  // namespace Orvane
