// Buttons for the online services. Templates bring the button itself, on the same object, and call OnClick.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/RequestStateModel.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/view/Sprite.h"
#include "publishing/FeatureViews.h"
#include "scenes-ui/GameView.h"

namespace Orvane {

class ItemConfigModel;
class RequestsManager;
class StoreManager;

// For games with matches between players. Nothing answers them here.
struct RequestMultiplayerMatchSignal : Signal<> {};
struct RequestMultiplayerQuickMatchSignal : Signal<> {};
struct RequestMultiplayerInviteSignal : Signal<> {};
struct RequestMultiplayerWaitingRoomSignal : Signal<> {};

// Buys one item of the store.
class BuyItemButtonView : public GameView {
 public:
  std::string itemID;
  Ref<Label> price;

  void OnClick();
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Inject<ItemConfigModel> itemConfigModel_{this};
  Inject<SoundManager> soundManager_{this};
  Inject<NetworkCheck> networkCheck_{this};
  Inject<StoreManager> storeManager_{this};
};

// Asks for the time of the game server when the player comes back: a gift may have become due meanwhile.
class RewardButtonView : public GameView {
 public:
  void OnPause(bool isPaused) override;

 private:
  Inject<ServerTime> serverTime_{this};
};

class LeaderboardButtonView : public GameServiceButtonView {
 public:
  LeaderboardButtonView() : GameServiceButtonView("LeaderBoardButton") {}

 protected:
  void Open() override { requestShowLeaderboardSignal_->Dispatch(); }

 private:
  Inject<RequestShowLeaderboardSignal> requestShowLeaderboardSignal_{this};
};

class MultiplayerButtonView : public MainView {
 public:
  void OnClick();
  void Members(MemberList& list) override;

 private:
  Inject<RequestMultiplayerMatchSignal> requestMultiplayerMatchSignal_{this};
  Inject<NetworkCheck> networkCheck_{this};
};

class AndroidMultiplayerView : public GameView {
 public:
  void OnQuickMatchClick() { requestMultiplayerQuickMatchSignal_->Dispatch(); }
  void OnInviteClick() { requestMultiplayerInviteSignal_->Dispatch(); }
  void OnWaitingForInviteClick() { requestMultiplayerWaitingRoomSignal_->Dispatch(); }
  void Members(MemberList& list) override;

 private:
  Inject<RequestMultiplayerQuickMatchSignal> requestMultiplayerQuickMatchSignal_{this};
  Inject<RequestMultiplayerInviteSignal> requestMultiplayerInviteSignal_{this};
  Inject<RequestMultiplayerWaitingRoomSignal> requestMultiplayerWaitingRoomSignal_{this};
};

// Sends one kind of request to friends. It is there only for a player who is online and signed in, and not
// for the player's own entry in a list.
class SendRequestView : public MainView {
 public:
  Ref<Button> sendRequestButton;
  std::shared_ptr<Sprite> requestSent, requestAvailable;  // the button's two looks
  RequestType requestType = RequestType::invite;
  std::vector<std::string> friendID;  // player ids; how the button looks goes by the first

  void OnClick();
  void CheckConection();
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  void SetRequestUI();

  Inject<RequestsManager> requestsManager_{this};
  Inject<NetworkCheck> networkCheck_{this};
  Inject<ISocialService> socialService_{this};
};

}  // namespace Orvane
