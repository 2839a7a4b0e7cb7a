// Where a server is found.
#pragma once

#include <cstdint>
#include <string>

#include "foundation/Foundation.h"

namespace Orvane {

struct ServerAddress {
  std::string ip;  // or the host's name
  std::int32_t port = 0;

  std::string ToString() const { return ip + ":" + std::to_string(port); }
  void Members(auto& list) {
    list("ip", ip);
    list("port", port);
  }
};

}  // namespace Orvane
