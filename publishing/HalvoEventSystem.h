// The hub of the publisher's side. All that happens there arrives here, as messages from the phone by name,
// and goes on as events. It also keeps what belongs to several of them: who wants the game's music to pause,
// the two halves of a video's end, and the touches that an ad must not let through.
//
// Messages can call the operations that Members lists, and nothing else.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"
#include "engine/device/PhoneNames.h"
#include "foundation/DataElement.h"
#include "publishing/HalvoAppLifeCycle.h"
#include "publishing/HalvoSingleton.h"
#include "publishing/IHalvoEventSystem.h"
#include "publishing/QvPPrivacySettings.h"
#include "publishing/TouchBlock.h"

namespace engine {
class SoundClip;
}

namespace Orvane {

// Why the data that the player's devices share has changed.
enum class CDPReason { SERVER_CHANGE, ACCOUNT_CHANGE };

class HalvoEventSystem : public HalvoSingleton<HalvoEventSystem>, public IHalvoEventSystem {
 public:
  static constexpr const char* kObjectName = PhoneNames::kEventObject;
  static constexpr char MUSIC_PAUSE_CALLER_LOC_MGR[] = "locMgr";
  static constexpr char MUSIC_PAUSE_CALLER_SPLASH[] = "splash";
  static constexpr char MUSIC_PAUSE_CALLER_REWARDED_ADS[] = "rewardedAds";

  using LocationEvent = Event<std::string, std::int64_t>;  // its name, and the attributes of what it shows

  Event<AppLifeCycleResumeState> onResumeEvent;
  Event<> onConfigurationReady, onConfigurationLoaded, OnGLDReady;
  Event<>& onHalvoReady() override { return onHalvoReady_; }
  Event<std::shared_ptr<SoundClip>> onPlaySoundEvent;
  Event<> onStartAnimationEndedEvent, onSplashAdded, onSplashRemoved;
  Event<> onBannerShownEvent, onBannerFailedEvent, onBannerConfigurationUpdateEvent, onBannerWillDisplayEvent,
      onBannerCloseEvent, onBannerHiddenEvent;
  Event<bool> pauseGameMusicEvent;
  LocationEvent onLocationLoadedEvent, onShownEvent, onShownFailedEvent, onClosedEvent;
  Event<std::string, std::string> onLocationFailedEvent;  // with the reason
  Event<> onConfigurationLoadedEvent;
  Event<> onRewardedAdIsReadyEvent, onRewardedAdIsNotReadyEvent, onRewardedAdWillShowEvent;
  // Whether it was watched to its end. Exactly once for each video.
  Event<bool> onRewardedAdDidClosedWithResultEvent;
  Event<bool> onSocialAuthenticate;
  Event<> onSocialSignOut;
  Event<std::vector<std::string>, std::vector<bool>> OnRequestPermissionsResultEvent;
  Event<std::vector<std::string>, CDPReason> OnCDPStoreChangeEvent;
  Event<std::vector<std::string>> OnCDPUpdateEvent;
  // The place in the game that was asked about, and the answer.
  Event<std::string, DataElement> OnRequestEngagementCompleteEvent;
  Event<ConsentFormType> OnRemoteConsentModeReadyEvent;
  Event<bool> OnBlockTouchesEvent, onBlockTouches;

  // The phone may ask for these.
  std::function<std::string()> onGetSceneName;
  std::function<int()> OnGetPlayerScore;

  // ---- Messages, as the services on this side send them, too

  void OnLocationLoaded(std::string message);
  void OnLocationFailed(std::string message);
  void OnShown(std::string message);
  void OnShownFailed(std::string message);
  void OnClosed(std::string message);
  void OnRewardedAdWillShow();
  void OnRewardedAdDidClose();
  void OnRewardedAdShouldReward();
  void OnRewardedAdShouldNotReward();
  void OnRemoteConsentModeReady(std::string message);
  void OnRequestEngagementComplete(std::string message);
  void NotifyOnSocialAuthenticate(bool success) { onSocialAuthenticate.Raise(success); }
  // {"sceneName":"Map"}; none when nobody knows.
  std::optional<std::string> OnGetSceneName() const;
  int CallGetPlayerScore() const { return OnGetPlayerScore ? OnGetPlayerScore() : -1; }

  // While an ad is on the screen, its music has the say. Otherwise the game's pauses when one of the callers
  // wants it, and goes on when none does any more.
  void PauseGameMusicEventNotification(std::int64_t attributes, bool pause,
                                       const std::string& caller) override;
  // Raises the event at the end of the frame.
  void OnResumeEvent(AppLifeCycleResumeState state);

  // ---- Messages that others want to hear

  void RegisterNativeCallback(const std::string& message, Callback<std::string> callback);
  void UnregisterNativeCallback(const std::string& message, const Callback<std::string>& callback);
  // A message that nobody has registered for goes to the hub itself.
  static void HalvoEventCallbackFromNative(const std::optional<std::string>& message,
                                           const std::optional<std::string>& param);
  // The hub's answer; none, after a log line, when it has none.
  static std::optional<std::string> HalvoEventCallbackFromNativeWithReturn(const std::string& methodName,
                                                                           const std::string& message);

  void Members(MemberList& list) override;
  void OnFrame() override;

 private:
  template <Event<> HalvoEventSystem::*event>
  void Raise() {
    (this->*event).Raise();
  }
  template <std::size_t index>
  void NoteNativeCall();

  void OnRewardedAdDidCloseWithResult();
  void onBannerFailed();
  void OnSplashAdded();
  void OnSplashRemoved();
  void OnConfigurationReady();
  void onPlaySound(std::string path);
  Routine LoadSound(std::string path);
  void OnPermissionsRequestResult(std::string message);
  void OnCDPUpdate(std::string message);
  void OnCDPStoreChange(std::string message);
  void OnNativeAndroidResume();
  void applicationDidBecomeActive();
  void onResumed();
  Routine RaiseResume(AppLifeCycleResumeState state);
  void BlockTouches();
  void UnblockTouches();

  Event<> onHalvoReady_;
  TextMap<bool> musicPauses_;  // by caller
  bool isMusicAsked_ = false;  // about it, while a location was visible and nobody was heard
  std::map<std::string, std::vector<Callback<std::string>>> nativeCallbacks_;
  std::optional<TouchBlock> touchBlock_;
  std::string soundPath_;
  std::shared_ptr<SoundClip> sound_;
  // The end of a video comes in two messages, in any order.
  struct {
    bool isClosed = false;
    std::optional<bool> isWatched;
  } video_;
};

}  // namespace Orvane
