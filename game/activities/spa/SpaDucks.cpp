#include "game/activities/spa/SpaDucks.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Pointers.h"
#include "studio/objects/KvCollider.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr float kDuckHop = 0.045f, kDuckHopTime = 0.16f;
constexpr float kUntilAnswer = 0.28f;
constexpr float kRest = 9;  // seconds without a word; twice as many after each in which nobody plays

}  // namespace

void SpaDucks::Members(MemberList& list) {
  GameView::Members(list);
  list("ducks", ducks_);
}

void SpaDucks::OnStarted() {
  GameView::OnStarted();
  Run(Chatter());
}

void SpaDucks::AddListeners() {
  GameView::AddListeners();
  Listen(tapSignal_, &SpaDucks::OnTap);
}

void SpaDucks::OnTap(FingerGesture finger) {
  if (Pointers::IsOver(finger.position)) return;
  // One of the little ones sits on its mother.
  for (std::size_t i = ducks_.size(); i-- > 0;) {
    if (!KvCollider::IsTouchCollider(Camera::Main(), ducks_[i], finger.position)) continue;
    Stop(call_);
    call_ = Run(Quack(i));
    return;
  }
}

Routine SpaDucks::Chatter() {
  for (float rest = kRest, next = 2 * kRest;; rest = next, next *= 2) {
    for (; rest > 0; rest -= Time::Delta()) {
      co_await NextFrame();
      if (Input::HandsRest()) continue;
      rest = std::min(rest, kRest);  // whoever comes back does not wait for them
      next = kRest;
    }
    Stop(call_);
    call_ = Run(Quack(0));
  }
}

Routine SpaDucks::Quack(std::size_t first) {
  for (std::size_t i = 0; i < ducks_.size(); ++i) {
    const std::size_t duck = (first + i) % ducks_.size();
    const Ref<SceneObject> body = ducks_[duck]->Host();
    Tween::CancelAll(body);
    body->Transform().SetLocalPosition(Vector3(0));
    Tween::MoveLocalY(body, kDuckHop, kDuckHopTime).Ease(Ease::QuadOut).PingPong(1);
    // The first one is their mother.
    MivoAudio::PlayOnTarget(body, duck == 0 ? "sound_effect/spa_13_duck" : "sound_effect/spa_14_duckling");
    co_await Seconds(kUntilAnswer);
  }
}

}  // namespace Game
