// Configuration texts, by their id.
#pragma once

#include <string_view>

#include "kernel/Service.h"

namespace Orvane {

class DataElement;

class IConfigurationService : public virtual IService {
 public:
  virtual DataElement GetConfiguration(std::string_view id) = 0;
};

}  // namespace Orvane
