#include "engine/device/PhoneRun.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "engine/device/Native.h"
#include "engine/device/PhoneClasses.h"
#include "engine/device/PhoneNames.h"
#include "engine/input/Input.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/view/DeviceCamera.h"

namespace engine {
namespace {

constexpr float kGrowTime = 0.3f, kToastFade = 0.3f;
// Children who begin to read take so long for each byte, in whatever letters.
constexpr double kReadTime = 0.15, kShortestToast = 2.5, kLongestToast = 8;

Ref<PhoneRun> run;

}  // namespace

PhoneRun& PhoneRun::Now() {
  if (run) return *run;
  RegisterDeviceTypes();
  const Ref<SceneObject> object = SceneObject::Create("(phone)");
  Scenes::KeepAlive(object);
  run = object->Add<PhoneRun>();
  // It comes with the game.
  LayExpansionFile();
  return *run;
}

void PhoneRun::Later(std::function<void()> work) {
  later_.push_back(std::move(work));
}

void PhoneRun::AfterCards(std::function<void()> work) {
  (cards_.empty() ? later_ : afterCards_).push_back(std::move(work));
}

void PhoneRun::Show(PhoneCard card) {
  cards_.push_back(std::move(card));
}

PhoneCard* PhoneRun::Card() {
  return cards_.empty() ? nullptr : &cards_.front();
}

void PhoneRun::ShowToast(std::string text) {
  toast_ = std::move(text);
  const double time = static_cast<double>(toast_.size()) * kReadTime;
  toastEnd_ = Time::FrameReal() + std::clamp(time, kShortestToast, kLongestToast);
}

std::int64_t PhoneRun::Session() {
  if (session_ == 0) {
    session_ = ++memory.sessions;
    memory.Save();
  }
  return session_;
}

void PhoneRun::OnPause(bool isPaused) {
  if (isPaused) return;
  // A card is shown for as long as it can be seen.
  if (shownAt_ >= 0) shownAt_ += Time::Real() - Time::FrameReal();
  Native::Send(PhoneNames::kEventObject, "OnNativeAndroidResume");
}

void PhoneRun::Close() {
  cards_.pop_front();
  shownAt_ = -1;
  pressed_ = -1;
  if (!cards_.empty()) return;
  for (auto& work : std::exchange(afterCards_, {})) Later(std::move(work));
}

void PhoneRun::Press(PhoneCard::Item& button) {
  // The button goes with its card.
  const std::function<void()> press = button.press;
  if (button.closes) Close();
  press();
}

bool PhoneRun::Cancel() {
  if (cards_.empty()) return false;
  const std::function<void()> cancel = cards_.front().cancel;
  if (!cancel) return true;
  Close();
  cancel();
  return true;
}

void PhoneRun::TakeInput() {
  PhoneCard& card = cards_.front();
  const bool isBack = Input::KeyDown(Key::Escape);
  for (const Touch& touch : Input::TakeAll()) {
    PhoneCard::Item* button = card.ButtonAt(card.FromScreen(touch.position));
    const int index = button ? static_cast<int>(button - card.items.data()) : -1;
    if (touch.phase == TouchPhase::Began) pressed_ = index, finger_ = touch.finger;
    if (touch.finger != finger_) continue;  // a hand that rests on the glass
    if (pressed_ != index) pressed_ = -1;
    if (touch.phase != TouchPhase::Ended || pressed_ < 0) continue;
    pressed_ = -1;
    return Press(*button);
  }
  if (isBack) Cancel();
}

void PhoneRun::Update() {
  for (const auto& work : std::exchange(later_, {})) Guard(nullptr, work);
  // Whoever goes on has read it, and wants to see what it hides.
  const auto begins = [](const Touch& touch) { return touch.phase == TouchPhase::Began; };
  if (std::ranges::any_of(Input::Touches(), begins))
    toastEnd_ = std::min(toastEnd_, Time::FrameReal() + kToastFade);
  if (toast_ != "" && Time::FrameReal() > toastEnd_) toast_.clear();
  if (cards_.empty()) return;
  if (shownAt_ < 0) {
    shownAt_ = Time::FrameReal();
    ToFront();
  }
  PhoneCard& card = cards_.front();
  if (card.update) card.update(card, static_cast<float>(Time::FrameReal() - shownAt_));
  if (pressed_ >= static_cast<int>(card.items.size())) pressed_ = -1;
  if (card.seconds > 0 && Time::Reached(Time::FrameReal(), shownAt_ + card.seconds)) {
    const std::function<void()> end = card.end;
    Input::TakeAll();
    Close();
    if (end) end();
    return;
  }
  TakeInput();
}

void RegisterDeviceTypes() {
  static bool isDone = false;
  if (std::exchange(isDone, true)) return;
  FrameLoop::Add(Stage::Messages, [] {
    if (run) run->Update();
  });
  DeviceCamera::SetPermission([] { return PhoneRun::Now().memory.IsAllowed(PhoneNames::kCameraPermission); });
}

void PhoneRun::OnOverlay() {
  const double now = Time::FrameReal();
  // Below a card, whose buttons it would hide.
  if (!toast_.empty()) {
    DrawToast(toast_, std::clamp(static_cast<float>(toastEnd_ - now) / kToastFade, 0.0f, 1.0f));
  }
  if (shownAt_ < 0) return;
  const float part = std::min(1.0f, static_cast<float>(now - shownAt_) / kGrowTime);
  cards_.front().Draw(std::sin(part * std::numbers::pi_v<float> / 2),
                      pressed_ < 0 ? nullptr : &cards_.front().items[static_cast<std::size_t>(pressed_)]);
}

}  // namespace engine
