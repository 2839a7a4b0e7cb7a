#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/injection/Inject.h"
#include "engine/scene/Routine.h"
#include "foundation/Foundation.h"

namespace engine {
class WebRequest;
}

namespace Orvane {

class AssetData;
class IRoutineRunner;

// Pictures from the network. Each is kept on the device, and loaded from there the next time.
//
// Addresses come from the server and from other players: only http and https are asked, without any headers,
// and what is too large for a picture fails.
class RemoteImageService : public Injectable {
 public:
  // Where the game's own pictures lie.
  std::string StorageUrl() const;
  // A download that has begun. The picture is kept even when nobody waits for it.
  std::shared_ptr<WebRequest> LoadRemoteImage(const AssetData& assetData);
  virtual std::shared_ptr<WebRequest> getCachedWWW(const std::string& url);

  void OnInjected() override;

 private:
  static Routine Keep(Ref<RemoteImageService> self, std::shared_ptr<WebRequest> download, std::string url,
                      std::string name, bool isFromCache);
  void Note(const std::string& name, const std::string& url);

  Inject<IRoutineRunner> routineRunner_{this};

  std::string storageBucketId_;
  // Names are cut, so that several addresses may share one: which of them the file is of. A file without an
  // entry may be anybody's picture, and is loaded anew.
  std::map<std::string, std::string> addresses_;
};

}  // namespace Orvane
