#include "data/ConfigurationService.h"

#include "kernel/GameApplication.h"

namespace Orvane {

void ConfigurationService::Init() {
  connConfig_ = GameApplication::GetConfiguration("connection");
}

std::string ConfigurationService::GetConfigParam(std::string_view key) const {
  return connConfig_.ContainsKey(key) ? connConfig_[key].As<std::string>() : "N/A";
}

}  // namespace Orvane
