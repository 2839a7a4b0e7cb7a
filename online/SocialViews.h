// Parts of screens that any game can use for logins at social networks and for friends. Templates bring the
// button itself, on the same object, and connect its click.
#pragma once

#include <memory>
#include <string>

#include "data/SocialNetwork.h"
#include "kernel/SocialSignals.h"
#include "scenes-ui/GameView.h"

namespace engine {
class Button;
class Texture;
}  // namespace engine

namespace Orvane {

class ISocialNetworkService;
class ISyncService;
class RelationshipStateModel;
class RemoteImageService;
class SocialStateModel;

// Knows where on its map a level is.
class IMapImagesDisplayer {
 public:
  virtual ~IMapImagesDisplayer() = default;
  virtual void DisplayImageForLevel(int level, std::shared_ptr<Texture> image) = 0;
};

// Puts the pictures of the player and of all friends on a level map, each where that person has got to.
// Stands on the object that carries the IMapImagesDisplayer.
class SocialMapView : public GameView {
 public:
  void ShowImagesOnMap();
  void ShowPlayerImage();
  void ShowFriendsImages();
  void OnRelationshipsUpdated();

 protected:
  void OnRegister() override;
  void AddListeners() override;

 private:
  static Routine ShowImage(Ref<SocialMapView> self, std::string address, int level);

  Inject<RemoteImageService> remoteImageService_{this};
  Inject<SocialStateModel> socialStateModel_{this};
  Inject<RelationshipStateModel> relationshipStateModel_{this};
  Inject<RelationshipsUpdateSignal> relationshipsUpdateSignal_{this};
  Inject<ISyncService> syncService_{this};

  Ref<IMapImagesDisplayer> mapUI_;
};

// Logs in. What becomes of it then is for the template to say.
class FacebookLoginButtonView : public MainView {
 public:
  bool HideAfterLogin = true;
  bool DisableAfterLogin = false;

  void Login();
  // At the network, and as the player whom the game server knows by this login.
  bool IsLoggedInAndVerified() const;
  void RefreshUI() { isLoggedIn_ ? UpdateUIAfterLogin() : UpdateUIBeforeLogin(); }
  void Hide();
  void OnLogin(SocialNetwork /*network*/) { UpdateUIAfterLogin(); }

  void Members(MemberList& list) override;

 protected:
  virtual void UpdateUIBeforeLogin() {}
  virtual void UpdateUIAfterLogin();
  void OnRegister() override;

  bool isLoggedIn_ = false;  // for games whose button follows the login

 private:
  Inject<ISocialNetworkService> socialNetwork_{this};
  Inject<SocialStateModel> socialStateModel_{this};

  Ref<Button> button_;
};

// Invites friends, after a login if there was none.
class InviteFriendsButtonView : public MainView {
 public:
  void OnClick();
  void Members(MemberList& list) override;

 private:
  Inject<ISocialNetworkService> socialNetwork_{this};
};

}  // namespace Orvane
