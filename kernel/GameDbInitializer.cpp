#include "kernel/GameDbInitializer.h"

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/scene/Scenes.h"
#include "foundation/CoreLogger.h"
#include "kernel/GameApplication.h"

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
  } catch (...) {
    CoreLogger::LogError("Init", "failed to start the application");
    Application::Quit();
    throw;
  }
  CoreLogger::LogDebug(kModule, "done with Init");
  Log::Info("GameDbInitializer - ModuleInitializer end --------------------------------------------2");
  co_return;
}

void GameDbInitializer::OnPause(bool isPaused) {
  Module::OnPause(isPaused);
  CoreLogger::LogDebug(kModule, isPaused ? "OnPause True" : "OnPause False");
}

void GameDbInitializer::OnDestroyed() {
  Module::OnDestroyed();
  if (gameDB_) gameDB_->Terminate();
  gameDB_ = nullptr;
}

}  // namespace Orvane
