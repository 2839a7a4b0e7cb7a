#include "studio/screens/MivoPluginManager.h"

#include <initializer_list>
#include <memory>
#include <optional>
#include <string_view>

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "publishing/AndroidPermissionsWrapper.h"
#include "scenes-ui/AppModalHandle.h"
#include "scenes-ui/GameUIAlertViewContentAdjuster.h"
#include "studio/modules/MivoRoot.h"
#include "studio/screens/AppServices.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/texts/MivoLanguage.h"
#include "studio/texts/MivoLocalization.h"

namespace Tamsel {
namespace {

void Log(const std::string& text) {
  engine::Log::Info("RequestPermission: " + text);
}

const char* Word(bool value) {
  return value ? "True" : "False";
}

// Remembers the first button with a key that is clicked while it lives.
class KeyClick : public Object {
 public:
  KeyClick() {
    if (signal_) signal_->AddListener(this, &KeyClick::OnClick);
  }
  ~KeyClick() override {
    if (signal_) signal_->RemoveListener(this, &KeyClick::OnClick);
  }
  std::optional<std::string> key;

 private:
  void OnClick(const Ref<MivoUINormalButton>& button) {
    if (!key && !button->UseButtonID()) key = button->ButtonKey();
  }
  Provided<MivoUIButtonClickSignal> signal_ = MivoRoot::GetInstance<MivoUIButtonClickSignal>();
};

bool IsAndroid() {
  return Application::Platform() == RuntimePlatform::Android;
}

float Factor(bool isReversed, std::initializer_list<std::string_view> reversedModels) {
  const std::string model = Application::DeviceModel();
  for (const std::string_view part : reversedModels) {
    if (model.find(part) != std::string::npos) return isReversed ? 1 : -1;
  }
  return isReversed ? -1 : 1;
}

}  // namespace

void MivoPluginManager::OnRegister() {
  GameView::OnRegister();
  MivoLanguageSetting::LoadLanguage();
}

void MivoPluginManager::OnPause(bool isPaused) {
  if (!isPaused) return;
  if (const auto signal = MivoRoot::GetInstance<RequestGeneralLocalNotificationSignal>()) signal->Dispatch();
}

void MivoPluginManager::OnQuit() {
  OnPause(true);
}

void MivoPluginManager::Members(MemberList& list) {
  GameView::Members(list);
  list("privacyPolicyURL", privacyPolicyURL_);
  list("termsOfUseURL", termsOfUseURL_);
}

void MivoPluginManager::ShowURL(const std::string& url) {
  if (IsAndroid() && !url.empty()) Device::ShowPage(url);
}

// ---- Permissions

Routine MivoPluginManager::RequestPermission(std::string permission, std::string requestRationale,
                                             Callback<bool> endAction) {
  Log("[" + permission + "] " + requestRationale);
  const auto end = [&endAction](bool isGranted) {
    if (endAction) endAction(isGranted);
  };
  const std::optional<int> bit = AndroidPermissionsWrapper::RefusedBit(permission);
  const Ref<AndroidPermissionsWrapper> phone = bit ? AndroidPermissionsWrapper::Instance() : nullptr;
  if (!phone || phone->CheckSelfPermission(permission)) co_return end(phone != nullptr);

  const std::string title = GameLocalization::Get("txt_prompt_title_info");
  if (phone->ShouldShowRequestPermissionRationale(permission)) {
    Log("ShouldShowRequestPermissionRationale -> true");
    Log("show request rationale");
    co_await ShowAlert(title, requestRationale, GameLocalization::Get("txt_prompt_button_ok"), "", nullptr);
  } else if (AndroidPermissionsWrapper::WasRefused(*bit)) {
    Log("already request");
    Log("show request rationale");
    bool opensSettings = false;
    co_await ShowAlert(title, requestRationale, GameLocalization::Get("txt_permission_open_settings"),
                       GameLocalization::Get("txt_prompt_button_cancel"),
                       [&opensSettings](bool isFirst) { opensSettings = isFirst; });
    if (!opensSettings) co_return end(false);
    Log("OpenAppSettings start");
    AndroidPermissionsWrapper::OpenAppSettings();
    co_await EndOfFrame();
    co_await EndOfFrame();
    Log("OpenAppSettings end");
  }

  Log("request start");
  bool isGranted = false;
  {
    const PermissionAnswer answer(*phone, permission);
    while (!answer.IsGiven()) co_await EndOfFrame();
    isGranted = answer.IsGranted();
  }
  Log(std::string("request end -> granted: ") + Word(isGranted));
  if (!isGranted) AndroidPermissionsWrapper::RememberRefusal(*bit);
  end(isGranted);
}

Routine MivoPluginManager::ShowAlert(std::string title, std::string message, std::string buttonOne,
                                     std::string buttonTwo, Callback<bool> endAction) {
  bool isFirst = false;
  {
    const KeyClick click;
    const auto handle = std::make_shared<AppModalHandle>("ShowAlertViewUIPrefab", IModalMaskType::NonMasked);
    modalityManager_->Add(handle, true, false);
    const auto isOpen = [&handle] { return handle->AppModalView() && handle->AppModalView()->IsOpen(); };
    if (isOpen()) {
      const SceneObject& popup = handle->AppModalView()->Host();
      if (const auto content = popup.Find<GameUIAlertViewContentAdjuster>(Scope::All))
        content->UpdateContent(title, message, buttonOne, buttonTwo);
    }
    // It may also go without an answer, when all popups are closed.
    while (!click.key && isOpen()) co_await NextFrame();
    if (click.key) co_await RealSeconds(0.3f);
    isFirst = click.key == "ShowAlertViewOne";
  }
  if (endAction) endAction(isFirst);
}

// ---- The camera's picture

float MivoPluginManager::FrontCamScaleXReverse() {
  return Factor(IsAndroid(), {"Amazon KF", "KFJW"});
}

float MivoPluginManager::FrontCamScaleYReverse() {
  return Factor(false, {"Amazon KF", "KFJW"});
}

float MivoPluginManager::BackCamScaleXReverse() {
  return Factor(false, {"Amazon KF", "Nexus 5X"});
}

float MivoPluginManager::BackCamScaleYReverse() {
  return Factor(IsAndroid(), {"Amazon KF", "Nexus 5X"});
}

}  // namespace Tamsel
