// What all models of a kind have in common.
#include "data/EventStateModel.h"
#include "data/ItemConfigModel.h"
#include "data/ProgressStateModel.h"
#include "data/SettingsStateModel.h"
#include "data/TovoConfigModel.h"
#include "tests/data/DataTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class ModelsTest : public DataTest {};

TEST_F(ModelsTest, EveryShippedStateIsSavedAndFoundByTheNextStart) {
  Get<SettingsStateModel>().ToggleSound();
  EXPECT_TRUE(Get<SettingsStateModel>().SetLanguage("de \"DE\""));
  Restart();
  EXPECT_FALSE(Get<SettingsStateModel>().SoundOn());
  EXPECT_EQ(Get<SettingsStateModel>().Language(), "de \"DE\"");

  for (const StateRawData& row : db->LoadStateRawData()) {
    EXPECT_TRUE(db->UpdateState(row.ID, "{\"own\":\"" + row.ID + "\"}")) << row.ID;
    EXPECT_EQ(Stored(row.ID), "{\"own\":\"" + row.ID + "\"}");
  }
}

TEST_F(ModelsTest, AStateHandsOutCopiesAndReloadsWhenTheServerHasSentIt) {
  auto& settings = Get<SettingsStateModel>();
  auto& progress = Get<ProgressStateModel>();
  const auto reloads = Count<SocialProgressUpdatedSignal>();
  settings.GetState()->sound = false;
  EXPECT_TRUE(settings.SoundOn());

  db->SyncState("progressState", "{\"xp\":5}");
  db->SyncState("settingsState", "{\"sound\":false}");
  Get<SyncStatesSignal>().Dispatch({});
  Get<SyncStatesSignal>().Dispatch({"progressState"});
  EXPECT_EQ(progress.GetXp(), 5);
  EXPECT_EQ(*reloads, 1);
  EXPECT_TRUE(settings.SoundOn()) << "nobody has named it";
}

TEST_F(ModelsTest, ARowThatIsLostOrUnreadableLeavesTheGameARecordToPlayWith) {
  Sql("DELETE FROM state WHERE state_id = 'progressState'");
  Sql("UPDATE state SET state_data = 'gone' WHERE state_id = 'settingsState'");
  EXPECT_EQ(Get<ProgressStateModel>().GetXp(), 0);
  EXPECT_FALSE(Get<ProgressStateModel>().IncreaseXp(3));
  EXPECT_EQ(Get<ProgressStateModel>().GetXp(), 3);
  EXPECT_TRUE(HasLogged("Loaded empty data for : ProgressStateModel"));

  EXPECT_TRUE(Get<SettingsStateModel>().ToggleMusic());
  db->SyncState("settingsState", "{\"music\":");
  Get<SyncStatesSignal>().Dispatch({"settingsState"});
  EXPECT_FALSE(Get<SettingsStateModel>().MusicOn()) << "the old record is better than none";
}

TEST_F(ModelsTest, AStateThatCouldNotBeReadIsNotWrittenOver) {
  db->UpdateState("progressState", "{\"xp\":5}");
  const auto away = File().parent_path() / "away.db";
  std::filesystem::rename(File(), away);
  EXPECT_EQ(Get<ProgressStateModel>().GetXp(), 0);
  std::filesystem::rename(away, File());
  EXPECT_FALSE(Get<ProgressStateModel>().IncreaseXp(1));
  EXPECT_EQ(Stored("progressState"), "{\"xp\":5}");

  Get<SyncStatesSignal>().Dispatch({"progressState"});
  EXPECT_TRUE(Get<ProgressStateModel>().IncreaseXp(1));
  EXPECT_EQ(Get<ProgressStateModel>().GetXp(), 6);
}

TEST_F(ModelsTest, ASharedStateKeepsItsTableInMemory) {
  auto& events = Get<EventStateModel>();
  const auto concluded = Listen<EventConcludedSignal, std::string>();
  for (const char* id : {"spring", "summer", "autumn"}) {
    EventStateData event;
    event.id = id;
    event.score = 10;
    events.SaveEvent(event);
  }
  EXPECT_THAT(events.GetUnConcludedEvents(), SizeIs(3));
  events.GetSharedStateItem("spring")->score = 0;
  EXPECT_EQ(events.GetEventScore("spring"), 10);
  EXPECT_EQ(events.GetSharedStateItem("winter"), nullptr);

  events.SetConcluded("spring");
  events.SetConcluded("spring");
  events.SetConcluded("winter");
  EXPECT_THAT(*concluded, ElementsAre("spring"));
  EXPECT_TRUE(HasLogged("Event is already concluded : spring"));
  EXPECT_TRUE(HasLogged("Cannot find an event with the specified id : winter"));
  EXPECT_THAT(events.GetUnConcludedEvents(), SizeIs(2));
  EXPECT_TRUE(events.IsConcluded("spring") && events.IsConcluded("winter") && !events.IsConcluded("summer"));

  db->SaveSharedState("event_state", "summer", R"({"id":"summer","isConcluded":true,"bucket":4})");
  Get<SyncSharedStateSignal>().Dispatch({"level_state"});
  EXPECT_FALSE(events.IsConcluded("summer"));
  Get<SyncSharedStateSignal>().Dispatch({"event_state"});
  EXPECT_THAT(events.GetUnConcludedEvents(), SizeIs(1));
  EXPECT_EQ(events.GetPlayerBucket("summer"), 4);
  EXPECT_THAT(*concluded, SizeIs(1));

  EventStateData late;
  late.id = "winter";
  events.SaveEvent(late);
  for (const auto& event : events.GetUnConcludedEvents()) events.SetConcluded(event->id);
  EXPECT_THAT(*concluded, ElementsAre("spring", "autumn", "winter"));
}

// As a model would that forgets what is over.
class ForgetfulEvents : public EventStateModel {
 public:
  bool ForgetFirst() { return DeleteSharedState(items_.front()); }
  void ForgetAll() { OnClearSharedState(); }
};

TEST_F(ModelsTest, ARecordLeavesTheTableAlone) {
  binder->Bind<ForgetfulEvents>().Singleton();
  auto& events = Get<ForgetfulEvents>();
  for (const char* id : {"spring", "summer", "autumn"}) {
    EventStateData event;
    event.id = id;
    events.SaveEvent(event);
  }
  EXPECT_TRUE(events.ForgetFirst());
  EXPECT_EQ(Sql("SELECT group_concat(event_state_id) FROM event_state"), "summer,autumn");
  EXPECT_EQ(events.GetEvent("spring"), nullptr);
  events.ForgetAll();
  EXPECT_THAT(events.GetAllSharedState(), IsEmpty());
  EXPECT_EQ(Sql("SELECT count(*) FROM event_state"), "0");
}

TEST_F(ModelsTest, AConfigHandsOutCopiesOfTheFirstRowWithAnId) {
  std::vector<std::string> rows = {R"({"id":"hat","name":"first"})", R"({"id":"hat","name":"second"})"};
  rows.resize(30, "{}");
  Configure("item_config", rows);
  auto& items = Get<ItemConfigModel>();
  EXPECT_TRUE(HasLogged("LOAD CONFIG (ItemConfigModel) got 30 configs:"));
  EXPECT_TRUE(HasLogged("Displayed 25 items out of 30"));
  items.GetConfig("hat")->name = "changed";
  EXPECT_EQ(items.GetConfig("hat")->name, "first");
  EXPECT_THROW(items.GetConfig("Hat"), AssertionFailed);
  EXPECT_TRUE(HasLogged("ItemConfigModel.GetConfig(id) - Request for config data with illegal id: Hat"));

  Configure("item_config", {});
  Get<SyncConfigsSignal>().Dispatch({"text_config"});
  EXPECT_THAT(items.GetAllConfigs(), SizeIs(30));
  Get<SyncConfigsSignal>().Dispatch({"item_config"});
  EXPECT_THAT(items.GetAllConfigs(), IsEmpty());
}

TEST_F(ModelsTest, FindsTheBindings) {
  Configure("tovo_config", {});
  EXPECT_THAT(Get<TovoConfigModel>().GetBindings(), IsEmpty());
  Restart();
  Configure("tovo_config", {R"({"id":"Other","bindings":[{}]})", R"({"id":"Bindings","bindings":[
      {"Bind":"Orvane.IShareService","To":"Orvane.ShareService","Options":["ToSingleton","CrossContext"]},
      {"Bind":"A","To":"B"}]})"});
  const auto bindings = Get<TovoConfigModel>().GetBindings();
  ASSERT_THAT(bindings, SizeIs(2));
  EXPECT_EQ(bindings[0]->ToString(),
            "{ Bind:Orvane.IShareService, To:Orvane.ShareService, Options:[ToSingleton,CrossContext] }");
  EXPECT_EQ(bindings[1]->Clone()->ToString(), "{ Bind:A, To:B, Options:[] }");
}

}  // namespace
}  // namespace Orvane
