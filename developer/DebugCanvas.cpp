#include "developer/DebugCanvas.h"

#include "engine/assets/Resources.h"
#include "engine/core/Members.h"
#include "engine/core/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"

namespace Orvane {

// ---- DebugCanvas

void DebugCanvas::Members(MemberList& list) {
  MainView::Members(list);
  list("debugPanel", debugPanel_);
  list("playerIdInput", playerIdInput_);
  list.Operation("ToggleDebugPanel", &DebugCanvas::ToggleDebugPanel);
  list.Operation("SelectPlayerId", &DebugCanvas::SelectPlayerId);
}

void DebugCanvas::OnStarted() {
  MainView::OnStarted();
  debugPanel_->SetActive(false);
}

void DebugCanvas::ToggleDebugPanel() {
  debugPanel_->SetActive(!debugPanel_->Active());
}

void DebugCanvas::SelectPlayerId() {
  playerIdInput_->SetText(std::string(Trim(playerIdInput_->Text())));
  Log::Info("Debug - set player ID to " + playerIdInput_->Text());
}

// ---- DebugButton

void DebugButton::Members(MemberList& list) {
  MainView::Members(list);
  list("debugPanel", debugPanel_);
  list.Operation("ToggleOnClick", &DebugButton::ToggleOnClick);
}

void DebugButton::OnRegister() {
  MainView::OnRegister();
  const auto canvas = Resources::Load<Template>("Debug/GameDebugCanvas");
  if (!canvas) return;
  gameDebugCanvas_ = Instantiate(canvas);
  Scenes::KeepAlive(gameDebugCanvas_);
  gameDebugCanvas_->SetActive(false);
  logger_->Info(Tag(), "Loaded game debug canvas...");
}

void DebugButton::ToggleOnClick() {
  const bool isPanelShown = debugPanel_->Active();
  if (!gameDebugCanvas_) return debugPanel_->SetActive(!isPanelShown);
  const bool isGameShown = gameDebugCanvas_->Active();
  debugPanel_->SetActive(isGameShown);
  gameDebugCanvas_->SetActive(!isGameShown && !isPanelShown);
}

}  // namespace Orvane
