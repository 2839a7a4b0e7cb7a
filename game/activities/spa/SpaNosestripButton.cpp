#include "game/activities/spa/SpaNosestripButton.h"

#include <algorithm>
#include <utility>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "game/activities/spa/Glide.h"
#include "studio/resources/MivoLoad.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr Vector3 kBoyNose(0, 365, 0);
constexpr float kPulledScale = 0.5f, kTrayScale = 0.9f;

}  // namespace

void SpaNosestripButton::Members(MemberList& list) {
  SpaDragButton::Members(list);
  list("endPos", endPos_);
  list("processImage", processImage_);
  list("speed", speed_);
  list("processSpeed", processSpeed_);
}

void SpaNosestripButton::ReportDone() {
  if (std::exchange(isDone_, false)) nextSingal_->Dispatch(Step());
}

// The player may go on while it still flies to the tray.
void SpaNosestripButton::PutAway() {
  SpaDragButton::PutAway();
  ReportDone();
}

void SpaNosestripButton::OnTaken() {
  Stop(wait_);
  icon_->Host().SetActive(true);
  if (inUsing_) MivoAudio::PlaySound("sound_effect/spa_06_nosepaste_down");
}

void SpaNosestripButton::OnClick() {
  SpaDragButton::OnClick();
  if (!inUsing_ || !canDrag_) return;
  OnTaken();
  OnReleased();
}

void SpaNosestripButton::StopDrag(const PointerEvent&) {
  if (!InDrag()) return;
  Settle();
  OnMoveBackFinish();
}

void SpaNosestripButton::OnReleased() {
  // Nobody catches it in its flight.
  canDrag_ = false;
  shadow_->SetActive(false);  // it would be a stain on the nose
  if (inUsing_) {
    Run(Remove());
    return;
  }
  inUsing_ = true;
  if (OnDragEnd) OnDragEnd();
  Run(Paste());
}

Routine SpaNosestripButton::Paste() {
  MivoAudio::PlaySound("sound_effect/spa_05_nosepaste_up");
  plantControl_->LayOnFace(Host());
  if (!IsGirl()) endPos_ = kBoyNose;
  co_await MoveTo(plantControl_->OnFace(plantControl_->Beside(), endPos_), 1);
  if (OnMoveEnd) OnMoveEnd(this, true);
}

void SpaNosestripButton::PrepareRemove(const Ref<Transform>& slot) {
  dragRoot_ = slot;
  wait_ = Run(WaitForRemove());
}

Routine SpaNosestripButton::WaitForRemove() {
  canDrag_ = false;
  const Ref<SceneObject> bar = processImage_->Host().Parent();
  bar->SetActive(true);
  for (float amount = 0; amount < 1;) {
    amount = std::min(amount + Time::Delta() * processSpeed_, 1.0f);
    processImage_->SetFill(amount);
    co_await NextFrame();
  }
  bar->SetActive(false);
  canDrag_ = true;
  plantControl_->AskToTake(Host(), dragRoot_);
  for (;;) {
    co_await Seconds(kBlinkTime);
    icon_->Host().SetActive(!icon_->Host().Active());
  }
}

Routine SpaNosestripButton::Remove() {
  Finish();
  Character().SetEyeOpenEnable(true);
  Character().spaAnimtion()->SwitchAnimation();
  MivoLoad::SetParent(Host(), dragRoot_, TransStayOption::World);
  Host().Transform().SetLocalScale(Vector3(kPulledScale));
  co_await MoveTo(Vector3(0), kTrayScale);
  if (OnMoveEnd) OnMoveEnd(this, false);
}

Routine SpaNosestripButton::MoveTo(Vector3 target, float scale) {
  const float time = Glide(Host(), target, kSecondsPerUnit / speed_);
  Tween::Scale(Host(), Vector3(scale), time).Ease(Ease::QuadOut);
  co_await Seconds(time);
}

}  // namespace Game
