#include "game/opening/GameStartup.h"

#include <cmath>
#include <optional>

#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Native.h"
#include "engine/device/PhoneNames.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/view/Renderer.h"
#include "game/opening/ExpansionFileDownloader.h"
#include "kernel/StartFailure.h"
#include "publishing/AndroidPermissionsWrapper.h"
#include "studio/texts/MivoLanguage.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

std::string Rationale() {
  return Application::ProductName() +
         " requires access to external storage in order to install and save game data, such as progress and "
         "preferences.";
}

// Remembers how the player closed the phone's alert.
class AlertAnswer : public Object {
 public:
  AlertAnswer() {
    Device::AlertClicked().Add(this, &AlertAnswer::OnClick);
    Device::AlertCancelled().Add(this, &AlertAnswer::OnCancel);
  }
  ~AlertAnswer() override {
    Device::AlertClicked().Remove(this, &AlertAnswer::OnClick);
    Device::AlertCancelled().Remove(this, &AlertAnswer::OnCancel);
  }
  std::optional<std::string> caption;  // empty: by no button

 private:
  void OnClick(const std::string& button) { caption = button; }
  void OnCancel() { caption = ""; }
};

void Write(const Ref<Label>& label, const std::string& text) {
  if (label) label->SetText(text);
}

// Waits for a wireless network, though the player may have another.
bool IsPausedForWifi(OBBDownloadState state) {
  return state >= OBBDownloadState::STATE_PAUSED_WIFI_DISABLED_NEED_CELLULAR_PERMISSION &&
         state <= OBBDownloadState::STATE_PAUSED_NEED_WIFI;
}

}  // namespace

void GameStartup::Members(MemberList& list) {
  Component::Members(list);
  list("progressText", procressText_);
  list("serverState", severState_);
  list("progressImage", procressImage_);
  list("progressPanel", progressPanel_);
  list("preload", preload_);
}

void GameStartup::OnStarted() {
  if (progressPanel_) progressPanel_->SetActive(true);
  if (procressImage_) procressImage_->SetFill(0);
  Run(Start());
  Run(Preload());
}

// One in each frame, so that the page goes on moving. What is worn is drawn once, too small to be seen: on
// the first start ever, the graphics driver has to compile what it draws with.
Routine GameStartup::Preload() {
  const auto* downloader = ExpansionFileDownloader::Get();
  // Else it shows what comes from the net.
  const bool isBarFree = procressImage_ && downloader && downloader->GetMainOBBPath();
  float loaded = 0;
  for (const std::string& path : preload_) {
    co_await NextFrame();
    if (isBarFree) procressImage_->SetFill(++loaded / static_cast<float>(preload_.size()));
    Resources::Load<Asset>(path);
    const auto model = Resources::Load<Template>(path);
    if (!model || !model->Root().Find<SkinRenderer>(Scope::All)) continue;
    const Ref<SceneObject> sample = Instantiate(model);
    sample->Transform().SetPosition({0, 0, 50});
    sample->Transform().SetLocalScale(Vector3(0.001f));
    co_await NextFrame();
    Destroy(sample);
  }
}

void GameStartup::OnFrame() {
  if (Application::Platform() == RuntimePlatform::Android && Input::KeyUp(Key::Escape)) Application::Quit();
}

Routine GameStartup::Start() {
  Log::Info("start DownLoadObb");
  const int version = Native::FindClass("android.os.Build$VERSION").StaticField<int>("SDK_INT");
  // Earlier phones ask when the game is installed, later ones give it a folder of its own.
  bool isAllowed = version != 23 && version != 24;
  while (!isAllowed) {
    co_await RequestPremission(PhoneNames::kWritePermission, Rationale(),
                               [&isAllowed](bool isGranted) { isAllowed = isGranted; });
  }
  co_await DownLoadObb();
  co_await EndOfFrame();
  co_await EndOfFrame();
  Scenes::Load(1);
  // This page goes with its scene. What it still sees is a next one that cannot be read.
  while (Scenes::Loading()) co_await NextFrame();
  Orvane::StartFailure::ReportMissingFiles();
}

// ---- The file beside the game

Routine GameStartup::DownLoadObb() {
  ExpansionFileDownloader* downloader = ExpansionFileDownloader::Get();
  // Nearly always it is there, and a child needs no words for that.
  if (downloader && downloader->GetMainOBBPath()) {
    co_await RealSeconds(1);  // frames that load something take longer than game time counts
    co_return;
  }
  Write(severState_,
        GetOBBDownloadStateStr(downloader ? downloader->GetDownloadState() : OBBDownloadState()));
  Write(procressText_, "Checking assets...");
  if (!downloader) {
    Tamsel::MivoLanguageSetting::LoadLanguage();
    Write(procressText_, Tamsel::MivoLocalization::Get("Connecting server failed..."));
    for (;;) co_await NextFrame();
  }

  downloader->FetchOBB();
  for (;;) {
    co_await Seconds(0.2f);
    const DownloadProgressInfo info = downloader->GetDownloadProgressInfo();
    const std::int64_t total = info.OverallTotal, progress = info.OverallProgress;
    const OBBDownloadState state = downloader->GetDownloadState();
    Write(severState_, GetOBBDownloadStateStr(state));
    const bool isUnderWay = total > 0 && progress > 0;
    if (isUnderWay) {
      Write(procressText_, Format("Downloading assets : {0} / {1}", HumanReadableFilesize(progress),
                                  HumanReadableFilesize(total)));
      if (procressImage_) {
        procressImage_->SetFill(
            static_cast<float>(static_cast<double>(progress) / static_cast<double>(total)));
      }
    }
    if (isUnderWay && downloader->GetMainOBBPath() && downloader->GetIsFinish()) break;
    if (IsPausedForWifi(state)) downloader->OnResumeDownload(true);
  }
  Write(procressText_, "Extracting files...");
  co_await Seconds(1);
}

std::string GameStartup::HumanReadableFilesize(std::int64_t size) {
  constexpr const char* kUnits[] = {"B", "KB", "MB", "GB", "TB", "PB"};
  auto number = static_cast<double>(size);
  std::size_t unit = 0;
  for (; number >= 1000 && unit + 1 < std::size(kUnits); ++unit) number /= 1000;
  return std::to_string(std::lrint(number)) + kUnits[unit];  // a half to the even number
}

// ---- The permission

Routine GameStartup::RequestPremission(std::string permission, std::string rationale,
                                       Callback<bool> endAction) {
  Log::Warning("RequestPremission: [" + permission + "] " + rationale);
  const auto bit = AndroidPermissionsWrapper::RefusedBit(permission);
  const auto phone = bit ? AndroidPermissionsWrapper::Instance() : nullptr;
  if (!phone || phone->CheckSelfPermission(permission)) {
    // Without the phone's answer there is nobody to ask again.
    endAction(true);
    co_return;
  }

  // Why a phone does not ask is only seen in its log.
  if (phone->ShouldShowRequestPermissionRationale(permission)) {
    Log::Info("RequestPremission: ShouldShowRequestPermissionRationale -> true");
    co_await ShowAlert(rationale, "OK", "", nullptr);
  } else if (AndroidPermissionsWrapper::WasRefused(*bit)) {
    // The phone would not ask again.
    Log::Info("RequestPremission: already request");
    bool isGoing = false;
    co_await ShowAlert(rationale, "Settings", "Cancel", [&isGoing](bool isFirst) { isGoing = isFirst; });
    if (!isGoing) {
      Application::Quit();
      for (;;) co_await NextFrame();
    }
    AndroidPermissionsWrapper::OpenAppSettings();
    co_await NextFrame();
    co_await NextFrame();
  }

  Log::Info("RequestPremission: request start");
  const PermissionAnswer answer(*phone, permission);
  while (!answer.IsGiven()) co_await NextFrame();
  if (!answer.IsGranted()) AndroidPermissionsWrapper::RememberRefusal(*bit);
  Log::Info(std::string("RequestPremission: request end -> granted: ") +
            (answer.IsGranted() ? "True" : "False"));
  endAction(answer.IsGranted());
}

Routine GameStartup::ShowAlert(std::string message, std::string first, std::string second,
                               Callback<bool> endAction) {
  const AlertAnswer answer;
  Device::ShowAlert("Message", message, first, second);
  while (!answer.caption) co_await NextFrame();
  if (endAction) endAction(answer.caption == first);
}

}  // namespace Game
