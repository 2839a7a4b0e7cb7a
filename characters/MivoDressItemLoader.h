// Turns clothes of the configuration into objects below one character. All characters share the two signals
// by which clothes are asked for and come; the request's id tells whose they are.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "characters/MivoAssetSignals.h"
#include "scenes-ui/GameView.h"

namespace Tamsel {

class MivoAssetControl;

class MivoDressItemLoader : public GameView {
 public:
  struct Loaded {
    std::shared_ptr<MivoDressItemHolder> item;
    std::vector<Ref<SceneObject>> models;  // the caller's
  };
  using FinishAction = Callback<std::vector<Loaded>>;

  // Calls the action once, with nothing when there is nothing to load. An empty id stands for a new one.
  // Gives the request's id; empty when none is under way.
  std::string LoadItemDict(const std::vector<std::string>& itemIds, FinishAction finishAction,
                           std::string requestId = "");
  std::string LoadItemDict(const ListOf<MivoDressItemHolder>& itemHolders, FinishAction finishAction,
                           std::string requestId = "");
  // For one thing: the action gets its models, or its first one.
  std::string LoadItemModelList(const std::string& itemId,
                                Callback<std::vector<Ref<SceneObject>>> finishAction,
                                std::string requestId = "");
  std::string LoadItemModel(const std::string& itemId, Callback<Ref<SceneObject>> finishAction,
                            std::string requestId = "");
  // Of no other loader: each hears the answers to all of them.
  static int NextAnonymousRequestId();
  // Its answer makes nothing and calls nobody.
  void CancelRequest(const std::string& requestId) { pending_.erase(requestId); }
  bool HasProcessingRequest() const { return !pending_.empty(); }
  const std::map<std::string, FinishAction>& ProcessingRequestDic() const { return pending_; }
  bool RequestIsProcessing(const std::string& requestId) const { return pending_.contains(requestId); }

 protected:
  void AddListeners() override;

 private:
  void OnDressRequestItemFinish(const ListOf<MivoDressItemHolder>& itemHolders, const std::string& requestId);
  std::vector<Ref<SceneObject>> LoadItemModels(const MivoDressItemHolder& item);

  Inject<MivoAssetRequestDressItemHolderSignal> requestSignal_{this};
  Inject<MivoAssetRequestDressItemHolderFinishSignal> finishSignal_{this};
  Inject<MivoAssetControl> assetControl_{this};
  std::map<std::string, FinishAction> pending_;
};

}  // namespace Tamsel
