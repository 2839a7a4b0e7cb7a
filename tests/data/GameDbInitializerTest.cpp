#include "kernel/GameDbInitializer.h"

#include "data/ConfigurationService.h"
#include "data/TovoSettingsData.h"
#include "engine/device/Application.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "kernel/ModuleContainer.h"
#include "tests/data/DataTest.h"

namespace Orvane {
namespace {

class GameDbInitializerTest : public DataTest {
 protected:
  GameDbInitializerTest() { Files::SetPackagedFolder(Folder() / "package"); }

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
}

TEST_F(GameDbInitializerTest, OtherSettingsComeFromTheFrameworksResources) {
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

  EXPECT_FALSE(TovoSettingsData::Instance()->IsRewardSystemEnabled());
  EXPECT_TRUE(TovoSettingsData::Instance()->IsConnectionEnabled());
}

}  // namespace
}  // namespace Orvane
