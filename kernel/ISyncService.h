#pragma once

namespace Orvane {

// The sync with the game server, as the rest of the game asks for it.
class ISyncService {
 public:
  virtual ~ISyncService() = default;
  // The highest level that was ever reached.
  virtual int GetMaxProgress() = 0;
  virtual void ReportMaxProgress(int maxProgress) = 0;
  // Uploads what has changed, where that is left to the game.
  virtual void SyncData() = 0;
  // Asks for the server's time; the answer sets ServerTime.
  virtual void GetServerTime() = 0;
};

}  // namespace Orvane
