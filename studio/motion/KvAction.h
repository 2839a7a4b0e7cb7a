// Movements of scene objects, in one line each. All are linear unless told otherwise.
#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Routine.h"
#include "engine/ui/Image.h"
#include "engine/view/Camera.h"
#include "studio/Studio.h"

class KvAction {
 public:
  using Target = Ref<SceneObject>;

  // Ends all that moves the object; it stays where it is.
  static void Stop(const Target& obj) { Tween::CancelAll(obj); }

  static void Move(const Target& obj, const std::vector<Vector3>& paths, float duration,
                   Ease easetype = Ease::Linear) {
    Tween::MoveAlong(obj, paths, duration).Ease(easetype);
  }
  static void Move(const Target& obj, Vector3 endPos, float duration, Ease easetype = Ease::Linear) {
    Tween::Move(obj, endPos, duration).Ease(easetype);
  }
  static void MoveX(const Target& obj, float endPos, float duration, Ease easetype = Ease::Linear) {
    Tween::MoveX(obj, endPos, duration).Ease(easetype);
  }
  static void MoveY(const Target& obj, float endPos, float duration, Ease easetype = Ease::Linear) {
    Tween::MoveY(obj, endPos, duration).Ease(easetype);
  }
  static void MoveZ(const Target& obj, float endPos, float duration, Ease easetype = Ease::Linear) {
    Tween::MoveZ(obj, endPos, duration).Ease(easetype);
  }
  static void MoveLocal(const Target& obj, Vector3 endPos, float duration, Ease easetype = Ease::Linear) {
    Tween::MoveLocal(obj, endPos, duration).Ease(easetype);
  }
  static void MoveLocalX(const Target& obj, float endPos, float duration, Ease easetype = Ease::Linear) {
    Tween::MoveLocalX(obj, endPos, duration).Ease(easetype);
  }
  static void MoveLocalY(const Target& obj, float endPos, float duration, Ease easetype = Ease::Linear) {
    Tween::MoveLocalY(obj, endPos, duration).Ease(easetype);
  }
  static void MoveLocalZ(const Target& obj, float endPos, float duration, Ease easetype = Ease::Linear) {
    Tween::MoveLocalZ(obj, endPos, duration).Ease(easetype);
  }

  static Tween ScaleTo(const Target& obj, Vector3 endScale, float duration, Ease easetype = Ease::Linear) {
    return Tween::Scale(obj, endScale, duration).Ease(easetype);
  }
  // Back and forth without end.
  static void ScalePingPongTo(const Target& obj, Vector3 endScale, float duration,
                              Ease easetype = Ease::Linear) {
    ScaleTo(obj, endScale, duration, easetype).PingPong();
  }
  // To angles in the world.
  static void RotateTo(const Target& obj, Vector3 endAngle, float duration, Ease easetype = Ease::Linear) {
    Tween::Rotate(obj, endAngle, duration).Ease(easetype);
  }
  static void RotateToX(const Target& obj, float x, float duration, Ease easetype = Ease::Linear) {
    Tween::RotateX(obj, x, duration).Ease(easetype);
  }
  static void RotateToY(const Target& obj, float y, float duration, Ease easetype = Ease::Linear) {
    Tween::RotateY(obj, y, duration).Ease(easetype);
  }
  static void RotateToZ(const Target& obj, float z, float duration, Ease easetype = Ease::Linear) {
    Tween::RotateZ(obj, z, duration).Ease(easetype);
  }
  static void Color(const Target& obj, const Colour& color, float duration, Ease easetype = Ease::Linear) {
    Tween::Tint(obj, color, duration).Ease(easetype);
  }

  // ---- Routines, for the caller to run

  // In real time. A negative time does nothing.
  static Routine MoveImageAlpha(Ref<Image> pImg, float pAlpha, float pTime);
  // Slides the left edge of the camera's viewport.
  static Routine MoveCameraRectX(Ref<Camera> pCamera, float pValue, float pTime);
  // To the world position and angles.
  static Routine MoveSceneObject(Target obj, Vector3 pos, Vector3 eulerAngles, float time,
                                 Ease easeType = Ease::Linear, Callback<> onComplete = nullptr);
  // To where the other one is now.
  static Routine MoveSceneObject(Target obj, const Ref<Transform>& followTrans, float time,
                                 Ease easeType = Ease::Linear, Callback<> onComplete = nullptr);
  // To the local position.
  static Routine MoveSceneObject(Target obj, Vector3 pos, float time);

  // Runs by itself. Pixels count on a screen that is 768 high.
  static void MoveCameraRectXByPixels(const Ref<Camera>& pCamera, float pPixels, float pTime,
                                      bool pMoveLeft = false);
};
