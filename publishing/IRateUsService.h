// Decides when a player is asked to rate the game.
#pragma once

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "foundation/Foundation.h"
#include "publishing/RateUsDialogResult.h"

namespace Orvane {

class IRateUsService {
 public:
  virtual ~IRateUsService() = default;
  // The player has just succeeded in something. True when it is time to ask.
  virtual bool SmallSatisfactionPointReached() = 0;
  virtual bool LargeSatisfactionPointReached() = 0;
  virtual bool ShouldShowRateUs() = 0;
  // "userAction": the player wants it, rather than the game.
  virtual void Show(bool userAction) = 0;
  virtual void DialogResultEvent(RateUsDialogResult result, bool never, bool userAction) = 0;
  virtual void SetActive(bool active) = 0;
};

// Never asks.
class NullRateUsService : public Object, public IRateUsService {
 public:
  bool SmallSatisfactionPointReached() override { return No("SmallSatisfactionPointReached"); }
  bool LargeSatisfactionPointReached() override { return No("LargeSatisfactionPointReached"); }
  bool ShouldShowRateUs() override { return No("ShouldShowRateUs"); }
  void Show(bool /*userAction*/) override { No("Show"); }
  void DialogResultEvent(RateUsDialogResult /*result*/, bool /*never*/, bool /*userAction*/) override {
    Log::Info("Obsolete function call");
  }
  void SetActive(bool /*active*/) override { No("SetActive"); }

 private:
  static bool No(const std::string& call) {
    Log::Info("NullRateUsService : " + call);
    return false;
  }
};

}  // namespace Orvane
