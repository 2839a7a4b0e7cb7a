#include "studio/screens/MivoStartModule.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/scene/Scenes.h"
#include "publishing/PublishingSignals.h"
#include "studio/screens/MivoGenericSceneBase.h"
#include "studio/screens/PopupSignals.h"
#include "studio/screens/SceneSignals.h"
#include "studio/sound/MivoAudioMuteCommand.h"
#include "studio/texts/MivoLocalizationModule.h"

namespace Tamsel {

// ---- The list of scenes

void MivoStartModule::AddSceneModuleData(const MivoSceneModuleData& moduleData) {
  if (GetSceneModuleData(moduleData.sceneId)) {
    Log::Error(Format("The scene {0} is listed twice.", EnumName(moduleData.sceneId)));
    return;
  }
  scenes_.push_back(std::make_shared<MivoSceneModuleData>(moduleData));
}

std::shared_ptr<MivoSceneModuleData> MivoStartModule::GetSceneModuleData(MivoSceneID sceneId) const {
  return FirstWhere(scenes_, [sceneId](const auto& scene) { return scene.sceneId == sceneId; });
}

bool MivoStartModule::GetSceneWaitInit(MivoSceneID sceneId) const {
  const auto scene = GetSceneModuleData(sceneId);
  return scene && scene->waitInit;
}

bool MivoStartModule::CheckScene(MivoSceneID sceneId) const {
  if (GetSceneModuleData(sceneId)) return true;
  Log::Error(Format("{0}->AddSceneModule: can NOT found scene module for scene [{1}]!", ClassName(*this),
                    EnumName(sceneId)));
  return false;
}

// ---- Loading and unloading

bool MivoStartModule::LoadSceneModule(MivoSceneID sceneId) {
  if (!CheckScene(sceneId)) return false;
  const auto scene = GetSceneModuleData(sceneId);
  currSceneModule_ = BindSubModule<MivoSceneModuleBase>(scene->moduleType, scene->moduleAssetPath);
  if (!currSceneModule_) return false;
  currSceneModule_->SetData(scene);
  return true;
}

bool MivoStartModule::UnloadCurrSceneModule() {
  if (!currSceneModule_) return false;
  UnbindSubModule<MivoSceneModuleBase>();
  currSceneModule_ = nullptr;
  return true;
}

std::shared_ptr<Job> MivoStartModule::StartLoading(MivoSceneID sceneId) {
  return LoadSceneModule(sceneId) ? Scenes::LoadAsync(currSceneModule_->Data()->sceneName) : nullptr;
}

void MivoStartModule::LoadScene(MivoSceneID sceneId) {
  StartLoading(sceneId);
}

void MivoStartModule::UnloadCurrScene() {
  Scenes::Load(EMPTY_SCENE_NAME);
  UnloadCurrSceneModule();
}

Routine MivoStartModule::LoadSceneAsync(MivoSceneID sceneId) {
  if (const auto loading = StartLoading(sceneId)) co_await loading;
}

Routine MivoStartModule::UnloadCurrSceneAsync() {
  co_await Scenes::LoadAsync(EMPTY_SCENE_NAME);
  UnloadCurrSceneModule();
}

Routine MivoStartModule::ClearCurrSceneAsync() {
  if (!currSceneModule_) co_return;
  if (const auto manager = currSceneModule_->SceneManager()) manager->Clear();
  if (const auto scene = currSceneModule_->Data()) co_await Scenes::UnloadAsync(scene->sceneName);
}

void MivoStartModule::StartGame() {
  if (scenes_.empty()) {
    Log::Error("The game lists no scenes.");
    return;
  }
  const MivoSceneModuleData& first = *scenes_.front();
  LoadSceneModule(first.sceneId);
  Log::Info(Format("---- START FIRST SCENE: [{0}<{1}>] --------------------------", EnumName(first.sceneId),
                   first.sceneName));
}

// ---- What the module brings

void MivoStartModule::InitSignals() {
  MivoModuleBase::InitSignals();
  Bind<MivoPopupShowSignal>();
  Bind<MivoPopupClosedSignal>();
  Bind<MivoRemovePopupSignal>();
  Bind<MivoSceneLoadingFinishSignal>();
  Bind<MivoSceneInitFinishSignal>();
  Bind<MivoSceneLoadingStartSignal>();
  BindCommand<PauseGameMusicSignal, MivoAudioMuteCommand>();
}

void MivoStartModule::InitDatas() {
  MivoModuleBase::InitDatas();
  InitSceneModuleDatas();
}

void MivoStartModule::InitSubModules() {
  MivoModuleBase::InitSubModules();
  BindSubModule<MivoLocalizationModule>();
}

}  // namespace Tamsel
