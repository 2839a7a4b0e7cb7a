#include "tests/support/Phone.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <functional>
#include <optional>

#include "engine/device/Application.h"
#include "engine/device/PhoneClasses.h"
#include "engine/device/PhoneNames.h"
#include "engine/device/PhoneRun.h"
#include "engine/input/Input.h"
#include "engine/scene/FrameLoop.h"

namespace engine {
namespace {

bool IsCalled(const NativeCall& call, std::string_view name) {
  return name == call.method || name == call.className + "." + call.method;
}

// Cards grow while they are shown, so the button may take some frames to come.
void Tap(const std::string& what, const std::function<const PhoneCard::Item*(const PhoneCard&)>& find) {
  constexpr int kFrames = 60;
  for (int i = 0; i < kFrames; ++i) {
    const PhoneCard* card = PhoneRun::Now().Card();
    const PhoneCard::Item* button = card ? find(*card) : nullptr;
    if (button && i > 0) {
      const Vector2 point = card->ToScreen(button->place.Centre());
      Input::Simulate({{0, point, TouchPhase::Began}});
      FrameLoop::Step();
      Input::Simulate({{0, point, TouchPhase::Ended}});
      FrameLoop::Step();
      return;
    }
    FrameLoop::Step();
  }
  ADD_FAILURE() << "the phone shows no " << what << ", but: \"" << Phone::Shown() << "\"";
}

}  // namespace

Phone::Phone() {
  Answer("isConnectedToTheInternet", true);
  RegisterInputTypes();
  PhoneRun::Now();
  Application::SetOpener([this](const std::string& url) { opened_.push_back(url); });
  Native::SetScript([this](const NativeCall& call) -> std::optional<NativeValue> {
    if (call.method == "class") {
      if (missing_.contains(call.className)) return NativeValue();
      return std::nullopt;
    }
    calls_.push_back(call);
    for (const auto& [name, value] : answers_) {
      if (IsCalled(call, name)) return value;
    }
    return std::nullopt;
  });
}

Phone::~Phone() {
  Native::SetScript({});
  Application::SetOpener({});
}

std::vector<NativeCall> Phone::Calls(std::string_view name) const {
  std::vector<NativeCall> found;
  for (const NativeCall& call : calls_) {
    if (IsCalled(call, name)) found.push_back(call);
  }
  return found;
}

void Phone::Send(std::string operation, std::string text, std::string object) {
  if (object.empty()) object = PhoneNames::kPluginObject;
  Native::Send(std::move(object), std::move(operation), std::move(text));
}

void Phone::Refuse(const std::string& permission) {
  PhoneRun::Now().memory.Allow(permission, false);
}
void Phone::Allow(const std::string& permission) {
  PhoneRun::Now().memory.Allow(permission, true);
}
void Phone::SetReady(const std::string& service, bool isReady) {
  SetPhoneReady(service, isReady);
}
std::filesystem::path Phone::ExpansionFile() {
  return engine::ExpansionFile();
}

std::string Phone::Shown() {
  const PhoneCard* card = PhoneRun::Now().Card();
  return card ? card->name : "";
}
std::string Phone::Toast() {
  return PhoneRun::Now().Toast();
}

void Phone::Press(std::string_view caption) {
  Tap("button \"" + std::string(caption) + "\"", [caption](const PhoneCard& card) -> const PhoneCard::Item* {
    for (const PhoneCard::Item& item : card.items) {
      if (item.press && item.text == caption) return &item;
    }
    return nullptr;
  });
}

void Phone::PressPicture(int index) {
  Tap("picture " + std::to_string(index), [index](const PhoneCard& card) -> const PhoneCard::Item* {
    int left = index;
    for (const PhoneCard::Item& item : card.items) {
      if (item.press && item.photo && left-- == 0) return &item;
    }
    return nullptr;
  });
}

void Phone::PressBack() {
  Input::Simulate({}, {Key::Escape});
  FrameLoop::Step();
  FrameLoop::Step();
}

}  // namespace engine
