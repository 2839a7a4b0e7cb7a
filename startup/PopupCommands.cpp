#include "startup/PopupCommands.h"

#include "engine/core/Members.h"
#include "foundation/CoreLogger.h"
#include "scenes-ui/AppModalHandle.h"
#include "scenes-ui/SoundMapping.h"

namespace Orvane {

void ShowRateUsCommand::Execute() {
  CoreLogger::LogDebug("ShowRateUsCommand", "Execute");
  if (!rateUsService_->ShouldShowRateUs()) return;
  modalityManager_->Add(std::make_shared<AppModalHandle>("GamePopups/RateUsModal"), true, false);
}

void OpenSettingCommand::Execute() {
  CoreLogger::LogDebug("OpenSettingCommand", "Execute");
  modalityManager_->Add(std::make_shared<AppModalHandle>("GamePopups/SettingsModal"), true, false);
}

void OpenShopCommand::Execute() {
  CoreLogger::LogDebug("OpenShopCommand", "Execute");
  modalityManager_->Add(std::make_shared<AppModalHandle>("GamePopups/ShopModal"), true, false);
}

void ExampleShopButtonCommand::Execute() {
  CoreLogger::LogDebug("ExampleShopButtonCommand", "Execute");
  modalityManager_->Add(std::make_shared<AppModalHandle>("GamePopups/ExampleShopModal"), true, false);
}

void ExampleShopButtonView::OnClick() {
  soundManager_->PlaySound(SoundMapping::Map()->GeneralButtonClick, SoundLayer::Main, false);
  openShopSignal_->Dispatch();
}

void ExampleShopButtonView::Members(MemberList& list) {
  GameView::Members(list);
  list.Operation("OnClick", &ExampleShopButtonView::OnClick);
}

}  // namespace Orvane
