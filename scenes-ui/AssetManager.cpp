#include "scenes-ui/AssetManager.h"

#include <algorithm>

#include "engine/assets/WebRequest.h"
#include "engine/core/Members.h"
#include "foundation/DataElement.h"
#include "foundation/ModuleLog.h"
#include "foundation/StringExtensions.h"
#include "kernel/ServiceResolver.h"

namespace Orvane {
namespace {

constexpr std::size_t kLargestCatalog = 16 << 20;

}  // namespace

// Takes the asset from its bundle, else from the package.
class AssetManager::LoadFromBundleTask : public CoroutineTaskOf<std::shared_ptr<Asset>> {
 public:
  LoadFromBundleTask(AssetManager& manager, const Type& type, std::string path)
      : manager_(manager), type_(type), path_(std::move(path)) {
    Init(Ref<ICoroutineFactory>(manager), EnumerableAction::Create([this] { return Load(); }));
    SetName(path_);
  }

  float Progress() const override { return request_ ? request_->Progress() : 0; }

 private:
  Routine Load() {
    if (!manager_->CatalogReady()) co_await manager_->Run(manager_->CatalogWaiter());
    const std::string bundleName = manager_->GetBundleName(path_);
    if (bundleName.empty()) {
      AssetLog::Warning("unable to find asset bundle for asset {0}", path_);
    } else {
      co_await manager_->GetBundle(bundleName, {this, &LoadFromBundleTask::TakeBundle}, 0);
      if (!bundle_)
        AssetLog::Warning("unable to load bundle {0} for asset {1} - will try to load locally", bundleName,
                          path_);
    }
    if (bundle_) {
      const std::string name = manager_->GetAssetName(path_);
      request_ = bundle_->LoadAsync(type_, name);
      AssetLog::Info("requesting load of asset {0} from bundle {1} - waiting...", name, bundleName);
      co_await request_;
      if (request_->Asset()) {
        AssetLog::Info("finished loading asset {0}", path_);
        co_return Finish(request_->Asset());
      }
      AssetLog::Warning("failed to retrieve asset {0} from bundle {1} - will try to load locally", path_,
                        bundleName);
    }
    request_ = Resources::LoadAsync(type_, path_);
    co_await request_;
    if (request_->Asset()) Finish(request_->Asset());
  }

  void TakeBundle(std::shared_ptr<Bundle> bundle) { bundle_ = std::move(bundle); }
  void Finish(const std::shared_ptr<Asset>& asset) {
    result_ = asset;
    InvokeResultSet();
  }

  Ref<AssetManager> manager_;
  const Type& type_;
  std::string path_;
  std::shared_ptr<Bundle> bundle_;
  std::shared_ptr<Job> request_;
};

void AssetManager::Members(MemberList& list) {
  BundleManager::Members(list);
  list("assetServerAddress", assetServerAddress);
}

// ---- The catalogue

std::shared_ptr<ITask> AssetManager::GetInitializer(const Ref<IServiceResolver>& resolver) {
  return resolver->TaskFactory()->FromEnumerableAction(
      [self = Ref<AssetManager>(this)] { return self->RequestCatalog(); });
}

Routine AssetManager::RequestCatalog() {
  const std::string address = "http://" + assetServerAddress.ToString() + "/api/assetcatalogs";
  AssetLog::Info("url {0} requested", address);
  WebRequest request = WebRequest::Get(address);
  request.SetLimit(kLargestCatalog);
  co_await request;
  if (request.Error().empty() && request.Status() == 200) {
    catalog_ = ReadCatalog(request.Text());
  } else {
    AssetLog::Warning("failed to retrieve url - {0}", request.Error().empty() ? address : request.Error());
    catalog_.emplace();
  }
}

AssetManager::AssetCatalog AssetManager::ReadCatalog(const std::string& text) {
  AssetCatalog catalog;
  DataElement tree;
  try {
    tree = DataElement::Parse(text);
  } catch (const JsonError&) {
  }
  const std::vector<DataElement> sets = tree.GetItems();
  if (sets.empty()) {
    AssetLog::Warning("response is not a json array - no catalog will be available");
    return catalog;
  }
  AssetLog::Info("received catalog: {0}", SSubstring(text, 200));
  for (const DataElement& bundle : sets.front()["assetbundle_set"].GetItems()) {
    for (const DataElement& asset : bundle["asset_set"].GetItems())
      catalog[asset["path"].ToString()] = {asset["name"].ToString(), bundle["path"].ToString()};
  }
  return catalog;
}

Routine AssetManager::CatalogWaiter() {
  while (!CatalogReady()) co_await NextFrame();
}

AssetManager::CatalogEntry AssetManager::Entry(const std::string& assetPath) const {
  const CatalogEntry* entry = catalog_ ? catalog_->Find(assetPath) : nullptr;
  return entry ? *entry : CatalogEntry();
}

// ---- Assets

std::shared_ptr<Asset> AssetManager::GetResource(const Type& type, const std::string& path,
                                                 bool /*isCascading*/) {
  const std::shared_ptr<Bundle> bundle = GetBundle(GetBundleName(path), 0);
  return bundle ? bundle->Load(type, GetAssetName(path)) : Resources::Load(type, path);
}

std::shared_ptr<IAssetManager::AssetTask> AssetManager::LoadResource(const Type& type,
                                                                     const std::string& path) {
  return std::make_shared<LoadFromBundleTask>(*this, type, path);
}

void AssetManager::LoadResources(const std::vector<std::string>& resourceNames,
                                 Callback<const AssetMap&> handler) {
  const auto assets = std::make_shared<AssetMap>();
  if (resourceNames.empty()) return handler(*assets);
  const auto left = std::make_shared<std::size_t>(resourceNames.size());
  for (const std::string& name : resourceNames) {
    const std::shared_ptr<AssetTask> task = LoadResource(TypeOf<Asset>(), name);
    task->Start([=, task = task.get()](TaskEnding ending) {
      assets->Set(name, IsOk(ending) ? task->Result() : nullptr);
      if (--*left == 0) handler(*assets);
    });
  }
}

RoutineFactory AssetManager::GetBundleCacher(const std::vector<std::string>& bundleNames) {
  std::vector<RoutineFactory> downloads;
  for (const std::string& name : bundleNames) {
    if (name.empty()) continue;
    downloads.emplace_back([self = Ref<AssetManager>(this), name] {
      return self->DownloadAndCache(
          name, [](const std::shared_ptr<Bundle>&) {}, 0);
    });
  }
  return EnumerableAction::Serialize(std::move(downloads));
}

RoutineFactory AssetManager::GetResourceCacher(const std::vector<std::string>& resourceNames) {
  std::vector<std::string> bundles;
  for (const std::string& name : resourceNames) {
    const std::string bundle = GetBundleName(name);
    if (std::ranges::find(bundles, bundle) == bundles.end()) bundles.push_back(bundle);
  }
  return GetBundleCacher(bundles);
}

}  // namespace Orvane
