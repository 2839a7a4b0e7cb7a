#include "game/common/ProgressBarControl.h"

#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"

namespace Game {
namespace {

// A bar for nothing at all is empty.
float PartOf(int cur, int max) {
  return max > 0 ? static_cast<float>(cur) / static_cast<float>(max) : 0;
}

int PercentOf(int cur, int max) {
  return static_cast<int>(PartOf(cur, max) * 100);
}

}  // namespace

void ProgressBarControl::Members(MemberList& list) {
  GameView::Members(list);
  list("mainImage", progressMainImage_);
  list("progressNum", progressNum_);
  list("fullEffect", fullEffect_);
  list("uiCamera", uiCamera_);
  list("modelCamera", modelCamera_);
  list("offset", offerset_);
}

void ProgressBarControl::OnStarted() {
  GameView::OnStarted();
  ShowFullAnim(false);
}

void ProgressBarControl::ShowFullAnim(bool show) {
  if (fullEffect_ && (!show || percent_ >= 100)) fullEffect_->SetActive(show);
}

void ProgressBarControl::ShowNumbers(int cur, int max) {
  if (progressNum_) progressNum_->SetText(std::to_string(cur) + "/" + std::to_string(max));
}

void ProgressBarControl::updateImage(float value) {
  if (progressMainImage_) progressMainImage_->SetFill(value);
  percent_ = static_cast<int>(value * 100);
}

void ProgressBarControl::updateStatus(int cur, int max) {
  ShowNumbers(cur, max);
  updateImage(PartOf(cur, max));
}

void ProgressBarControl::SetProgressPrecent(int percent) {
  updateImage(static_cast<float>(percent) / 100);
  percent_ = percent;
}

void ProgressBarControl::setProgressPrecent(int cur, int max) {
  ShowNumbers(cur, max);
  Run(Animate(PercentOf(cur, max)));
}

void ProgressBarControl::setProgressPrecent(int percent) {
  ShowNumbers(recordStateModel_->currentStar(), recordStateModel_->maxStar());
  Run(Animate(percent));
}

void ProgressBarControl::UpdateProgeress() {
  setProgressPrecent(recordStateModel_->currentStar(), recordStateModel_->maxStar());
}

Routine ProgressBarControl::Animate(int percent) {
  Tween::CancelAll(Host());
  Tween::Value(Host(), static_cast<float>(percent_) / 100, static_cast<float>(percent) / 100, 0.5f,
               {this, &ProgressBarControl::updateImage});
  co_await Seconds(0.5f);
  progressBarSignal_->Dispatch(percent);
  percent_ = percent;
}

// ---- Over an object

void ProgressBarControl::SetFlowTransform(const Ref<Transform>& object) {
  flowTransform_ = object;
  if (object && modelCamera_)
    distance_ = std::abs(modelCamera_->Host().Transform().Position().z - object->Position().z);
}

// The nearer it comes, the higher above it the bar hangs.
void ProgressBarControl::OnLateFrame() {
  if (!flowTransform_ || !modelCamera_ || !uiCamera_) return;
  const Vector3 place = flowTransform_->Position();
  const float now = std::abs(modelCamera_->Host().Transform().Position().z - place.z);
  const float nearness = now > 0 ? distance_ / now : 1;
  const Vector3 point = uiCamera_->ScreenToWorld(modelCamera_->WorldToScreen(place));
  Host().Transform().SetPosition(point + offerset_ * Vector3(1, nearness, 1));
}

}  // namespace Game
