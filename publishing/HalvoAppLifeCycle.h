// When the publisher's side is ready: it has been started or resumed, the player's consent is settled, and
// the open ad is over.
#pragma once

#include <boost/describe/enum.hpp>

#include "engine/core/Object.h"
#include "engine/scene/Routine.h"
#include "foundation/Foundation.h"

namespace Orvane {

enum class AppLifeCycleResumeState { ALCRS_NONE, ALCRS_RESUME, ALCRS_NEW_SESSION, ALCRS_RESTART_APP };
BOOST_DESCRIBE_ENUM(AppLifeCycleResumeState, ALCRS_NONE, ALCRS_RESUME, ALCRS_NEW_SESSION, ALCRS_RESTART_APP)

// Tells it a moment after the last of the three, and from then on after each of them again.
class HalvoAppLifeCycleMgrStub : public Object {
 public:
  void Init();
  AppLifeCycleResumeState OnResume();
  bool OnBackPressed();

 private:
  void OnConsentProcessDone();
  void OnOpenAdsFinished();
  void CheckSoon();
  static Routine Check(Ref<HalvoAppLifeCycleMgrStub> self);

  bool consentProcessDone_ = false, onHalvoReady_ = false, onOpenAdsFinished_ = false;
  RoutineHandle check_;
};

}  // namespace Orvane
