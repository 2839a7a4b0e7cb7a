// One run of the phone: from the game's first word to it until the game ends. It holds what the phone is
// about to tell the game, how its services stand, and what it shows.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/device/PhoneCard.h"
#include "engine/device/PhoneMemory.h"
#include "engine/scene/Component.h"
#include "engine/view/Overlay.h"

namespace engine {

class PhoneRun : public Component, public OverlayHandler {
 public:
  // Switches the phone on when it is off.
  static PhoneRun& Now();

  // In the next frame, before the pointer events, in the order of asking.
  void Later(std::function<void()> work);
  // The same, but not before the player has closed all cards.
  void AfterCards(std::function<void()> work);

  // One card is open at a time, the others wait for their turn. Meanwhile the game gets no touches and no
  // keys.
  void Show(PhoneCard card);
  // None when no card is open.
  PhoneCard* Card();
  void Press(PhoneCard::Item& button);
  // What the back key does; false when no card takes it.
  bool Cancel();
  void ShowToast(std::string text);
  const std::string& Toast() const { return toast_; }

  PhoneMemory memory = PhoneMemory::Load();
  std::int64_t Session();

  // Publishing services by class name: whether they have something to show.
  std::map<std::string, bool> ready = {{"RewardedAds", true}};
  std::string configuration;
  bool isSetUp = false, isStarted = false, hasToldStart = false;
  bool isShowing = false;  // something of theirs, until the game has been told of its end

  // Of the plain services.
  Event<std::string> alertClicked, picturePicked;
  Event<> alertCancelled, pickCancelled;

  void OnPause(bool isPaused) override;
  void OnOverlay() override;

 private:
  friend void RegisterDeviceTypes();
  void Update();
  void TakeInput();
  void Close();

  std::vector<std::function<void()>> later_, afterCards_;
  std::deque<PhoneCard> cards_;
  double shownAt_ = -1;  // of the first card; -1 before it is open
  int pressed_ = -1;     // item under the finger
  int finger_ = 0;       // the last one that landed
  std::string toast_;
  double toastEnd_ = 0;
  std::int64_t session_ = 0;
};

}  // namespace engine
