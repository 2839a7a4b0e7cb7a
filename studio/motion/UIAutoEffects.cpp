#include "studio/motion/UIAutoEffects.h"

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"

namespace Tamsel {
namespace {

void Start(const Tween& tween, Ease ease, LoopType loop) {
  tween.Ease(ease);
  if (loop == LoopType::loop) tween.Loop();
  if (loop == LoopType::pingPong) tween.PingPong();
}

}  // namespace

// ---- UIAutoTransform

void UIAutoTransform::Members(MemberList& list) {
  Component::Members(list);
  list("tweenTarget", tweenTarget);
  list("changePos", changePos);
  list("isLocalPos", isLocalPos);
  list("forceStartPos", forceStartPos);
  list("startPos", startPos);
  list("endPos", endPos);
  list("posTime", posTime);
  list("posTweenType", posTweenType);
  list("posLoopType", posLoopType);
  list("changeEulr", changeEulr);
  list("isLocalEulr", isLocalEulr);
  list("forceStartEulr", forceStartEulr);
  list("startEulr", startEulr);
  list("endEulr", endEulr);
  list("eulrTime", eulrTime);
  list("eulrTweenType", eulrTweenType);
  list("eulrLoopType", eulrLoopType);
  list("changeScale", changeScale);
  list("forceStartScale", forceStartScale);
  list("startScale", startScale);
  list("endScale", endScale);
  list("scaleTime", scaleTime);
  list("scaleTweenType", scaleTweenType);
  list("scaleLoopType", scaleLoopType);
}

void UIAutoTransform::OnStarted() {
  if (!tweenTarget) tweenTarget = Host();
  Transform& transform = tweenTarget->Transform();
  if (changePos) {
    if (forceStartPos) isLocalPos ? transform.SetLocalPosition(startPos) : transform.SetPosition(startPos);
    Start(isLocalPos ? Tween::MoveLocal(tweenTarget, endPos, posTime)
                     : Tween::Move(tweenTarget, endPos, posTime),
          posTweenType, posLoopType);
  }
  if (changeEulr) {
    if (forceStartEulr) isLocalEulr ? transform.SetLocalAngles(startEulr) : transform.SetAngles(startEulr);
    Start(isLocalEulr ? Tween::RotateLocal(tweenTarget, endEulr, eulrTime)
                      : Tween::Rotate(tweenTarget, endEulr, eulrTime),
          eulrTweenType, eulrLoopType);
  }
  if (changeScale) {
    if (forceStartScale) transform.SetLocalScale(startScale);
    Start(Tween::Scale(tweenTarget, endScale, scaleTime), scaleTweenType, scaleLoopType);
  }
}

// ---- UIAutoEffect

void UIAutoEffect::Members(MemberList& list) {
  Component::Members(list);
  list("timeDuration", timeDuration);
  list("delayTime", delayTime);
  list("targetAnimObj", targetAnimObj);
  list("stopEffect", stopEffect);
}

void UIAutoEffect::OnStarted() {
  timeRecord_ = Time::Clock() + delayTime;
}

void UIAutoEffect::ShowEffect(bool pShow) {
  stopEffect = !pShow;
  timeRecord_ = pShow ? Time::Clock() + delayTime : 0;
}

void UIAutoRotate::Members(MemberList& list) {
  UIAutoEffect::Members(list);
  list("rotateAxis", rotateAxis);
  list("rotateSpeed", rotateSpeed);
}

void UIAutoRotate::OnFrame() {
  if (!targetAnimObj || stopEffect) return;
  targetAnimObj->Transform().Turn(rotateAxis * Time::Delta() * rotateSpeed);
}

void UIAutoActive::ShowEffect(bool pShow) {
  UIAutoEffect::ShowEffect(pShow);
  if (targetAnimObj) targetAnimObj->SetActive(pShow);
}

void UIAutoActive::OnFrame() {
  if (!targetAnimObj || stopEffect || !Time::Reached(Time::Clock(), timeRecord_)) return;
  targetAnimObj->SetActive(!targetAnimObj->Active());
  timeRecord_ = Time::Clock() + timeDuration;
}

}  // namespace Tamsel
