#include "studio/motion/MivoTweenBase.h"

#include <utility>

#include "engine/core/Members.h"

namespace Tamsel {

void MivoTweenBase::Members(MemberList& list) {
  Component::Members(list);
  list("startAutomatically", startAutomatically);
  list("ignoreTimeScale", ignoreTimeScale);
  list("tweenTime", tweenTime);
  list("tweenEaseType", tweenEaseType);
  list("tweenWrapMode", tweenWrapMode);
}

void MivoTweenBase::OnStarted() {
  Init();
}
void MivoTweenBase::OnActivated() {
  if (startAutomatically) Tween();
}
void MivoTweenBase::OnDeactivated() {
  TweenStop();
}

void MivoTweenBase::Init() {
  if (!isInited_) Init(startByReversed_);
}

void MivoTweenBase::Init(bool reversed) {
  startByReversed_ = reversed;
  isInited_ = true;
  TweenInit(reversed);
}

bool MivoTweenBase::Tween(Callback<> endAction) {
  Init();
  TweenStop();
  const engine::Tween tween = TweenRun(!startByReversed_, tweenTime);
  if (tween.Id() == 0) {
    if (endAction) endAction();
    return false;
  }
  if (ignoreTimeScale) tween.RealTime();
  tween.Ease(tweenEaseType).OnEnd([self = Ref<MivoTweenBase>(this), endAction] {
    if (self) self->EndPass(endAction);
  });
  lastTweenId_ = tween.Id();
  return true;
}

bool MivoTweenBase::TweenLoop(bool reversed, int loopCount, bool pingPong, Callback<> endAction) {
  startByReversed_ = reversed;
  tweenLoopCount_ = loopCount;
  tweenWrapMode = pingPong ? WrapMode::PingPong : WrapMode::Loop;
  return Tween(std::move(endAction));
}

bool MivoTweenBase::TweenOnce(bool reversed, bool reset, Callback<> endAction) {
  startByReversed_ = reversed;
  tweenWrapMode = reset ? WrapMode::Once : WrapMode::ClampForever;
  return Tween(std::move(endAction));
}

void MivoTweenBase::TweenStop() {
  engine::Tween::Cancel(std::exchange(lastTweenId_, 0));
}

bool MivoTweenBase::TakesAnotherPass() {
  if (tweenWrapMode != WrapMode::Loop && tweenWrapMode != WrapMode::PingPong) return false;
  if (tweenLoopCount_ > 0) --tweenLoopCount_;
  return tweenLoopCount_ != 0;
}

void MivoTweenBase::EndPass(const Callback<>& endAction) {
  lastTweenId_ = 0;
  if (TakesAnotherPass()) {
    if (tweenWrapMode == WrapMode::PingPong) {
      startByReversed_ = !startByReversed_;
    } else {
      TweenInit(startByReversed_);
    }
    Tween(endAction);
    return;
  }
  if (tweenWrapMode == WrapMode::Once) TweenInit(startByReversed_);
  if (endAction) endAction();
}

}  // namespace Tamsel
