/*
 * Turns native messages, each a name and a text, into typed events for the rest of the program.
 * HalvoEventCallbackFromNative gives a message to the callbacks registered for its name or, if
 * there are none, calls the operation listed under that name in Members. Handlers with a payload
 * read it first and then raise their event. Some also change state that outlives the call: the
 * touch block, the outcome of a rewarded video, the last sound, and who wants the music paused.
 * Resume messages go through HalvoMgr, whose answer decides whether listeners are told.
 */
#include "publishing/HalvoEventSystem.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/assets/WebRequest.h"
#include "engine/core/Log.h"
#include "engine/core/Record.h"
#include "engine/core/Text.h"
#include "engine/sound/SoundClip.h"
#include "publishing/AndroidPermissionsWrapper.h"
#include "publishing/HalvoMgr.h"
#include "publishing/PhoneMessage.h"

namespace Orvane {
namespace {

// Messages that are logged and have no other effect. Members registers each entry by its index, so
// a name added here needs no handler of its own.
constexpr const char* kOnlyNoted[] = {"OnNativeAndroidStart",
                                      "OnNativeAndroidStop",
                                      "OnNativeAndroidDestroy",
                                      "OnNativeAndroidBackPressed",
                                      "applicationWillResignActive",
                                      "applicationDidEnterBackground",
                                      "applicationWillEnterForeground",
                                      "applicationDidFinishLaunching",
                                      "willFinishLaunchingWithOptions",
                                      "didFinishLaunchingWithOptions",
                                      "applicationDidEnterBackgroundStaticCallback",
                                      "applicationWillResignActiveStaticCallback"};

// Handlers unpack these structs with structured bindings, which go by the order of declaration and
// not by name. Reordering the fields would silently change what each variable receives.
struct LocationMessage {
  std::string location = "ErrorLocation";
  std::int64_t attributes = 0;

  void Members(MemberList& list) {
    list("location", location);
    list("attributes", attributes);
  }
};

struct FailureMessage {
  std::string location, halvoError;

  void Members(MemberList& list) {
    list("location", location);
    list("halvoError", halvoError);
  }
};

struct ChangeMessage {
  std::string keysChanged;
  int reason = 0;

  void Members(MemberList& list) {
    list("keysChanged", keysChanged);
    list("reason", reason);
  }
};

const char* Text(bool value) {
  return value ? "True" : "False";
}

}  // namespace

// The index is a template argument because an operation is not told the name it was called by;
// each instantiation thus knows its own.
template <std::size_t index>
void HalvoEventSystem::NoteNativeCall() {
  Log::Info(std::string("NATIVE CALL ") + kOnlyNoted[index]);
}

// The strings are the names that native code sends, so they must stay as they are even if a method
// is renamed. Several differ from the event behind them: "OnLocMgrConfigurationLoaded" raises
// onConfigurationLoadedEvent, while "OnConfigurationLoaded" raises onConfigurationLoaded, which is
// another event.
void HalvoEventSystem::Members(MemberList& list) {
  using Hub = HalvoEventSystem;
  HalvoSingleton::Members(list);
  list.Operation("OnLocationLoaded", &Hub::OnLocationLoaded);
  list.Operation("OnLocationFailed", &Hub::OnLocationFailed);
  list.Operation("OnShown", &Hub::OnShown);
  list.Operation("OnShownFailed", &Hub::OnShownFailed);
  list.Operation("OnClosed", &Hub::OnClosed);
  list.Operation("OnLocMgrConfigurationLoaded", &Hub::Raise<&Hub::onConfigurationLoadedEvent>);
  list.Operation("OnRewardedAdIsReady", &Hub::Raise<&Hub::onRewardedAdIsReadyEvent>);
  list.Operation("OnRewardedAdIsNotReady", &Hub::Raise<&Hub::onRewardedAdIsNotReadyEvent>);
  list.Operation("OnRewardedAdWillShow", &Hub::OnRewardedAdWillShow);
  list.Operation("OnRewardedAdDidClose", &Hub::OnRewardedAdDidClose);
  list.Operation("OnRewardedAdShouldReward", &Hub::OnRewardedAdShouldReward);
  list.Operation("OnRewardedAdShouldNotReward", &Hub::OnRewardedAdShouldNotReward);
  list.Operation("OnRewardedAdDidCloseWithResult", &Hub::OnRewardedAdDidCloseWithResult);
  list.Operation("onBannerShown", &Hub::Raise<&Hub::onBannerShownEvent>);
  list.Operation("onBannerFailed", &Hub::onBannerFailed);
  list.Operation("onBannerConfigurationUpdate", &Hub::Raise<&Hub::onBannerConfigurationUpdateEvent>);
  list.Operation("onBannerWillDisplay", &Hub::Raise<&Hub::onBannerWillDisplayEvent>);
  list.Operation("onBannerClose", &Hub::Raise<&Hub::onBannerCloseEvent>);
  list.Operation("onBannerHidden", &Hub::Raise<&Hub::onBannerHiddenEvent>);
  list.Operation("OnSplashAdded", &Hub::OnSplashAdded);
  list.Operation("OnSplashRemoved", &Hub::OnSplashRemoved);
  list.Operation("OnHalvoReady", &Hub::Raise<&Hub::onHalvoReady_>);
  list.Operation("OnConfigurationReady", &Hub::OnConfigurationReady);
  list.Operation("OnConfigurationLoaded", &Hub::Raise<&Hub::onConfigurationLoaded>);
  list.Operation("onStartAnimationEnded", &Hub::Raise<&Hub::onStartAnimationEndedEvent>);
  list.Operation("onPlaySound", &Hub::onPlaySound);
  list.Operation("OnRemoteConsentModeReady", &Hub::OnRemoteConsentModeReady);
  list.Operation("OnPermissionsRequestResult", &Hub::OnPermissionsRequestResult);
  list.Operation("OnCDPUpdate", &Hub::OnCDPUpdate);
  list.Operation("OnCDPStoreChange", &Hub::OnCDPStoreChange);
  list.Operation("OnRequestEngagementComplete", &Hub::OnRequestEngagementComplete);
  list.Operation("CallSocialSignOutEvent", &Hub::Raise<&Hub::onSocialSignOut>);
  list.Operation("OnNativeAndroidResume", &Hub::OnNativeAndroidResume);
  list.Operation("applicationDidBecomeActive", &Hub::applicationDidBecomeActive);
  // Expands to one Operation call per entry of kOnlyNoted, pairing name i with NoteNativeCall<i>.
  [&]<std::size_t... i>(std::index_sequence<i...>) {
    (list.Operation(kOnlyNoted[i], &Hub::NoteNativeCall<i>), ...);
  }
  (std::make_index_sequence<std::size(kOnlyNoted)>());
}

// ---- Locations

void HalvoEventSystem::OnLocationLoaded(std::string message) {
  const auto [location, attributes] = ReadPhoneMessage<LocationMessage>(message);
  onLocationLoadedEvent.Raise(location, attributes);
}

void HalvoEventSystem::OnLocationFailed(std::string message) {
  const auto [location, error] = ReadPhoneMessage<FailureMessage>(message);
  onLocationFailedEvent.Raise(location, error);
}

void HalvoEventSystem::OnShown(std::string message) {
  const auto [location, attributes] = ReadPhoneMessage<LocationMessage>(message);
  BlockTouches();
  onShownEvent.Raise(location, attributes);
}

void HalvoEventSystem::OnShownFailed(std::string message) {
  const auto [location, attributes] = ReadPhoneMessage<LocationMessage>(message);
  PauseGameMusicEventNotification(attributes, false, MUSIC_PAUSE_CALLER_LOC_MGR);
  onShownFailedEvent.Raise(location, attributes);
}

void HalvoEventSystem::OnClosed(std::string message) {
  const auto [location, attributes] = ReadPhoneMessage<LocationMessage>(message);
  // Touches are freed before listeners hear of the closing. If one of them opens the next ad at
  // once, its new block is not undone here.
  UnblockTouches();
  PauseGameMusicEventNotification(attributes, false, MUSIC_PAUSE_CALLER_LOC_MGR);
  onClosedEvent.Raise(location, attributes);
}

// ---- Videos for a reward

void HalvoEventSystem::OnRewardedAdWillShow() {
  Log::Info("HalvoEventSystem::OnRewardedAdWillShow.");
  // Forgets any half outcome of an earlier video, which would otherwise count for this one.
  video_ = {};
  onRewardedAdWillShowEvent.Raise();
}

void HalvoEventSystem::OnRewardedAdDidClose() {
  Log::Info("HalvoEventSystem::OnRewardedAdDidClose.");
  video_.isClosed = true;
  PauseGameMusicEventNotification(kPlaysMusic, false, MUSIC_PAUSE_CALLER_REWARDED_ADS);
  OnRewardedAdDidCloseWithResult();
}

void HalvoEventSystem::OnRewardedAdShouldReward() {
  Log::Info("HalvoEventSystem::OnRewardedAdShouldReward.");
  video_.isWatched = true;
  OnRewardedAdDidCloseWithResult();
}

void HalvoEventSystem::OnRewardedAdShouldNotReward() {
  Log::Info("HalvoEventSystem::OnRewardedAdShouldNotReward.");
  video_.isWatched = false;
  OnRewardedAdDidCloseWithResult();
}

// Closing and result may come in either order. Each stores its half and calls this, and only the
// call that finds both raises the event. If the video closes first, that call stops at the missing
// result and the later reward raises true.
void HalvoEventSystem::OnRewardedAdDidCloseWithResult() {
  if (!video_.isClosed)
    return Log::Info("HalvoEventSystem::OnRewardedAdDidCloseWithResult did not get close yet.");
  // Tests whether there is a result, not what it is: an optional that holds false passes, and the
  // event is raised with false.
  if (!video_.isWatched)
    return Log::Info("HalvoEventSystem::OnRewardedAdDidCloseWithResult did not get result yet.");
  Log::Info("HalvoEventSystem::OnRewardedAdDidCloseWithResult got result and close.");
  // The next video may begin, or be refused, inside the event.
  const bool isWatched = *std::exchange(video_, {}).isWatched;
  onRewardedAdDidClosedWithResultEvent.Raise(isWatched);
}

// ---- Banners, splash, sound

void HalvoEventSystem::onBannerFailed() {
  Log::Info("HalvoEventSystem: Banners failed !!");
  onBannerFailedEvent.Raise();
}

void HalvoEventSystem::OnSplashAdded() {
  BlockTouches();
  onSplashAdded.Raise();
  PauseGameMusicEventNotification(kPlaysMusic, true, MUSIC_PAUSE_CALLER_SPLASH);
}

void HalvoEventSystem::OnSplashRemoved() {
  UnblockTouches();
  onSplashRemoved.Raise();
  PauseGameMusicEventNotification(kPlaysMusic, false, MUSIC_PAUSE_CALLER_SPLASH);
}

// Only the last loaded sound is kept. The same path again is answered at once, and a different one
// is loaded first, so its event comes later.
void HalvoEventSystem::onPlaySound(std::string path) {
  if (sound_ && path == soundPath_) return onPlaySoundEvent.Raise(sound_);
  Run(LoadSound(std::move(path)));
}

// The path is taken by value so that the coroutine owns it across the wait; a reference could
// outlive the caller's string.
Routine HalvoEventSystem::LoadSound(std::string path) {
  const WebRequest request = WebRequest::Get("file://" + path);
  co_await request;
  const std::shared_ptr<SoundClip> sound = request.Sound();
  // After a failed load no event is raised, and the sound kept before stays usable under its own
  // path.
  if (!sound) co_return;
  soundPath_ = path;
  sound_ = sound;
  onPlaySoundEvent.Raise(sound);
}

// Notes for each caller whether it wants silence, and tells the game only when the request agrees
// with all of them together. If the splash still pauses and a rewarded ad sends false, the
// combined state is true, so the music is not resumed yet.
void HalvoEventSystem::PauseGameMusicEventNotification(std::int64_t attributes, bool pause,
                                                       const std::string& caller) {
  musicPauses_[caller] = pause;
  // The mark stays set until a call gets as far as the last line, so a request held back by a
  // visible location still counts in a later call, even one whose attributes lack the bit.
  if ((attributes & kPlaysMusic) != 0) isMusicAsked_ = true;
  const Ref<HalvoMgr> manager = HalvoMgr::Instance();
  if (manager && manager->NativeHalvoStarted()) {
    const auto locations = manager->GetLocationManagerService();
    if (locations && locations->IsViewVisible()) return;
  }
  if (manager && manager->DebugMode()) {
    for (const auto& [name, isPausing] : musicPauses_)
      Log::Info("Current music pause dictionary entry :: " + name + ", " + Text(isPausing));
  }
  const bool isPaused = std::ranges::any_of(musicPauses_, [](const auto& entry) { return entry.second; });
  // The exchange clears the mark even when the two values differ, so each request is weighed once.
  // A pause always agrees, since the caller's own entry was just set to true.
  if (std::exchange(isMusicAsked_, false) && pause == isPaused) pauseGameMusicEvent.Raise(pause);
}

// ---- Touches

// An ad that cannot be covered is still shown.
void HalvoEventSystem::BlockTouches() {
  OnBlockTouchesEvent.Raise(true);
  onBlockTouches.Raise(true);
  // The first call creates the block and later ones cover again. The cast to void gives both
  // branches of the conditional the same type.
  Guard(this, [&] { touchBlock_ ? touchBlock_->Cover() : void(touchBlock_.emplace()); });
}

void HalvoEventSystem::UnblockTouches() {
  OnBlockTouchesEvent.Raise(false);
  onBlockTouches.Raise(false);
  // Blocks are not counted: one unblock ends them all, however many calls to BlockTouches came
  // before.
  touchBlock_.reset();
}

// The scene may change under the ad.
void HalvoEventSystem::OnFrame() {
  if (touchBlock_) touchBlock_->Cover();
}

// ---- Settings, permissions, the player's other devices

void HalvoEventSystem::OnConfigurationReady() {
  onConfigurationReady.Raise();
  OnGLDReady.Raise();
}

void HalvoEventSystem::OnRemoteConsentModeReady(std::string message) {
  Log::Info("HalvoEventSystem::OnRemoteConsentModeReady jsonMessage: " + message);
  // With no listener the message is not even parsed. Otherwise text that holds no known form type
  // is reported as NONE.
  if (OnRemoteConsentModeReadyEvent.Empty())
    return Log::Info("HalvoEventSystem::OnRemoteConsentModeReadyEvent is null");
  OnRemoteConsentModeReadyEvent.Raise(ReadConsentFormType(message).value_or(ConsentFormType::NONE));
}

void HalvoEventSystem::OnPermissionsRequestResult(std::string message) {
  Log::Info("HalvoEventSystem::OnPermissionsRequestResult: " + message);
  const auto [permissions, granted] = AndroidPermissionsWrapper::ReadResult(message);
  // The wrapper may be absent; the hub's own event is raised either way.
  if (const auto wrapper = AndroidPermissionsWrapper::Instance())
    wrapper->PassOnRequestPermissionsResult(permissions, granted);
  OnRequestPermissionsResultEvent.Raise(permissions, granted);
}

void HalvoEventSystem::OnCDPUpdate(std::string message) {
  OnCDPUpdateEvent.Raise(Split(ReadPhoneMessage<ChangeMessage>(message).keysChanged, ";"));
}

void HalvoEventSystem::OnCDPStoreChange(std::string message) {
  const auto [keys, reason] = ReadPhoneMessage<ChangeMessage>(message);
  // Only reason 1 means a change of account. Any other number, including the default 0, is
  // reported as a server change.
  OnCDPStoreChangeEvent.Raise(Split(keys, ";"),
                              reason == 1 ? CDPReason::ACCOUNT_CHANGE : CDPReason::SERVER_CHANGE);
}

void HalvoEventSystem::OnRequestEngagementComplete(std::string message) {
  DataElement answer;
  try {
    answer = DataElement::Parse(message);
  } catch (const JsonError&) {
    // A parse error ends here, so bad text from the native side does not throw into the caller;
    // answer keeps its default value.
    Log::Info("Didn't manage to convert from json string " + message);
  }
  OnRequestEngagementCompleteEvent.Raise(
      answer.ContainsKey("decisionPoint") ? answer["decisionPoint"].ToString() : "", answer["parameters"]);
}

std::optional<std::string> HalvoEventSystem::OnGetSceneName() const {
  // Without a provider there is no answer at all, which differs from an empty name. With one that
  // returns "Lobby" the text is {"sceneName":"Lobby"}.
  if (!onGetSceneName) return std::nullopt;
  std::string text;
  JsonWriter out(text);
  out.StartObject();
  out.Name("sceneName");
  out.Text(onGetSceneName());
  out.EndObject();
  return text;
}

// ---- The program's life

void HalvoEventSystem::OnNativeAndroidResume() {
  Log::Info("NATIVE CALL OnNativeAndroidResume");
  onResumed();
}

void HalvoEventSystem::applicationDidBecomeActive() {
  Log::Info("NATIVE CALL applicationDidBecomeActive");
  onResumed();
}

// Shared by the Android and iOS entry points above. HalvoMgr must exist by now, as its instance is
// used without a check, and the state ALCRS_NONE is logged but not raised.
void HalvoEventSystem::onResumed() {
  const auto state = HalvoMgr::Instance()->GetAppLifecycleManager().OnResume();
  Log::Info("halvoService resume with state:" + EnumName(state));
  if (state != AppLifeCycleResumeState::ALCRS_NONE) onResumeEvent.Raise(state);
}

// Unlike onResumed, this takes the state from the caller, raises it whatever it is, and waits for
// the end of the frame first.
void HalvoEventSystem::OnResumeEvent(AppLifeCycleResumeState state) {
  Log::Info("HalvoEventSystem: OnResumeEvent - " + EnumName(state));
  Run(RaiseResume(state));
}

Routine HalvoEventSystem::RaiseResume(AppLifeCycleResumeState state) {
  co_await EndOfFrame();
  onResumeEvent.Raise(state);
}

// ---- Messages that others want to hear

void HalvoEventSystem::RegisterNativeCallback(const std::string& message, Callback<std::string> callback) {
  auto& callbacks = nativeCallbacks_[message];
  // Registering an equal callback twice has no effect, so it runs once per message and a single
  // unregister removes it.
  if (std::ranges::find(callbacks, callback) == callbacks.end()) callbacks.push_back(std::move(callback));
}

void HalvoEventSystem::UnregisterNativeCallback(const std::string& message,
                                                const Callback<std::string>& callback) {
  std::erase(nativeCallbacks_[message], callback);
}

void HalvoEventSystem::HalvoEventCallbackFromNative(const std::optional<std::string>& message,
                                                    const std::optional<std::string>& param) {
  const std::string text = param.value_or("");
  if (!message) return Log::Error("P/Invoke HalvoEventCallbackFromNative( NULL ," + text + ")");
  Log::Info("P/Invoke HalvoEventCallbackFromNative(" + *message + "," + text + ")");
  const Ref<HalvoEventSystem> hub = Instance();
  if (!hub) return;
  // Works on a copy, because a callback may register or unregister while the loop runs, which
  // could invalidate the iterators of the stored list.
  const auto callbacks = hub->nativeCallbacks_[*message];
  for (const auto& callback : callbacks) callback.CallGuarded(text);
  // Registered callbacks take the place of the hub's own operation. With one registered for
  // "OnClosed", the handler above does not run, and neither does its unblocking of touches.
  if (callbacks.empty()) hub->Call(*message, text);
}

// Only "OnGetSceneName" can yield text. Other names run their operation for its effect and still
// return nothing, and callbacks registered for a message are not asked here.
std::optional<std::string> HalvoEventSystem::HalvoEventCallbackFromNativeWithReturn(
    const std::string& methodName, const std::string& message) {
  const std::string start = "HalvoEventCallbackFromNativeWithReturn:: " + methodName;
  const Ref<HalvoEventSystem> hub = Instance();
  if (!hub) return std::nullopt;
  std::optional<std::string> answer;
  if (methodName == "OnGetSceneName") {
    answer = hub->OnGetSceneName();
  } else if (!hub->Call(methodName, message)) {
    Log::Info(start + " - not found.");
    return std::nullopt;
  }
  // Also logged after an operation that was found and run, since those leave answer empty.
  if (!answer) Log::Info(start + " - return object is null or not string.");
  return answer;
}

}  // namespace Orvane
