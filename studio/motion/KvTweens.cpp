/*
 * Plays motions that repeat for as long as their object is active. Activation runs the class's
 * Play routine, which starts tweens through KvAction, waits out their time and goes round again;
 * deactivation ends the routine. The repeating kinds share one loop and differ in Begin, which
 * puts back the start state and starts the next tween. KvRotate needs no routine and turns its
 * object frame by frame, and KvWait compares the real clock with a fixed end.
 */
#include "studio/motion/KvTweens.h"

#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "studio/motion/KvAction.h"
#include "studio/objects/KvTool.h"

// ---- The base

void KvTween::OnActivated() {
  // Ends a routine that is still running, or two loops would drive the same object.
  Stop();
  routine_ = Run(Play());
}

// ---- Those that begin anew

void KvRepeatingTween::Members(MemberList& list) {
  Component::Members(list);
  list("time", time);
  list("delaytime", delaytime);
}

void KvRepeatingTween::OnDeactivated() {
  KvTween::OnDeactivated();
  // The base ends only the routine; the tween of the present round has to be cancelled as well.
  KvAction::Stop(Host());
}

Routine KvRepeatingTween::Play() {
  Log::Info(ClassName(*this) + ": begins on " + Host().Path());
  KvAction::Stop(Host());
  co_await Seconds(delaytime);
  while (true) {
    Begin();
    // The first wait covers the change and the second holds its result, so a time of 0.5 makes a
    // round of one second.
    co_await Seconds(time);
    co_await Seconds(time);
  }
}

void TweenAlpha::Members(MemberList& list) {
  KvRepeatingTween::Members(list);
  list("startColor", startColor);
  list("endAlpha", endAlpha);
}

void TweenAlpha::Begin() {
  // The last round ended at endAlpha; without going back to startColor the next fade would have
  // nothing to change.
  if (const auto image = Host().Get<Image>()) image->SetColour(startColor);
  KvTool::SetColor(Host(), startColor);
  KvAction::Color(Host(), endAlpha, time);
}

void TweenScale::Members(MemberList& list) {
  KvRepeatingTween::Members(list);
  list("startScale", StartScale);
  list("endScale", EndScale);
}

void TweenScale::OnActivated() {
  // Play waits for delaytime before its first Begin, and the object should have its start size
  // during that wait too.
  Host().Transform().SetLocalScale(StartScale);
  KvRepeatingTween::OnActivated();
}

void TweenScale::OnDeactivated() {
  KvRepeatingTween::OnDeactivated();
  // Comes after the base has cancelled the tween, which could otherwise overwrite this scale.
  Host().Transform().SetLocalScale(StartScale);
}

void TweenScale::Begin() {
  Host().Transform().SetLocalScale(StartScale);
  KvAction::ScaleTo(Host(), EndScale, time);
}

// ---- TweenPosition

void TweenPosition::Members(MemberList& list) {
  Component::Members(list);
  list("from", from);
  list("end", end);
  list("moveTime", move_time);
  list("enableBack", enableBack);
  list("type", type_);
}

void TweenPosition::Init(Vector3 fromPos, Vector3 endPos, float time) {
  from = fromPos;
  end = endPos;
  move_time = time;
}

Routine TweenPosition::Play() {
  // Deactivation ends only the routine here, so a tween from an earlier activation may still be
  // moving the object.
  KvAction::Stop(Host());
  while (true) {
    Host().Transform().SetLocalPosition(from);
    KvAction::MoveLocal(Host(), end, move_time, type_);
    co_await Seconds(move_time);
    if (enableBack) KvAction::MoveLocal(Host(), from, move_time, type_);
    // This wait runs in both cases: with enableBack off the object rests at the end for move_time,
    // then the loop sets it back to from.
    co_await Seconds(move_time);
  }
}

// ---- KvRotate

void KvRotate::Members(MemberList& list) {
  Component::Members(list);
  list("speed", speed);
  list("rotateX", rotateX);
  list("rotateY", rotateY);
  list("rotateZ", rotateZ);
}

void KvRotate::OnFrame() {
  const float way = speed * Time::Delta();
  const bool isZAlone = rotateX && rotateY && rotateZ;
  Transform& transform = Host().Transform();
  if (rotateX && !isZAlone) transform.Turn({way, 0, 0});
  if (rotateY && !isZAlone) transform.Turn({0, way, 0});
  if (rotateZ) transform.Turn({0, 0, way});
}

// ---- KvWait

KvWait::KvWait(float time) : end_(Time::Real() + time) {}

// Reset puts the end at 0, which the real clock has already reached, so this turns true at once.
bool KvWait::Done() const {
  return Time::Real() >= end_;
}
