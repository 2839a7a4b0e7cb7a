// A module that lives as long as its scene. A scene that needs signals or records of its own has a subclass.
#pragma once

#include <memory>
#include <string>

#include "studio/modules/MivoModuleBase.h"
#include "studio/screens/MivoSceneID.h"

namespace Tamsel {

class MivoGenericSceneBase;

// A scene, as the start module knows it.
struct MivoSceneModuleData {
  MivoSceneModuleData(MivoSceneID sceneId, std::string sceneName, const Type* moduleType = nullptr,
                      std::string modulePath = "")
      : sceneId(sceneId),
        sceneName(std::move(sceneName)),
        moduleType(moduleType),
        moduleAssetPath(std::move(modulePath)) {}

  MivoSceneID sceneId;
  std::string sceneName;        // the scene file
  const Type* moduleType;       // none for a plain MivoSceneModuleBase
  std::string moduleAssetPath;  // its template; empty for none
  // The loading screen stays until the scene sends MivoSceneInitFinishSignal.
  bool waitInit = false;
};

class MivoSceneModuleBase : public MivoModuleBase {
 public:
  // The scene's own logic, once the scene is there.
  const Ref<MivoGenericSceneBase>& SceneManager() const { return sceneManager_; }
  void SetSceneManager(const Ref<MivoGenericSceneBase>& manager) { sceneManager_ = manager; }

  const std::shared_ptr<MivoSceneModuleData>& Data() const { return data_; }
  void SetData(std::shared_ptr<MivoSceneModuleData> data) { data_ = std::move(data); }

 private:
  Ref<MivoGenericSceneBase> sceneManager_;
  std::shared_ptr<MivoSceneModuleData> data_;
};

}  // namespace Tamsel
