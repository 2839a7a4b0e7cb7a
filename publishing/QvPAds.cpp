/*
 * Carries requests to show something from the game to the phone, and the phone's answers back.
 * Each wrapper brings its getter, its settings flag and the operations it lists; showing, closing
 * and readiness run through QvPAds. ShowAt keeps the caller's callback once the phone has
 * accepted, and the later closing message leads through the wrapper's handler to Close, which
 * hands the result to that callback. Readiness messages go through TellReady to the listeners of
 * ReadyEvent. QvPOpenAds stands apart: it makes no call to the phone here and only reacts to its
 * messages.
 */
#include "publishing/QvPAds.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Record.h"
#include "engine/scene/Template.h"
#include "publishing/PhoneMessage.h"

namespace Orvane {
namespace {

using Services = QvPIncludedServicesScriptableObject;

struct LoadedMessage {
  bool loaded = false;
  std::string error;

  void Members(MemberList& list) {
    list("loaded", loaded);
    list("error", error);
  }
};

// Of videos and of the loading screen.
struct ClosedMessage {
  bool shouldReward = false, result = false;

  void Members(MemberList& list) {
    list("shouldReward", shouldReward);
    list("result", result);
  }
};

// Fits a callback without a result to ShowAt by dropping the flag. It therefore runs after a
// refusal just as after a closing; only the return value of the show call tells the two apart.
Callback<bool> Plain(Callback<> onContinue) {
  return [onContinue = std::move(onContinue)](bool /*shouldReward*/) { onContinue(); };
}

}  // namespace

// ---- QvPAds

// The phone never answers inside the call. One that it refuses must not take the place of one that is shown.
bool QvPAds::ShowAt(const std::string& location, Callback<bool> onClosed) {
  // A service that is left out or missing gives false here as well, so the caller is told at once
  // and does not wait for a closing message.
  if (!Call<bool>(show_, location)) {
    onClosed(false);
    return false;
  }
  onClosed_ = std::move(onClosed);
  return true;
}

// The next one may be shown inside the call.
void QvPAds::Close(bool shouldReward) {
  // The member is emptied before the callback runs. Were it cleared afterwards, a callback that
  // shows the next one would have its own new callback wiped, and nobody would hear of that end.
  std::exchange(onClosed_, {})(shouldReward);
}

bool QvPAds::TellReady(const std::string& message) {
  const bool isLoaded = ReadPhoneMessage<LoadedMessage>(message).loaded;
  ReadyEvent.Raise(isLoaded);
  return isLoaded;
}

// ---- QvPInterstitials

QvPInterstitials::QvPInterstitials()
    : QvPAds("getInterstitials", "QvPInterstitials::AndroidImpl: failed to get native instance.",
             &Services::interstitials) {}

// The quoted names are what the phone's messages call, so they must stay as the phone knows them
// even if a method here is renamed.
void QvPInterstitials::Members(MemberList& list) {
  QvPAds::Members(list);
  list.Operation("OnInterstitialLoaded", &QvPInterstitials::OnInterstitialLoaded);
  list.Operation("OnInterstitialClosed", &QvPInterstitials::OnInterstitialClosed);
}

bool QvPInterstitials::Show(const std::string& location, Callback<> onContinue) {
  return ShowAt(location, Plain(std::move(onContinue)));
}

void QvPInterstitials::OnInterstitialLoaded(std::string message) {
  Log::Info("InterstitialsDelegate::OnLoaded: " + message);
  TellReady(message);
}

void QvPInterstitials::OnInterstitialClosed(std::string message) {
  Log::Info("InterstitialsDelegate:: OnInterstitialClosed: " + message);
  Close();
}

// ---- QvPRewardedAds

QvPRewardedAds::QvPRewardedAds()
    : QvPAds("getRewardedAds", "QvPRewardedAds::AndroidImpl: failed to get native instance.",
             &Services::rvs) {}

void QvPRewardedAds::Members(MemberList& list) {
  QvPAds::Members(list);
  list.Operation("OnRewardedAdsReady", &QvPRewardedAds::OnRewardedAdsReady);
  list.Operation("OnRewardedAdsClosed", &QvPRewardedAds::OnRewardedAdsClosed);
}

bool QvPRewardedAds::Show(const std::string& location, Callback<bool> onResult) {
  return ShowAt(location, std::move(onResult));
}

void QvPRewardedAds::OnRewardedAdsReady(std::string message) {
  Log::Info("RewardedAdsDelegate::OnRewardedAdsReady: " + message);
  TellReady(message);
}

void QvPRewardedAds::OnRewardedAdsClosed(std::string message) {
  Log::Info("RewardedAdsDelegate::OnRewardedAdsClosed: " + message);
  // The flag decides what the caller of Show gets. A refused request gives the same false as a
  // video closed without a reward.
  Close(ReadPhoneMessage<ClosedMessage>(message).shouldReward);
}

// ---- QvPCrossPromotion

QvPCrossPromotion::QvPCrossPromotion()
    : QvPAds("getCrossPromotion", "QvPCrossPromotion::AndroidImpl: failed to get native instance.",
             &Services::promotion) {}

void QvPCrossPromotion::Members(MemberList& list) {
  QvPAds::Members(list);
  list.Operation("OnCrossPromotionReady", &QvPCrossPromotion::OnCrossPromotionReady);
  list.Operation("OnCrossPromotionShown", &QvPCrossPromotion::OnCrossPromotionShown);
  list.Operation("OnCrossPromotionClosed", &QvPCrossPromotion::OnCrossPromotionClosed);
}

bool QvPCrossPromotion::Show(const std::string& location, Callback<> onContinue) {
  return ShowAt(location, Plain(std::move(onContinue)));
}

void QvPCrossPromotion::OnCrossPromotionReady(std::string message) {
  if (TellReady(message)) return Log::Info("CrossPromotionDelegate::OnCrossPromotionReady: ready");
  Log::Warning("CrossPromotionDelegate::OnCrossPromotionReady: not ready. error - " +
               ReadPhoneMessage<LoadedMessage>(message).error);
}

void QvPCrossPromotion::OnCrossPromotionShown() {
  Log::Info("CrossPromotionDelegate::OnCrossPromotionShown: ");
}

void QvPCrossPromotion::OnCrossPromotionClosed() {
  Log::Info("CrossPromotionDelegate::OnCrossPromotionClosed: ");
  Close();
}

// ---- QvPPromotion

QvPPromotion::QvPPromotion()
    : QvPAds("getPromotion", "QvPPromotion::AndroidImpl: failed to get native instance.",
             &Services::promotion, "showStand", "isStandReady") {}

// Shares its settings flag with QvPCrossPromotion, so both are switched together, but uses the
// phone's showStand and isStandReady in place of show and isReady.
void QvPPromotion::Members(MemberList& list) {
  QvPAds::Members(list);
  list.Operation("OnPromotionLoaded", &QvPPromotion::OnPromotionLoaded);
  list.Operation("OnPromotionClosed", &QvPPromotion::OnPromotionClosed);
}

bool QvPPromotion::ShowStand(const std::string& location, Callback<> onContinue) {
  return ShowAt(location, Plain(std::move(onContinue)));
}

void QvPPromotion::OnPromotionLoaded(std::string message) {
  TellReady(message);
}

void QvPPromotion::OnPromotionClosed() {
  Log::Info("PromotionDelegate::OnPromotionClosed");
  Close();
}

// ---- QvPOpenAds

void QvPILRDData::Members(MemberList& list) {
  list("revenue", revenue);
  list("currency", currency);
  list("precision", precision);
  list("responseId", responseId);
  list("network", network);
}

void QvPOpenAds::Members(MemberList& list) {
  Component::Members(list);
  list.Operation("ShowLoadingScreen", &QvPOpenAds::ShowLoadingScreen);
  list.Operation("CloseLoadingScreen", &QvPOpenAds::CloseLoadingScreen);
  list.Operation("OnOpenAdShown", &QvPOpenAds::OnOpenAdShown);
  list.Operation("OnOpenAdClosed", &QvPOpenAds::OnOpenAdClosed);
}

void QvPOpenAds::ShowLoadingScreen() {
  // One screen at a time: a second would overwrite the reference that CloseLoadingScreen needs to
  // remove the first.
  if (loadingScreen_) return;
  const std::string name =
      CustomLoadingScreen.empty() ? "Prefabs/QvPOpenAdsLoadingScreenCanvas" : CustomLoadingScreen;
  const auto screen = Resources::Load<Template>(name);
  if (!screen) return Log::Error("There is no loading screen \"" + name + "\"");
  loadingScreen_ = Instantiate(screen);
  // The screen has to outlast scene changes until the phone asks for its removal.
  Scenes::KeepAlive(loadingScreen_);
}

void QvPOpenAds::CloseLoadingScreen(std::string message) {
  if (loadingScreen_) Destroy(loadingScreen_);
  // A true result ends the wait without an ad, hence the empty record. With false nothing is
  // raised here, and listeners go on waiting for OnOpenAdClosed.
  if (ReadPhoneMessage<ClosedMessage>(message).result) OnShowingOpenAdsHasFinished.Raise({});
}

void QvPOpenAds::OnOpenAdShown() {
  Log::Info("OpenAdsDelegate::OnOpenAdShown: ");
}

void QvPOpenAds::OnOpenAdClosed(std::string message) {
  Log::Info("OpenAdsDelegate::OnOpenAdClosed:message=" + message);
  // A record is passed here in every case, which is how listeners tell this end from the empty one
  // of CloseLoadingScreen.
  OnShowingOpenAdsHasFinished.Raise(ReadPhoneMessage<QvPILRDData>(message));
}

}  // namespace Orvane
