#include "studio/KvAction.h"

#include <algorithm>

#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Screen.h"
#include "studio/MivoMainController.h"

void KvAction::Stop(const Target& obj) {
  Tween::CancelAll(obj);
}

void KvAction::Move(const Target& obj, const std::vector<Vector3>& paths, float duration, Ease easetype) {
  Tween::MoveAlong(obj, paths, duration).Ease(easetype);
}
void KvAction::Move(const Target& obj, Vector3 endPos, float duration, Ease easetype) {
  Tween::Move(obj, endPos, duration).Ease(easetype);
}
void KvAction::MoveX(const Target& obj, float endPos, float duration, Ease easetype) {
  Tween::MoveX(obj, endPos, duration).Ease(easetype);
}
void KvAction::MoveY(const Target& obj, float endPos, float duration, Ease easetype) {
  Tween::MoveY(obj, endPos, duration).Ease(easetype);
}
void KvAction::MoveZ(const Target& obj, float endPos, float duration, Ease easetype) {
  Tween::MoveZ(obj, endPos, duration).Ease(easetype);
}
void KvAction::MoveLocal(const Target& obj, Vector3 endPos, float duration, Ease easetype) {
  Tween::MoveLocal(obj, endPos, duration).Ease(easetype);
}
void KvAction::MoveLocalX(const Target& obj, float endPos, float duration, Ease easetype) {
  Tween::MoveLocalX(obj, endPos, duration).Ease(easetype);
}
void KvAction::MoveLocalY(const Target& obj, float endPos, float duration, Ease easetype) {
  Tween::MoveLocalY(obj, endPos, duration).Ease(easetype);
}
void KvAction::MoveLocalZ(const Target& obj, float endPos, float duration, Ease easetype) {
  Tween::MoveLocalZ(obj, endPos, duration).Ease(easetype);
}

Tween KvAction::ScaleTo(const Target& obj, Vector3 endScale, float duration, Ease easetype) {
  return Tween::Scale(obj, endScale, duration).Ease(easetype);
}
void KvAction::ScalePingPongTo(const Target& obj, Vector3 endScale, float duration, Ease easetype) {
  ScaleTo(obj, endScale, duration, easetype).PingPong();
}

void KvAction::RotateTo(const Target& obj, Vector3 endAngle, float duration, Ease easetype) {
  Tween::Rotate(obj, endAngle, duration).Ease(easetype);
}
void KvAction::RotateToX(const Target& obj, float x, float duration, Ease easetype) {
  Tween::RotateX(obj, x, duration).Ease(easetype);
}
void KvAction::RotateToY(const Target& obj, float y, float duration, Ease easetype) {
  Tween::RotateY(obj, y, duration).Ease(easetype);
}
void KvAction::RotateToZ(const Target& obj, float z, float duration, Ease easetype) {
  Tween::RotateZ(obj, z, duration).Ease(easetype);
}
void KvAction::Color(const Target& obj, const Colour& color, float duration, Ease easetype) {
  Tween::Tint(obj, color, duration).Ease(easetype);
}

// ---- Routines

Routine KvAction::MoveImageAlpha(Ref<Image> pImg, float pAlpha, float pTime) {
  if (!pImg || pTime < 0) co_return;
  const float target = std::clamp(pAlpha, 0.0f, 1.0f);
  const Colour start = pImg->Colour();
  for (float part = 0; part < 1 && pImg;) {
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
  const float width =
      static_cast<float>(Screen::Width()) * Canvas::kHeight / static_cast<float>(Screen::Height());
  const float value = pPixels / width;
  Tamsel::MivoMainController::Instance()->Run(MoveCameraRectX(pCamera, pMoveLeft ? -value : value, pTime));
}

Routine KvAction::MoveSceneObject(Target obj, Vector3 pos, Vector3 eulerAngles, float time, Ease easeType,
                                  Callback<> onComplete) {
  Move(obj, pos, time, easeType);
  RotateTo(obj, eulerAngles, time, easeType);
  co_await Seconds(time);
  if (onComplete) onComplete();
}

Routine KvAction::MoveSceneObject(Target obj, const Ref<Transform>& followTrans, float time, Ease easeType,
                                  Callback<> onComplete) {
  return MoveSceneObject(std::move(obj), followTrans->Position(), followTrans->Angles(), time, easeType,
                         std::move(onComplete));
}

Routine KvAction::MoveSceneObject(Target obj, Vector3 pos, float time) {
  MoveLocal(obj, pos, time);
  co_await Seconds(time);
}
