// The developer's panel: which server, which player and what time it is; other players, later times, no
// network; the log, also by mail; and the test suites.
#pragma once

#include <memory>
#include <string>

#include "developer/DebugPanelLogger.h"
#include "developer/TestSuite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "publishing/PublishingSignals.h"
#include "scenes-ui/GameView.h"

namespace Orvane {

class ConfigurationService;
class GeneralParameterConfigModel;
class ISocialService;
class NetworkCheck;
class PlayerInfoService;
class ServerTime;
class SocialSync;

class DebugPanel : public MainView {
 public:
  enum class SkipTimeType { Day, Hour, Minute };
  BOOST_DESCRIBE_NESTED_ENUM(SkipTimeType, Day, Hour, Minute)

  void RefreshUI();
  // Moves the server's clock on by one of them, given by its name.
  void OnSkipTime(std::string name);
  void ToggleFakeNoConnection();

  // Shows the log from now on, or hides it.
  void OnTestLogging();
  void ClearLog();
  // Opens a mail with the log.
  void ReportLog();
  // Lets the game be seen, and touched, through the log.
  void TransparencyToggle();

  void ToggleAdditionalDebugPanel();
  void ResetAchievements();
  void RestartApp() { halvoRestartAppSignal_->Dispatch(); }

  // Escapes a text for an address; a blank is "%20".
  static std::string MyEscapeURL(const std::string& text);

  void OnFrame() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;

 private:
  void OnSubmitNewPlayerId(std::string text);
  void OnNetworkToggle(bool isOn);
  void UpdateLogView(DebugPanelLogger::Line line);
  template <class Suite>
  void ShowSuite();
  void LoadModal(const std::shared_ptr<TestSuite>& suite, const std::string& path);

  Inject<ServerTime> serverTime_{this};
  Inject<ConfigurationService> configurationService_{this};
  Inject<GeneralParameterConfigModel> generalParameterConfigModel_{this};
  Inject<NetworkCheck> networkCheck_{this};
  Inject<PlayerInfoService> playerInfoService_{this};
  Inject<ISocialService> socialService_{this};
  Inject<SocialSync> socialSync_{this};
  Inject<Binder> injector_{this};
  Inject<HalvoRestartAppSignal> halvoRestartAppSignal_{this};

  Ref<Label> localTime_, serverAddress_, playerId_;
  Ref<TextInput> playerIdToSwitch_;
  Ref<SceneObject> detailsView_;
  Ref<Label> log_;  // the first one there
  Ref<Toggle> fakeNoNetworkToggle_;
  Ref<Image> debugViewBackground_;
  Ref<ScrollView> scrollRect_;
  Ref<Button> clearLogBttn_, sendEmailBttn_;
  Ref<SceneObject> additionalDebugPanel_;

  std::shared_ptr<DebugPanelLogger> panelLogger_;  // none until the log is first shown
  std::string debugData_, logData_;                // for the mail, and for the screen
  bool isLogChanged_ = false;
  bool isTransparent_ = false;
};

}  // namespace Orvane
