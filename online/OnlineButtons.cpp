#include "online/OnlineButtons.h"

#include "data/ItemConfigModel.h"
#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "network/NetworkCheck.h"
#include "online/RequestsManager.h"
#include "online/StoreManager.h"
#include "publishing/ISocialService.h"
#include "scenes-ui/SoundManager.h"
#include "scenes-ui/SoundMapping.h"

namespace Orvane {

// ---- BuyItemButtonView

void BuyItemButtonView::Members(MemberList& list) {
  GameView::Members(list);
  list("itemID", itemID);
  list("price", price);
  list.Operation("OnClick", &BuyItemButtonView::OnClick);
}

void BuyItemButtonView::OnStarted() {
  GameView::OnStarted();
  if (!Registered()) return;
  const auto item = itemConfigModel_->GetItem(itemID);
  if (!item || !price) return;
  const auto costs = StoreManager::Price(*item);
  if (!costs.empty()) price->SetText(std::to_string(costs.front()->value));
}

void BuyItemButtonView::OnClick() {
  Log::Info("BuyItemButton itemId:" + itemID + " click");
  soundManager_->PlaySound(SoundMapping::Map()->GeneralButtonClick, SoundLayer::Main, false);
  if (!networkCheck_->HasInternetConnection()) return networkCheck_->ShowNoConnectionPopup();
  storeManager_->BuyItem(itemID, CurrencyType::AutoDetect);
}

// ---- RewardButtonView

void RewardButtonView::OnPause(bool isPaused) {
  if (isPaused || !Registered()) return;
  Log::Info("RewardButtonView - Requesting refresh of server time");
  serverTime_->Refresh();
}

// ---- Matches between players

void MultiplayerButtonView::Members(MemberList& list) {
  MainView::Members(list);
  list.Operation("OnClick", &MultiplayerButtonView::OnClick);
}

void MultiplayerButtonView::OnClick() {
  if (!networkCheck_->HasInternetConnection()) return networkCheck_->ShowNoConnectionPopup();
  requestMultiplayerMatchSignal_->Dispatch();
}

void AndroidMultiplayerView::Members(MemberList& list) {
  GameView::Members(list);
  list.Operation("OnQuickMatchClick", &AndroidMultiplayerView::OnQuickMatchClick);
  list.Operation("OnInviteClick", &AndroidMultiplayerView::OnInviteClick);
  list.Operation("OnWaitingForInviteClick", &AndroidMultiplayerView::OnWaitingForInviteClick);
}

// ---- SendRequestView

void SendRequestView::Members(MemberList& list) {
  MainView::Members(list);
  list("sendRequestButton", sendRequestButton);
  list("requestSent", requestSent);
  list("requestAvailable", requestAvailable);
  list("requestType", requestType);
  list("friendID", friendID);
  list.Operation("OnClick", &SendRequestView::OnClick);
}

// Not before: a list of friends sets the ids once it has made the view.
void SendRequestView::OnStarted() {
  MainView::OnStarted();
  if (Registered()) CheckConection();
}

void SendRequestView::CheckConection() {
  const bool isConnected = networkCheck_->HasInternetConnection() && socialService_->IsAuthenticated();
  if (!isConnected || friendID.empty() || requestsManager_->IsPlayerID(friendID.front())) {
    Host().SetActive(false);
  } else {
    SetRequestUI();
  }
}

void SendRequestView::SetRequestUI() {
  if (!sendRequestButton) return;
  const bool isSent = requestsManager_->IsRequestPending(friendID.front(), requestType);
  sendRequestButton->SetUsable(!isSent);
  if (const auto image = sendRequestButton->Host().Get<Image>())
    image->SetSprite(isSent ? requestSent : requestAvailable);
}

void SendRequestView::OnClick() {
  if (friendID.empty() || requestsManager_->IsRequestPending(friendID.front(), requestType)) return;
  requestsManager_->SendRequest(friendID, requestType);
  SetRequestUI();
  Log::Info("<b>RequestManagerView:</b> SendRequest fired!");
}

}  // namespace Orvane
