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
  list("mainImage", ProgressMainImage);
  list("progressNum", progressNum);
  list("fullEffect", fullEffect);
  list("uiCamera", mUICamera);
  list("modelCamera", mModelCamera);
  list("offset", offerset);
}

void ProgressBarControl::OnStarted() {
  GameView::OnStarted();
  ShowFullAnim(false);
}

void ProgressBarControl::ShowFullAnim(bool show) {
  if (fullEffect && (!show || mprecent >= 100)) fullEffect->SetActive(show);
}

void ProgressBarControl::ShowNumbers(int cur, int max) {
  if (progressNum) progressNum->SetText(std::to_string(cur) + "/" + std::to_string(max));
}

void ProgressBarControl::updateImage(float value) {
  if (ProgressMainImage) ProgressMainImage->SetFill(value);
  mprecent = static_cast<int>(value * 100);
}

void ProgressBarControl::updateStatus(int cur, int max) {
  ShowNumbers(cur, max);
  updateImage(PartOf(cur, max));
}

void ProgressBarControl::setProgressPrecent(int cur, int max) {
  ShowNumbers(cur, max);
  Run(Animate(PercentOf(cur, max)));
}

void ProgressBarControl::setProgressPrecent(int percent) {
  ShowNumbers(recordStateModel->currentStar(), recordStateModel->maxStar());
  Run(Animate(percent));
}

void ProgressBarControl::UpdateProgeress() {
  setProgressPrecent(recordStateModel->currentStar(), recordStateModel->maxStar());
}

Routine ProgressBarControl::Animate(int percent) {
  Tween::CancelAll(Host());
  Tween::Value(Host(), static_cast<float>(mprecent) / 100, static_cast<float>(percent) / 100, 0.5f,
               {this, &ProgressBarControl::updateImage});
  co_await Seconds(0.5f);
  progressBarSignal->Dispatch(percent);
  mprecent = percent;
}

// ---- Over an object

void ProgressBarControl::SetFlowTransform(const Ref<Transform>& object) {
  _flowTransform = object;
  if (object && mModelCamera)
    distance = std::abs(mModelCamera->Host().Transform().Position().z - object->Position().z);
}

// The nearer it comes, the higher above it the bar hangs.
void ProgressBarControl::OnLateFrame() {
  if (!_flowTransform || !mModelCamera || !mUICamera) return;
  const Vector3 place = _flowTransform->Position();
  const float now = std::abs(mModelCamera->Host().Transform().Position().z - place.z);
  const float nearness = now > 0 ? distance / now : 1;
  const Vector3 point = mUICamera->ScreenToWorld(mModelCamera->WorldToScreen(place));
  Host().Transform().SetPosition(point + offerset * Vector3(1, nearness, 1));
}

}  // namespace Game
