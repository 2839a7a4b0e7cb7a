// The phone's game service: signing in, achievements, leaderboards.
#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Format.h"
#include "foundation/CoreLogger.h"
#include "kernel/Service.h"

namespace Orvane {

class ISocialService {
 public:
  virtual ~ISocialService() = default;
  // With whether the player is signed in now.
  virtual Event<bool>& onAuthenticateEvent() = 0;
  virtual Event<>& onSignOutEvent() = 0;
  virtual void SignOut() = 0;
  virtual void Init() = 0;
  virtual void Authenticate() = 0;
  // In percent.
  virtual void ReportProgress(const std::string& achievementID, double progress) = 0;
  virtual void ResetAllAchievements() = 0;
  virtual void SetPlayerScore(const std::string& leaderboardId, std::int64_t score) = 0;
  virtual void ShowLeaderboard() = 0;
  virtual void ShowAchievements() = 0;
  virtual bool IsAuthenticated() const = 0;
  // Empty until the player has signed in.
  virtual std::string SocialId() const = 0;
};

// Nobody ever signs in.
class NullSocialProvider : public NullService, public ISocialService {
 public:
  Event<bool>& onAuthenticateEvent() override { return onAuthenticateEvent_; }
  Event<>& onSignOutEvent() override { return onSignOutEvent_; }
  void SignOut() override { Note("sign out"); }
  void Init() override { Note("init called"); }
  void Authenticate() override { Note("authenticate user called"); }
  void ReportProgress(const std::string& achievementID, double progress) override {
    Note(Format("reporting achievement {0}: {1}", achievementID, progress));
  }
  void ResetAllAchievements() override { Note("resetting achievements"); }
  void SetPlayerScore(const std::string& leaderboardId, std::int64_t score) override {
    Note(Format("reporting for leaderboard {0}: {1}", leaderboardId, score));
  }
  void ShowLeaderboard() override { Note("Leaderboard showing"); }
  void ShowAchievements() override { Note("Achievements showing"); }
  bool IsAuthenticated() const override { return false; }
  std::string SocialId() const override { return ""; }

 private:
  static void Note(const std::string& call) { CoreLogger::LogDebug("NullSocialProvider", call); }

  Event<bool> onAuthenticateEvent_;
  Event<> onSignOutEvent_;
};

}  // namespace Orvane
