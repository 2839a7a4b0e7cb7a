// Parts of the screens of timed events. What else such a screen shows is up to the game.
#pragma once

#include <memory>

#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextureImage.h"
#include "scenes-ui/GameView.h"

namespace Orvane {

class EventSystemService;
class NetworkCheck;
class RemoteImageService;
class SocialStateModel;

class EventBannerView : public MainView {
 public:
  Ref<TextureImage> bannerImage;
  Ref<Label> eventCounter;  // for the game to fill

  void Members(MemberList& list) override;

 protected:
  Inject<EventSystemService> eventSystemService_{this};
  Inject<RemoteImageService> remoteImageService_{this};
};

// The event that is on, with a picture of its prize.
class EventAvailableView : public EventBannerView {
 public:
  Ref<TextureImage> prizeImage;

  void OnStarted() override;
  void Members(MemberList& list) override;
};

// The event that the player takes part in.
class EventCurentView : public EventBannerView {
 public:
  void OnStarted() override;
};

// Takes the player's name and registers the player for the event that is on.
class EventPlayerNameView : public MainView {
 public:
  Ref<TextInput> nameTextInput;

  void OnClick();
  void Members(MemberList& list) override;

 private:
  Inject<EventSystemService> eventSystemService_{this};
  Inject<NetworkCheck> networkCheck_{this};
  Inject<SocialStateModel> socialStateModel_{this};
};

// Tells in the log which screen would be shown now.
class EventExtendedView : public GameView {
 public:
  void CheckEvents();
  void Members(MemberList& list) override;

 private:
  Inject<EventSystemService> eventSystemService_{this};
};

}  // namespace Orvane
