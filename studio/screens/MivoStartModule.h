// The module that knows all scenes of the game, loads them and unloads them. The game derives its own from
// it, names it with MivoMainController::SetStartModuleType, and lists its scenes:
//
//   void GameStartModule::InitSceneModuleDatas() {
//     AddSceneModuleData({MivoSceneID::CoverPage, "CoverPage"});
//     AddSceneModuleData({MivoSceneID::Map, "Map", &TypeOf<GameMapModule>()});
//
// The first one is the scene in which the game opens.
#pragma once

#include <memory>
#include <vector>

#include "studio/screens/MivoSceneModuleBase.h"

namespace Tamsel {

class MivoStartModule : public MivoModuleBase {
 public:
  // Stands between two scenes.
  static constexpr char EMPTY_SCENE_NAME[] = "Empty";

  using SceneModuleDatas = std::vector<std::shared_ptr<MivoSceneModuleData>>;

  // In the order of adding.
  const SceneModuleDatas& SceneConfigDataDic() const { return scenes_; }
  // A second one for the same scene is refused.
  void AddSceneModuleData(const MivoSceneModuleData& moduleData);
  // None when there is none.
  std::shared_ptr<MivoSceneModuleData> GetSceneModuleData(MivoSceneID sceneId) const;
  bool GetSceneWaitInit(MivoSceneID sceneId) const;
  // Whether it is listed. Logs an error when it is not.
  bool CheckScene(MivoSceneID sceneId) const;

  // None between two scenes.
  const Ref<MivoSceneModuleBase>& CurrSceneModule() const { return currSceneModule_; }

  // The module alone, without its scene.
  bool LoadSceneModule(MivoSceneID sceneId);
  bool UnloadCurrSceneModule();

  // The module, then its scene, which is there in the next frame. Nothing is loaded without the module.
  void LoadScene(MivoSceneID sceneId);
  void UnloadCurrScene();
  // The same, until the scene is there.
  Routine LoadSceneAsync(MivoSceneID sceneId);
  Routine UnloadCurrSceneAsync();
  // Lets the scene end its play and clean up.
  Routine ClearCurrSceneAsync();

  // Adds the module of the first scene. The application loads the scene itself.
  virtual void StartGame();

 protected:
  void InitSignals() override;
  void InitDatas() override;
  void InitSubModules() override;

  // The game adds its scenes here.
  virtual void InitSceneModuleDatas() = 0;

 private:
  std::shared_ptr<Job> StartLoading(MivoSceneID sceneId);

  SceneModuleDatas scenes_;
  Ref<MivoSceneModuleBase> currSceneModule_;
};

}  // namespace Tamsel
