#pragma once

#include "engine/scene/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "foundation/Foundation.h"

namespace Orvane {

// A component that there is only one of, on an object of its own that outlives scenes. T names the object:
// the phone finds it by this name.
template <class T>
class HalvoSingleton : public Component {
 public:
  // Made at the first use. None when the program has ended it.
  static Ref<T> Instance() {
    if (!instance_ && !FrameLoop::Quitting()) SceneObject::Create(T::kObjectName)->template Add<T>();
    return instance_;
  }

  // One too many takes its object with it.
  void OnCreated() override {
    if (instance_) return Destroy(Ref<SceneObject>(Host()));
    instance_ = static_cast<T*>(this);
    Scenes::KeepAlive(Host());
  }

 private:
  inline static Ref<T> instance_;
};

}  // namespace Orvane
