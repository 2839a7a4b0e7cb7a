/*
 * Asks for clothes by signal, waits for the answer under a request id, and then builds the models
 * below the loader's host. The public calls all end in the LoadItemDict that takes holders: ids
 * are looked up first, and the calls for one item wrap the caller's action so that it picks its
 * part from the full result. The action lies in pending_ until OnDressRequestItemFinish hears the
 * same id on the shared finish signal. AddListeners has to run before a request, or its answer
 * goes unheard.
 */
#include "characters/MivoDressItemLoader.h"

#include <algorithm>

#include "characters/MivoAssetControl.h"
#include "engine/core/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Renderer.h"
#include "studio/resources/MivoLoad.h"

namespace Tamsel {
namespace {

// Reads the mesh of a skinned or a plain model. Any other renderer, or one without a mesh, counts
// 0, which keeps SetMaterials from trimming.
int PartsOf(const Renderer& renderer) {
  std::shared_ptr<Mesh> mesh;
  if (const auto* skin = dynamic_cast<const SkinRenderer*>(&renderer)) mesh = skin->Mesh();
  if (const auto* model = dynamic_cast<const ModelRenderer*>(&renderer)) mesh = model->Mesh();
  return mesh ? mesh->SubMeshCount() : 0;
}

// A model whose configuration names no materials keeps its own.
void SetMaterials(const Ref<SceneObject>& object, const MivoAssetModelHolder& model) {
  Renderer::MaterialList materials;
  // Materials that did not load are left out, so those after them move up a slot.
  for (const auto& material : model.materialHolders) {
    if (material->AssetEntity()) materials.push_back(material->AssetEntity());
  }
  if (materials.empty()) return;
  for (const auto& renderer : object->FindAll<Renderer>()) {
    if (!renderer) continue;  // gone with the one above it
    // With targetSmrs set, a renderer whose object is not named there goes together with that
    // object. An empty list keeps them all.
    if (!model.targetSmrs.empty() && std::ranges::count(model.targetSmrs, renderer->Host().Name()) == 0) {
      DestroyNow(renderer->Host());
      continue;
    }
    // A copy for each renderer, as trimming must not shorten the list for the next one. Three
    // materials on a mesh of two parts become two if trimMaterials is set; a count of 0 leaves all
    // three.
    Renderer::MaterialList own = materials;
    const auto parts = static_cast<std::size_t>(PartsOf(*renderer));
    if (model.trimMaterials && parts > 0 && parts < own.size()) own.resize(parts);
    renderer->SetMaterials(std::move(own));
  }
}

}  // namespace

void MivoDressItemLoader::AddListeners() {
  GameView::AddListeners();
  Listen(finishSignal_, &MivoDressItemLoader::OnDressRequestItemFinish);
}

std::string MivoDressItemLoader::LoadItemDict(const std::vector<std::string>& itemIds,
                                              FinishAction finishAction, std::string requestId) {
  return LoadItemDict(assetControl_->ConfigHolder()->GetItemHolders(itemIds), std::move(finishAction),
                      std::move(requestId));
}

std::string MivoDressItemLoader::LoadItemDict(const ListOf<MivoDressItemHolder>& itemHolders,
                                              FinishAction finishAction, std::string requestId) {
  // A refusal still calls the action, with an empty list and before this function returns, so
  // nobody waits for an answer that will not come.
  const auto refuse = [&](const std::string& reason) {
    Log::Error(Format("[{0}<{1}>]->LoadItems: {2}", Host().Name(), ClassName(*this), reason));
    if (finishAction) finishAction({});
    return std::string();
  };
  if (itemHolders.empty()) return refuse("item holders is EMPTY !");
  if (requestId.empty()) requestId = std::to_string(NextAnonymousRequestId());
  if (pending_.contains(requestId)) return refuse("request id [" + requestId + "] ALREADY exists!");
  // Stored before the dispatch, so that even an answer given while Dispatch still runs finds its
  // action.
  pending_[requestId] = std::move(finishAction);
  requestSignal_->Dispatch(itemHolders, requestId);
  return requestId;
}

std::string MivoDressItemLoader::LoadItemModelList(const std::string& itemId,
                                                   Callback<std::vector<Ref<SceneObject>>> finishAction,
                                                   std::string requestId) {
  // A refused request arrives here as an empty list, on which front() must not be called; the
  // caller then gets no models.
  const auto give = [finishAction](const std::vector<Loaded>& loaded) {
    finishAction(loaded.empty() ? std::vector<Ref<SceneObject>>() : loaded.front().models);
  };
  return LoadItemDict(std::vector{itemId}, give, std::move(requestId));
}

std::string MivoDressItemLoader::LoadItemModel(const std::string& itemId,
                                               Callback<Ref<SceneObject>> finishAction,
                                               std::string requestId) {
  const auto give = [finishAction](const std::vector<Ref<SceneObject>>& models) {
    finishAction(models.empty() ? nullptr : models.front());
  };
  return LoadItemModelList(itemId, give, std::move(requestId));
}

int MivoDressItemLoader::NextAnonymousRequestId() {
  // Static, so that all loaders count on together: "0", "1", "2". A count in each loader would let
  // two of them take the same answer for theirs.
  static int last = -1;
  return ++last;
}

void MivoDressItemLoader::OnDressRequestItemFinish(const ListOf<MivoDressItemHolder>& itemHolders,
                                                   const std::string& requestId) {
  const auto request = pending_.find(requestId);
  // Answers for other loaders and for cancelled requests end here, before any object is made.
  if (request == pending_.end()) return;
  // Copied out and erased before the call, so the action can start another request under the same
  // id and no longer finds this one under way.
  const FinishAction finishAction = request->second;
  pending_.erase(request);
  std::vector<Loaded> loaded;
  for (const auto& item : itemHolders) {
    // The models have to be made before the item is unloaded, as LoadItemModels takes its assets
    // from there.
    loaded.push_back({item, LoadItemModels(*item)});
    item->UnloadAsset();
  }
  if (finishAction) finishAction(std::move(loaded));
}

std::vector<Ref<SceneObject>> MivoDressItemLoader::LoadItemModels(const MivoDressItemHolder& item) {
  std::vector<Ref<SceneObject>> models;
  for (std::size_t i = 0; i < item.modelHolders.size(); ++i) {
    const MivoAssetModelHolder& model = *item.modelHolders[i];
    // What is missing was reported when it was loaded.
    if (!model.AssetEntity()) continue;
    const Ref<SceneObject> object = MivoLoad::Instantiate(model.AssetEntity(), Host().Transform());
    SetMaterials(object, model);
    // The number is the place in modelHolders, so a skipped model leaves a gap: if the second of
    // three is missing, item "a" gives a_0 and a_2.
    object->SetName(item.id + "_" + std::to_string(i));
    models.push_back(object);
  }
  return models;
}

}  // namespace Tamsel
