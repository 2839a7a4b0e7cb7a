// Tween: changes one value of a scene object over some time.
//
//   Tween::Scale(star, Vector3(1), 0.5f).Ease(Ease::BackOut).OnEnd(this, &Prize::OnShown);
//
// A tween goes on while its object is inactive. It vanishes without a call when its object is destroyed. Of
// two tweens of one value the later one wins: starting one cancels none.
#pragma once

#include <utility>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/motion/Ease.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// A handle, harmless to keep: once the tween is over it does nothing.
class Tween {
 public:
  using Target = Ref<SceneObject>;

  // The start value is read at the first step, so what is set on the line after the start still counts.
  static Tween Move(const Target& object, Vector3 point, float time);
  static Tween MoveLocal(const Target& object, Vector3 point, float time);
  // One coordinate; the others stay free.
  static Tween MoveX(const Target& object, float x, float time);
  static Tween MoveY(const Target& object, float y, float time);
  static Tween MoveZ(const Target& object, float z, float time);
  static Tween MoveLocalX(const Target& object, float x, float time);
  static Tween MoveLocalY(const Target& object, float y, float time);
  static Tween MoveLocalZ(const Target& object, float z, float time);
  // On a smooth curve from the first point through all others, at even speed. A repeated point counts once.
  static Tween MoveAlong(const Target& object, std::vector<Vector3> points, float time);
  static Tween MoveLocalAlong(const Target& object, std::vector<Vector3> points, float time);
  // The offset of an interface object.
  static Tween MoveOffset(const Target& object, Vector3 offset, float time);
  // The local scale.
  static Tween Scale(const Target& object, Vector3 scale, float time);

  // To angles, the short way round.
  static Tween Rotate(const Target& object, Vector3 angles, float time);
  static Tween RotateLocal(const Target& object, Vector3 angles, float time);
  // One world angle.
  static Tween RotateX(const Target& object, float angle, float time);
  static Tween RotateY(const Target& object, float angle, float time);
  static Tween RotateZ(const Target& object, float angle, float time);
  // About an axis of the world, as far and in the direction that the degrees tell.
  static Tween TurnBy(const Target& object, Vector3 axis, float degrees, float time);

  // Alpha or the whole colour of the object's image, else of its label, else of its sprite, else of its
  // renderer's own materials.
  static Tween Alpha(const Target& object, float alpha, float time);
  static Tween Tint(const Target& object, const Colour& colour, float time);

  // Calls "step" with a number on its way.
  static Tween Value(const Target& object, float from, float to, float time, Callback<float> step);
  // Changes nothing: a delayed call.
  static Tween After(const Target& object, float time, Callback<> action);

  // Nothing changes and no start value is read before the delay is over.
  Tween Delay(float time) const;
  Tween Ease(engine::Ease curve) const;
  // Counts real seconds, whatever the time scale.
  Tween RealTime() const;
  // Again from the start value, so many times; endless without a count or with one below 1.
  Tween Loop(int count = 0) const;
  // There and back; the time is one way. Counted when it is back at the start.
  Tween PingPong(int count = 0) const;
  // After each step, with the share of the way.
  Tween OnStep(Callback<float> action) const;
  // Once, when the end value is reached and the tween is over. It may start others on the same object; those
  // step from the next frame on.
  Tween OnEnd(Callback<> action) const;
  template <class T, class M>
  Tween OnEnd(T&& target, M method) const {
    return OnEnd(Callback<>(std::forward<T>(target), method));
  }

  // Counts from 1; never used twice. 0 for an empty handle.
  int Id() const { return id_; }

  // A cancelled tween leaves the value where it is and calls nothing.
  static void Cancel(int id);
  static void CancelAll(const Target& object);
  static bool Running(const Target& object);

 private:
  friend struct RunningTween;
  int id_ = 0;
};

}  // namespace engine
