#include "game/common/Sway.h"

#include "engine/motion/Tween.h"

namespace Game {

void Sway::OnStarted() {
  float time = 1;
  for (const auto& piece : Host().Children()) {
    const Transform& own = piece->Transform();
    Tween::MoveLocalY(*piece, own.LocalPosition().y + 16, time).Ease(Ease::SineInOut).PingPong().RealTime();
    Tween::RotateLocal(*piece, own.LocalAngles() + Vector3(0, 0, 24), 2 * time)
        .Ease(Ease::SineInOut)
        .PingPong()
        .RealTime();
    time = time < 2 ? time + 0.25f : 1;
  }
}

}  // namespace Game
