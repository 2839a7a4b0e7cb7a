#include "developer/DebugPanel.h"

#include <algorithm>

#include "data/ConfigurationService.h"
#include "data/GeneralParameterConfigModel.h"
#include "data/PlayerInfoService.h"
#include "data/ServerTime.h"
#include "developer/GrowingText.h"
#include "developer/TestSuites.h"
#include "developer/TestSuiteView.h"
#include "engine/assets/Resources.h"
#include "engine/core/Members.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/scene/Template.h"
#include "network/NetworkCheck.h"
#include "online/SocialSync.h"
#include "publishing/ISocialService.h"

namespace Orvane {
namespace {

constexpr char kSupportAddress[] = "support@example.com";
constexpr std::size_t kLongestLog = 15000, kCutLog = 14000;
constexpr float kScrollSpeed = 80;  // in units a second, with each new line

// The first lines tell how it all began: they stay.
void Append(std::string& log, const std::string& line) {
  if (Utf16Length(log) > kLongestLog) log = CutUtf16(log, kCutLog);
  log += line + "\n";
}

bool IsNumber(std::string_view text) {
  return !text.empty() && std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}

// The address comes from a server. Anything beyond it could add receivers or files to the mail.
bool IsMailAddress(std::string_view text) {
  const auto isPlain = [](char c) {
    return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') ||
           std::string_view("@.-_+").find(c) != std::string_view::npos;
  };
  return std::ranges::count(text, '@') == 1 && std::ranges::all_of(text, isPlain);
}

}  // namespace

void DebugPanel::Members(MemberList& list) {
  MainView::Members(list);
  list("localTime", localTime_);
  list("serverAddress", serverAddress_);
  list("playerId", playerId_);
  list("playerIdToSwitch", playerIdToSwitch_);
  list("detailsView", detailsView_);
  list("fakeNoNetworkToggle", fakeNoNetworkToggle_);
  list("debugViewBackground", debugViewBackground_);
  list("scrollRect", scrollRect_);
  list("ClearLogBttn", clearLogBttn_);
  list("SendEmailBttn", sendEmailBttn_);
  list("AdditionalDebugPanel", additionalDebugPanel_);
  list.Operation("OnSkipTime", &DebugPanel::OnSkipTime);
  list.Operation("OnTestLogging", &DebugPanel::OnTestLogging);
  list.Operation("ClearLog", &DebugPanel::ClearLog);
  list.Operation("ReportLog", &DebugPanel::ReportLog);
  list.Operation("TransparencyToggle", &DebugPanel::TransparencyToggle);
  list.Operation("ToggleAdditionalDebugPanel", &DebugPanel::ToggleAdditionalDebugPanel);
  list.Operation("ResetAchievements", &DebugPanel::ResetAchievements);
  list.Operation("RestartApp", &DebugPanel::RestartApp);
  list.Operation("OnTestRequests", &DebugPanel::ShowSuite<RequestsTestSuite>);
  list.Operation("OnTestEvents", &DebugPanel::ShowSuite<EventsTestSuite>);
  list.Operation("OnTestEnergy", &DebugPanel::ShowSuite<EnergyTestSuite>);
  list.Operation("OnTestTeams", &DebugPanel::ShowSuite<TeamsTestSuite>);
  list.Operation("OnTestPublishing", &DebugPanel::ShowSuite<PublishingTestSuite>);
  list.Operation("OnTestSocial", &DebugPanel::ShowSuite<SocialTestSuite>);
  list.Operation("OnTestStore", &DebugPanel::ShowSuite<StoreTestSuite>);
}

void DebugPanel::OnRegister() {
  MainView::OnRegister();
  RefreshUI();
  fakeNoNetworkToggle_->Changed().Add(this, &DebugPanel::OnNetworkToggle);
  playerIdToSwitch_->Ended().Add(this, &DebugPanel::OnSubmitNewPlayerId);
  log_ = detailsView_->Find<Label>(Scope::All);
}

void DebugPanel::OnDestroyed() {
  if (panelLogger_) panelLogger_->SetOn(false);
  MainView::OnDestroyed();
}

void DebugPanel::RefreshUI() {
  serverAddress_->SetText("Server:" + configurationService_->GetServerUrl());
  fakeNoNetworkToggle_->SetOn(networkCheck_->IsFakingNoConnection());
}

void DebugPanel::OnFrame() {
  localTime_->SetText(serverTime_->GetLocalTime().Text());
  playerId_->SetText(playerInfoService_->PlayerId());
  if (panelLogger_) panelLogger_->Deliver();
  if (!isLogChanged_ || !detailsView_->Active()) return;
  isLogChanged_ = false;
  SetGrowingText(*log_, logData_);
  scrollRect_->SetVelocity({0, kScrollSpeed});
}

// ---- Switches

void DebugPanel::OnSubmitNewPlayerId(std::string text) {
  const std::string_view id = Trim(text);
  // The field is also left without a word typed.
  if (IsNumber(id)) socialSync_->SwitchUser(std::string(id));
}

void DebugPanel::OnSkipTime(std::string name) {
  const auto type = ParseEnum<SkipTimeType>(name);
  if (!type) return logger_->Error(Tag(), "There is no time to skip called " + name);
  const TimeSpan step(*type == SkipTimeType::Day    ? TimeSpan::kDay
                      : *type == SkipTimeType::Hour ? TimeSpan::kHour
                                                    : TimeSpan::kMinute);
  serverTime_->SetSkipTimeForDebug(serverTime_->SkipTimeForDebug() + step);
}

void DebugPanel::ToggleFakeNoConnection() {
  networkCheck_->SetFakeNoConnection(!networkCheck_->IsFakingNoConnection());
  RefreshUI();
}

// The toggle reports every change, also those that only show how it is.
void DebugPanel::OnNetworkToggle(bool isOn) {
  if (isOn != networkCheck_->IsFakingNoConnection()) ToggleFakeNoConnection();
}

void DebugPanel::ToggleAdditionalDebugPanel() {
  if (additionalDebugPanel_) additionalDebugPanel_->SetActive(!additionalDebugPanel_->Active());
}

void DebugPanel::ResetAchievements() {
  socialService_->ResetAllAchievements();
}

// ---- The log

void DebugPanel::OnTestLogging() {
  if (!panelLogger_) {
    panelLogger_ = DebugPanelLogger::Install();
    panelLogger_->OnLogEvent().Add(this, &DebugPanel::UpdateLogView);
  }
  const bool isShown = !detailsView_->Active();
  detailsView_->SetActive(isShown);
  panelLogger_->SetOn(isShown);
}

void DebugPanel::UpdateLogView(DebugPanelLogger::Line line) {
  Append(debugData_, line.text);
  Append(logData_, line.text);
  isLogChanged_ = true;
}

void DebugPanel::ClearLog() {
  debugData_.clear();
  logData_.clear();
  isLogChanged_ = true;
}

std::string DebugPanel::MyEscapeURL(const std::string& text) {
  return Replace(EscapeForm(text), "+", "%20");
}

void DebugPanel::ReportLog() {
  const std::string address = generalParameterConfigModel_->GetString("TovoAdminEmail", kSupportAddress);
  if (!IsMailAddress(address)) return logger_->Error(Tag(), "No mail address: " + address);
  const std::string subject = MyEscapeURL(Application::ProductName() + " - Device log");
  const std::string body =
      MyEscapeURL("Please Enter your message here \n\n\n\n________\n\n Please Do Not Modify This\n\nModel: " +
                  Application::DeviceModel() + "\n\nOS: " + Application::SystemText() +
                  "\n\nDevice log: \n\n------------------" + debugData_ + "\n\n------------------");
  Log::Info("DebugPanel: Email sent to " + address + " body: " + debugData_);
  Application::OpenAddress("mailto:" + address + "?subject=" + subject + "&body=" + body);
}

void DebugPanel::TransparencyToggle() {
  isTransparent_ = !isTransparent_;
  sendEmailBttn_->SetUsable(!isTransparent_);
  clearLogBttn_->SetUsable(!isTransparent_);
  scrollRect_->Host().Get<Image>()->SetTouchable(!isTransparent_);
  Colour colour = debugViewBackground_->Colour();
  colour.a = isTransparent_ ? 0 : 1;
  debugViewBackground_->SetColour(colour);
}

// ---- Test suites

template <class Suite>
void DebugPanel::ShowSuite() {
  const auto suite = std::make_shared<Suite>();
  injector_->Inject(*suite);
  LoadModal(suite, "Debug/TestSuites/DebugTestSuite");
}

void DebugPanel::LoadModal(const std::shared_ptr<TestSuite>& suite, const std::string& path) {
  const Ref<SceneObject> popup = Instantiate(Resources::Load<Template>(path));
  popup->Get<IModalDataReceiver<std::shared_ptr<TestSuite>>>()->SetData(suite);
  popup->SetParent(Host().Parent(), Keep::Local);
  const Ref<AppModalView> view = popup->Get<AppModalView>();
  view->CloseCompleteEvent().Add([popup] { Destroy(popup); });
  // Once it is open it builds its rows.
  view->Open();
}

}  // namespace Orvane
