// The base of tests with scenes, popups and sounds: an application with all services of this folder, one
// injection context, fingers and the back key.
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Motion.h"
#include "engine/sound/Sound.h"
#include "engine/view/Drawing.h"
#include "kernel/BindShared.h"
#include "kernel/HalvoCore.h"
#include "kernel/InjectionContexts.h"
#include "scenes-ui/BackButtonService.h"
#include "scenes-ui/BaseModalView.h"
#include "scenes-ui/ModalityManager.h"
#include "scenes-ui/ScenesUi.h"
#include "tests/kernel/KernelTest.h"
#include "tests/support/Play.h"

namespace Orvane {

inline std::string SilentWav(double seconds) {
  const auto number = [](std::uint32_t value, std::size_t size) {
    return std::string(reinterpret_cast<const char*>(&value), size);
  };
  const auto size = static_cast<std::uint32_t>(seconds * 8000) * 2;
  return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
         number(8000, 4) + number(16000, 4) + number(2, 2) + number(16, 2) + "data" + number(size, 4) +
         std::string(size, '\0');
}

class TestContexts : public Component, public ContextView, public IInjectionContexts {
 public:
  engine::Context* HeldContext() const override { return context_.get(); }
  Ref<Context> MainContext() override { return context_.get(); }
  Ref<Context> GameContext() override { return context_.get(); }
  void Build() { context_ = std::make_unique<engine::Context>(*this); }

 private:
  std::unique_ptr<engine::Context> context_;
};

// The publishing side, with a screen of its own that may want the back key.
class AdScreen : public Object, public IHalvoCoreServices {
 public:
  bool isUp = false;
  bool OnBackPressed() override { return isUp; }
};

class ScenesUiTest : public KernelTest {
 protected:
  ScenesUiTest() {
    [[maybe_unused]] static const bool areTypesKnown =
        (RegisterInputTypes(), RegisterViewTypes(), RegisterUiTypes(), RegisterMotionTypes(),
         RegisterSoundTypes(), RegisterScenesUiTypes(), true);
    Screen::Open("Test");
    Screen::Simulate(1024, 768);
    Drawing::SetFrames(false);
    Input::Forget();
    Pointers::SetEnabled(true);
    WriteResource("Framework/Orvane_Application.template.json", kApplication);
  }
  ~ScenesUiTest() override { Drawing::SetFrames(true); }

  // After the test has written its resources.
  void Start() {
    LoadScene(R"({ "objects": [ { "name": "Old" } ] })");
    application = GameApplication::CreateInstanceSync();
    ASSERT_TRUE(application);
    const auto contexts = application->Host().Add<TestContexts>();
    contexts->Build();
    Binder& binder = contexts->MainContext()->Binder();
    BindShared<StartSignal, StartSceneSignal, GameStateModel, ModalOpenedSignal, ModalClosedSignal,
               SoundManagerReadySignal>(binder);
    binder.Bind<Logger>().ToValue(Ref<Logger>(Log::Main()));
    binder.Bind<IHalvoCoreServices>().ToValue(ads);
    backButton = SceneObject::Create("GameRoot", application->Host())->Add<BackButtonService>();
    binder.Bind<IBackButtonService>().ToValue(Ref<IBackButtonService>(backButton)).CrossContext();
    BindScenesUi(binder);
  }

  template <class T>
  T& Get() {
    return *Context::First()->Binder().Get<T>();
  }
  Ref<IModalityManager> Popups() { return application->ModalityManager(); }
  Ref<SceneObject> PopupCanvas() { return application->Host().Child("Popups"); }

  Ref<GameApplication> application;
  Ref<BackButtonService> backButton;
  const std::shared_ptr<AdScreen> ads = std::make_shared<AdScreen>();

 private:
  static constexpr std::string_view kApplication = R"({
    "name": "Orvane_Application",
    "components": [ { "GameApplication": {} }, { "SceneManager": {} }, { "ObjectPool": {} },
                    { "ModalityManager": {} }, { "GeneralDialogService": {} } ],
    "children": [ { "name": "Popups",
      "components": [ { "Canvas": { "order": 100 } }, { "ModalsCanvas": { "mask": "Popups/Mask" } } ],
      "children": [ { "name": "Mask", "active": false,
        "rect": { "anchorLow": [0, 0], "anchorHigh": [1, 1], "extraSize": [0, 0] },
        "components": [ { "Image": {} }, { "PointerHooks": {} } ] } ] } ] })";
};

}  // namespace Orvane
