// One suite for each service that only shows on a real phone and with a real server whether it works. The
// panel has a button for each.
#pragma once

#include <string>

#include "data/StoredData.h"
#include "developer/TestSuite.h"
#include "publishing/PublishingSignals.h"

namespace Orvane {

class EnergySystemService;
class EventSystemService;
class IBannerAds;
class ILocationManager;
class IRewardedAds;
class ISocialService;
class IStoreManager;
class ITeamSyncService;
class NetworkCheck;
class RegionalService;
class SocialStateModel;
class TeamData;
struct EventLeaderboardData;

class EnergyTestSuite : public TestSuite {
 public:
  void OnInjected() override;

 private:
  Inject<EnergySystemService> energySystemService_{this};
};

class EventsTestSuite : public TestSuite {
 public:
  void OnInjected() override;

 private:
  void AddNameTest();
  void AddLeaderboardTests(const std::vector<TestPrecondition>& needs);
  std::string CurrentEvent();

  Inject<EventSystemService> eventSystemService_{this};
  Inject<SocialStateModel> socialStateModel_{this};
  Inject<NetworkCheck> networkCheck_{this};
};

// Whether there is something to show is asked when the suite is opened.
class PublishingTestSuite : public TestSuite {
 public:
  void OnInjected() override;

 private:
  void AddLocationTests();
  void AddBannerTests();

  Inject<IRewardedAds> rewardedAds_{this};
  Inject<ILocationManager> locationManager_{this};
  Inject<IBannerAds> bannerAds_{this};
  Inject<RequestAppShelfSignal> requestAppShelfSignal_{this};
  Inject<RequestInterstitialSignal> requestInterstitialSignal_{this};
  Inject<InterstitialDoneSignal> interstitialDoneSignal_{this};
};

// Shows how the two colours look until requests between friends have tests of their own.
class RequestsTestSuite : public TestSuite {
 public:
  void OnInjected() override;
};

class SocialTestSuite : public TestSuite {
 public:
  void OnInjected() override;

 private:
  Inject<ISocialService> socialService_{this};
  Inject<NetworkCheck> networkCheck_{this};
};

class StoreTestSuite : public TestSuite {
 public:
  void OnInjected() override;

 private:
  Inject<IStoreManager> storeManager_{this};
};

class TeamsTestSuite : public TestSuite {
 public:
  void OnInjected() override;

 private:
  void LogTeams(ListOf<TeamData> teams);

  Inject<RegionalService> regionalService_{this};
  Inject<ITeamSyncService> teamSyncService_{this};
};

}  // namespace Orvane
