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

// The banner of the event that is on, and the picture of its prize.
class EventAvailableView : public MainView {
 public:
  Ref<TextureImage> bannerImage;
  Ref<TextureImage> prizeImage;
  Ref<Label> eventCounter;

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Inject<EventSystemService> eventSystemService_{this};
  Inject<RemoteImageService> remoteImageService_{this};
};

// The banner of the event that the player takes part in.
class EventCurentView : public MainView {
 public:
  Ref<TextureImage> bannerImage;
  Ref<Label> eventCounter;

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Inject<EventSystemService> eventSystemService_{this};
  Inject<RemoteImageService> remoteImageService_{this};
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
