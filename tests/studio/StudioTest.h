// The base of the studio's tests: an application with one injection context, in which everything around the
// studio is bound, the player's database among it. What the publishing side and the popups are asked is
// noted.
//
//   TEST_F(ButtonTest, ...) {
//     StartController();                        // when the test needs the main controller
//     Get<MivoUIButtonClickSignal>().AddListener(...);
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/GameDB.h"
#include "engine/injection/Context.h"
#include "kernel/IModalityManager.h"
#include "kernel/InjectionContexts.h"
#include "publishing/ILocationManager.h"
#include "publishing/IRewardedAds.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoStartModule.h"
#include "tests/kernel/KernelTest.h"

namespace Tamsel {

// The popups that are open, the last one on top. Nothing is made of their templates.
class FakePopups : public NullService, public IModalityManager {
 public:
  std::vector<std::shared_ptr<IModalHandle>> open;

  std::shared_ptr<IModalHandle> Add(std::shared_ptr<IModalHandle> handle, bool, bool) override {
    open.push_back(handle);
    return handle;
  }
  bool IsModalPresent() const override { return !open.empty(); }
  std::string ModalName() const override { return open.empty() ? "" : open.back()->Name(); }
  void CloseAllModals() override { open.clear(); }
};

// Says what the test wants.
class FakeAds : public Injectable, public ILocationManager, public IRewardedAds {
 public:
  bool isReady = false;

  Promise<std::shared_ptr<LocationResult>> Show(const Location&) override { return shown_; }
  bool IsReady(const Location& location) const override { return isReady && !location->Name().empty(); }
  bool IsViewVisible() const override { return false; }
  std::shared_ptr<IPopupHandle> Get(const Location&) override { return nullptr; }
  LocationLoadedSignal& locationLoadedSignal() override { return *loadedSignal; }
  LocationClosedSignal& locationClosedSignal() override { return *closedSignal; }

  Promise<bool> ShowAd() override { return watched_; }
  bool IsAdReady() const override { return isReady; }
  bool IsAdPlaying() const override { return false; }

 private:
  Inject<LocationLoadedSignal> loadedSignal{this};
  Inject<LocationClosedSignal> closedSignal{this};
  Promise<std::shared_ptr<LocationResult>> shown_;
  Promise<bool> watched_;
};

class StudioContexts : public Component, public ContextView, public IInjectionContexts {
 public:
  engine::Context* HeldContext() const override { return context_.get(); }
  Ref<Context> MainContext() override { return Ref<Context>(context_.get()); }
  Ref<Context> GameContext() override { return Ref<Context>(context_.get()); }
  void Build() { context_ = std::make_unique<engine::Context>(*this); }

 private:
  std::unique_ptr<engine::Context> context_;
};

// A game of one scene, unless the test adds more.
class TestStartModule : public MivoStartModule {
 public:
  inline static std::vector<MivoSceneModuleData> scenes;

 protected:
  void InitDatas() override;
  void CleanDatas() override;
  void InitSceneModuleDatas() override;
};

class StudioTest : public KernelTest {
 protected:
  StudioTest();
  ~StudioTest() override;

  // The one object that is bound as T.
  template <class T>
  T& Get() {
    return *context_->Binder().Get<T>();
  }
  engine::Context& GameContext() { return *context_; }

  // Makes the main controller, with its mask, ads control and gestures, and lets it start. The present scene
  // counts as the opening one.
  Ref<MivoMainController> StartController();
  // Puts a file into the package.
  void AddResource(const std::string& file, std::string_view content);
  // Makes a scene known by its JSON.
  void OfferScene(const std::string& name, const std::string& json = R"({"objects": []})");

  std::shared_ptr<FakePopups> popups = std::make_shared<FakePopups>();
  std::shared_ptr<FakeAds> ads = std::make_shared<FakeAds>();
  std::shared_ptr<GameDB> db;

 private:
  void Bind();

  Ref<engine::Context> context_;
  std::vector<std::string> offered_;
  const std::filesystem::path memory_ = "/dev/shm/" + Folder().filename().string();
};

}  // namespace Tamsel
