#include "game/contest/ContestWidgets.h"

#include <algorithm>

#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/view/Renderer.h"
#include "game/progress/CountryJsonData.h"
#include "studio/debug/MivoDebugSettingsData.h"
#include "studio/modules/MivoRoot.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {

// ---- NoStarPopup

void NoStarPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("progressBar", progressBar_);
  list("progressText", progressText_);
}

void NoStarPopup::OnStarted() {
  MivoGenericPopupBase::OnStarted();
  const int stars = stateModel_->currentStar(), most = stateModel_->maxStar();
  progressBar_->SetFill(most > 0 ? static_cast<float>(stars) / static_cast<float>(most) : 0);
  progressText_->SetText(Format("{0}/{1}", stars, most));
}

// ---- ContestEventTipsControl

void ContestEventTipsControl::Members(MemberList& list) {
  GameView::Members(list);
  list("eventText", eventText_);
  list("mainPanel", mainPanel_);
}

void ContestEventTipsControl::OnStarted() {
  GameView::OnStarted();
  Hide();
  UpdateLabel(recordStateModel_->ShowCompleteTimes());
}

// The first ones are known; then any may come.
void ContestEventTipsControl::UpdateLabel(int eventCompleteTimes) {
  constexpr int kKnown = 5, kOthers = 7;
  if (eventCompleteTimes <= 0) return;
  const std::string event = eventCompleteTimes <= kKnown
                                ? Format("txt_showevent_{0}", eventCompleteTimes)
                                : Format("txt_showevent_random_{0}", Random::Int(1, kOthers + 1));
  eventText_->SetText(MivoLocalization::Get("txt_next_event") + MivoLocalization::Get(event));
}

// ---- FlagControl

void FlagControl::OnStarted() {
  const auto renderer = Host().Get<Renderer>();
  const auto material = renderer ? renderer->OwnMaterial() : nullptr;
  const CountryJsonInfo* country = MivoRoot::GetInstance<CountryJsonData>()->RecordCountry();
  if (material) material->SetTexture(country ? Resources::Load<Texture>(country->IconPath()) : nullptr);
}

// ---- MouseFollowRotation

void MouseFollowRotation::Members(MemberList& list) {
  Component::Members(list);
  list("target", target_);
  list("xSpeed", xSpeed_);
  list("ySpeed", ySpeed_);
  list("mSpeed", speed_);
  list("yMinLimit", yMinLimit_);
  list("yMaxLimit", yMaxLimit_);
  list("distance", distance_);
  list("minDistance", minDistance_);
  list("maxDistance", maxDistance_);
  list("needDamping", needDamping_);
  list("damping", damping_);
}

void MouseFollowRotation::OnStarted() {
  const Vector3 angles = Host().Transform().Angles();
  x_ = angles.y;
  y_ = angles.x;
}

float MouseFollowRotation::ClampAngle(float angle, float min, float max) {
  if (angle < -360) angle += 360;
  if (angle > 360) angle -= 360;
  return std::clamp(angle, min, max);
}

void MouseFollowRotation::OnLateFrame() {
  if (!target_) return;
  if (Input::MouseHeld(MouseButton::Right)) {
    constexpr float kTurnPerPixel = 0.002f;  // at a speed of 1
    const Vector2 way = Input::MouseMove() * kTurnPerPixel;
    x_ += way.x * xSpeed_;
    y_ = ClampAngle(y_ - way.y * ySpeed_, yMinLimit_, yMaxLimit_);
  }
  constexpr float kNotch = 0.1f;  // of the wheel, at a speed of 1
  distance_ = std::clamp(distance_ - Input::Wheel() * kNotch * speed_, minDistance_, maxDistance_);

  const float share = needDamping_ ? Time::Delta() * damping_ : 1;
  Transform& eye = Host().Transform();
  const Quaternion turn = FromAngles({y_, x_, 0});
  const Vector3 place = target_->Position() + turn * Vector3(0, 0, -distance_);
  eye.SetRotation(Slerp(eye.Rotation(), turn, share));
  eye.SetPosition(Lerp(eye.Position(), place, share));
}

// ---- For developers

void DebugButtonControl::Members(MemberList& list) {
  Component::Members(list);
  list("mainPlane", mainPlane_);
}

void DebugButtonControl::OnCreated() {
  if (MivoDebugSettingsData::Instance().IsDebugStoreMode()) return mainPlane_->SetActive(true);
  Destroy(mainPlane_);
}

void DebugFunction::Members(MemberList& list) {
  GameView::Members(list);
  list("addButton", addButton_);
  list("reduceButton", reduceButton_);
  list("info", info_);
}

void DebugFunction::OnStarted() {
  GameView::OnStarted();
  if (!MivoDebugSettingsData::Instance().IsGodModeEnabled()) return Destroy(Host());
  addButton_->OnClickEvent().Add(this, &DebugFunction::OnAdd);
  reduceButton_->OnClickEvent().Add(this, &DebugFunction::OnReduce);
  Change(0);
}

void DebugFunction::Change(int wins) {
  recordStateModel_->SetContestWinCount(recordStateModel_->contestWinCount() + wins);
  info_->SetText(Format("win: {0}", recordStateModel_->contestWinCount()));
}

}  // namespace Game
