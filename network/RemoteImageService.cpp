#include "network/RemoteImageService.h"

#include <algorithm>

#include "data/AssetData.h"
#include "data/ConfigurationService.h"
#include "engine/assets/WebRequest.h"
#include "engine/core/Files.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "foundation/DataElement.h"
#include "kernel/GameApplication.h"
#include "kernel/IRoutineRunner.h"

namespace Orvane {
namespace {

constexpr char kImagesTag[] = "RemoteImageService";
constexpr std::size_t kLargest = 16 << 20;

Files::Path FileOf(const std::string& name) {
  return Files::PersistentFolder() / name;
}
Files::Path AddressesFile() {
  return FileOf("remote-images.json");
}

std::string NameOf(const std::string& url) {
  constexpr std::size_t kLongest = 100;
  return ToBase64(url).substr(0, std::min(kLongest, url.size()));
}

// Redirects are not followed, and a network may answer with a page of its own that asks for a login.
bool IsPicture(const WebRequest& answer) {
  return answer.Status() == 200 &&
         (answer.Text().starts_with("\x89PNG") || answer.Text().starts_with("\xFF\xD8"));
}

bool IsWebAddress(const std::string& url) {
  const std::string start = Lower(url.substr(0, 8));
  return start.starts_with("http://") || start == "https://";
}

}  // namespace

void RemoteImageService::OnInjected() {
  const DataElement bucket = GameApplication::GetConfiguration("connection")["storageBucketId"];
  if (!bucket.IsNull()) storageBucketId_ = bucket.ToString();
  const auto notes = Files::ReadText(AddressesFile());
  if (!notes) return;
  Guard(this, [&] {
    for (const auto& [name, url] : DataElement::Parse(*notes).GetDataPairs())
      addresses_[name] = url.ToString();
  });
}

std::string RemoteImageService::StorageUrl() const {
  if (!storageBucketId_.empty()) return Format("{0}/{1}", TovoConstants::StorageServer, storageBucketId_);
  Log::Error(kImagesTag, "Cannot fetch image from storage, bucket Id is not defined");
  return TovoConstants::StorageServer;
}

std::shared_ptr<WebRequest> RemoteImageService::LoadRemoteImage(const AssetData& assetData) {
  if (assetData.assetType == AssetType::Image) return getCachedWWW(assetData.value);
  if (assetData.assetType == AssetType::ServerImage)
    return getCachedWWW(Format("{0}/{1}", StorageUrl(), assetData.value));
  Log::Error(kImagesTag, "Attempting to loading remote image which is not of ServerImage type");
  return getCachedWWW("");
}

std::shared_ptr<WebRequest> RemoteImageService::getCachedWWW(const std::string& url) {
  if (!IsWebAddress(url)) return std::make_shared<WebRequest>();
  const std::string name = NameOf(url);
  const auto noted = addresses_.find(name);
  const bool isFromCache = noted != addresses_.end() && noted->second == url && Files::Exists(FileOf(name));
  const std::string source = isFromCache ? "file://" + FileOf(name).string() : url;
  // No line names the address: it may say whose picture this is.
  if (isFromCache) Log::Info("RemoteImageService - TRYING FROM CACHE");
  const auto download = std::make_shared<WebRequest>(WebRequest::Get(source));
  download->SetLimit(kLargest);
  routineRunner_->StartRoutine(Keep(this, download, url, name, isFromCache));
  return download;
}

Routine RemoteImageService::Keep(Ref<RemoteImageService> self, std::shared_ptr<WebRequest> download,
                                 std::string url, std::string name, bool isFromCache) {
  co_await download;
  const std::string path = FileOf(name).string();
  if (!IsPicture(*download)) {
    if (isFromCache) Files::Delete(path);
    Log::Info("RemoteImageService - WWW ERROR " + download->Error());
  } else if (isFromCache) {
    Log::Info("RemoteImageService - SUCCESS CACHE LOAD");
  } else {
    // The file may hold the picture of another address. A note without a picture does no harm.
    Files::Delete(path);
    if (self) self->Note(name, url);
    if (Files::Write(path, download->Bytes())) Log::Info("RemoteImageService - SAVING DONE");
  }
}

void RemoteImageService::Note(const std::string& name, const std::string& url) {
  if (std::exchange(addresses_[name], url) == url) return;
  std::string text;
  JsonWriter out(text, JsonStyle::Indented);
  out.StartObject();
  for (const auto& [known, address] : addresses_) {
    out.Name(known);
    out.Text(address);
  }
  out.EndObject();
  Files::Write(AddressesFile(), text);
}

}  // namespace Orvane
