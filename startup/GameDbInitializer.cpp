#include "startup/GameDbInitializer.h"

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "foundation/CoreLogger.h"
#include "kernel/GameApplication.h"
#include "kernel/IGeneralDialogService.h"
#include "kernel/StartFailure.h"
#include "scenes-ui/GeneralDialogData.h"

namespace Orvane {
namespace {

constexpr char kModule[] = "GameDbInitializer";

}  // namespace

Routine GameDbInitializer::ModuleInitializer() {
  Log::Info("GameDbInitializer - ModuleInitializer start --------------------------------------------1");
  const bool isUploadTool = Application::IsEditor() && Scenes::Name().find("Upload") != std::string::npos;
  try {
    const auto db = std::make_shared<Orvane::GameDB>(GameApplication::GetConfiguration("database"));
    isUploadTool ? db->InitLocalDB() : db->InitDB();
    gameDB_ = db;
  } catch (const MissingDatabase&) {
    StartFailure::ReportMissingFiles();
    throw;
  } catch (...) {
    StartFailure::ReportCaught();
    throw;
  }
  CoreLogger::LogDebug(kModule, "done with Init");
  Log::Info("GameDbInitializer - ModuleInitializer end --------------------------------------------2");
  co_return;
}

void GameDbInitializer::OnFrame() {
  if (isPlayerWarned_ || !gameDB_ || !gameDB_->HasLostSave()) return;
  const Ref<IGameApplication> application = Host().FindAbove<IGameApplication>();
  if (!application || !application->InjectionServicesInitDone()) return;
  isPlayerWarned_ = true;
  const auto data = std::make_shared<GeneralDialogData>();
  data->title = "txt_prompt_title_oh_no";
  data->message = "txt_prompt_info_not_saved";
  data->buttons.push_back(std::make_shared<BasicDialogButtonData>("txt_prompt_button_ok"));
  // It waits for its turn: what is open may be a part of the play.
  application->GeneralDialog()->Show(data, false, false, false);
}

void GameDbInitializer::OnPause(bool isPaused) {
  Module::OnPause(isPaused);
  CoreLogger::LogDebug(kModule, isPaused ? "OnPause True" : "OnPause False");
  if (isPaused && gameDB_) gameDB_->StoreLost();
}

void GameDbInitializer::OnDestroyed() {
  Module::OnDestroyed();
  if (gameDB_) gameDB_->Terminate();
  gameDB_ = nullptr;
}

}  // namespace Orvane
