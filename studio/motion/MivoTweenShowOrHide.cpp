#include "studio/motion/MivoTweenShowOrHide.h"

#include <algorithm>

#include "engine/core/Members.h"

namespace Tamsel {
namespace {

constexpr std::size_t kMostTweens = 32;

}  // namespace

void MivoTweenShowOrHide::Members(MemberList& list) {
  Component::Members(list);
  list("showedOnStart", showedOnStart_);
  list("showAutomatically", showAutomatically_);
  list("showTime", showTime_);
  list("tweens", tweens_);
}

const std::vector<Ref<MivoTweenBase>>& MivoTweenShowOrHide::Tweens() {
  if (tweens_.empty()) RefreshTweens();
  return tweens_;
}

void MivoTweenShowOrHide::RefreshTweens() {
  tweens_ = Host().GetAll<MivoTweenBase>();
}

void MivoTweenShowOrHide::Init() {
  if (isInited_) return;
  isInited_ = true;
  for (const Ref<MivoTweenBase>& tween : Tweens()) {
    if (!tween || !tween->Enabled()) continue;
    tween->startAutomatically = false;
    tween->tweenWrapMode = WrapMode::ClampForever;
    tween->tweenTime = showTime_;
    tween->TweenStop();  // one that stands before this component has begun already
    tween->Init(showedOnStart_);
  }
  status_ = showedOnStart_ ? Status::Showed : Status::Hided;
}

void MivoTweenShowOrHide::OnStarted() {
  if (showAutomatically_) Show();
}

void MivoTweenShowOrHide::ShowOrHide(bool show, Callback<> endAction) {
  Init();
  if (status_ == (show ? Status::Showed : Status::Hided)) {
    if (endAction) endAction();
    return;
  }
  engine::Tween::CancelAll(Host());
  status_ = show ? Status::Appear : Status::Disappear;
  const int request = ++request_;
  const std::vector<Ref<MivoTweenBase>> tweens = Tweens();
  // This call counts as one, so that those that end at once do not end the whole.
  running_ = 1;
  const auto end = [self = Ref<MivoTweenShowOrHide>(this), request, show, endAction] {
    if (self && self->request_ == request && --self->running_ == 0) self->Finish(show, endAction);
  };
  for (std::size_t i = 0; i < std::min(tweens.size(), kMostTweens); ++i) {
    if (!tweens[i] || !tweens[i]->Enabled()) continue;
    ++running_;
    tweens[i]->startByReversed_ = !show;
    tweens[i]->tweenWrapMode = WrapMode::ClampForever;
    tweens[i]->Tween(end);
  }
  end();
}

void MivoTweenShowOrHide::Finish(bool show, const Callback<>& endAction) {
  status_ = show ? Status::Showed : Status::Hided;
  if (endAction) endAction();
}

}  // namespace Tamsel
