#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "foundation/CoreLogger.h"

namespace Orvane {

// The player's login at a social network. Its texts are none until there is one.
class ISocialNetworkService {
 public:
  using Text = std::optional<std::string>;

  virtual ~ISocialNetworkService() = default;
  virtual bool IsInitialized() const = 0;
  virtual bool IsLoggedIn() const = 0;
  virtual Text UserId() const = 0;
  virtual Text AppId() const = 0;
  virtual Text UserToken() const = 0;
  virtual Text UserName() const = 0;
  virtual Text Email() const = 0;
  virtual Text PhotoUrl() const = 0;
  virtual void Init() = 0;
  virtual void Login() = 0;
  virtual void Logout() = 0;
  virtual void GetFriendList() = 0;
  virtual void Publish() = 0;
  virtual void RequestPhoto(const std::string& id, int width, int height) = 0;
  // One message to all recipients, who are named by their ids at the network.
  virtual void FacebookNotificationRequest(const std::string& message, const std::string& title,
                                           const Text& data, const std::vector<std::string>& recepient) = 0;
  virtual void GetPermissions() = 0;
  virtual void InviteFriends() = 0;
};

// Stands in where there is no network. What it is told to answer can be set.
class NullSocialNetworkProvider : public Object, public ISocialNetworkService {
 public:
  bool isInitialized = false, isLoggedIn = false;
  Text userId, appId, userToken, userName, email, photoUrl;

  bool IsInitialized() const override { return isInitialized; }
  bool IsLoggedIn() const override { return isLoggedIn; }
  Text UserId() const override { return userId; }
  Text AppId() const override { return appId; }
  Text UserToken() const override { return userToken; }
  Text UserName() const override { return userName; }
  Text Email() const override { return email; }
  Text PhotoUrl() const override { return photoUrl; }
  void Init() override { Note("Init"); }
  void Login() override { Note("Login"); }
  void Logout() override { Note("Logout"); }
  void GetFriendList() override { Note("GetFriendList"); }
  void Publish() override { Note("Publish"); }
  void RequestPhoto(const std::string&, int, int) override { Note("RequestPhoto"); }
  void FacebookNotificationRequest(const std::string&, const std::string&, const Text&,
                                   const std::vector<std::string>&) override {
    Note("RecommendToFriends");
  }
  void GetPermissions() override { Note("GetPermissions"); }
  void InviteFriends() override { Note("InviteFriends"); }

 private:
  static void Note(const char* call) { CoreLogger::LogDebug("NullSocialNetworkProvider", call); }
};

}  // namespace Orvane
