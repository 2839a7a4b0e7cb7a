#include "game/opening/ExpansionFileDownloader.h"

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/device/PhoneNames.h"

namespace Game {
namespace {

std::optional<ExpansionFileDownloader> downloader;

NativeObject Activity() {
  return Native::FindClass(PhoneNames::kPlayer).StaticField<NativeObject>("currentActivity");
}

// What the call gives, or nothing of its kind when it fails.
template <class F>
auto Try(F call) -> decltype(call()) {
  try {
    return call();
  } catch (const NativeError& error) {
    Log::Error(error.what());
    return decltype(call())();
  }
}

std::optional<std::filesystem::path> FindFile(const std::string& kind) {
  const NativeClass storage = Native::FindClass("android.os.Environment");
  if (storage.CallStatic<std::string>("getExternalStorageState") != "mounted") return std::nullopt;
  const NativeObject activity = Activity();
  const auto package = activity.Call<std::string>("getPackageName");
  const int version = activity.Call<NativeObject>("getPackageManager")
                          .Call<NativeObject>("getPackageInfo", package, 0)
                          .Field<int>("versionCode");
  const std::filesystem::path folder =
      storage.CallStatic<NativeObject>("getExternalStorageDirectory").Call<std::string>("getPath");
  auto file =
      folder / "Android/obb" / package / (kind + "." + std::to_string(version) + "." + package + ".obb");
  if (!Files::Exists(file)) return std::nullopt;
  return file;
}

}  // namespace

std::string GetOBBDownloadStateStr(OBBDownloadState state) {
  switch (state) {
    using enum OBBDownloadState;
    case STATE_IDLE:
      return "Waiting for download to start";
    case STATE_FETCHING_URL:
      return "Looking for resources to download";
    case STATE_CONNECTING:
      return "Connecting to the download server";
    case STATE_DOWNLOADING:
      return "Downloading resources";
    case STATE_COMPLETED:
      return "Download finished";
    case STATE_PAUSED_NETWORK_UNAVAILABLE:
      return "Download paused because no network is available";
    case STATE_PAUSED_BY_REQUEST:
      return "Download paused";
    case STATE_PAUSED_WIFI_DISABLED_NEED_CELLULAR_PERMISSION:
    case STATE_PAUSED_WIFI_DISABLED:
      return "Download paused because wifi is disabled";
    case STATE_PAUSED_NEED_CELLULAR_PERMISSION:
    case STATE_PAUSED_NEED_WIFI:
      return "Download paused because wifi is unavailable";
    case STATE_PAUSED_ROAMING:
      return "Download paused because you are roaming";
    case STATE_PAUSED_NETWORK_SETUP_FAILURE:
      return "Download paused. Test a website in browser";
    case STATE_PAUSED_SDCARD_UNAVAILABLE:
      return "Download paused because the external storage is unavailable";
    case STATE_FAILED_FETCHING_URL:
      return "Download failed because the resources could not be found";
    case STATE_FAILED_SDCARD_FULL:
      return "Download failed because the external storage is full";
    case STATE_FAILED_CANCELED:
      return "Download cancelled";
    case STATE_FAILED:
      return "Download failed";
    default:
      return "Starting...";
  }
}

ExpansionFileDownloader* ExpansionFileDownloader::Get() {
  if (!downloader && Native::FindClass("android.os.Build")) downloader.emplace();
  return downloader ? &*downloader : nullptr;
}

void ExpansionFileDownloader::Reset() {
  downloader.reset();
}

std::optional<std::filesystem::path> ExpansionFileDownloader::GetOBBPath(const std::string& kind) const {
  return Try([&] { return FindFile(kind); });
}

void ExpansionFileDownloader::FetchOBB() {
  if (client_) return;
  client_ = Try([] { return Native::FindClass(PhoneNames::kDownloadClient).New(); });
  Try([this] { client_.Call("Check", Activity()); });
}

DownloadProgressInfo ExpansionFileDownloader::GetDownloadProgressInfo() {
  if (!client_) return progress_;
  Try([this] {
    const auto now = client_.Call<NativeObject>("GetProgressInfo");
    if (!now) return;
    DownloadProgressInfo progress;
    progress.OverallTotal = now.Field<std::int64_t>("mOverallTotal");
    progress.OverallProgress = now.Field<std::int64_t>("mOverallProgress");
    progress.TimeRemaining = now.Field<std::int64_t>("mTimeRemaining");
    progress.CurrentSpeed = static_cast<float>(now.Field<double>("mCurrentSpeed"));
    progress_ = progress;
  });
  return progress_;
}

OBBDownloadState ExpansionFileDownloader::GetDownloadState() const {
  const int state = client_ ? Try([this] { return client_.Call<int>("getDownloadState"); }) : 0;
  return static_cast<OBBDownloadState>(state);
}

bool ExpansionFileDownloader::GetIsFinish() const {
  return client_ && Try([this] { return client_.Call<bool>("getIsFinish"); });
}

void ExpansionFileDownloader::Tell(const char* name) const {
  if (client_) Try([&] { client_.Call(name); });
}

void ExpansionFileDownloader::Destory() {
  OnAbortDownload();
  client_ = NativeObject();
}

void ExpansionFileDownloader::OnResumeDownload(bool isMobileDataAllowed) const {
  if (client_) Try([this, isMobileDataAllowed] { client_.Call("resumeDownload", isMobileDataAllowed); });
}

}  // namespace Game
