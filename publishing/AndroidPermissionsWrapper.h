// The phone's permissions, such as the use of its camera: what is allowed, and asking the player.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "engine/device/Native.h"
#include "foundation/Foundation.h"

class AndroidPermissionsWrapper : public Object {
 public:
  // None, after an error, when the phone has no such thing. The next call tries again.
  static Ref<AndroidPermissionsWrapper> Instance();

  bool CheckSelfPermission(const std::string& permission) const;
  // Whether the player should first be told what it is for.
  bool ShouldShowRequestPermissionRationale(const std::string& permission) const;
  // The answer comes later, by the event.
  void RequestPermissions(const std::vector<std::string>& permissions) const;

  // The names, and for each whether it is granted; no names when the question was broken off.
  Event<std::vector<std::string>, std::vector<bool>>& OnRequestPermissionsResultEvent() { return result_; }
  void PassOnRequestPermissionsResult(const std::vector<std::string>& permissions,
                                      const std::vector<bool>& granted) {
    result_.Raise(permissions, granted);
  }

  // The phone asks only so often: permissions that the player has refused before are remembered, one bit
  // each. None for a permission that the game does not ask for.
  static std::optional<int> RefusedBit(std::string_view permission);
  static bool WasRefused(int bit);
  static void RememberRefusal(int bit);
  // The phone's page on this game, where a refused permission can be given.
  static void OpenAppSettings();

  // "name;True;name;False". What is not true counts as refused, and a name without an answer not at all.
  static std::pair<std::vector<std::string>, std::vector<bool>> ReadResult(const std::string& message);

  // For tests: the next call of Instance() asks the phone anew.
  static void Reset();

 private:
  NativeObject MakeNativeObject();

  NativeObject native_;
  Event<std::vector<std::string>, std::vector<bool>> result_;
};

// Asks for one permission, and remembers the answer while it lives.
class PermissionAnswer : public Object {
 public:
  PermissionAnswer(AndroidPermissionsWrapper& phone, std::string permission);
  ~PermissionAnswer() override;

  bool IsGiven() const { return isGranted_.has_value(); }
  bool IsGranted() const { return isGranted_.value_or(false); }

 private:
  void OnResult(const std::vector<std::string>& names, const std::vector<bool>& granted);

  Ref<AndroidPermissionsWrapper> phone_;
  std::string permission_;
  std::optional<bool> isGranted_;
};
