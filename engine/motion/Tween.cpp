/*
 * Changes values of scene objects over time, frame by frame. Each function that starts a tween
 * pairs a Change, which reads and writes one kind of value, with a RunningTween, which keeps the
 * time, and puts it at the end of one shared list. The caller gets a handle with an id, and the
 * functions chained to it look the tween up again to set its delay, curve, rounds or callbacks.
 * StepTweens steps the whole list; ending and cancelling only set marks, and marked tweens leave
 * the list after all have been stepped.
 */
#include "engine/motion/Tween.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <memory>
#include <variant>

#include "engine/core/Guard.h"
#include "engine/motion/Motion.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextureImage.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Renderer.h"

namespace engine {
namespace {

// What a tween changes.
class Change {
 public:
  virtual ~Change() = default;
  // Reads the start value.
  virtual void Begin(SceneObject&) {}
  // 0 is the start value and 1 exactly the end value. Some curves swing beyond both.
  virtual void Set(SceneObject& object, float share) = 0;
};

template <class T>
T Mix(const T& from, const T& to, float share) {
  // Multiplying by 1 can miss the end by rounding: from 1e8 to 1 in floats the sum would give 0.
  return share == 1 ? to : from + (to - from) * share;
}

template <auto get, auto set>
class Slide final : public Change {
 public:
  explicit Slide(Vector3 to) : to_(to) {}
  void Begin(SceneObject& object) override { from_ = (object.Transform().*get)(); }
  void Set(SceneObject& object, float share) override { (object.Transform().*set)(Mix(from_, to_, share)); }

 private:
  Vector3 from_, to_;
};

template <auto get, auto set, int axis>
class SlideOne final : public Change {
 public:
  explicit SlideOne(float to) : to_(to) {}
  void Begin(SceneObject& object) override { from_ = (object.Transform().*get)()[axis]; }
  void Set(SceneObject& object, float share) override {
    // Read anew at each step, with only one axis replaced, so that MoveX and MoveY can run side by
    // side on one object.
    Vector3 point = (object.Transform().*get)();
    point[axis] = Mix(from_, to_, share);
    (object.Transform().*set)(point);
  }

 private:
  float from_ = 0, to_;
};

class SlideOffset final : public Change {
 public:
  explicit SlideOffset(Vector3 to) : to_(to) {}
  void Begin(SceneObject& object) override {
    if (const UiRect* rect = UiRect::Of(object)) from_ = rect->Offset();
  }
  void Set(SceneObject& object, float share) override {
    if (UiRect* rect = UiRect::Of(object)) rect->SetOffset(Mix(from_, to_, share));
  }

 private:
  Vector3 from_, to_;
};

// A smooth curve through points, walked at even speed.
template <auto set>
class Walk final : public Change {
 public:
  explicit Walk(std::vector<Vector3> points) : points_(std::move(points)) {
    // Equal neighbours must go, as Point divides by the root of their distance. A single point
    // leaves lengths_ empty, and Set then goes straight to it. Three points give 64 pieces and 65
    // lengths, from 0 to the whole way.
    points_.erase(std::unique(points_.begin(), points_.end()), points_.end());
    if (points_.size() < 2) return;
    Vector3 last = points_.front();
    lengths_.push_back(0);
    for (std::size_t i = 1; i <= kPieces * (points_.size() - 1); ++i) {
      const Vector3 next = Point(static_cast<float>(i) / kPieces);
      lengths_.push_back(lengths_.back() + glm::length(next - last));
      last = next;
    }
  }

  // The object's own place is not read: the walk begins at the first point. Curves that swing
  // beyond 0 or 1 are held at the ends.
  void Set(SceneObject& object, float share) override {
    if (points_.empty()) return;
    (object.Transform().*set)(share >= 1 || lengths_.empty() ? points_.back() : At(std::max(share, 0.0f)));
  }

 private:
  static constexpr int kPieces = 32;  // between two points

  Vector3 At(float share) const {
    const float length = share * lengths_.back();
    // The bounds keep next - 1 and next inside the table. A length halfway between entries 40 and
    // 41 gives part 0.5 and place 40.5 / 32, about 1.27: a little past the second point.
    const auto next = std::upper_bound(lengths_.begin() + 1, lengths_.end() - 1, length);
    const float before = *(next - 1), part = (length - before) / (*next - before);
    return Point((static_cast<float>(next - lengths_.begin()) - 1 + part) / kPieces);
  }

  // "place" counts in points. Steps between points count by the root of their length: no loops at close
  // points.
  Vector3 Point(float place) const {
    const std::size_t i = std::min(static_cast<std::size_t>(place), points_.size() - 2);
    const float t = place - static_cast<float>(i);
    const Vector3 &b = points_[i], &c = points_[i + 1];
    // The ends lack a neighbour, so one is mirrored at the same distance: for points at 0 and 1 on
    // a line, -1 stands before them and 2 after them.
    const Vector3 a = i > 0 ? points_[i - 1] : b + b - c,
                  d = i + 2 < points_.size() ? points_[i + 2] : c + c - b;
    const float ab = std::sqrt(glm::length(b - a)), bc = std::sqrt(glm::length(c - b)),
                cd = std::sqrt(glm::length(d - c));
    // The speeds with which the curve leaves b and reaches c, scaled to a t that runs from 0 to 1
    // between them. With evenly spaced points on a line both equal c - b.
    const Vector3 out = (b - a) * (bc / ab) - (c - a) * (bc / (ab + bc)) + (c - b);
    const Vector3 in = (c - b) - (d - b) * (bc / (bc + cd)) + (d - c) * (bc / cd);
    const float t2 = t * t, t3 = t2 * t;
    return b * (2 * t3 - 3 * t2 + 1) + out * (t3 - 2 * t2 + t) + c * (3 * t2 - 2 * t3) + in * (t3 - t2);
  }

  std::vector<Vector3> points_;
  std::vector<float> lengths_;  // of the way up to each piece
};

template <auto get, auto set, auto getAngles, auto setAngles>
class Turn final : public Change {
 public:
  explicit Turn(Vector3 angles) : toAngles_(angles), to_(FromAngles(angles)) {}
  // The dot product is the cosine of half the angle between the turns. For 270 degrees it is cos
  // 135, about -0.71: the sign of to_ is changed, which is the same rotation, and the object goes
  // 90 degrees the other way. At 180 it is near 0, and the small margin keeps rounding from
  // choosing.
  void Begin(SceneObject& object) override {
    fromAngles_ = (object.Transform().*getAngles)();
    from_ = (object.Transform().*get)();
    // The short way; half a turn goes the way that the angles tell.
    if (glm::dot(from_, to_) < -1e-4f) to_ = -to_;
  }
  // glm::mix takes both turns with the signs they have, where slerp would choose the short way
  // again. It also goes past the ends for curves like BackOut.
  void Set(SceneObject& object, float share) override {
    Transform& transform = object.Transform();
    if (share == 0 || share == 1) {
      // Code compares angles with those that it gave.
      (transform.*setAngles)(share == 0 ? fromAngles_ : toAngles_);
    } else {
      (transform.*set)(glm::normalize(glm::mix(from_, to_, share)));
    }
  }

 private:
  Vector3 fromAngles_, toAngles_;
  Quaternion from_, to_;
};

class TurnOne final : public Change {
 public:
  TurnOne(int axis, float to) : axis_(axis), to_(to) {}
  void Begin(SceneObject& object) override {
    angles_ = object.Transform().Angles();
    from_ = angles_[axis_];
    // The short way, from -180 to 180: from 350 to 10 it is 20, not -340. Halfway stands 360, and
    // the end writes 10 itself.
    way_ = std::remainder(to_ - from_, 360.0f);
  }
  void Set(SceneObject& object, float share) override {
    Transform& transform = object.Transform();
    // A pitch beyond 90 degrees reads back as three other angles: they are taken only when somebody else has
    // turned the object.
    const Quaternion rotation = transform.Rotation();
    // Compared without its sign, since a quaternion and its negative are the same rotation. The
    // limit lets some 0.16 degrees pass as rounding.
    if (std::abs(glm::dot(rotation, FromAngles(angles_))) < 0.999999f) angles_ = ToAngles(rotation);
    angles_[axis_] = share == 1 ? to_ : from_ + way_ * share;
    transform.SetAngles(angles_);
  }

 private:
  int axis_;
  float from_ = 0, to_, way_ = 0;
  Vector3 angles_;
};

class Swing final : public Change {
 public:
  Swing(Vector3 axis, float degrees) : axis_(glm::normalize(axis)), degrees_(degrees) {}
  void Begin(SceneObject& object) override { from_ = object.Transform().Rotation(); }
  void Set(SceneObject& object, float share) override {
    // Turned from the start value each time, so no error adds up and more than a full turn is
    // possible: 720 degrees go round twice. The turn stands left of from_, so the axis is the
    // world's and not the object's own.
    const Quaternion turn = glm::angleAxis(glm::radians(degrees_ * share), axis_);
    object.Transform().SetRotation(glm::normalize(turn * from_));
  }

 private:
  Vector3 axis_;
  float degrees_;
  Quaternion from_;
};

class Paint final : public Change {
 public:
  Paint(const Colour& to, bool isAlphaOnly) : to_(to), isAlphaOnly_(isAlphaOnly) {}

  void Begin(SceneObject& object) override {
    // Only the first kind found is painted, in this order. The renderer's materials come last,
    // each with its own start colour.
    if (!Take<Image>(object) && !Take<TextureImage>(object) && !Take<Label>(object) &&
        !Take<WorldSprite>(object)) {
      if (const auto renderer = object.Get<Renderer>()) {
        for (const auto& material : renderer->OwnMaterials()) {
          if (material) parts_.push_back({material, material->Colour()});
        }
      }
    }
  }

  void Set(SceneObject&, float share) override {
    for (const Part& part : parts_) {
      std::visit(
          [&](const auto& target) {
            if (!target) return;
            // For alpha alone the colour is read anew, so that red, green and blue set by others
            // meanwhile stay.
            Colour colour = isAlphaOnly_ ? target->Colour() : Mix(part.from, to_, share);
            if (isAlphaOnly_) colour.a = Mix(part.from.a, to_.a, share);
            target->SetColour(colour);
          },
          part.target);
    }
  }

 private:
  struct Part {
    std::variant<Ref<UiElement>, Ref<WorldSprite>, std::shared_ptr<Material>> target;
    Colour from;
  };

  template <class T>
  bool Take(SceneObject& object) {
    const Ref<T> target = object.Get<T>();
    if (!target) return false;
    if constexpr (std::derived_from<T, UiElement>) {
      parts_.push_back({Ref<UiElement>(target), target->Colour()});
    } else {
      parts_.push_back({target, target->Colour()});
    }
    return true;
  }

  Colour to_;
  bool isAlphaOnly_;
  std::vector<Part> parts_;
};

class Count final : public Change {
 public:
  Count(float from, float to, Callback<float> step) : from_(from), to_(to), step_(std::move(step)) {}
  void Set(SceneObject&, float share) override { step_(Mix(from_, to_, share)); }

 private:
  float from_, to_;
  Callback<float> step_;
};

class Nothing final : public Change {
 public:
  void Set(SceneObject&, float) override {}
};

}  // namespace

// One tween with its time and its marks. Start puts it on the list, Step moves it, and StepAll
// takes it off once Lives is false. The callbacks run inside Step, where they may start, change or
// cancel tweens, this one included.
struct RunningTween {
  int id = 0;
  Ref<SceneObject> object;
  std::unique_ptr<Change> change;
  // Both clocks are noted, since RealTime is chosen only after the start.
  double startedAt = 0, startedAtReal = 0;
  float delay = 0, time = 0;
  int rounds = 1;  // 0 is endless
  Ease ease = Ease::Linear;
  bool isPingPong = false, isRealTime = false;
  bool hasBegun = false, isOver = false, isCancelled = false;
  Callback<float> onStep;
  Callback<> onEnd;

  // Apart from Lives because the last step sets isOver before onStep and onEnd, which must still
  // be called.
  bool MayCall() const { return !isCancelled && object && !object->Going(); }
  bool Lives() const { return !isOver && MayCall(); }

  // In the order of their ids. Never destroyed: it may hold the last reference to things that cannot go after
  // the end of the program.
  static std::vector<std::unique_ptr<RunningTween>>& All() {
    static auto& all = *new std::vector<std::unique_ptr<RunningTween>>();
    return all;
  }

  // Searches in halves, which works since ids rise and new tweens go to the end. Null once a tween
  // has left the list, so calls on an old handle do nothing.
  static RunningTween* Find(int id) {
    const auto& all = All();
    const auto place =
        std::lower_bound(all.begin(), all.end(), id, [](auto& tween, int i) { return tween->id < i; });
    return place != all.end() && (*place)->id == id ? place->get() : nullptr;
  }

  static Tween Start(const Ref<SceneObject>& object, float time, std::unique_ptr<Change> change) {
    static int lastId = 0;
    auto tween = std::make_unique<RunningTween>();
    tween->id = ++lastId;
    tween->object = *object;
    tween->change = std::move(change);
    tween->startedAt = Time::Clock();
    tween->startedAtReal = Time::Real();
    tween->time = std::max(time, 0.0f);
    All().push_back(std::move(tween));
    Tween handle;
    handle.id_ = lastId;
    return handle;
  }

  void Step() {
    const double now = isRealTime ? Time::FrameReal() : Time::Clock();
    const double begin = (isRealTime ? startedAtReal : startedAt) + delay;
    if (!Time::Reached(now, begin)) return;
    // Begin waits for the delay to pass, so a tween takes up the value that an earlier one has
    // left. Later rounds keep this start.
    if (!std::exchange(hasBegun, true)) change->Begin(*object);

    const int ways = isPingPong ? 2 : 1;
    const bool isLast = rounds > 0 && Time::Reached(now, begin + static_cast<double>(time) * ways * rounds);
    float share = isPingPong && isLast ? 0 : 1;
    if (!isLast && time > 0) {
      // With ping-pong, time 2 and 3 seconds gone, 1.5 is past the turning point and becomes 0.5
      // on the way back. One such round ends at 4 seconds with share 0.
      share = static_cast<float>(std::fmod(std::max(now - begin, 0.0) / time, ways));
      if (share > 1) share = 2 - share;
    }
    share = At(ease, share);
    isOver = isLast;
    Object* owner = object.Get();
    Guard(owner, [&] { change->Set(*object, share); });
    // Asked again before each callback, as the one before may have cancelled the tween or
    // destroyed the object.
    if (onStep && MayCall()) Guard(owner, [&] { onStep(share); });
    if (isLast && onEnd && MayCall()) Guard(owner, [&] { onEnd(); });
  }

  static void StepAll() {
    auto& all = All();
    // Those that are started on the way step from the next frame on.
    const std::size_t end = all.size();
    // By index, since a callback may add tweens and so move the list's storage. The tween itself
    // stays in place, as the list holds only pointers.
    for (std::size_t i = 0; i < end; ++i) {
      RunningTween& tween = *all[i];
      if (tween.Lives()) tween.Step();
    }
    // They leave the list before they go: what their callbacks hold may clean up with tweens of its own.
    const auto last =
        std::stable_partition(all.begin(), all.end(), [](const auto& tween) { return tween->Lives(); });
    // Destroyed at the end of the function, when the list is whole again. The partition is a
    // stable one to keep the ids rising for Find.
    const std::vector<std::unique_ptr<RunningTween>> over(std::make_move_iterator(last),
                                                          std::make_move_iterator(all.end()));
    all.erase(last, all.end());
  }
};

void StepTweens() {
  RunningTween::StepAll();
}

namespace {

template <class C, class... A>
Tween Start(const Ref<SceneObject>& object, float time, A&&... arguments) {
  return RunningTween::Start(object, time, std::make_unique<C>(std::forward<A>(arguments)...));
}

template <int axis>
using SlideWorld = SlideOne<&Transform::Position, &Transform::SetPosition, axis>;
template <int axis>
using SlideLocal = SlideOne<&Transform::LocalPosition, &Transform::SetLocalPosition, axis>;

}  // namespace

Tween Tween::Move(const Target& object, Vector3 point, float time) {
  return Start<Slide<&Transform::Position, &Transform::SetPosition>>(object, time, point);
}
Tween Tween::MoveLocal(const Target& object, Vector3 point, float time) {
  return Start<Slide<&Transform::LocalPosition, &Transform::SetLocalPosition>>(object, time, point);
}
Tween Tween::MoveX(const Target& object, float x, float time) {
  return Start<SlideWorld<0>>(object, time, x);
}
Tween Tween::MoveY(const Target& object, float y, float time) {
  return Start<SlideWorld<1>>(object, time, y);
}
Tween Tween::MoveZ(const Target& object, float z, float time) {
  return Start<SlideWorld<2>>(object, time, z);
}
Tween Tween::MoveLocalX(const Target& object, float x, float time) {
  return Start<SlideLocal<0>>(object, time, x);
}
Tween Tween::MoveLocalY(const Target& object, float y, float time) {
  return Start<SlideLocal<1>>(object, time, y);
}
Tween Tween::MoveLocalZ(const Target& object, float z, float time) {
  return Start<SlideLocal<2>>(object, time, z);
}
Tween Tween::MoveAlong(const Target& object, std::vector<Vector3> points, float time) {
  return Start<Walk<&Transform::SetPosition>>(object, time, std::move(points));
}
Tween Tween::MoveLocalAlong(const Target& object, std::vector<Vector3> points, float time) {
  return Start<Walk<&Transform::SetLocalPosition>>(object, time, std::move(points));
}
Tween Tween::MoveOffset(const Target& object, Vector3 offset, float time) {
  return Start<SlideOffset>(object, time, offset);
}
Tween Tween::Scale(const Target& object, Vector3 scale, float time) {
  return Start<Slide<&Transform::LocalScale, &Transform::SetLocalScale>>(object, time, scale);
}
Tween Tween::Rotate(const Target& object, Vector3 angles, float time) {
  return Start<
      Turn<&Transform::Rotation, &Transform::SetRotation, &Transform::Angles, &Transform::SetAngles>>(
      object, time, angles);
}
Tween Tween::RotateLocal(const Target& object, Vector3 angles, float time) {
  return Start<Turn<&Transform::LocalRotation, &Transform::SetLocalRotation, &Transform::LocalAngles,
                    &Transform::SetLocalAngles>>(object, time, angles);
}
Tween Tween::RotateX(const Target& object, float angle, float time) {
  return Start<TurnOne>(object, time, 0, angle);
}
Tween Tween::RotateY(const Target& object, float angle, float time) {
  return Start<TurnOne>(object, time, 1, angle);
}
Tween Tween::RotateZ(const Target& object, float angle, float time) {
  return Start<TurnOne>(object, time, 2, angle);
}
Tween Tween::TurnBy(const Target& object, Vector3 axis, float degrees, float time) {
  return Start<Swing>(object, time, axis, degrees);
}
Tween Tween::Alpha(const Target& object, float alpha, float time) {
  return Start<Paint>(object, time, Colour(1, 1, 1, alpha), true);
}
Tween Tween::Tint(const Target& object, const Colour& colour, float time) {
  return Start<Paint>(object, time, colour, false);
}
// The object only lends its life: once it goes, the steps end.
Tween Tween::Value(const Target& object, float from, float to, float time, Callback<float> step) {
  return Start<Count>(object, time, from, to, std::move(step));
}
Tween Tween::After(const Target& object, float time, Callback<> action) {
  return Start<Nothing>(object, time).OnEnd(std::move(action));
}

// Counts from the start of the tween, not from this call, and replaces an earlier delay.
Tween Tween::Delay(float time) const {
  if (RunningTween* tween = RunningTween::Find(id_)) tween->delay = std::max(time, 0.0f);
  return *this;
}
Tween Tween::Ease(engine::Ease curve) const {
  if (RunningTween* tween = RunningTween::Find(id_)) tween->ease = curve;
  return *this;
}
Tween Tween::RealTime() const {
  if (RunningTween* tween = RunningTween::Find(id_)) tween->isRealTime = true;
  return *this;
}
Tween Tween::Loop(int count) const {
  if (RunningTween* tween = RunningTween::Find(id_)) tween->rounds = std::max(count, 0);
  return *this;
}
// A round goes there and back: time 1 and count 2 last 4 seconds.
Tween Tween::PingPong(int count) const {
  if (RunningTween* tween = RunningTween::Find(id_)) tween->isPingPong = true;
  return Loop(count);
}
Tween Tween::OnStep(Callback<float> action) const {
  if (RunningTween* tween = RunningTween::Find(id_)) tween->onStep = std::move(action);
  return *this;
}
Tween Tween::OnEnd(Callback<> action) const {
  if (RunningTween* tween = RunningTween::Find(id_)) tween->onEnd = std::move(action);
  return *this;
}

// Only marks the tween, since this may run inside StepAll. The value stays where it is, and onEnd
// is not called.
void Tween::Cancel(int id) {
  if (RunningTween* tween = RunningTween::Find(id)) tween->isCancelled = true;
}

void Tween::CancelAll(const Target& object) {
  for (const auto& tween : RunningTween::All()) {
    if (tween->object == object) tween->isCancelled = true;
  }
}

// A tween that still waits for its delay counts as running; one whose onEnd is being called does
// not.
bool Tween::Running(const Target& object) {
  const auto& all = RunningTween::All();
  return object && std::any_of(all.begin(), all.end(),
                               [&](auto& tween) { return tween->object == object && tween->Lives(); });
}

}  // namespace engine
