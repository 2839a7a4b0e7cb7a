/*
 * Carries out the movements that last longer than one call. Image fades and viewport slides set a
 * new value each frame until the target is reached, while object moves hand the work to tweens and
 * then wait out the same time.
 */
#include "studio/motion/KvAction.h"

#include <algorithm>

#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "studio/screens/MivoMainController.h"

Routine KvAction::MoveImageAlpha(Ref<Image> pImg, float pAlpha, float pTime) {
  if (!pImg || pTime < 0) co_return;
  const float target = std::clamp(pAlpha, 0.0f, 1.0f);
  const Colour start = pImg->Colour();
  // The image is tested again after every wait, as it may have gone in the meantime.
  for (float part = 0; part < 1 && pImg;) {
    // With a time of 0.5 and a frame of 0.1 seconds, part grows by 0.2; the cap at 1 makes the
    // last step land on the target. A time of 0 goes there at once and avoids the division.
    part = pTime > 0 ? std::min(part + Time::UnscaledDelta() / pTime, 1.0f) : 1;
    pImg->SetColour({start.r, start.g, start.b, Lerp(start.a, target, part)});
    if (part < 1) co_await NextFrame();
  }
}

Routine KvAction::MoveCameraRectX(Ref<Camera> pCamera, float pValue, float pTime) {
  if (!pCamera) co_return;
  Rect area = pCamera->Viewport();
  const float from = area.x;
  const double start = Time::Clock();
  while (pCamera) {
    const double now = Time::Clock();
    // The last step sets pValue itself, so a late frame cannot carry the edge past it.
    const bool isOver = pTime <= 0 || Time::Reached(now, start + pTime);
    area.x = isOver ? pValue : Lerp(from, pValue, static_cast<float>(now - start) / pTime);
    pCamera->SetViewport(area);
    if (isOver) break;
    co_await NextFrame();
  }
}

void KvAction::MoveCameraRectXByPixels(const Ref<Camera>& pCamera, float pPixels, float pTime,
                                       bool pMoveLeft) {
  if (!pCamera) return;
  // The viewport counts in shares of the screen: 256 pixels of a width of 1024 give 0.25. That is
  // where the edge ends up, not a shift from its present place.
  const float value = pPixels / Canvas::ScreenWidth();
  Tamsel::MivoMainController::Instance()->Run(MoveCameraRectX(pCamera, pMoveLeft ? -value : value, pTime));
}

Routine KvAction::MoveSceneObject(Target obj, Vector3 pos, Vector3 eulerAngles, float time, Ease easeType,
                                  Callback<> onComplete) {
  Move(obj, pos, time, easeType);
  RotateTo(obj, eulerAngles, time, easeType);
  // The callback hangs on this wait and not on the tweens, so stopping those does not hold it
  // back.
  co_await Seconds(time);
  if (onComplete) onComplete();
}

Routine KvAction::MoveSceneObject(Target obj, const Ref<Transform>& followTrans, float time, Ease easeType,
                                  Callback<> onComplete) {
  // Position and angles are read here, once, so followTrans must exist and its later movements are
  // not followed.
  return MoveSceneObject(std::move(obj), followTrans->Position(), followTrans->Angles(), time, easeType,
                         std::move(onComplete));
}

Routine KvAction::MoveSceneObject(Target obj, Vector3 pos, float time) {
  MoveLocal(obj, pos, time);
  co_await Seconds(time);
}
