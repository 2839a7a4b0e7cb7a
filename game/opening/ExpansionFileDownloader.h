// The large file that comes beside the game from the store, and the phone's client that fetches it when it is
// missing. A client that fails only logs it, and tells nothing.
#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>

#include "engine/device/Native.h"
#include "game/Game.h"

namespace Game {

struct DownloadProgressInfo {
  std::int64_t OverallTotal = 0, OverallProgress = 0;  // bytes
  std::int64_t TimeRemaining = 0;
  float CurrentSpeed = 0;
};

enum class OBBDownloadState {
  STATE_NONE,
  STATE_IDLE,
  STATE_FETCHING_URL,
  STATE_CONNECTING,
  STATE_DOWNLOADING,
  STATE_COMPLETED,
  STATE_PAUSED_NETWORK_UNAVAILABLE,
  STATE_PAUSED_BY_REQUEST,
  STATE_PAUSED_WIFI_DISABLED_NEED_CELLULAR_PERMISSION,
  STATE_PAUSED_NEED_CELLULAR_PERMISSION,
  STATE_PAUSED_WIFI_DISABLED,
  STATE_PAUSED_NEED_WIFI,
  STATE_PAUSED_ROAMING,
  STATE_PAUSED_NETWORK_SETUP_FAILURE,
  STATE_PAUSED_SDCARD_UNAVAILABLE,
  STATE_FAILED_FETCHING_URL = 16,
  STATE_FAILED_SDCARD_FULL,
  STATE_FAILED_CANCELED,
  STATE_FAILED
};
// For the player.
std::string GetOBBDownloadStateStr(OBBDownloadState state);

class ExpansionFileDownloader {
 public:
  // None where the phone has no such thing.
  static ExpansionFileDownloader* Get();

  // None while it is missing, and without the phone's storage.
  std::optional<std::filesystem::path> GetMainOBBPath() const { return GetOBBPath("main"); }
  // What the store has added since.
  std::optional<std::filesystem::path> GetPatchOBBPath() const { return GetOBBPath("patch"); }

  void FetchOBB();
  DownloadProgressInfo GetDownloadProgressInfo();
  OBBDownloadState GetDownloadState() const;
  bool GetIsFinish() const;
  void OnResumeDownload(bool isMobileDataAllowed) const;
  void OnPauseDownload() const { Tell("pauseDownload"); }
  void OnAbortDownload() const { Tell("abortDownload"); }
  // The program comes back, or goes to the background.
  void OnAppResume() const { Tell("onResume"); }
  void OnAppStop() const { Tell("onStop"); }
  // Ends the download. The next fetch begins anew.
  void Destory();

  // For tests: the next call of Get() begins anew.
  static void Reset();

 private:
  std::optional<std::filesystem::path> GetOBBPath(const std::string& kind) const;
  void Tell(const char* name) const;

  NativeObject client_;
  DownloadProgressInfo progress_;
};

}  // namespace Game
