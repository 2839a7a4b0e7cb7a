#include "scenes-ui/EngineAssetManager.h"

#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/scene/Time.h"
#include "foundation/CoreLogger.h"
#include "kernel/GameApplication.h"

namespace Orvane {

// Has its asset from the beginning, and tells so when it is started.
class EngineAssetManager::ResourceLoader : public BaseTask, public AssetTask {
 public:
  explicit ResourceLoader(const std::string& name, std::shared_ptr<Asset> resource)
      : resource_(std::move(resource)) {
    SetName(Format("ResourceLoader:{0}", name));
    startTime_ = Time::Now();
    progress_ = 1;
  }

  const std::shared_ptr<Asset>& Result() const override { return resource_; }
  Event<std::shared_ptr<Asset>>& ResultSet() override { return resultSet_; }

  using ITask::Cancel;
  void Cancel() override {
    CoreLogger::LogWarning(LoggerModules::SceneManager(),
                           Format("resource loader {0} received Cancel, which is not supported!", Name()));
  }
  TaskEnding Handle() override { return TaskEnding::Done; }

  static Routine StartLater(std::shared_ptr<ResourceLoader> self) {
    co_await NextFrame();
    if (self->State() == TaskState::Ready) self->Start();
  }

 protected:
  void Begin(float /*timeout*/) override {
    taskState_ = TaskState::Started;
    startTime_ = Time::Now();
    InvokeDone(TaskEnding::Done);
    if (resource_) resultSet_.Raise(resource_);
  }

 private:
  std::shared_ptr<Asset> resource_;
  Event<std::shared_ptr<Asset>> resultSet_;
};

std::shared_ptr<Asset> EngineAssetManager::GetResource(const Type& type, const std::string& name,
                                                       bool isCascading) {
  if (isCascading) {
    if (auto asset = GameApplication::LoadFrameworkResource(type, name)) return asset;
  }
  auto asset = Resources::Load(type, name);
  if (!asset && !Resources::Load<Asset>(name)) {
    CoreLogger::LogWarning("EngineResourceManager",
                           Format("resource {0} not found in framework paths!", name));
  }
  return asset;
}

std::shared_ptr<IAssetManager::AssetTask> EngineAssetManager::LoadResource(const Type& type,
                                                                           const std::string& name) {
  const auto loader = std::make_shared<ResourceLoader>(name, GetResource(type, name, false));
  owner_->StartCoroutine(ResourceLoader::StartLater(loader));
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
