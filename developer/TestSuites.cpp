#include "developer/TestSuites.h"

#include "data/SocialStateModel.h"
#include "data/TeamStateModel.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/device/Application.h"
#include "foundation/SequenceExtensions.h"
#include "network/NetworkCheck.h"
#include "network/RegionalService.h"
#include "online/EnergySystemService.h"
#include "online/EventSystemService.h"
#include "online/IStoreManager.h"
#include "online/ITeamSyncService.h"
#include "publishing/IBannerAds.h"
#include "publishing/ILocationManager.h"
#include "publishing/IRewardedAds.h"
#include "publishing/ISocialService.h"

namespace Orvane {
namespace {

using Report = TestSuite::Report;
using enum TestCaseResultCode;

void Succeed(const Report& report, std::string details) {
  report(TestCaseResult::Create(Success, std::move(details)));
}

// An error handler that reports what went wrong.
auto Failing(const Report& report) {
  return [report](std::string error) { report(TestCaseResult::Create(Failure, std::move(error))); };
}

// Reports whether something was shown.
auto Showing(const Report& report) {
  return [report](const std::shared_ptr<LocationResult>& result) {
    report(TestCaseResult::CreateFromCondition(result && result->success, "Successfully shown",
                                               "Failed to show"));
  };
}

}  // namespace

// ---- Energy

void EnergyTestSuite::OnInjected() {
  AddTest(
      [this](const Report& report) {
        energySystemService_->ConsumeEnergy(1);
        Succeed(report, "Success!");
      },
      "Consume Energy", "");
  AddTest(
      [this](const Report& report) {
        energySystemService_->ChargeEnergy(1, false);
        Succeed(report, "Success!");
      },
      "Charge Energy", "");
}

// ---- Events

void EventsTestSuite::OnInjected() {
  const auto internet = TestPrecondition::Create([this] { return networkCheck_->HasInternetConnection(); },
                                                 "No Network Connection");
  const auto available = TestPrecondition::Create(
      [this] { return eventSystemService_->HaveAvailableEvents(); }, "No Available Events");
  const auto current = TestPrecondition::Create([this] { return eventSystemService_->HaveCurrentEvents(); },
                                                "No Current Events");
  const auto named =
      TestPrecondition::Create([this] { return !socialStateModel_->GetPlayerName().value_or("").empty(); },
                               "Cannot register to an event without a defined player name");
  if (named.preCondition()) AddNameTest();
  AddTest(
      [this](const Report& report) {
        eventSystemService_->RegisterToEvent(eventSystemService_->GetAvailableEvents().front()->id)
            .Then([report](const std::shared_ptr<EventStateData>& event) {
              Succeed(report, event->ToLogString());
            })
            .OnError(Failing(report));
      },
      "Register to Event", "", {internet, available, named});
  AddLeaderboardTests({internet, current});
  AddTest([this](const Report&) { eventSystemService_->UpdateEventScore(CurrentEvent(), 10); },
          "Update Event Score", "", {internet, current});
}

void EventsTestSuite::AddNameTest() {
  AddTest(
      [this](const Report& report) {
        const std::string name = "TestUser" + std::to_string(Random::Int(100, 1000));
        socialStateModel_->SetPlayerName(name);
        Succeed(report, "Set player name: " + name);
      },
      "Set Player Name", "");
}

void EventsTestSuite::AddLeaderboardTests(const std::vector<TestPrecondition>& needs) {
  const auto showing = [](const Report& report, const std::string& title) {
    return [report, title](const EventLeaderboardData& board) {
      Succeed(report, Format("{0}\n{1}:{2}\n{3}:{4}", title, "Player Rank:", board.rank,
                             "Leaderboard data:", ArrayString(board.leaderboardData)));
    };
  };
  AddTest(
      [this, showing](const Report& report) {
        eventSystemService_->GetTopLeaderboard(CurrentEvent())
            .Then(showing(report, "Got Top leaderboard:"))
            .OnError(Failing(report));
      },
      "Get top leaderboard", "", needs);
  AddTest(
      [this, showing](const Report& report) {
        eventSystemService_->GetRankAndNeighbours(CurrentEvent())
            .Then(showing(report, "Got Neighbors leaderboard:"))
            .OnError(Failing(report));
      },
      "Get neighbors leaderboard", "", needs);
}

std::string EventsTestSuite::CurrentEvent() {
  return eventSystemService_->GetCurrentEvents().front()->id;
}

// ---- Publishing

void PublishingTestSuite::OnInjected() {
  AddLocationTests();
  AddBannerTests();
  const auto hasMoreApps = [this] { return locationManager_->IsReady(ApplicationLocation::MoreApps); };
  AddTest(
      [this, hasMoreApps](const Report& report) {
        report(TestCaseResult::CreateFromCondition(hasMoreApps(), "More Apps Available",
                                                   "More Apps Unavailable"));
        requestAppShelfSignal_->Dispatch();
      },
      "MoreApps", "", hasMoreApps(), "More apps location is not ready");
}

void PublishingTestSuite::AddLocationTests() {
  AddTest(
      [this](const Report& report) {
        locationManager_->Show(ApplicationLocation::AppLoaded).Then(Showing(report)).OnError(Failing(report));
      },
      "Show Session Start", "", locationManager_->IsReady(ApplicationLocation::AppLoaded),
      "Session Start location is not ready");
  AddTest(
      [this](const Report& report) {
        rewardedAds_->ShowAd()
            .Then([report](bool isShown) {
              report(TestCaseResult::CreateFromCondition(isShown, "Successfully shown", "Failed to show"));
            })
            .OnError(Failing(report));
      },
      "Show Rewarded Ads", "", rewardedAds_->IsAdReady(), "Rewarded ads are not ready");
  AddTest(
      [this](const Report& report) {
        interstitialDoneSignal_->AddOnce(Showing(report));
        requestInterstitialSignal_->Dispatch(nullptr);
      },
      "Show Interstitial", "", locationManager_->IsReady(ApplicationLocation::SceneTransitions),
      "Scene Transitions location is not ready");
}

void PublishingTestSuite::AddBannerTests() {
  const std::string missing = "Banner ads are not active";
  AddTest(
      [this](const Report& report) {
        bannerAds_->Show().Then([report] { Succeed(report, "Successfully shown"); });
      },
      "Show Banners", "", bannerAds_->IsActive(), missing);
  AddTest([this](const Report& report) { bannerAds_->Hide().Then([report] { Succeed(report, ""); }); },
          "Hide Banners", "", bannerAds_->IsActive(), missing);
}

// ---- Requests

void RequestsTestSuite::OnInjected() {
  AddTest(
      [this](const Report& report) {
        logger_->Info("Dummy test");
        Succeed(report, "Success!");
      },
      "", "");
  AddTest(
      [this](const Report& report) {
        logger_->Info("Dummy failing test");
        report(TestCaseResult::Create(Failure, "Failed"));
      },
      "", "");
}

// ---- Social

void SocialTestSuite::OnInjected() {
  const auto add = [this](void (ISocialService::*show)(), const std::string& description,
                          const std::string& expected) {
    AddTest(
        [this, show, expected](const Report& report) {
          (socialService_.Get()->*show)();
          report(TestCaseResult::Create(Inconclusive, "Expecting user to see native UI " + expected));
        },
        description, "", networkCheck_->HasInternetConnection(), "No network connection");
  };
  const bool isAndroid = Application::Platform() == RuntimePlatform::Android;
  add(&ISocialService::Init, std::string("Connect to ") + (isAndroid ? "GooglePlay" : "Game Center"),
      "notifying of connection");
  add(&ISocialService::ShowLeaderboard, "Show Leaderboard", "popup");
  add(&ISocialService::ShowAchievements, "Show Achievements", "popup");
}

// ---- Store

void StoreTestSuite::OnInjected() {
  AddTest(
      [this](const Report& report) {
        const bool isAny = storeManager_->AnyItemAvailableToBuy(CurrencyType::AutoDetect);
        report(TestCaseResult::Create(Inconclusive, isAny ? "True" : "False"));
      },
      "Any Item Available To Buy", "Returns True/False");
}

// ---- Teams

void TeamsTestSuite::OnInjected() {
  AddTest(
      [this](const Report& report) {
        regionalService_->GetCountryName(true)
            .Then([report](const std::string& name) { Succeed(report, "Country name:" + name); })
            .OnError(Failing(report));
      },
      "Get Country", "");
  AddTest(
      [this](const Report&) {
        teamSyncService_->GetTeamsByName("I").Then({this, &TeamsTestSuite::LogTeams});
      },
      "Get Teams by name", "");
}

void TeamsTestSuite::LogTeams(ListOf<TeamData> teams) {
  for (const auto& team : teams) logger_->Info(team->ToString());
}

}  // namespace Orvane
