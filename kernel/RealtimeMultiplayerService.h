// Matches against other players at the same time.
#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "kernel/Service.h"

namespace Orvane {

class IRealtimeMultiplayerService : public virtual IService {
 public:
  virtual void Init() = 0;
  virtual void ShowMatchmakerWithMinMaxPlayers(int minPlayers, int maxPlayers) = 0;
  virtual void StartQuickMatch(int minPlayers, int maxPlayers) = 0;
  virtual std::string SendRawMessageToAllPeers(const std::vector<std::byte>& bytes, bool reliably) = 0;
  virtual void DisconnectFromMatch() = 0;
  virtual bool IsMaster() const = 0;
};

// Finds nobody to play with.
class NullRealtimeService : public BehaviourService, public IRealtimeMultiplayerService {
 public:
  void Init() override {}
  void ShowMatchmakerWithMinMaxPlayers(int /*minPlayers*/, int /*maxPlayers*/) override {}
  void StartQuickMatch(int /*minPlayers*/, int /*maxPlayers*/) override {}
  std::string SendRawMessageToAllPeers(const std::vector<std::byte>& /*bytes*/, bool /*reliably*/) override {
    return "";
  }
  void DisconnectFromMatch() override {}
  bool IsMaster() const override { return true; }
};

}  // namespace Orvane
