#include "app/Visit.h"

#include <cstdlib>
#include <stdexcept>
#include <system_error>
#include <utility>

#include "engine/core/Files.h"
#include "engine/core/Preferences.h"
#include "engine/scene/Scenes.h"
#include "game/opening/IntroSceneManager.h"
#include "game/progress/TutorialPosition.h"
#include "kernel/GameApplication.h"
#include "kernel/ISceneManager.h"
#include "studio/modules/MivoRoot.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoStartModule.h"

using namespace Game;

namespace {

void EndTutorial(GameRecordStateModel& record) {
  SetPosition(record, TutorialPosition::LaterBattles);
  record.SetData(IntroSceneManager::IntroEnterKey, true);
  record.SetHintMap(true);
  record.SetHintDU(true);
  record.SetHintBattle(true);
}

}  // namespace

Visit::Visit(std::string scene) : scene_(std::move(scene)) {
  std::string folder = (std::filesystem::temp_directory_path() / "visit-XXXXXX").string();
  if (!::mkdtemp(folder.data())) throw std::runtime_error("Cannot write " + folder);
  folder_ = folder;
  Files::SetPersistentFolder(folder_);
  Preferences::Reload();
}

Visit::~Visit() {
  Files::SetPersistentFolder({});
  std::error_code ignored;
  std::filesystem::remove_all(folder_, ignored);
}

void Visit::OnFrame() {
  // The game gets to its first scenes by itself.
  hasEntered_ = hasEntered_ || Scenes::Name() == scene_;
  if (hasEntered_ || Scenes::Loading() || !MivoMainController::Instance()) return;
  const auto& start = MivoMainController::Instance()->StartModule();
  if (!start || Scenes::Name() != start->SceneConfigDataDic().front()->sceneName) return;
  hasEntered_ = true;
  Enter();
}

void Visit::Enter() const {
  EndTutorial(*MivoRoot::GetInstance<GameRecordStateModel>());
  for (const auto& data : MivoMainController::Instance()->StartModule()->SceneConfigDataDic()) {
    if (data->sceneName == scene_) return MivoMainController::EnterScene(data->sceneId);
  }
  // One that no player gets to (yet).
  Orvane::GameApplication::Instance()->SceneManager()->SwitchScene(scene_);
}
