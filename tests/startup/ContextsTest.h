// The base of tests that need the injection contexts: an application with the shipped database. Start() goes
// as far as both contexts; what the start-up commands would bind can still be bound by the test. They run at
// the end of the first frame.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "scenes-ui/ScenesUi.h"
#include "startup/GameDbInitializer.h"
#include "startup/InjectionRoot.h"
#include "startup/Startup.h"
#include "tests/kernel/KernelTest.h"
#include "tests/support/SignalNotes.h"

namespace Orvane {

class ContextsTest : public KernelTest {
 protected:
  ContextsTest() {
    [[maybe_unused]] static const bool areTypesKnown =
        (RegisterScenesUiTypes(), RegisterStartupTypes(), true);
    // Saves wait for the disk; memory is quick.
    if (std::filesystem::exists(memory_.parent_path())) Files::SetPersistentFolder(memory_);
    EXPECT_TRUE(Files::Copy("generated/database/DB/game.db", Folder() / "package/DB/game.db"));
    WriteResource("Framework/Orvane_Application.template.json", R"({ "name": "Application", "components": [
        { "GameApplication": {} }, { "SceneManager": {} }, { "ObjectPool": {} }, { "GameDbInitializer": {} },
        { "InjectionRoot": {} } ] })");
    WriteResource("MivoMainController.template.json", R"({ "name": "Controller" })");
  }
  ~ContextsTest() override {
    Files::SetPersistentFolder(Folder() / "data");
    std::filesystem::remove_all(memory_);
  }

  void Start() {
    application = GameApplication::CreateInstanceSync();
    root = application->ModuleContainer()->Get<InjectionRoot>();
    ASSERT_TRUE(root && root->GameContext());
  }

  Binder& Main() const { return root->MainContext()->Binder(); }
  Binder& Game() const { return root->GameContext()->Binder(); }
  template <class T>
  T& Get() const {
    return *Game().Get<T>();
  }

  // Takes the place of what the start-up or the framework would bind.
  template <class Contract, class Fake>
  std::shared_ptr<Fake> Provide() {
    Main().Rebind<Contract>().template To<Fake>().Singleton().CrossContext();
    return std::dynamic_pointer_cast<Fake>(std::shared_ptr<Contract>(Main().Get<Contract>()));
  }

  // Notes what a signal carries, from now on.
  template <class S, class Value>
  std::shared_ptr<std::vector<Value>> Listen() {
    return NoteValues<Value>(Get<S>());
  }
  template <class S>
  std::shared_ptr<int> Count() {
    return NoteCalls(Get<S>());
  }
  using GameTest::Count;

  // A row for a model that is not loaded yet.
  void Configure(const std::string& table, const std::string& id, const std::string& row) {
    ASSERT_TRUE(
        application->ModuleContainer()->Get<GameDbInitializer>()->GameDB()->SaveConfig(table, id, row));
  }

  Ref<GameApplication> application;
  Ref<InjectionRoot> root;

 private:
  const std::filesystem::path memory_ = "/dev/shm/" + Folder().filename().string();
};

}  // namespace Orvane
