/*
 * Gives the records of the dress configuration their shared behaviour: naming their stored
 * members, printing, linking and the loading of assets. Derived holders supply RequestAssets,
 * LoadProcess and UnloadProcess, and the base calls the loading step only while isLoaded_ is
 * false. The members must be read before LinkParent, which turns the text of coverLayerId into the
 * layers that conflicts are judged by.
 */
#include "characters/MivoHolders.h"

#include "studio/values/MivoDataExtensions.h"

namespace Tamsel {

std::optional<MivoDressCoverLayer> ParseCoverLayer(std::string_view text) {
  MivoDressCoverLayer layers;
  if (!MivoDataExtensions::ToEnum(text, layers)) return std::nullopt;
  return layers;
}

void MivoHolderBase::Members(MemberList& list) {
  list("id", id);
  list("order", order);
}

std::string MivoHolderBase::Print(const std::string& indentation) const {
  return indentation + "[" + ClassName(*this) + ": " + PrintContent(indentation) + "]\n";
}

std::string MivoHolderBase::PrintContent(const std::string& /*indentation*/) const {
  return Format("id={0} order={1} ", id, order);
}

std::string MivoAssetHolderBase::PrintContent(const std::string& indentation) const {
  return Format("{0}assetPath={1}, AssetIsLoaded={2}", MivoHolderBase::PrintContent(indentation), assetPath,
                isLoaded_);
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
  // Text that names no layer ends as None, just like an empty id.
  coverLayer_ = layer.value_or(MivoDressCoverLayer::None);
}

void MivoAssetHolderBase::LoadAsset() {
  if (isLoaded_) return;
  LoadProcess();
  isLoaded_ = true;
}

Routine MivoAssetHolderBase::LoadAssetAsync(Callback<> endAction) {
  // Asked again after the waits, since the holder may be gone by then. In that case nothing is
  // loaded, but the action still runs.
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
  // A dot counts only behind the last slash: "a/b.png" becomes "a/b", while "a.b/c" stays whole.
  const bool hasExtension = dot != std::string::npos && (slash == std::string::npos || dot > slash);
  return assetPath.substr(0, hasExtension ? dot : std::string::npos);
}

void MivoAssetHolderBase::LogLoadFailure() const {
  Log::Error(Format("{0}->LoadProcess: asset load failed [{1}].", ClassName(*this), assetPath));
}

}  // namespace Tamsel
