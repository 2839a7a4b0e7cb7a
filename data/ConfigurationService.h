#pragma once

#include <string>
#include <string_view>

#include "engine/injection/Inject.h"
#include "foundation/DataElement.h"

namespace Orvane {

// The configuration "connection": where the game server is, and how to talk to it.
class ConfigurationService : public Injectable {
 public:
  void OnInjected() override { Init(); }
  void Init();

  // As a text; "N/A" when it is not set.
  std::string GetConfigParam(std::string_view key) const;
  std::string GetServerUrl() const { return GetConfigParam("server"); }

 private:
  DataElement connConfig_;
};

struct TovoConstants {
  // Where pictures are kept, without a slash at its end.
  static constexpr char StorageServer[] = "https://storage.example.com";
};

}  // namespace Orvane
