/*
 * Runs the start-up loading in a fixed order: configuration, locations, then bundles, with a
 * progress bar and error text if these are present. Init() and the task from GetInitializer() both
 * lead to InitAsync(), which reports its end through Done(). The helper is a single shared object
 * that remembers whether the configuration and the dress configuration were loaded, so repeated
 * calls do nothing after a success.
 */
#include "studio/modules/GameAssetPreInitSample.h"

#include "engine/assets/WebRequest.h"
#include "kernel/ServiceResolver.h"
#include "studio/device/MivoNative.h"
#include "studio/modules/AssetConfigSignals.h"
#include "studio/modules/MivoRoot.h"
#include "studio/resources/ResourceManager.h"

namespace Game {

using Tamsel::GroupLoadRequest;
using Tamsel::LoadRequest;
using Tamsel::MivoNative;
using Tamsel::MivoRoot;
using Tamsel::ResourceDebug;
using Tamsel::ResourceManager;
using Tamsel::ResourceSettings;

GameAssetHelperSample& GameAssetHelperSample::Instance() {
  static GameAssetHelperSample instance;
  return instance;
}

Routine GameAssetHelperSample::Init() {
  if (isInited_) co_return;
  ResourceManager::SetPlatformDirectory(ResourceSettings::kPlatformFolder);
  const std::string path = ResourceSettings::ConfigPath(ResourceSettings::kPlatformFolder);
  const std::string uri = path.find("://") == std::string::npos ? "file://" + path : path;
  const WebRequest request = WebRequest::Get(uri);
  co_await request;
  if (request.Error().empty()) {
    // The flag stays false after a failed request or a refused text, so a later Init() tries
    // again.
    isInited_ = ResourceManager::Init(request.Text());
  } else {
    MivoNative::Log("{0}->Init: config load failed, uri [{1}], error [{2}]", "GameAssetHelperSample", uri,
                    request.Error());
  }
  ResourceDebug::Log("{0}->Init: config init finished, uri [{1}], success [{2}]", "GameAssetHelperSample",
                     uri, isInited_);
}

std::shared_ptr<LoadRequest> GameAssetHelperSample::LoadAllLocationsAsync() {
  return std::make_shared<GroupLoadRequest<std::string>>(ResourceManager::GetAllLocationIds(),
                                                         &ResourceManager::LoadLocationAsync);
}

std::shared_ptr<LoadRequest> GameAssetHelperSample::LoadAllAssetBundlesAsync() {
  return std::make_shared<GroupLoadRequest<std::string>>(ResourceManager::GetAllAssetBundleIds(),
                                                         &ResourceManager::LoadAssetBundleAsync);
}

void GameAssetHelperSample::LoadDressConfig() {
  if (isDressConfigLoaded_) return;
  const auto load = MivoRoot::GetInstance<Tamsel::MivoAssetLoadConfigHolderSignal>();
  const auto finished = MivoRoot::GetInstance<Tamsel::MivoAssetLoadConfigHolderFinishSignal>();
  // Without both signals there is nobody to ask; the flag stays false and a later call can try
  // again.
  if (!load || !finished) return;
  const Callback<bool> keepResult([this](bool isLoaded) { isDressConfigLoaded_ = isLoaded; });
  // The answer comes during Dispatch(), so the listener must be there before it and can go right
  // after it.
  finished->AddListener(keepResult);
  load->Dispatch("");
  finished->RemoveListener(keepResult);
}

std::shared_ptr<Orvane::ITask> GameAssetPreInitSample::GetInitializer(
    const Ref<Orvane::IServiceResolver>& resolver) {
  return resolver->TaskFactory()->FromEnumerableAction(
      [self = Ref<GameAssetPreInitSample>(this)] { return self->InitAsync(); });
}

Routine GameAssetPreInitSample::InitAsync() {
  GameAssetHelperSample& helper = GameAssetHelperSample::Instance();
  co_await helper.Init();
  if (!helper.IsInited()) {
    ResourceDebug::Log("{0}->InitAsync: init failed.", "GameAssetPreInitSample");
    // Listeners are told of the failure as well, or they would wait for an end that doesn't come.
    done_.Raise(false);
    co_return;
  }
  ResourceDebug::Log("{0}->InitAsync: init success.", "GameAssetPreInitSample");
  ShowProgress(0.1f);
  // The shares join up: 0.1 for the configuration, 0.6 for locations up to 0.7, and 0.3 for
  // bundles up to 1.
  co_await Load("location", GameAssetHelperSample::LoadAllLocationsAsync(), 0.1f, 0.6f);
  co_await Load("asset bundle", GameAssetHelperSample::LoadAllAssetBundlesAsync(), 0.7f, 0.3f);
  ShowProgress(1);
  done_.Raise(true);
}

// Drives the request by calling MoveNext() once a frame until it is done. Halfway through the
// locations the bar stands at 0.1 + 0.5 * 0.6 = 0.4. An error is logged and added to the label but
// not passed on, so the caller goes on to the next step.
Routine GameAssetPreInitSample::Load(const char* what, std::shared_ptr<LoadRequest> request, float start,
                                     float share) {
  while (request->MoveNext()) {
    ShowProgress(start + request->Progress() * share);
    co_await NextFrame();
  }
  ShowProgress(start + share);
  ResourceDebug::Log("{0}->InitAsync: {1} load finish: error [{2}]", "GameAssetPreInitSample", what,
                     request->Error());
  if (loadingInfo_ && request->HasError())
    loadingInfo_->SetText(loadingInfo_->Text() + request->Error() + "\n");
}

void GameAssetPreInitSample::ShowProgress(float progress) {
  if (loadingBar_) loadingBar_->SetFill(progress);
}

void GameAssetPreInitSample::Members(MemberList& list) {
  Component::Members(list);
  list("loadingBar", loadingBar_);
  list("loadingInfo", loadingInfo_);
}

}  // namespace Game
