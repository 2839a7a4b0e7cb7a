#pragma once

#include <memory>
#include <string>

#include "engine/injection/Inject.h"
#include "foundation/Foundation.h"

namespace engine {
class WebRequest;
}

namespace Orvane {

// Pictures from the network, which are kept on the device.
class RemoteImageService : public Injectable {
 public:
  // A download that has begun. The picture is kept even when nobody waits for it.
  virtual std::shared_ptr<WebRequest> getCachedWWW(const std::string& url) = 0;
};

// Loads nothing.
class NullRemoteImageService : public RemoteImageService {
 public:
  std::shared_ptr<WebRequest> getCachedWWW(const std::string& /*url*/) override { return nullptr; }
};

}  // namespace Orvane
