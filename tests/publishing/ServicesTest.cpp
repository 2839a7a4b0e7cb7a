// What the publisher's side knows of the player and the game, and to whom it tells that.
#include "data/AssetData.h"
#include "engine/assets/WebRequest.h"
#include "engine/injection/Context.h"
#include "foundation/QvPlayerPrefs.h"
#include "kernel/IRoutineRunner.h"
#include "network/ConnectionHandler.h"
#include "network/RegionalService.h"
#include "network/RemoteImageService.h"
#include "publishing/HalvoAndroidPermissionsWrapper.h"
#include "publishing/HalvoUtils.h"
#include "publishing/SocialNotConnectedCanvas.h"
#include "publishing/SocialService.h"
#include "publishing/TovoAnalyticsProvider.h"
#include "tests/publishing/HalvoTest.h"
#include "tests/support/WebServer.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// ---- Events

class AnalyticsTest : public HalvoTest {
 protected:
  AnalyticsTest() { Start(); }
  // What the phone was told, one line each.
  std::vector<std::string> Told() {
    std::vector<std::string> lines;
    for (const NativeCall& call : phone.Calls()) {
      if (call.className != "Analytics" && call.className != "AppsFlyer" && call.className != "PopUpMgr")
        continue;
      std::string line = call.method;
      for (const NativeValue& value : call.arguments) {
        if (const auto* text = std::get_if<std::string>(&value)) line += " " + *text;
        if (const auto* number = std::get_if<std::int64_t>(&value)) line += " " + std::to_string(*number);
        if (const auto* number = std::get_if<std::int32_t>(&value)) line += " " + std::to_string(*number);
      }
      lines.push_back(line);
    }
    phone.ForgetCalls();
    return lines;
  }
};

TEST_F(AnalyticsTest, MissionsAndLevelsAreToldInFull) {
  const auto analytics = HalvoMgr::Instance()->GetAnalyticsService();
  analytics->LevelUp("a", "b", 5, {});
  EXPECT_THAT(Told(),
              ElementsAre(R"(addExtras {"userLevel": 5})",
                          R"(logEvent 6 levelUp {"levelUpName": "b", "skinName": "a"})", "setLevel 5"));
  IAnalyticsService::EventParams params{{"missionStartedType", "x"}, {"stage", 2}};
  analytics->MissionStarted(7, "dance", "battle", params);
  const std::string mission =
      R"("missionID": "7", "missionName": "dance", "missionType": "battle", "missionStartedType": "x")";
  EXPECT_THAT(Told(),
              ElementsAre("addExtras {" + mission + "}",
                          "logEvent 6 missionStarted {" + mission + R"(, "stage": 2, "isTutorial": false})"));
  EXPECT_FALSE(params.Has("missionStartedType"));
  analytics->MissionComplete(nullptr);
  EXPECT_THAT(Told(), ElementsAre(R"(logEvent levelComplete {"level": 5, "caller": "ddna"})",
                                  R"(logEvent 6 missionCompleted {"isTutorial": false})",
                                  "removeExtras missionID;missionName;missionType;missionStartedType"));
  // The level outlives the program.
  End();
  Start();
  phone.ForgetCalls();
  params = {{"stage", 2}};
  HalvoMgr::Instance()->GetAnalyticsService()->MissionComplete(&params);
  EXPECT_EQ(Told()[0], R"(logEvent levelComplete {"stage": 2, "level": 5, "caller": "ddna"})");
}

TEST_F(AnalyticsTest, AQuestionThatNobodyDecidesIsAnswered) {
  std::string point;
  Hub().OnRequestEngagementCompleteEvent.Add(
      [&](const std::string& asked, const DataElement& answer) { point = asked + answer.ToString(); });
  EXPECT_FALSE(HalvoMgr::Instance()->GetAnalyticsService()->RequestEngagement("the \"shop\""));
  Frames(2);
  EXPECT_EQ(point, "the \"shop\"{}");
}

// A build without the phone's analytics shows developers what they would get.
TEST_F(AnalyticsTest, WhatIsLeftOutIsNoted) {
  const auto services = Resources::Load<QvPIncludedServicesScriptableObject>("qvpIncludedServices");
  services->analytics = services->appsFlyer = false;
  const auto analytics = HalvoMgr::Instance()->GetAnalyticsService();
  analytics->LogEvent(1, "dance", {{"steps", 3}}, true);
  analytics->MissionComplete(nullptr);
  services->analytics = services->appsFlyer = true;
  EXPECT_THAT(Told(), ElementsAre());
  EXPECT_TRUE(HasLogged(R"(QvPAnalytics::LogEvent (timed): dance {"steps": 3})"));
  EXPECT_TRUE(HasLogged(R"(QvPAppsFlyer::LogEvent: levelComplete {"level": 0, "caller": "ddna"})"));
}

// ---- The player's privacy

TEST_F(HalvoTest, ThePhoneKeepsAgeAndConsent) {
  Start();
  const auto audience = HalvoMgr::Instance()->GetAudience();
  const auto consent = HalvoMgr::Instance()->GetConsentService();
  EXPECT_EQ(audience->GetAudienceMode(), HalvoAudienceMode::MIXED_UNKNOWN);
  audience->SetBirthYear(DateTime::Now().Year() - 9);
  EXPECT_EQ(phone.Calls("setAge").at(0).arguments.at(0), NativeValue(9));
  EXPECT_EQ(audience->GetAudienceMode(), HalvoAudienceMode::CHILDREN);
  for (const auto& [text, expected, hasOption] : {std::tuple("ua", ConsentType::UA, false),
                                                  {"NPA", ConsentType::NPA, true},
                                                  {"pa", ConsentType::PA, true},
                                                  {"", ConsentType::UNKNOWN, false}}) {
    phone.Answer("getConsentStr", text);
    EXPECT_EQ(consent->GetConsent(), expected) << text;
    EXPECT_EQ(consent->ShouldShowPrivacyPolicyOption(), hasOption) << text;
  }
  consent->SetConsent(ConsentType::PA);
  EXPECT_EQ(phone.Calls("setConsent").at(0).arguments.at(0), NativeValue("PA"));
}

// ---- The game service

TEST_F(HalvoTest, WhoeverWantsToSignInHearsWhatCameOfIt) {
  Start();
  const auto social = Make<SocialService>();
  social->onAuthenticateEvent().Add([this](bool success) { events.push_back(success ? "in" : "failed"); });
  social->onSignOutEvent().Add([this] { events.push_back("out"); });
  phone.Answer("signIn", NativeValue());
  social->Authenticate();
  phone.Send("OnSocialSignInSuccess", "a name");
  Frames(2);
  social->SignOut();
  Frames(2);
  EXPECT_THAT(events, ElementsAre("in", "out"));
  EXPECT_FALSE(HasLogged("a name"));

  // Without the internet only who wishes to sign in is told.
  phone.Answer("isConnectedToTheInternet", false);
  const auto panel = [] { return Scenes::FindComponent<SocialNotConnectedCanvas>(); };
  social->Init();
  EXPECT_THAT(events, ElementsAre("in", "out", "failed"));
  EXPECT_FALSE(panel());
  social->Authenticate();
  ASSERT_TRUE(panel());
  RunFor(0.5);
  if (const char* folder = std::getenv("PICTURES")) Play::SaveScreen(Files::Path(folder) / "no-internet.png");
  Play::Tap(panel()->Host().FindNamed("Close"));
  Frames(2);
  EXPECT_FALSE(panel());
  EXPECT_EQ(events.size(), 3u);
}

// ---- Rating the game

class RateUsTest : public HalvoTest {
 protected:
  RateUsTest() { Start(); }
  InShop shop;
  RateUsService service;
};

TEST_F(RateUsTest, AsksAgainAfterThreeMinutesUntilThePlayerSaysNever) {
  EXPECT_TRUE(service.ShouldShowRateUs());
  service.DialogResultEvent(RateUsDialogResult::Later, false, false);
  EXPECT_TRUE(service.ShouldShowRateUs());
  service.DialogResultEvent(RateUsDialogResult::Rate, false, false);
  EXPECT_EQ(phone.Count("OpenAppImpl"), 1);
  RunFor(170);
  EXPECT_FALSE(service.ShouldShowRateUs());
  End();
  Start();
  EXPECT_FALSE(service.ShouldShowRateUs()) << "a new start does not shorten it";
  RunFor(11);
  EXPECT_TRUE(service.ShouldShowRateUs());
  DateTime::SkipClock(3600);
  service.DialogResultEvent(RateUsDialogResult::Rate, false, false);
  DateTime::SkipClock(-3600);
  EXPECT_TRUE(service.ShouldShowRateUs()) << "the clock was an hour ahead";
  service.SetActive(false);
  EXPECT_FALSE(service.ShouldShowRateUs());
  service.SetActive(true);
  service.DialogResultEvent(RateUsDialogResult::Close, true, false);
  End();
  Start();
  EXPECT_FALSE(service.ShouldShowRateUs());
}

TEST_F(RateUsTest, ANewVersionForgetsThePoints) {
  QvPlayerPrefs::SetValue("satisfactionPoints", 9);
  QvPlayerPrefs::SetValue("lastUpdatedVersion", 99);
  EXPECT_TRUE(service.SmallSatisfactionPointReached());
  EXPECT_EQ(QvPlayerPrefs::GetValue("satisfactionPoints", 0), 0);
  EXPECT_EQ(QvPlayerPrefs::GetValue("lastUpdatedVersion", 0), 100);
}

// ---- Permissions

TEST_F(HalvoTest, AllWhoAskForPermissionsGetTheNextAnswer) {
  binder->Bind<Logger>().ToValue(Ref<Logger>(Log::Main()));
  AndroidPermissionsWrapper::Reset();
  const auto permissions = Make<HalvoAndroidPermissionsWrapper>();
  Phone::Refuse("b");
  for (int i = 0; i < 2; ++i) {
    permissions->RequestPermissions({"a", "b"}).Then([this](const PermissionRequestResult& result) {
      events.push_back(result.ToString());
    });
  }
  Frames(3);
  EXPECT_THAT(events, ElementsAre("[a: True,b: False]", "[a: True,b: False]"));
  AndroidPermissionsWrapper::Reset();
}

TEST_F(HalvoTest, TheHubHearsWhatThePlayerPermits) {
  AndroidPermissionsWrapper::Reset();
  Phone::Refuse("b");
  Hub().OnRequestPermissionsResultEvent.Add(
      [this](const std::vector<std::string>& names, const std::vector<bool>& granted) {
        for (std::size_t i = 0; i < names.size(); ++i)
          events.push_back(names[i] + (granted[i] ? " yes" : " no"));
      });
  AndroidPermissionsWrapper::Instance()->RequestPermissions({"a", "b"});
  Frames(3);
  EXPECT_THAT(events, ElementsAre("a yes", "b no"));
  AndroidPermissionsWrapper::Reset();
}

// ---- The server

class Server : public ConnectionHandler {
 public:
  Routine SendRequest(RequestType type, Answer callback) override {
    EXPECT_EQ(type, RequestType::GetCountry);
    ++requests;
    callback(result, answer);
    co_return;
  }
  Routine SendAnalyticsReport(TovoAnalyticsEventType eventType, std::string data,
                              std::string customEndPoint) override {
    reports.push_back(std::to_string(static_cast<int>(eventType)) + customEndPoint + " " + data);
    co_return;
  }
  RequestResult result = RequestResult::Ok;
  std::string answer;
  int requests = 0;
  std::vector<std::string> reports;
};

class Runner : public Component, public IRoutineRunner {
 public:
  RoutineHandle StartRoutine(Routine method) override { return Run(std::move(method)); }
  void StopRoutine(const RoutineHandle& routine) override { Stop(routine); }
};

class ServerTest : public HalvoTest {
 protected:
  ServerTest() {
    binder->Bind<Logger>().ToValue(Ref<Logger>(Log::Main()));
    binder->Bind<IRoutineRunner>().ToValue(Ref<IRoutineRunner>(SceneObject::Create("runner")->Add<Runner>()));
  }
  // One that asks this server, in the whole game.
  template <class T>
  std::shared_ptr<T> MakeInGame() {
    Open("Empty");
    Binder& game = Context::First()->Binder();
    game.Rebind<ConnectionHandler>().ToValue(server).CrossContext();
    const auto made = std::make_shared<T>();
    game.Inject(*made);
    return made;
  }
  std::shared_ptr<Server> server = std::make_shared<Server>();
};

TEST_F(ServerTest, KnowsTheCountryOnceItHasAnswered) {
  const auto region = MakeInGame<RegionalService>();
  const auto ask = [&](bool isShort) {
    region->GetCountryName(isShort)
        .Then([this](const std::string& name) { events.push_back(name); })
        .OnError([this](const std::string& error) { events.push_back("error " + error); });
  };
  server->result = ConnectionHandler::RequestResult::NoInternet;
  server->answer = "offline";
  ask(true);
  server->result = ConnectionHandler::RequestResult::Ok;
  server->answer = "[]";
  ask(true);
  server->answer = R"({"country":"BA"})";
  ask(false);
  ask(true);
  EXPECT_THAT(events, ElementsAre("error offline", "error []", "Bosnia and Herzegovina",
                                  "Bosnia and H... TRUNCATED"));
  EXPECT_EQ(server->requests, 3);
}

// Who plays is a number; what cannot be told of a level is not sent.
TEST_F(ServerTest, ReportsAreJson) {
  const auto reports = MakeInGame<TovoAnalyticsProvider>();
  QvPlayerPrefs::SetValue("playerId", "42");
  reports->LevelReport("7", true, true, false, 1200);
  reports->LevelReport("level7", true, true, true, 1200);
  reports->ReviveReport("7", true, true, false, false, 1, 2);
  reports->CustomReport("end", "anything");
  ASSERT_EQ(server->reports.size(), 3u);
  EXPECT_TRUE(server->reports[0].starts_with(R"(0 {"playerId":"42","createdDate":")")) << server->reports[0];
  EXPECT_TRUE(server->reports[0].ends_with(
      R"("platform":"Android","level":7,"win":true,"firstTime":true,"firstWin":false,"score":1200})"))
      << server->reports[0];
  EXPECT_THAT(server->reports[1], HasSubstr(R"("nothingUsed":true)"));
  EXPECT_EQ(server->reports[2], "3end anything");
}

// ---- Pictures

class PicturesTest : public ServerTest {
 protected:
  // Loads and waits until it is kept.
  std::string Load(const std::string& url) {
    const auto download = images->getCachedWWW(url);
    WaitFor([&] { return download->Done(); });
    Frames(3);
    return download->Error().empty() ? download->Text() : "error";
  }
  std::shared_ptr<RemoteImageService> images = Make<RemoteImageService>();
  WebServer web;
};

TEST_F(PicturesTest, EachIsFetchedOnceAndKept) {
  const std::string kOne = "\x89PNG one", kTwo = "\x89PNG two", kLate = "\xFF\xD8 late";
  // So long that their names in the cache are the same.
  const std::string path = "/" + std::string(150, 'p');
  web.Answer(path + "1", {.body = kOne});
  web.Answer(path + "2", {.body = kTwo});
  web.Answer("/late", {.status = 404, .body = "not there"});
  web.Answer("/late", {.status = 302});
  web.Answer("/late", {.body = "<html>Welcome to the hotel! Please log in</html>"});
  web.Answer("/late", {.body = kLate});
  EXPECT_EQ(Load(web.Address(path + "1")), kOne);
  EXPECT_EQ(Load(web.Address(path + "1")), kOne);
  EXPECT_EQ(web.Requests().size(), 1u);
  EXPECT_EQ(Load(web.Address(path + "2")), kTwo);
  images = Make<RemoteImageService>();
  EXPECT_EQ(Load(web.Address(path + "1")), kOne) << "the other one's file";
  Files::Delete(Files::PersistentFolder() / "remote-images.json");
  images = Make<RemoteImageService>();
  EXPECT_EQ(Load(web.Address(path + "2")), kTwo) << "nobody knows whose the file is";
  for (int i = 0; i < 3; ++i) Load(web.Address("/late"));
  EXPECT_EQ(Load(web.Address("/late")), kLate) << "a page is no picture";
}

TEST_F(PicturesTest, OnlyTheWebIsAsked) {
  Files::Write(Folder() / "secret", "secret");
  for (const std::string& url : {"file://" + (Folder() / "secret").string(), (Folder() / "secret").string(),
                                 std::string("FILE:///dev/zero"), std::string()})
    EXPECT_EQ(Load(url), "error") << url;
}

// ---- Helpers

TEST_F(HalvoTest, TextsForThePhoneAreSound) {
  const TextMap<std::string> map{{"a", "1"}, {"say \"hi\"", "two\nlines"}};
  const std::string text = HalvoUtils::BuildJsonStringFromDict(map);
  EXPECT_TRUE(text.starts_with(R"({"a" : "1",")")) << text;
  EXPECT_EQ(DataElement::Parse(text)["say \"hi\""].ToString(), "two\nlines");
  EXPECT_EQ(HalvoUtils::BuildJsonStringFromDict(TextMap<std::string>()), "{}");
  EXPECT_EQ(HalvoUtils::CreateJavaHashMapFromDictionary(map).Call<std::string>("get", "a"), "1");
  EXPECT_EQ(HalvoUtils::StringToConsentType("Npa"), ConsentType::NPA);
  EXPECT_EQ(HalvoUtils::StringToConsentType("maybe"), ConsentType::UNKNOWN);
  EXPECT_EQ(HalvoUtils::GetEnumFromString<HalvoAudienceMode>("mixed_unknown mode"),
            HalvoAudienceMode::MIXED_UNKNOWN);
}

// The copy may lie in the folder that it is a copy of.
TEST_F(HalvoTest, FoldersAreCopiedWhole) {
  Files::Write(Folder() / "from/a/b.txt", "b");
  Files::Write(Folder() / "from/c.txt", "c");
  HalvoUtils::DirectoryCopy(Folder() / "from", Folder() / "from/copy", true);
  EXPECT_EQ(Files::ReadText(Folder() / "from/copy/a/b.txt"), "b");
  EXPECT_EQ(Files::ReadText(Folder() / "from/copy/c.txt"), "c");
  EXPECT_FALSE(Files::Exists(Folder() / "from/copy/copy"));
  EXPECT_THROW(HalvoUtils::DirectoryCopy(Folder() / "missing", Folder() / "x", true), std::runtime_error);
}

}  // namespace
}  // namespace Orvane
