#pragma once

#include <string>

#include "engine/core/TypeTag.h"
#include "engine/scene/Scenes.h"
#include "foundation/Foundation.h"

namespace Orvane {

struct ComponentUtils {
  // A new object with one new component. Without a name it is called like the component's class.
  template <std::derived_from<Component> T>
  static Ref<T> CreateComponentObject(bool dontDestroy, const std::string& name = "") {
    const auto object = SceneObject::Create(name.empty() ? std::string(kTypeTag<T>.Name()) : name);
    if (dontDestroy) Scenes::KeepAlive(object);
    return object->Add<T>();
  }
};

}  // namespace Orvane
