// The player's records and the game server's, whatever happens in between.
#include <chrono>
#include <thread>

#include "data/CurrencyStateModel.h"
#include "data/EventStateModel.h"
#include "data/GeneralParameterConfigModel.h"
#include "data/ItemConfigModel.h"
#include "data/ServerTime.h"
#include "engine/core/Database.h"
#include "engine/core/Random.h"
#include "engine/scene/Time.h"
#include "online/ModelSyncService.h"
#include "tests/online/OnlineTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Fault = GameServer::Fault;
using State = ModelSyncService::SyncLoopState;

class ModelSyncTest : public OnlineTest {
 protected:
  // As the player's program does, up to the first sync or its time-out.
  void StartGame() {
    Start();
    disconnects = Listen<ConnectionDisconnectedSignal, FlowDisconnectReason>();
    synced = Count<ModelSyncCompletedSignal>();
    WaitFor([&] { return application->InjectionServicesInitDone(); }, 60);
  }
  ModelSyncService& Sync() { return Get<ModelSyncService>(); }
  IGameDB& Db() { return Get<IGameDB>(); }
  std::int64_t PlayerId() { return std::stoll(QvPlayerPrefs::GetValue("playerId", "0")); }
  // Until what was changed before has arrived.
  void WaitForUpload() {
    const std::string start = "/players/" + std::to_string(PlayerId()) + "?lastStateUpdate";
    const int before = Asked(start);
    WaitFor([&] { return Asked(start) >= before + 2; }, 60);
  }
  void SwitchTo(const std::string& playerId) {
    application->StartCoroutine(Sync().SwitchUserAndRestartFlow(playerId));
  }
  void PlayAs(const std::string& playerId) {
    SwitchTo(playerId);
    ASSERT_TRUE(WaitFor([&] { return std::to_string(PlayerId()) == playerId; }, 30));
  }
  std::string Stored(const std::string& state) {
    for (const StateRawData& row :
         application->ModuleContainer()->Get<GameDbInitializer>()->GameDB()->LoadStateRawData()) {
      if (row.ID == state) return row.RawData;
    }
    return "none";
  }

  std::shared_ptr<std::vector<FlowDisconnectReason>> disconnects;
  std::shared_ptr<int> synced;
};

TEST_F(ModelSyncTest, WithoutAServerNothingIsSentAndNothingWaits) {
  Configure("oFF");
  Start();
  Frames(1);
  EXPECT_TRUE(application->InjectionServicesInitDone());
  Sync().GetServerTime();
  Sync().SyncData();
  RunFor(10);
  EXPECT_TRUE(server.web.Requests().empty());
  EXPECT_FALSE(QvPlayerPrefs::HasKey("SentRows")) << "there is nothing to note either";
}

// What is begun anew meanwhile does not take the place of what the server has.
TEST_F(ModelSyncTest, ANewDatabaseMayBeginWithoutTheServer) {
  Configure("Continuous");
  StartGame();
  Db().UpdateState("progressState", R"({"level":2})");
  WaitForUpload();
  Kill();
  Files::Delete(Files::PersistentFolder() / "DB/game.db");
  Configure("Off");
  StartGame();
  Db().UpdateState("progressState", R"({"level":0,"hasSeen":["the","intro"]})");
  Kill();
  Configure("Continuous");
  StartGame();
  EXPECT_EQ(Stored("progressState"), R"({"level":2})");
}

// The phone is lost, and the player comes back on another one.
TEST_F(ModelSyncTest, BringsAPlayerBack) {
  Configure("Continuous");
  StartGame();
  EXPECT_EQ(Sync().State(), State::Connected);
  EXPECT_EQ(*synced, 1);
  EXPECT_THAT(server.Players(), ElementsAre(1));
  Db().UpdateState("currencyState", R"({"currencies":[{"id":"coins","amount":77}]})");
  WaitForUpload();
  EXPECT_THAT(server.States(1).at("currencyState"), HasSubstr("77"));
  Kill();
  std::filesystem::remove_all(Files::PersistentFolder());
  Preferences::Reload();
  StartGame();
  EXPECT_EQ(PlayerId(), 2) << "somebody new, until there is a login";
  PlayAs("1");
  EXPECT_THAT(Stored("currencyState"), HasSubstr("77"));
  EXPECT_EQ(Sync().State(), State::Connected);
}

TEST_F(ModelSyncTest, TwoPhonesTakeTurns) {
  Configure("Continuous");
  StartGame();
  const auto folder = Files::PersistentFolder();
  const auto other = folder.string() + "-other";
  for (int turn = 1; turn <= 4; ++turn) {
    EXPECT_THAT(Stored("currencyState"),
                HasSubstr(turn == 1 ? "{" : "\"coins\":" + std::to_string(turn - 1)));
    Db().UpdateState("currencyState", R"({"coins":)" + std::to_string(turn) + "}");
    WaitForUpload();
    Kill();
    Files::SetPersistentFolder(turn % 2 ? std::filesystem::path(other) : folder);
    Preferences::Reload();
    StartGame();
    if (turn == 1) PlayAs("1");
  }
  std::filesystem::remove_all(other);
}

// ---- Late and lost answers

TEST_F(ModelSyncTest, ASlowServerHoldsTheStartForFiveSecondsOnly) {
  Configure("Continuous");
  server.web.Hold();
  const double start = Time::Real();
  StartGame();
  EXPECT_NEAR(Time::Real() - start, 5, 0.5);
  EXPECT_EQ(*synced, 1);
  EXPECT_EQ(Logged("There is no login at the game server"), 1);
  RunFor(2);
  server.web.Release();
  EXPECT_TRUE(WaitFor([&] { return Sync().State() == State::Connected; }, 5));
  EXPECT_EQ(Asked("/players/login"), 2) << "the late answer was dropped, the next one taken";
  EXPECT_EQ(*synced, 2);
}

// Whoever reads of it looks for a wrong address.
TEST_F(ModelSyncTest, TheLogMissesALoginOnlyWhenThereIsNone) {
  Configure("Continuous");
  for (const auto& [refused, missing] : {std::pair("/players/login", 1), std::pair("/players/1?", 0)}) {
    server.SetFaults([refused = refused](const WebServer::Request& request) {
      return request.target.starts_with(refused) ? Fault::LoseRequest : Fault::None;
    });
    StartGame();
    EXPECT_EQ(Sync().State(), State::DisconnectedOnHold);
    EXPECT_EQ(Logged("There is no login at the game server"), missing) << refused;
    ForgetLog();
    Kill();
  }
}

TEST_F(ModelSyncTest, WhatChangesDuringItsUploadIsSentAgain) {
  Configure("Continuous");
  StartGame();
  WaitForUpload();
  server.web.Hold();
  Db().UpdateState("currencyState", R"({"coins":1})");
  WaitFor([&] { return server.web.Requests().back().body.find("coins") != std::string::npos; });
  Db().UpdateState("currencyState", R"({"coins":2})");
  server.web.Release();
  WaitForUpload();
  EXPECT_EQ(server.States(1)["currencyState"], R"({"coins":2})");
}

// A cache on the way, or a machine of the server that lags behind.
TEST_F(ModelSyncTest, AnAnswerOfYesterdayIsAskedForAgain) {
  Configure("Continuous");
  StartGame();
  Db().UpdateState("currencyState", R"({"coins":2})");
  WaitForUpload();
  Kill();
  server.web.Answer("/players/1", {.body = R"({"lastStateUpdate":"2020-01-01T12:00:00Z",)"
                                           R"("playerData":{"currencyState":{"coins":1}}})"});
  server.web.Answer("/players/1", {.body = R"({"lastStateUpdate":"2099-01-01T12:00:00Z"})"});
  StartGame();
  EXPECT_EQ(Sync().State(), State::Connected);
  EXPECT_EQ(Stored("currencyState"), R"({"coins":2})");
}

// The server has what it was sent, but the game does not know. The copy that it sends back is older than what
// the player has done since.
TEST_F(ModelSyncTest, AnOldCopyOfOurOwnReplacesNothing) {
  Configure("Continuous");
  StartGame();
  WaitForUpload();
  server.SetFaults([](const WebServer::Request& request) {
    return request.method == "POST" ? Fault::LoseAnswer : Fault::None;
  });
  Db().UpdateState("currencyState", R"({"coins":1,"more":{"a":[2,"b"],"c":null}})");
  Db().UpdateState("settingsState", R"({"music":false})");
  WaitFor([&] { return Sync().State() == State::DisconnectedOnHold; }, 30);
  EXPECT_THAT(*disconnects, ElementsAre(FlowDisconnectReason::CantReachServer));
  Db().UpdateState("currencyState", R"({"coins":2})");
  Kill();
  server.SetFault(Fault::None);
  // A server that keeps values writes them in its own way.
  server.SetState(1, "currencyState", R"({"more":{"c":null,"a":[2.0,"b"]},"coins":1})");
  StartGame();
  EXPECT_EQ(Stored("currencyState"), R"({"coins":2})");
  WaitForUpload();
  EXPECT_EQ(server.States(1)["currencyState"], R"({"coins":2})");
  EXPECT_EQ(server.States(1)["settingsState"], R"({"music":false})");
}

// The last upload never arrives: what the server has is the copy before it.
TEST_F(ModelSyncTest, AnOlderCopyOfOurOwnReplacesNothing) {
  Configure("Continuous");
  StartGame();
  WaitForUpload();
  Db().UpdateState("currencyState", R"({"coins":1})");
  WaitForUpload();
  server.SetFaults([](const WebServer::Request& request) {
    return request.body.find("coins") != std::string::npos ? Fault::LoseRequest : Fault::None;
  });
  Db().UpdateState("currencyState", R"({"coins":2})");
  WaitFor([&] { return Sync().State() == State::DisconnectedOnHold; }, 30);
  Kill();
  server.SetFault(Fault::None);
  StartGame();
  EXPECT_EQ(Stored("currencyState"), R"({"coins":2})");
  WaitForUpload();
  EXPECT_EQ(server.States(1)["currencyState"], R"({"coins":2})");
}

// The answers to this phone's uploads say nothing of what the other one sends in between.
TEST_F(ModelSyncTest, WhatAnotherPhoneDoesMeanwhileArrivesAtTheNextStart) {
  Configure("Continuous");
  StartGame();
  WaitForUpload();
  server.SetState(1, "settingsState", R"({"music":false})");
  Db().UpdateState("currencyState", R"({"coins":1})");
  WaitForUpload();
  Db().UpdateState("currencyState", R"({"coins":2})");
  Kill();
  StartGame();
  EXPECT_EQ(Stored("settingsState"), R"({"music":false})");
  EXPECT_EQ(Stored("currencyState"), R"({"coins":2})");
}

// She puts it away at once, and goes on with another one.
TEST_F(ModelSyncTest, APhoneSendsBeforeItSleeps) {
  Configure("Continuous");
  StartGame();
  WaitForUpload();
  RunFor(1);  // the answer comes, too
  Db().UpdateState("currencyState", R"({"coins":1})");
  FrameLoop::SetPaused(true);
  const auto hasArrived = [&] { return server.States(1)["currencyState"] == R"({"coins":1})"; };
  for (int i = 0; i < 500 && !hasArrived(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_TRUE(hasArrived());
}

// The other phone was played while this one lay there with the game open.
TEST_F(ModelSyncTest, APhoneThatWakesUpTakesWhatIsNewFirst) {
  for (const char* type : {"Continuous", "OnDemand"}) {
    Configure(type);
    StartGame();
    FrameLoop::SetPaused(true);
    server.SetState(1, "progressState", R"({"level":5})");
    server.SetFault(Fault::LoseRequest);  // there is no network yet
    FrameLoop::SetPaused(false);
    WaitFor([&] { return Sync().State() == State::DisconnectedOnHold; }, 30);
    server.SetFault(Fault::None);
    EXPECT_TRUE(WaitFor([&] { return Stored("progressState") == R"({"level":5})"; })) << type;
    Kill();
    server.SetState(1, "progressState", R"({"level":1})");
  }
}

// Both phones began with the same copy. This one was played without a connection, the other one sent its own.
// Each look at the map draws some numbers anew.
TEST_F(ModelSyncTest, WhereMoreHasChangedWins) {
  constexpr char kCommon[] = R"({"wins":3,"open":{"luck":1,"tasks":[false]}})",
                 kLook[] = R"({"wins":3,"open":{"luck":5,"tasks":[false]}})",
                 kPlay[] = R"({"wins":3,"open":{"luck":7,"tasks":[true]}})";
  Configure("Continuous");
  StartGame();
  for (const auto& [theirs, ours, isKept] : {std::tuple(kCommon, kLook, true),
                                             {kLook, kPlay, true},
                                             {kPlay, kLook, false},
                                             {kPlay, kPlay, true}}) {
    Db().UpdateState("progressState", kCommon);
    WaitForUpload();
    Kill();
    StartGame();
    WaitForUpload();
    Db().UpdateState("progressState", ours);
    Kill();
    server.SetState(1, "progressState", theirs);
    StartGame();
    EXPECT_EQ(Stored("progressState"), isKept ? ours : theirs);
    WaitForUpload();
    EXPECT_EQ(server.States(1)["progressState"], isKept ? ours : theirs);
  }
}

// After damage, or with a new version of the tables. What the server has is known from earlier downloads.
TEST_F(ModelSyncTest, ANewDatabaseGetsAllThatTheServerHas) {
  Configure("Continuous");
  StartGame();
  EventStateData event;
  event.id = "summer";
  event.score = 5;
  Get<EventStateModel>().SaveEvent(event);
  Db().UpdateState("currencyState", R"({"coins":1})");
  Db().UpdateState("progressState", R"({"level":1})");
  WaitForUpload();
  for (int start = 0; start < 2; ++start) {
    Kill();
    StartGame();
    WaitForUpload();
  }
  server.SetFault(Fault::LoseRequest);
  Db().UpdateState("progressState", R"({"level":2})");
  WaitFor([&] { return Sync().State() == State::DisconnectedOnHold; }, 30);
  Kill();
  server.SetFault(Fault::None);
  OpenDatabase(Folder() / "package/DB/game.db", DatabaseMode::Write)
      .exec("UPDATE db_version SET db_version_version = 99");
  StartGame();
  EXPECT_EQ(Get<EventStateModel>().GetEventScore("summer"), 5);
  EXPECT_EQ(Stored("progressState"), R"({"level":2})") << "not sent yet";
  WaitForUpload();
  Kill();
  // Before the server answers, a game begins that looks new.
  Files::Delete(Files::PersistentFolder() / "DB/game.db");
  server.SetFault(Fault::LoseRequest);
  StartGame();
  Db().UpdateState("progressState", R"({"level":0,"hasSeen":["the","intro"]})");
  event.score = 0;
  Get<EventStateModel>().SaveEvent(event);
  Kill();
  server.SetFault(Fault::None);
  StartGame();
  EXPECT_EQ(Stored("currencyState"), R"({"coins":1})");
  EXPECT_EQ(Stored("progressState"), R"({"level":2})");
  EXPECT_EQ(Get<EventStateModel>().GetEventScore("summer"), 5);
}

TEST_F(ModelSyncTest, ABetterScoreIsKeptWhileTheLastOneIsSent) {
  Configure("Continuous");
  StartGame();
  WaitForUpload();
  const auto play = [&](int score) {
    EventStateData event;
    event.id = "summer";
    event.score = score;
    Get<EventStateModel>().SaveEvent(event);
  };
  server.web.Answer("/players/1", {.body = R"({"sharedData":{"event_state":[{"id":"summer","score":5}]}})"});
  server.web.Answer("/players/1", {.body = "{}"});
  server.web.Hold();
  play(5);
  WaitFor([&] { return server.web.Requests().back().body.find("summer") != std::string::npos; });
  play(9);
  server.web.Release();
  const auto stored = Listen<SyncSharedStateSignal, std::vector<std::string>>();
  WaitFor([&] { return !stored->empty(); });
  EXPECT_EQ(Get<EventStateModel>().GetEventScore("summer"), 9);
}

// What the server has not got of the former one waits on the phone.
TEST_F(ModelSyncTest, NothingOfOnePlayerReachesTheNextAndNothingIsLost) {
  Configure("Continuous");
  StartGame();
  WaitForUpload();
  server.SetState(7, "settingsState", R"({"music":false})");
  server.SetFaults([](const WebServer::Request& request) {
    return request.body.size() > 1 ? Fault::LoseRequest : Fault::None;
  });
  const auto summer = std::make_shared<EventStateData>();
  summer->id = "summer";
  summer->score = 5;
  Get<EventStateModel>().SaveEvent(*summer);
  Db().UpdateState("currencyState", R"({"coins":1})");
  Sync().ReportMaxProgress(9);
  WaitFor([&] { return Sync().State() == State::DisconnectedOnHold; }, 30);
  server.SetFault(Fault::None);
  Db().UpdateState("progressState", R"({"level":1})");

  PlayAs("7");
  WaitForUpload();
  EXPECT_EQ(Stored("currencyState"), "{}");
  EXPECT_EQ(Stored("settingsState"), R"({"music":false})");
  EXPECT_EQ(Get<EventStateModel>().GetEventScore("summer"), 0);
  EXPECT_EQ(Sync().GetMaxProgress(), 0);
  EXPECT_THAT(server.States(7), ElementsAre(testing::Pair("settingsState", R"({"music":false})")));
  Db().UpdateState("progressState", R"({"level":2})");

  PlayAs("1");
  EXPECT_EQ(server.States(7)["progressState"], R"({"level":2})") << "sent before the player changed";
  EXPECT_EQ(Get<EventStateModel>().GetEventScore("summer"), 5);
  WaitForUpload();
  EXPECT_EQ(server.States(1)["currencyState"], R"({"coins":1})");
  EXPECT_EQ(server.States(1)["progressState"], R"({"level":1})");
  EXPECT_EQ(Stored("settingsState"), "{}");
}

TEST_F(ModelSyncTest, ThePlayerStaysUntilTheOtherOnesRecordsAreHere) {
  Configure("Continuous");
  StartGame();
  WaitForUpload();
  Db().UpdateState("currencyState", R"({"coins":1})");
  server.SetState(7, "currencyState", R"({"coins":7})");
  for (const Fault fault : {Fault::Refuse, Fault::Garble, Fault::LoseAnswer, Fault::CutAnswer}) {
    for (const char* request : {"/players/login", "/players/7"}) {
      server.SetFaults([&](const WebServer::Request& asked) {
        return asked.target.starts_with(request) ? fault : Fault::None;
      });
      ForgetLog();
      SwitchTo("7");
      WaitFor([&] { return Logged("the player stays") == 1; }, 30);
      EXPECT_EQ(PlayerId(), 1);
      EXPECT_EQ(Stored("currencyState"), R"({"coins":1})");
      EXPECT_EQ(Sync().State(), State::Connected) << "for the present one nothing is wrong";
    }
  }
  server.SetFault(Fault::None);
  // The same when the phone cannot store them.
  constexpr std::size_t kWriteVersion = 18;
  const auto file = Files::PersistentFolder() / "DB/game.db";
  const auto setVersion = [&](char version) {
    std::string bytes = Files::ReadText(file).value();
    bytes[kWriteVersion] = version;
    ASSERT_TRUE(Files::Write(file, bytes));
  };
  setVersion(9);  // which can only be read
  const int before = Asked("/players/7");
  SwitchTo("7");
  ASSERT_TRUE(WaitFor([&] { return Asked("/players/7") > before; }, 30));
  RunFor(3);
  EXPECT_EQ(PlayerId(), 1);
  setVersion(1);
  EXPECT_EQ(Stored("currencyState"), R"({"coins":1})");

  PlayAs("7");
  EXPECT_EQ(Stored("currencyState"), R"({"coins":7})");
}

// The phone may end the game when the next player's records are stored, and the settings do not know yet. Or
// the settings are lost altogether.
TEST_F(ModelSyncTest, TheDatabaseKnowsWhoPlays) {
  Configure("Continuous");
  StartGame();
  WaitForUpload();
  const auto preferences = Files::PersistentFolder() / "preferences.json";
  const std::string notes = Files::ReadText(preferences).value();
  server.SetState(7, "currencyState", R"({"coins":7})");
  PlayAs("7");
  for (const std::string& found : {notes, std::string("{}")}) {
    Kill();
    ASSERT_TRUE(Files::Write(preferences, found));
    Preferences::Reload();
    StartGame();
    EXPECT_EQ(PlayerId(), 7);
    EXPECT_EQ(Stored("currencyState"), R"({"coins":7})");
  }
  WaitForUpload();
  EXPECT_FALSE(server.States(1).contains("currencyState") && server.States(1)["currencyState"] != "{}");
}

// Its answer comes while the player is about to change.
TEST_F(ModelSyncTest, ADownloadEndsBeforeThePlayerChanges) {
  Configure("Continuous");
  StartGame();
  WaitForUpload();
  server.SetState(1, "currencyState", R"({"coins":1})");
  server.SetState(7, "settingsState", R"({"music":false})");
  ForgetLog();
  Sync().RestartFlow(false);
  WaitFor([&] { return Logged("HandleGetdataResponse") == 1; });
  PlayAs("7");
  EXPECT_EQ(Stored("settingsState"), R"({"music":false})");
  EXPECT_THAT(Stored("currencyState"), testing::Not(HasSubstr("coins")));
}

TEST_F(ModelSyncTest, ADamagedRecordKeepsNothingFromTheServer) {
  Configure("Continuous");
  StartGame();
  WaitForUpload();
  Db().UpdateState("currencyState", R"({"coins":1})");
  Db().UpdateState("settingsState", R"({"music":)");
  WaitForUpload();
  EXPECT_EQ(server.States(1)["currencyState"], R"({"coins":1})");
  EXPECT_EQ(server.States(1)["settingsState"], "{}") << "as it was";
}

TEST_F(ModelSyncTest, APlayerWhomTheServerHasForgottenBeginsAnew) {
  Configure("OnDemand");
  QvPlayerPrefs::SetValue("playerId", "9");
  StartGame();
  EXPECT_THAT(*disconnects, ElementsAre(FlowDisconnectReason::Undefined));
  EXPECT_EQ(PlayerId(), 1);
  EXPECT_EQ(Sync().State(), State::Connected);
  WaitFor([&] { return server.States(1).contains("currencyState"); });  // all that the phone has
}

// Whatever fails, and however often the program ends: what the player did last is there, on both sides.
TEST_F(ModelSyncTest, TenThousandChangesSurviveEveryFault) {
  constexpr int kStarts = 40, kChanges = 250;
  const std::vector<std::string> states{"currencyState", "settingsState", "progressState", "teamState"};
  std::map<std::string, std::string> last;
  Random::Generator chance(7);
  server.lateness = std::chrono::milliseconds(30);
  Configure("Continuous", R"(,"syncLoopLength":1)");
  int value = 0;
  for (int start = 0; start < kStarts; ++start) {
    // Uploads fail for good, all else now and then: a game that is never let in has nothing to lose.
    const auto ofUploads = static_cast<Fault>(chance.Int(0, 8));
    const auto others = std::make_shared<Random::Generator>(chance.Bits());
    server.SetFaults([ofUploads, others](const WebServer::Request& request) {
      if (request.body.size() > 1) return ofUploads;
      return others->Int(0, 4) ? Fault::None : static_cast<Fault>(others->Int(0, 8));
    });
    StartGame();
    for (const auto& [state, text] : last)
      ASSERT_EQ(Stored(state), text) << state << " after start " << start;
    for (int i = 0; i < kChanges; ++i) {
      const std::string& state = states[static_cast<std::size_t>(chance.Int(0, 4))];
      last[state] = R"({"value":)" + std::to_string(++value) + "}";
      ASSERT_TRUE(Db().UpdateState(state, last[state]));
      if (i % 10 == 0) Frames(chance.Int(1, 40));
    }
    if (start + 1 < kStarts) Kill();
  }
  server.SetFault(Fault::None);
  Kill();
  StartGame();
  WaitForUpload();
  for (const auto& [state, text] : last) {
    EXPECT_EQ(Stored(state), text) << state;
    EXPECT_EQ(server.States(PlayerId())[state], text) << state;
  }
}

// Two sisters, one phone, and a server with every fault: each finds what she did last, and nothing else.
TEST_F(ModelSyncTest, SistersShareAPhoneThroughEveryFault) {
  const std::vector<std::string> states{"currencyState", "settingsState", "progressState", "teamState"};
  std::map<std::int64_t, std::map<std::string, std::string>> last;
  Random::Generator chance(11);
  server.lateness = std::chrono::milliseconds(30);
  Configure("Continuous", R"(,"syncLoopLength":1)");
  StartGame();
  WaitForUpload();
  server.SetState(7, "settingsState", last[7]["settingsState"] = R"({"value":0})");
  int changes = 0;
  for (int value = 1; value < 300; ++value) {
    const std::int64_t player = PlayerId();
    const std::string& state = states[static_cast<std::size_t>(chance.Int(0, 4))];
    last[player][state] = R"({"value":)" + std::to_string(value) + "}";
    ASSERT_TRUE(Db().UpdateState(state, last[player][state]));
    Frames(chance.Int(0, 20));
    if (value % 5 > 0) continue;
    const auto others = std::make_shared<Random::Generator>(chance.Bits());
    server.SetFaults([others](const auto&) {
      return others->Int(0, 4) ? Fault::None : static_cast<Fault>(others->Int(0, 8));
    });
    if (chance.Int(0, 3) == 0) {
      Kill();
      StartGame();
    }
    SwitchTo(player == 1 ? "7" : "1");
    RunFor(chance.Int(0, 4));
    changes += PlayerId() != player;
    for (const std::string& each : states) {
      const std::string text = last[PlayerId()][each];
      ASSERT_EQ(Stored(each), text.empty() ? "{}" : text)
          << each << " of " << PlayerId() << " after " << value;
    }
  }
  EXPECT_GT(changes, 10);
  server.SetFault(Fault::None);
  Kill();
  StartGame();
  for (const char* player : {"7", "1", "7"}) {
    if (std::to_string(PlayerId()) != player) PlayAs(player);
    WaitForUpload();
  }
  for (const auto& [player, records] : last) {
    for (const auto& [state, text] : records) EXPECT_EQ(server.States(player)[state], text) << state;
  }
}

// ---- A server that cannot be trusted

TEST_F(ModelSyncTest, AHostileServerWritesOnlyWhatItMay) {
  Configure("OnDemand");
  server.web.Answer("/players/login", {.body = R"({"playerId":1,"token":"t\r\nX-Evil: 1"})"});
  server.web.Answer("/players/login", {.body = R"({"playerId":1,"token":"t"})"});
  server.web.Answer("/players/1", {.body = R"({"lastConfigUpdate":"never","maxProgress":"many","gameData":{
      "sync_info":[{"id":"token","data":"x"}], "state":[{"id":"currencyState"}], "text_config":null,
      "x\u001b[2J\n; DROP TABLE state":[{"id":"a"}], "rank_config":[{"no":"id"}, 7, {"id":"bad","data":"no Base64!"}],
      "item_config":[{"id":"sound","data":"eyJpZCI6InNvdW5kIiwibiI6MX0="}]},
      "sharedData":{"state":[{"id":"currencyState","x":1}],"relationship_state":null,
      "event_state":[{"id":"late","score":3}]}, "playerData":{"currencyState":{},"noSuchState":{"a":1},"x":[]}})"});
  StartGame();
  WaitFor([&] { return Sync().State() == State::Connected || Sync().State() == State::DisconnectedOnHold; });
  EXPECT_EQ(Sync().State(), State::DisconnectedOnHold) << "such a token cannot be sent";
  const std::string coins = Stored("currencyState");
  const auto configs = Listen<SyncConfigsSignal, std::vector<std::string>>();
  Sync().SyncData();
  WaitFor([&] { return Sync().State() == State::Connected; });
  EXPECT_EQ(Stored("currencyState"), coins);
  EXPECT_EQ(Db().LoadSyncInfo("token"), "t");
  EXPECT_EQ(Db().LoadSyncInfo("maxProgress"), "0");
  EXPECT_EQ(Get<EventStateModel>().GetEventScore("late"), 3) << "what came after the nonsense";
  for (const Line& line : GameTest::Logged()) EXPECT_THAT(line.text, testing::Not(HasSubstr("\x1b")));
  const auto items = Db().LoadConfig<ItemConfigData>();
  ASSERT_EQ(items.size(), 1u);
  EXPECT_EQ(items[0]->id, "sound");
}

TEST_F(ModelSyncTest, TheServersClockIsTheGames) {
  Configure("OnDemand");
  StartGame();
  WaitFor([&] { return Logged("HandleSyncStateResponse") == 1; });  // which tells the time as well
  server.web.Answer("/serverTime", {.body = R"({"serverTime":"2031-05-06T12:00:00Z"})"});
  Get<ServerTime>().Refresh();
  WaitFor([&] { return Get<ServerTime>().GetLocalTime().Year() == 2031; });
  server.web.Answer("/serverTime", {.body = R"({"serverTime":"soon"})"});
  Get<ServerTime>().Refresh();
  RunFor(1);
  EXPECT_EQ(Get<ServerTime>().GetLocalTime().Year(), 2031);
}

// ---- For developers

TEST_F(ModelSyncTest, ConfigsAreUploadedFromTheUploadSceneOnly) {
  struct Large : GeneralParameterConfigData {
    bool IsBlob() const override { return true; }
  };
  const auto row = std::make_shared<Large>();
  row->id = "speed";
  Configure("OnDemand");
  StartGame();
  application->StartCoroutine(Sync().UploadConfig(row));
  EXPECT_EQ(Logged("Uploading is allowed only from the upload scene inside the editor"), 1);
  Application::Simulate(Application::Simulated{.isEditor = true, .isDevelopment = true});
  Scenes::Offer("UploadTool", [] { return std::string(R"({ "objects": [] })"); });
  Scenes::Load("UploadTool");
  Frames(2);
  application->StartCoroutine(Sync().UploadConfig(row));
  WaitFor([&] { return Asked("/admin/gamedata/GeneralParameter") == 1; });
  Scenes::Withdraw("UploadTool");
  const std::string body = server.web.Requests().back().body;
  EXPECT_THAT(body, testing::MatchesRegex(R"(\[\{"data":"[A-Za-z0-9+/]+=*","id":"speed"\}\])"));
}

}  // namespace
}  // namespace Orvane
