// The phone's game service, its sharing, and the rating of the game, as the framework asks for them. Without
// the publisher's side nothing happens.
#pragma once

#include "engine/injection/Inject.h"
#include "publishing/IRateUsService.h"
#include "publishing/IShareService.h"
#include "publishing/ISocialService.h"

namespace Orvane {

class SocialService : public Injectable, public ISocialService {
 public:
  Event<bool>& onAuthenticateEvent() override { return onAuthenticateEvent_; }
  Event<>& onSignOutEvent() override { return onSignOutEvent_; }
  void SignOut() override;
  void Init() override;
  void Authenticate() override;
  void ReportProgress(const std::string& achievementID, double progress) override;
  void ResetAllAchievements() override;
  void SetPlayerScore(const std::string& leaderboardId, std::int64_t score) override;
  void ShowLeaderboard() override;
  void ShowAchievements() override;
  bool IsAuthenticated() const override;
  std::string SocialId() const override;

  void OnInjected() override;

 private:
  void OnAuthenticate(bool success) { onAuthenticateEvent_.Raise(success); }
  void OnSignOut() { onSignOutEvent_.Raise(); }

  Event<bool> onAuthenticateEvent_;
  Event<> onSignOutEvent_;
};

// The publisher's side does not share pictures with a text yet.
class ShareService : public Object, public IShareService {
 public:
  void Init() override;
  void ShareWithImage(const std::string& /*shareSubject*/, const std::string& /*shareBodyText*/,
                      const std::string& /*appStoreUrl*/, const std::string& /*shareHeadLine*/) override {}
};

// Asks nobody while the game is in no shop, where it could be rated.
class RateUsService : public Injectable, public IRateUsService {
 public:
  void OnInjected() override;
  bool SmallSatisfactionPointReached() override;
  bool LargeSatisfactionPointReached() override;
  // Sets the player's points back when it is time.
  bool ShouldShowRateUs() override;
  // The opposite, with the same effect.
  bool NeverShow() { return !ShouldShowRateUs(); }
  void Show(bool userAction) override;
  void DialogResultEvent(RateUsDialogResult result, bool never, bool userAction) override;
  void SetActive(bool active) override { isActive_ = active; }

 private:
  bool isActive_ = true;
};

}  // namespace Orvane
