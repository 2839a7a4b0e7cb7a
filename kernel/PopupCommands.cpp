#include "kernel/PopupCommands.h"

#include "engine/core/Members.h"
#include "foundation/CoreLogger.h"
#include "scenes-ui/AppModalHandle.h"
#include "scenes-ui/SoundMapping.h"

namespace Orvane {

void ShowRateUsCommand::Execute() {
  CoreLogger::LogDebug("ShowRateUsCommand", "Execute");
  if (!rateUsService->ShouldShowRateUs()) return;
  modalityManager->Add(std::make_shared<AppModalHandle>("GamePopups/RateUsModal"), true, false);
}

void OpenSettingCommand::Execute() {
  CoreLogger::LogDebug("OpenSettingCommand", "Execute");
  modalityManager->Add(std::make_shared<AppModalHandle>("GamePopups/SettingsModal"), true, false);
}

void OpenShopCommand::Execute() {
  CoreLogger::LogDebug("OpenShopCommand", "Execute");
  modalityManager->Add(std::make_shared<AppModalHandle>("GamePopups/ShopModal"), true, false);
}

void ExampleShopButtonCommand::Execute() {
  CoreLogger::LogDebug("ExampleShopButtonCommand", "Execute");
  modalityManager->Add(std::make_shared<AppModalHandle>("GamePopups/ExampleShopModal"), true, false);
}

void ExampleShopButtonView::OnClick() {
  soundManager->PlaySound(SoundMapping::Map()->GeneralButtonClick, SoundLayer::Main, false);
  openShopSignal->Dispatch();
}

void ExampleShopButtonView::Members(MemberList& list) {
  GameView::Members(list);
  list.Operation("OnClick", &ExampleShopButtonView::OnClick);
}

}  // namespace Orvane
