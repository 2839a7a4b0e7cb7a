// The asset manager of an application that brings none of its own: it knows what ships with the game, and no
// bundles.
#pragma once

#include "kernel/IAssetManager.h"

namespace Orvane {

class EngineAssetManager : public NullService, public IAssetManager {
 public:
  // The owner runs its routines.
  explicit EngineAssetManager(const Ref<ICoroutineFactory>& owner) : owner_(owner) {}

  using IAssetManager::GetResource;
  std::shared_ptr<Asset> GetResource(const Type& type, const std::string& name, bool isCascading) override;

  using IAssetManager::LoadResource;
  // Calls the handler before it returns.
  void LoadResources(const std::vector<std::string>& resourceNames,
                     Callback<const AssetMap&> handler) override;

  // These do nothing.
  RoutineFactory GetBundleCacher(const std::vector<std::string>& bundleNames) override;
  RoutineFactory GetResourceCacher(const std::vector<std::string>& resourceNames) override;
  // Asks no server: the handler gets none in the first step.
  static Routine LoadValue(std::string url, Callback<std::shared_ptr<Asset>> handler);

  // The task of one asset. It ends within its start, and cannot be cancelled.
  class ResourceLoader : public BaseTask, public AssetTask {
   public:
    // Of one that is loaded already, or none.
    ResourceLoader(const std::string& name, std::shared_ptr<Asset> resource);
    // Of one that ships with the game, and is loaded when the task starts.
    ResourceLoader(const Type& type, std::string path);

    const std::shared_ptr<Asset>& Result() const override { return resource_; }
    Event<std::shared_ptr<Asset>>& ResultSet() override { return resultSet_; }
    using ITask::Cancel;
    void Cancel() override;
    TaskEnding Handle() override { return TaskEnding::Done; }
    float Progress() const override { return 1; }

   protected:
    void Begin(float timeout) override;

   private:
    std::shared_ptr<Asset> resource_;
    const Type* type_ = nullptr;
    std::string asset_;  // its path
    Event<std::shared_ptr<Asset>> resultSet_;
  };

 protected:
  std::shared_ptr<AssetTask> LoadResource(const Type& type, const std::string& name) override;

 private:
  Ref<ICoroutineFactory> owner_;
};

}  // namespace Orvane
