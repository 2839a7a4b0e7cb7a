#pragma once

#include <string>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Hands a picture of the game with a text to the phone's other applications.
class IShareService {
 public:
  virtual ~IShareService() = default;
  virtual void Init() = 0;
  virtual void ShareWithImage(const std::string& shareSubject, const std::string& shareBodyText,
                              const std::string& appStoreUrl, const std::string& shareHeadLine) = 0;
};

class NullShareServiceProvider : public Object, public IShareService {
 public:
  void Init() override { Log::Info("NullShareServiceProvider - Initialisaion complete"); }
  void ShareWithImage(const std::string&, const std::string&, const std::string&,
                      const std::string&) override {
    Log::Info("NullShareServiceProvider - Sharing an image");
  }
};

}  // namespace Orvane
