// Objects that fade, move or pulse by themselves for as long as they are there, and a wait for routines.
#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Math.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "studio/Studio.h"

// The base: plays its routine from the start whenever the object appears. Times count in game time.
class KvTween : public Component {
 public:
  using Component::Stop;
  // What moves already moves on to its end.
  void Stop() { Stop(routine_); }

  void OnActivated() override;
  void OnDeactivated() override { Stop(); }

 protected:
  virtual Routine Play() = 0;

 private:
  RoutineHandle routine_;
};

// Changes something of its object, holds it, and begins anew.
class KvRepeatingTween : public KvTween {
 public:
  float time = 0.5f, delaytime = 0;

  void OnDeactivated() override;
  void Members(MemberList& list) override;

 protected:
  Routine Play() override;
  virtual void Begin() = 0;
};

// Fades the image on its object.
class TweenAlpha : public KvRepeatingTween {
 public:
  Colour startColor{1, 1, 1, 1}, endAlpha{1, 1, 1, 0};

  void Members(MemberList& list) override;

 protected:
  void Begin() override;
};

// Moves its object there and back.
class TweenPosition : public KvTween {
 public:
  Vector3 from{0}, end{0};  // local
  float move_time = 0.5f;
  bool enableBack = true;  // off: it jumps back

  // Starts nothing.
  void Init(Vector3 fromPos, Vector3 endPos, float time);
  void Members(MemberList& list) override;

 protected:
  Routine Play() override;

 private:
  Ease type_ = Ease::Linear;
};

// Grows or shrinks its object.
class TweenScale : public KvRepeatingTween {
 public:
  Vector3 StartScale{1}, EndScale{1};

  void OnActivated() override;
  void OnDeactivated() override;
  void Members(MemberList& list) override;

 protected:
  void Begin() override;
};

// Turns its object about its own axes; about z alone when all three are chosen.
class KvRotate : public Component {
 public:
  float speed = 2;  // degrees a second
  bool rotateX = false, rotateY = false, rotateZ = false;

  void OnFrame() override;
  void Members(MemberList& list) override;
};

// Real seconds, whatever the time scale: co_await KvWait(2);
class KvWait {
 public:
  explicit KvWait(float time);
  bool Done() const;
  // Ends it now.
  void Reset() { end_ = 0; }

 private:
  double end_;
};
