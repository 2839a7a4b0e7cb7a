// What the classes of the phone share, and where the bridge finds them. For this folder and for tests.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <vector>

#include "engine/device/Native.h"

namespace engine {

// Of the system, and of the publishing services.
std::vector<const NativeMembers*> SystemClasses();
std::vector<const NativeMembers*> ServiceClasses();

// An "org.json.JSONObject".
NativeObject PhoneJson(std::string text);
// The running game.
NativeObject PhoneActivity();
std::int32_t PhoneVersionCode();

// The phone's memory card. The game starts only when the file that came beside it lies there.
std::filesystem::path PhoneStorage();
std::filesystem::path ExpansionFile();
bool LayExpansionFile();

// The page on which the player decides what the game may do.
void ShowPhonePermissions(std::function<void()> closed);

// Whether a publishing service has something to show, by class name such as "Interstitials". The game is
// told.
void SetPhoneReady(const std::string& service, bool isReady);

}  // namespace engine
