#include "kernel/EngineAssetManager.h"

#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/scene/Time.h"
#include "foundation/CoreLogger.h"
#include "kernel/GameApplication.h"

namespace Orvane {
namespace {

constexpr const char* kLogModule = "EngineResourceManager";

// For a task that nobody has started by then.
Routine StartLater(std::shared_ptr<ITask> task) {
  co_await NextFrame();
  if (task->State() == TaskState::Ready) task->Start();
}

}  // namespace

// ---- ResourceLoader

EngineAssetManager::ResourceLoader::ResourceLoader(const std::string& name, std::shared_ptr<Asset> resource)
    : resource_(std::move(resource)) {
  SetName(Format("ResourceLoader:{0}", name));
  startTime_ = Time::Now();
}

EngineAssetManager::ResourceLoader::ResourceLoader(const Type& type, std::string path)
    : type_(&type), asset_(std::move(path)) {
  SetName(Format("ResourceLoader:{0}", asset_));
}

void EngineAssetManager::ResourceLoader::Begin(float /*timeout*/) {
  taskState_ = TaskState::Started;
  if (type_) {
    resource_ = Resources::Load(*type_, asset_);
    if (!resource_) CoreLogger::LogWarning(kLogModule, Format("resource {0} not found in project!", asset_));
  }
  startTime_ = Time::Now();
  InvokeDone(TaskEnding::Done);
  if (resource_) resultSet_.Raise(resource_);
}

void EngineAssetManager::ResourceLoader::Cancel() {
  CoreLogger::LogWarning(LoggerModules::SceneManager(),
                         Format("resource loader {0} received Cancel, which is not supported!", Name()));
}

// ---- EngineAssetManager

std::shared_ptr<Asset> EngineAssetManager::GetResource(const Type& type, const std::string& name,
                                                       bool isCascading) {
  if (isCascading) {
    if (auto asset = GameApplication::LoadFrameworkResource(type, name)) return asset;
  }
  auto asset = Resources::Load(type, name);
  if (!asset && !Resources::Load<Asset>(name)) {
    CoreLogger::LogWarning(kLogModule, Format("resource {0} not found in framework paths!", name));
  }
  return asset;
}

std::shared_ptr<IAssetManager::AssetTask> EngineAssetManager::LoadResource(const Type& type,
                                                                           const std::string& name) {
  const auto loader = std::make_shared<ResourceLoader>(name, GetResource(type, name, false));
  owner_->StartCoroutine(StartLater(loader));
  return loader;
}

void EngineAssetManager::LoadResources(const std::vector<std::string>& resourceNames,
                                       Callback<const AssetMap&> handler) {
  AssetMap assets;
  for (const std::string& name : resourceNames) assets.Set(name, GetResource(TypeOf<Asset>(), name, false));
  handler(assets);
}

RoutineFactory EngineAssetManager::GetBundleCacher(const std::vector<std::string>& /*bundleNames*/) {
  return &EnumerableAction::NullAction;
}

RoutineFactory EngineAssetManager::GetResourceCacher(const std::vector<std::string>& /*resourceNames*/) {
  return &EnumerableAction::NullAction;
}

Routine EngineAssetManager::LoadValue(std::string /*url*/, Callback<std::shared_ptr<Asset>> handler) {
  handler(nullptr);
  co_return;
}

}  // namespace Orvane
