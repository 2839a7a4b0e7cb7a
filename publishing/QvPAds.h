// What the phone can show over the game: ads between scenes, videos for a reward, and the publisher's other
// games. Nothing comes unasked but the open ad, which belongs to the start of the program.
#pragma once

#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "publishing/QvPCore.h"

namespace Orvane {

// What they have in common. Whoever asks for one to be shown is told of its end exactly once: inside the call
// when it is refused.
class QvPAds : public QvPService {
 public:
  // Whether there is one to show.
  bool IsReady() { return Call<bool>(isReady_); }
  // That has changed.
  Event<bool> ReadyEvent;

 protected:
  QvPAds(const char* getter, const char* failure, QvPCore::Flag flag, const char* show = "show",
         const char* isReady = "isReady")
      : QvPService(getter, failure), flag_(flag), show_(show), isReady_(isReady) {}

  // False when it is refused. "onClosed" gets whether a reward was earned.
  bool ShowAt(const std::string& location, Callback<bool> onClosed);
  void Close(bool shouldReward = false);
  // Whether there is one now.
  bool TellReady(const std::string& message);
  bool IsIncluded() const override { return QvPCore::Instance()->IsIncluded(flag_, false); }

 private:
  QvPCore::Flag flag_;
  const char* show_;
  const char* isReady_;
  Callback<bool> onClosed_;
};

class QvPInterstitials : public QvPAds {
 public:
  QvPInterstitials();
  bool Show(const std::string& location, Callback<> onContinue);
  void Members(MemberList& list) override;

 private:
  void OnInterstitialLoaded(std::string message);
  void OnInterstitialClosed(std::string message);
};

class QvPRewardedAds : public QvPAds {
 public:
  QvPRewardedAds();
  // True for who has watched it to the end.
  bool Show(const std::string& location, Callback<bool> onResult);
  void Members(MemberList& list) override;

 private:
  void OnRewardedAdsReady(std::string message);
  void OnRewardedAdsClosed(std::string message);
};

class QvPCrossPromotion : public QvPAds {
 public:
  QvPCrossPromotion();
  bool Show(const std::string& location, Callback<> onContinue);
  void Members(MemberList& list) override;

 private:
  void OnCrossPromotionReady(std::string message);
  void OnCrossPromotionShown();
  void OnCrossPromotionClosed();
};

class QvPPromotion : public QvPAds {
 public:
  QvPPromotion();
  bool ShowStand(const std::string& location, Callback<> onContinue);
  void Members(MemberList& list) override;

 private:
  void OnPromotionLoaded(std::string message);
  void OnPromotionClosed();
};

// What an ad has earned.
struct QvPILRDData {
  double revenue = 0;
  std::string currency, precision, responseId, network;

  void Members(MemberList& list);
};

class QvPOpenAds : public Component {
 public:
  // The game may begin. Without a record there was no ad.
  Event<std::optional<QvPILRDData>> OnShowingOpenAdsHasFinished;
  // The template of the screen that covers the game until then; empty for the usual one.
  std::string CustomLoadingScreen;

  void Members(MemberList& list) override;

 private:
  void ShowLoadingScreen();
  void CloseLoadingScreen(std::string message);
  void OnOpenAdShown();
  void OnOpenAdClosed(std::string message);

  Ref<SceneObject> loadingScreen_;
};

}  // namespace Orvane
