#include "online/SocialViews.h"

#include <utility>

#include "data/RelationshipStateModel.h"
#include "data/SocialStateModel.h"
#include "engine/assets/WebRequest.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/view/Texture.h"
#include "foundation/CoreLogger.h"
#include "kernel/ISocialNetworkService.h"
#include "kernel/ISyncService.h"
#include "network/RemoteImageService.h"

namespace Orvane {

// ---- The map

void SocialMapView::OnRegister() {
  GameView::OnRegister();
  mapUI_ = Host().Get<IMapImagesDisplayer>();
  if (!mapUI_) Log::Error("Cannot find a behaviour implementing the map images displayer interface");
  ShowImagesOnMap();
}

void SocialMapView::AddListeners() {
  Listen(relationshipsUpdateSignal_, &SocialMapView::OnRelationshipsUpdated);
}

void SocialMapView::ShowImagesOnMap() {
  ShowPlayerImage();
  ShowFriendsImages();
}

void SocialMapView::ShowPlayerImage() {
  if (!socialStateModel_->HasProfileImage()) return;
  Run(ShowImage(this, socialStateModel_->GetProfileImage()->value, syncService_->GetMaxProgress()));
}

void SocialMapView::ShowFriendsImages() {
  for (const auto& friend_ : relationshipStateModel_->GetAllSharedState()) {
    const std::string& id = friend_->id;
    Run(ShowImage(this, relationshipStateModel_->GetFriendImage(id),
                  relationshipStateModel_->GetFriendMaxLevel(id)));
  }
}

void SocialMapView::OnRelationshipsUpdated() {
  Log::Info("MapView.OnRelationshipsUpdated triggered - Attempt to display friends images");
  ShowFriendsImages();
}

Routine SocialMapView::ShowImage(Ref<SocialMapView> self, std::string address, int level) {
  if (address.empty() || level <= 0 || !self->mapUI_) co_return;
  const std::shared_ptr<WebRequest> download = self->remoteImageService_->getCachedWWW(address);
  co_await download;
  const auto image = download ? download->Picture() : nullptr;
  if (image && self->mapUI_) self->mapUI_->DisplayImageForLevel(level, image);
}

// ---- The login

void FacebookLoginButtonView::Members(MemberList& list) {
  MainView::Members(list);
  list("HideAfterLogin", HideAfterLogin);
  list("DisableAfterLogin", DisableAfterLogin);
  list.Operation("Login", &FacebookLoginButtonView::Login);
}

void FacebookLoginButtonView::OnRegister() {
  MainView::OnRegister();
  button_ = Host().Get<Button>();
  RefreshUI();
}

void FacebookLoginButtonView::UpdateUIAfterLogin() {
  if (HideAfterLogin) {
    Hide();
  } else if (DisableAfterLogin && button_) {
    button_->SetUsable(false);
  }
}

void FacebookLoginButtonView::Hide() {
  Host().SetActive(false);
}

bool FacebookLoginButtonView::IsLoggedInAndVerified() const {
  const auto known = socialStateModel_->GetFacebookId();
  const auto userId = socialNetwork_->UserId();
  CoreLogger::LogDebug(
      "SocialSync",
      Format("socialNetwork.IsLoggedIn? {0}, user id: {1}\nsocialStateModel.GetState().facebookId? {2}",
             socialNetwork_->IsLoggedIn(), userId, known));
  return socialNetwork_->IsLoggedIn() && userId == known;
}

void FacebookLoginButtonView::Login() {
  if (IsLoggedInAndVerified()) {
    Log::Info("already logged in");
  } else {
    socialNetwork_->Login();
  }
}

// ---- Invitations

void InviteFriendsButtonView::Members(MemberList& list) {
  MainView::Members(list);
  list.Operation("OnClick", &InviteFriendsButtonView::OnClick);
}

void InviteFriendsButtonView::OnClick() {
  if (socialNetwork_->IsLoggedIn()) return socialNetwork_->InviteFriends();
  Log::Info("InviteFriendsButtonView - User not authenticated to social network, attempting to log in");
  socialNetwork_->Login();
}

}  // namespace Orvane
