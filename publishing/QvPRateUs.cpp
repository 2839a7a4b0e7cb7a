#include "publishing/QvPRateUs.h"

#include <optional>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/view/Screen.h"
#include "publishing/QvPAnalytics.h"

namespace Orvane {
namespace {

void Share(const std::optional<std::string>& file, const std::optional<std::string>& url, const char* type) {
  const NativeClass share = Native::FindClass(PhoneNames::kSharePlugin);
  if (!share) return Log::Error("QvPShare: the phone cannot share");
  share.CallStatic(PhoneNames::kShare, nullptr, file, url, nullptr, type, true, "Select App To Share With:");
}

}  // namespace

// ---- QvPRateUs

void QvPRateUs::Button() {
  const Ref<QvPCore> core = QvPCore::Instance();
  if (!core->IsIncluded(&QvPIncludedServicesScriptableObject::rateUs, true)) return;
  Log::Info("QvPRateUs::Button:");
  if (core->IsConnectedToTheInternet()) {
    Log::Info("QvPRateUs::GoToRateFromButton:");
    LogPopUpEvent(true, "rate");
    return GoToRate();
  }
  LogPopUpEvent(false, "NA");
  Log::Info("QvPRateUs::InformNoInternet:");
  SocialNotConnectedCanvas::Show("QvPRateUsNotConnectedCanvas");
}

void QvPRateUs::LogPopUpEvent(bool isShown, const std::string& response) {
  Log::Info("QvPRateUs::LogPopUpEvent:eventName=rateUsButton response=" + response);
  constexpr std::int64_t kAll = 7;
  QvP<QvPAnalytics>()->LogEvent(kAll, "rateUsButton",
                                {{"showrateus", isShown}, {"noInternet", !isShown}, {"response", response}},
                                false, true);
}

void QvPRateUs::GoToRate() {
  Log::Info("QvPRateUs::GoToRate:");
  const NativeClass launcher = Native::FindClass("QvPAppLauncher");
  if (!launcher) return Log::Error("QvPRateUs:: Could not initiate appLauncher - class not found");
  launcher.New().Call("OpenAppImpl", "google", nullptr, nullptr, QvPCore::Instance()->GetCurrentActivity());
  Log::Info("QvPRateUs:: call appLauncher");
}

// ---- QvPShare

void QvPShare::ShareScreenshot() {
  Log::Info("QvPShare::ShareScreenshot:");
  const Files::Path path = Files::PersistentFolder() / "screenshot.png";
  Files::Delete(path);
  Screen::Capture("screenshot.png");
  Log::Info("QvPShare::ShareScreenshot:screenShotPath=" + path.string());
  Run(ShareOnceThere(path.string()));
}

// It is written at the end of the frame, unless the disk is full.
Routine QvPShare::ShareOnceThere(std::string path) {
  constexpr int kTries = 100;
  for (int i = 0; i < kTries; ++i) {
    co_await RealSeconds(0.05f);
    if (!Files::Exists(path)) continue;
    Share(path, std::nullopt, "image/png");
    co_return;
  }
}

void QvPShare::ShareVideo(const std::string& pathToVideo) {
  Log::Info("QvPShare::ShareVideo:pathToVideo=" + pathToVideo);
  Share(pathToVideo, std::nullopt, "video/mp4");
}

void QvPShare::ShareImage(const std::string& pathToImage) {
  Log::Info("QvPShare::ShareImage:pathToImage=" + pathToImage);
  Share(pathToImage, std::nullopt, "image/png");
}

void QvPShare::ShareLink(const std::string& link) {
  Log::Info("QvPShare::ShareLink:link=" + link);
  Share(std::nullopt, link, "text/plain");
}

void QvPShare::ShareAppLink() {
  const NativeObject activity = QvPCore::Instance()->GetCurrentActivity();
  if (!activity) return;
  const std::string url =
      "https://play.google.com/store/apps/details?id=" +
      activity.Call<NativeObject>("getApplicationContext").Call<std::string>("getPackageName");
  Log::Info("QvPShare::ShareAppLink:link=" + url);
  Share(std::nullopt, url, "text/plain");
}

}  // namespace Orvane
