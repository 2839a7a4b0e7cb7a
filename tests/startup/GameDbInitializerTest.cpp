#include "startup/GameDbInitializer.h"

#include "data/ConfigurationService.h"
#include "data/TovoSettingsData.h"
#include "engine/device/Application.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "kernel/GameApplication.h"
#include "kernel/IGeneralDialogService.h"
#include "kernel/Kernel.h"
#include "kernel/StartFailure.h"
#include "scenes-ui/GeneralDialogData.h"
#include "startup/Startup.h"
#include "tests/data/DataTest.h"

namespace Orvane {
namespace {

// Takes the place of the message box.
class Dialogs : public BehaviourService, public IGeneralDialogService {
 public:
  std::shared_ptr<IModalHandle> Show(std::shared_ptr<GeneralDialogData> data, bool, bool, bool) override {
    messages.push_back(data->message);
    return nullptr;
  }
  inline static std::vector<std::string> messages;
};

class GameDbInitializerTest : public DataTest {
 protected:
  GameDbInitializerTest() {
    [[maybe_unused]] static const bool areTypesKnown = [] {
      RegisterFoundationTypes();
      RegisterKernelTypes();
      RegisterStartupTypes();
      Types::Add<Dialogs, IGeneralDialogService>("Test.Dialogs");
      return true;
    }();
    Files::SetPackagedFolder(Folder() / "package");
  }

  void Write(const std::string& file, const std::string& text) {
    ASSERT_TRUE(Files::Write(Folder() / "package/resources/Framework" / file, text));
  }

  Ref<GameDbInitializer> Initialise() {
    auto object = SceneObject::Create("application");
    object->Add<GameDbInitializer>();
    container_ = std::make_shared<ModuleContainer>(object->Add<TaskFactory>(), nullptr);
    return container_->Get<GameDbInitializer>();
  }

 private:
  std::shared_ptr<ModuleContainer> container_;
};

TEST_F(GameDbInitializerTest, OpensTheDatabaseWithItsSettings) {
  Write("Config/database.json", R"({"debugQueries":true})");
  const auto module = Initialise();
  ASSERT_TRUE(module);
  EXPECT_EQ(module->GameDB()->LoadSyncInfo("configVersion"), "1.0");
  EXPECT_TRUE(HasLogged("GameDB Activating query: SELECT sync_info_value"));
  DestroyNow(Ref<Component>(module));
  Frames();
  EXPECT_TRUE(HasLogged("GameDB.Terminate()"));
}

TEST_F(GameDbInitializerTest, OnlyTheEditorsUploadToolWorksOnTheShippedFile) {
  const auto shipped = Folder() / "package/DB/game.db";
  ASSERT_TRUE(Files::Copy(kShippedFolder / "DB/game.db", shipped));
  Scenes::Offer("UploadConfigs", [] { return R"({"objects":[]})"; });
  Scenes::Load("UploadConfigs");
  Frames();
  Scenes::Withdraw("UploadConfigs");
  for (const bool isEditor : {false, true}) {
    Application::Simulate(Application::Simulated{.isEditor = isEditor});
    const auto module = Initialise();
    ASSERT_TRUE(module);
    EXPECT_TRUE(module->GameDB()->SaveConfig("text_config", "hi", "{}"));
    EXPECT_EQ(Sql(shipped, "SELECT COUNT(*) FROM text_config"), isEditor ? "1" : "0");
  }
  Application::Simulate({});
}

TEST_F(GameDbInitializerTest, WithoutADatabaseTheProgramQuits) {
  std::filesystem::remove_all(File().parent_path());
  EXPECT_FALSE(Initialise());
  EXPECT_TRUE(HasLogged("failed to start the application"));
  EXPECT_TRUE(FrameLoop::Quitting());
  EXPECT_EQ(StartFailure::Reason(), "Files of the game are missing or damaged. Please install it again.");
}

TEST_F(GameDbInitializerTest, WarnsThePlayerOnceWhenNothingCanBeSavedAndTriesAgain) {
  Write("Orvane_Application.template.json", R"({ "name": "Application", "components": [
      { "GameApplication": {} }, { "GameDbInitializer": {} }, { "Dialogs": {} } ] })");
  const auto application = GameApplication::CreateInstanceSync();
  application->SetInjectionServicesInitDone(true);
  const auto game = application->ModuleContainer()->Get<GameDbInitializer>()->GameDB();
  EXPECT_TRUE(game->UpdateState("settingsState", "{}"));
  Frames();
  EXPECT_THAT(Dialogs::messages, testing::IsEmpty());

  ForbidWriting();
  for (int i = 0; i < 2; ++i) {
    EXPECT_FALSE(game->UpdateState("settingsState", "{\"music\":false}"));
    Frames();
  }
  EXPECT_THAT(Dialogs::messages, testing::ElementsAre("txt_prompt_info_not_saved"));

  AllowWriting();
  FrameLoop::SetPaused(true);
  EXPECT_EQ(Stored("settingsState"), "{\"music\":false}") << "the disk has room again";
  FrameLoop::SetPaused(false);
}

TEST_F(GameDbInitializerTest, OtherSettingsComeFromTheFrameworksResources) {
  // What it has read of them goes with the application.
  const auto application = GameApplication::CreateInstanceSync();
  ConfigurationService service;
  service.Init();
  EXPECT_EQ(service.GetServerUrl(), "N/A");
  Write("Config/connection.json", R"({"server":"https://example.com","retries":3})");
  Write("TovoSettingsData.settings.json", R"({"isRewardSystemEnabled":false})");
  Resources::Reset();
  service.Init();
  EXPECT_EQ(service.GetServerUrl(), "https://example.com");
  EXPECT_EQ(service.GetConfigParam("retries"), "3");
  EXPECT_EQ(service.GetConfigParam("nosuch"), "N/A");

  const auto settings = GameApplication::LoadFrameworkResource<TovoSettingsData>("TovoSettingsData");
  ASSERT_TRUE(settings);
  EXPECT_FALSE(settings->IsRewardSystemEnabled());
  EXPECT_TRUE(settings->IsConnectionEnabled());
}

}  // namespace
}  // namespace Orvane
