// The publishing side as a whole: its start, and the back key, which it may want for an ad.
#pragma once

#include "engine/injection/Promise.h"
#include "kernel/Service.h"

namespace Orvane {

class IHalvoCoreInitializer {
 public:
  virtual ~IHalvoCoreInitializer() = default;
  // The start of the game waits until this resolves.
  virtual Promise<> Init() = 0;
};

class IHalvoCoreServices {
 public:
  virtual ~IHalvoCoreServices() = default;
  // True when it has used up the back key.
  virtual bool OnBackPressed() = 0;
};

// Is ready at once.
class NullHalvoCoreInitializer : public NullService, public IHalvoCoreInitializer {
 public:
  Promise<> Init() override {
    ready_.Resolve();
    return ready_;
  }
  bool Done() const { return true; }

 private:
  Promise<> ready_;
};

class NullHalvoCoreServices : public Object, public IHalvoCoreServices {
 public:
  bool OnBackPressed() override { return false; }
};

}  // namespace Orvane
