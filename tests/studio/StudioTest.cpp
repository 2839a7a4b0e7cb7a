#include "tests/studio/StudioTest.h"

#include "data/GameStateModel.h"
#include "data/GeneralParameterConfigModel.h"
#include "data/PlayerInfoService.h"
#include "engine/assets/Resources.h"
#include "engine/input/Input.h"
#include "engine/motion/Motion.h"
#include "engine/scene/FrameLoop.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Ui.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"
#include "kernel/BindShared.h"
#include "kernel/HalvoCore.h"
#include "kernel/IGeneralDialogService.h"
#include "network/NetworkCheck.h"
#include "scenes-ui/BackButtonService.h"
#include "scenes-ui/ScenesUi.h"
#include "scenes-ui/SoundManager.h"
#include "studio/debug/Debug.h"
#include "studio/modules/Modules.h"
#include "studio/motion/Motion.h"
#include "studio/pictures/Pictures.h"
#include "studio/resources/Resources.h"
#include "studio/screens/MivoGlobalData.h"
#include "studio/screens/Screens.h"
#include "studio/texts/Texts.h"
#include "studio/widgets/Widgets.h"

namespace Tamsel {
namespace {

void RegisterTypes() {
  RegisterInputTypes();
  RegisterViewTypes();
  RegisterUiTypes();
  RegisterMotionTypes();
  RegisterSoundTypes();
  RegisterScenesUiTypes();
  RegisterStudioDebugTypes();
  RegisterStudioResourceTypes();
  RegisterStudioModuleTypes();
  RegisterStudioTextTypes();
  RegisterStudioPictureTypes();
  RegisterStudioScreenTypes();
  RegisterStudioMotionTypes();
  RegisterStudioWidgetTypes();
}

constexpr char kController[] = R"({
  "name": "MivoMainController",
  "components": [
    {"MivoMainController": {"adsControl": ".", "screenMask": "Mask", "gestureRecognizer": ".",
                            "fingerControl": "."}},
    {"MivoAdsControl": {}}, {"Gestures": {}}, {"MivoFingerGestureController": {}}
  ],
  "children": [{"name": "Mask", "active": false}]
})";

}  // namespace

// ---- TestStartModule

void TestStartModule::InitSceneModuleDatas() {
  for (const MivoSceneModuleData& scene : scenes) AddSceneModuleData(scene);
}

void TestStartModule::InitDatas() {
  MivoStartModule::InitDatas();
  BindValue<MivoGlobalData>(std::make_shared<MivoGlobalData>());
}

void TestStartModule::CleanDatas() {
  Unbind<MivoGlobalData>();
  MivoStartModule::CleanDatas();
}

// ---- StudioTest

StudioTest::StudioTest() {
  [[maybe_unused]] static const bool areTypesKnown = (RegisterTypes(), true);
  Screen::Simulate(1280, 720);
  // Every save waits for the disk; memory does not.
  if (std::filesystem::exists(memory_.parent_path())) Files::SetPersistentFolder(memory_);
  Files::SetPackagedFolder("generated/database");
  db = std::make_shared<GameDB>(DataElement());
  db->InitDB();
  Files::SetPackagedFolder(Folder() / "package");

  const auto contexts = GameApplication::CreateInstanceSync()->Host().Add<StudioContexts>();
  contexts->Build();
  context_ = contexts->GameContext();
  Bind();
  TestStartModule::scenes = {{MivoSceneID::CoverPage, "CoverPage"}};
  MivoMainController::SetStartModuleType(TypeOf<TestStartModule>());
}

StudioTest::~StudioTest() {
  FrameLoop::Shutdown();
  for (const std::string& name : offered_) Scenes::Withdraw(name);
  db = nullptr;
  Files::SetPersistentFolder(Folder() / "data");
  std::filesystem::remove_all(memory_);
}

void StudioTest::Bind() {
  Binder& binder = context_->Binder();
  BindShared<StartSignal, StartSceneSignal, GameStateModel, SyncStatesSignal, FirstSceneLoadedSignal,
             HalvoSessionStartSignal, RewardedAdReadySignal, RequestRewardedAdsSignal, RewardedAdResultSignal,
             RequestInterstitialSignal, InterstitialShownSignal, InterstitialDoneSignal,
             RequestAppShelfSignal, LocationLoadedSignal, LocationClosedSignal, PauseGameMusicSignal,
             SoundManagerReadySignal>(binder);
  binder.Bind<Logger>().ToValue(Ref<Logger>(Log::Main()));
  binder.Bind<IGameDB>().ToValue(db);
  binder.Bind<IModalityManager>().ToValue(popups);
  binder.Inject(*ads);
  binder.Bind<ILocationManager>().ToValue(ads);
  binder.Bind<IRewardedAds>().ToValue(ads);
  binder.Bind<IHalvoCoreServices>().To<NullHalvoCoreServices>().Singleton();
  BindScenesUi(binder);
  BindShared<NetworkCheck, NetworkConnectionChangedSignal, GeneralParameterConfigModel, SyncConfigsSignal,
             PlayerInfoService>(binder);
  binder.Bind<IGeneralDialogService>().ToValue(GameApplication::Instance()->GeneralDialog());
  BindStudio(*context_);
  const auto backButton = GameApplication::Instance().As<GameApplication>()->Host().Add<BackButtonService>();
  binder.Bind<BackButtonService>().ToValue(backButton);
  binder.Bind<IBackButtonService>().ToValue(Ref<IBackButtonService>(backButton));
}

Ref<MivoMainController> StudioTest::StartController() {
  const Ref<SceneObject> object = Instantiate(Template::FromJson(kController, "controller"));
  Scenes::KeepAlive(object);
  Frames(1);
  return object->Get<MivoMainController>();
}

void StudioTest::AddResource(const std::string& file, std::string_view content) {
  WriteResource(file, content);
  Resources::Reset();
}

void StudioTest::OfferScene(const std::string& name, const std::string& json) {
  Scenes::Offer(name, [json] { return json; });
  offered_.push_back(name);
}

}  // namespace Tamsel
