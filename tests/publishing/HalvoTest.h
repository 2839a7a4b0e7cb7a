// The base of tests that play the phone for the publisher's side, without the game above it. The signals that
// the providers send are bound, and what the test wants is made with Make.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/injection/Binder.h"
#include "kernel/BindShared.h"
#include "publishing/HalvoEventSystem.h"
#include "publishing/HalvoMgr.h"
#include "publishing/ICrashTools.h"
#include "publishing/PopupHandle.h"
#include "publishing/PublishingSignals.h"
#include "tests/support/ProgramTest.h"

namespace Orvane {

// A game that can be rated, while this lives.
struct InShop {
  InShop() { services->rateUs = true; }
  ~InShop() { services->rateUs = false; }
  std::shared_ptr<QvPIncludedServicesScriptableObject> services =
      Resources::Load<QvPIncludedServicesScriptableObject>("qvpIncludedServices");
};

class HalvoTest : public ProgramTest {
 protected:
  HalvoTest() {
    binder->Bind<Binder>().ToValue(*binder);
    binder->Bind<ICrashTools>().To<NullHalvoCrashTools>().Singleton();
    binder->Bind<IPopupHandle>().To<PopupHandle>();
    BindShared<RewardedAdReadySignal, RewardedAdWillShowSignal, RewardedAdClosedSignal, PauseGameMusicSignal,
               LocationLoadedSignal, LocationShownSignal, LocationClosedSignal, BannerAdsShownSignal,
               BannerAdsHiddenSignal, BannerAdsWillDisplaySignal, BannerAdsClosedSignal>(*binder);
  }

  // The phone tells that it is ready, unless it was told to keep quiet.
  void Start() {
    HalvoMgr::Instance()->Setup();
    Frames(2);
  }
  void KeepPhoneQuiet() {
    phone.Answer("setup", NativeValue());
    phone.Answer("ServiceManager.start", NativeValue());
  }
  // Ends the program. The phone and the player's settings stay.
  static void End() { FrameLoop::Shutdown(); }

  template <class T>
  std::shared_ptr<T> Make() {
    auto made = std::make_shared<T>();
    binder->Inject(*made);
    return made;
  }
  static HalvoEventSystem& Hub() { return *HalvoEventSystem::Instance(); }
  static void SendToHub(const std::string& operation, const std::string& text = "") {
    Phone::Send(operation, text, PhoneNames::kEventObject);
  }

  std::shared_ptr<Binder> binder = std::make_shared<Binder>();
  std::vector<std::string> events;
};

}  // namespace Orvane
