// The phone below the game, as a test sees and answers it. While this object lives it records all that the
// game asks the phone, speaks English, is connected to the internet and opens no real web pages.
//
//   Phone phone;
//   phone.Answer("SDK_INT", 23);
//   phone.Refuse("android.permission.CAMERA");
//   …
//   phone.Press("OK");
//   EXPECT_EQ(phone.Count("RewardedAds.show"), 1);
#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/Native.h"
#include "tests/support/EnvironmentVariable.h"

namespace engine {

class Phone {
 public:
  Phone();
  ~Phone();
  Phone(const Phone&) = delete;

  // Names are those of methods and fields, alone or behind their class: "show", "RewardedAds.show". The
  // publishing services are called like their getters without "get". Constructors are called "new".
  const std::vector<NativeCall>& Calls() const { return calls_; }
  std::vector<NativeCall> Calls(std::string_view name) const;
  int Count(std::string_view name) const { return static_cast<int>(Calls(name).size()); }
  void ForgetCalls() { calls_.clear(); }

  // From now on the game gets this, and the phone itself is not asked.
  void Answer(std::string name, NativeValue value) { answers_[std::move(name)] = std::move(value); }
  // The phone answers again.
  void StopAnswering(const std::string& name) { answers_.erase(name); }
  // The game no longer finds the class.
  void RemoveClass(std::string name) { missing_.insert(std::move(name)); }
  // What the phone tells by itself; it comes in the next frame. Without an object, that of the publishing
  // services.
  static void Send(std::string operation, std::string text = "", std::string object = "");

  static void Refuse(const std::string& permission);
  static void Allow(const std::string& permission);
  // Whether "Interstitials", "RewardedAds", "CrossPromotion" or "Promotion" has something to show.
  static void SetReady(const std::string& service, bool isReady);
  // Without this file the game wants to download it.
  static std::filesystem::path ExpansionFile();

  // The title of what lies over the game: of an alert, "Thank you!", "Choose a picture", "This game may use";
  // empty when nothing does.
  static std::string Shown();
  static std::string Toast();
  // Taps the button with that caption, or the picture with that number, from 0. Lets the frames pass that it
  // needs.
  static void Press(std::string_view caption);
  static void PressPicture(int index);
  static void PressBack();

  // Addresses and files that the game handed to the system.
  const std::vector<std::string>& Opened() const { return opened_; }

 private:
  // Whatever machine the test runs on.
  const EnvironmentVariable language_{"LC_ALL", "en_US.UTF-8"};
  std::vector<NativeCall> calls_;
  std::map<std::string, NativeValue, std::less<>> answers_;
  std::set<std::string, std::less<>> missing_;
  std::vector<std::string> opened_;
};

}  // namespace engine
