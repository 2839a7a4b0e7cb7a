// The phone's back key. It is offered to the listeners, the latest first, until one has handled it.
#pragma once

#include "kernel/Service.h"

namespace Orvane {

class IBackButtonListener {
 public:
  virtual ~IBackButtonListener() = default;
  virtual void SubscribeToBackButtonEvent() = 0;
  virtual void UnSubscribeFromBackButtonEvent() = 0;
  // True when it has handled the key.
  virtual bool HandleBackButtonPress() = 0;
};

class IBackButtonService : public virtual IService {
 public:
  virtual void AddListener(const Ref<IBackButtonListener>& listener) = 0;
  virtual void RemoveListener(const Ref<IBackButtonListener>& listener) = 0;
  // Leaves the game. For listeners to call.
  virtual void DefaultBackButtonAction() = 0;
};

// Hears no key.
class NullBackButtonService : public NullService, public IBackButtonService {
 public:
  void AddListener(const Ref<IBackButtonListener>& /*listener*/) override {}
  void RemoveListener(const Ref<IBackButtonListener>& /*listener*/) override {}
  void DefaultBackButtonAction() override {}
};

}  // namespace Orvane
