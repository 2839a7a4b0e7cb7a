#pragma once

#include "engine/core/Object.h"
#include "engine/injection/Promise.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Videos that the player watches for a reward.
class IRewardedAds {
 public:
  virtual ~IRewardedAds() = default;
  // True when the player has watched it to its end.
  virtual Promise<bool> ShowAd() = 0;
  virtual bool IsAdReady() const = 0;
  virtual bool IsAdPlaying() const = 0;
};

// Each request ends at once, unwatched.
class NullRewardedAds : public Object, public IRewardedAds {
 public:
  Promise<bool> ShowAd() override {
    unwatched_.Resolve(false);
    return unwatched_;
  }
  bool IsAdReady() const override { return true; }
  bool IsAdPlaying() const override { return false; }

 private:
  Promise<bool> unwatched_;
};

}  // namespace Orvane
