#include "characters/MivoHolders.h"

#include "engine/core/Number.h"
#include "engine/core/Text.h"

namespace Tamsel {

std::optional<MivoDressCoverLayer> ParseCoverLayer(std::string_view text) {
  auto layers = MivoDressCoverLayer::None;
  while (true) {
    const std::size_t comma = text.find(',');
    // ParseEnum takes a number, too.
    const auto layer = ParseEnum<MivoDressCoverLayer>(Trim(text.substr(0, comma)));
    if (!layer) return std::nullopt;
    layers = layers | *layer;
    if (comma == std::string_view::npos) return layers;
    text.remove_prefix(comma + 1);
  }
}

void MivoHolderBase::Members(MemberList& list) {
  list("id", id);
  list("order", order);
}

void MivoAssetHolderBase::Members(MemberList& list) {
  MivoHolderBase::Members(list);
  list("assetPath", assetPath);
  list("coverLayerId", coverLayerId);
}

void MivoAssetHolderBase::LinkParent(const Ref<MivoHolderBase>& parent) {
  MivoHolderBase::LinkParent(parent);
  if (coverLayerId.empty()) return;
  const auto layer = ParseCoverLayer(coverLayerId);
  if (!layer)
    Log::Error(Format("{0}->LinkParent: phase cover layer id [{0}] for [{1}] failed !", coverLayerId, id));
  coverLayer_ = layer.value_or(MivoDressCoverLayer::None);
}

void MivoAssetHolderBase::LoadAsset() {
  if (isLoaded_) return;
  LoadProcess();
  isLoaded_ = true;
}

Routine MivoAssetHolderBase::LoadAssetAsync(Callback<> endAction) {
  const Ref<MivoAssetHolderBase> self(this);
  if (!isLoaded_) {
    LoadRequests requests;
    RequestAssets(requests);
    for (const auto& request : requests) co_await LoadRequest::Run(request);
    // They lie ready now, as long as the requests live.
    if (self) LoadAsset();
  }
  if (endAction) endAction();
}

void MivoAssetHolderBase::UnloadAsset() {
  UnloadProcess();
  isLoaded_ = false;
}

std::string MivoAssetHolderBase::AssetPathWithoutExtension() const {
  const std::size_t dot = assetPath.rfind('.');
  const std::size_t slash = assetPath.rfind('/');
  const bool hasExtension = dot != std::string::npos && (slash == std::string::npos || dot > slash);
  return assetPath.substr(0, hasExtension ? dot : std::string::npos);
}

void MivoAssetHolderBase::LogLoadFailure() const {
  Log::Error(Format("{0}->LoadProcess: asset load failed [{1}].", ClassName(*this), assetPath));
}

}  // namespace Tamsel
