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
#include "studio/MivoDebugSettingsData.h"
#include "studio/MivoLocalization.h"
#include "studio/MivoRoot.h"

namespace Game {

// ---- NoStarPopup

void NoStarPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("progressBar", progressBar);
  list("progressText", progressText);
}

void NoStarPopup::OnStarted() {
  MivoGenericPopupBase::OnStarted();
  const int stars = stateModel->currentStar(), most = stateModel->maxStar();
  progressBar->SetFill(most > 0 ? static_cast<float>(stars) / static_cast<float>(most) : 0);
  progressText->SetText(Format("{0}/{1}", stars, most));
}

// ---- ContestEventTipsControl

void ContestEventTipsControl::Members(MemberList& list) {
  GameView::Members(list);
  list("eventText", eventText);
  list("mainPanel", mainPanel);
}

void ContestEventTipsControl::OnStarted() {
  GameView::OnStarted();
  Hide();
  UpdateLabel(recordStateModel->ShowCompleteTimes());
}

// The first ones are known; then any may come.
void ContestEventTipsControl::UpdateLabel(int eventCompleteTimes) {
  constexpr int kKnown = 5, kOthers = 7;
  if (eventCompleteTimes <= 0) return;
  const std::string event = eventCompleteTimes <= kKnown
                                ? Format("txt_showevent_{0}", eventCompleteTimes)
                                : Format("txt_showevent_random_{0}", Random::Int(1, kOthers + 1));
  eventText->SetText(MivoLocalization::Get("txt_next_event") + MivoLocalization::Get(event));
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
  list("target", target);
  list("xSpeed", xSpeed);
  list("ySpeed", ySpeed);
  list("mSpeed", mSpeed);
  list("yMinLimit", yMinLimit);
  list("yMaxLimit", yMaxLimit);
  list("distance", distance);
  list("minDistance", minDistance);
  list("maxDistance", maxDistance);
  list("needDamping", needDamping);
  list("damping", damping);
}

void MouseFollowRotation::OnStarted() {
  const Vector3 angles = Host().Transform().Angles();
  x = angles.y;
  y = angles.x;
}

float MouseFollowRotation::ClampAngle(float angle, float min, float max) {
  if (angle < -360) angle += 360;
  if (angle > 360) angle -= 360;
  return std::clamp(angle, min, max);
}

void MouseFollowRotation::OnLateFrame() {
  if (!target) return;
  if (Input::MouseHeld(MouseButton::Right)) {
    constexpr float kTurnPerPixel = 0.002f;  // at a speed of 1
    const Vector2 way = Input::MouseMove() * kTurnPerPixel;
    x += way.x * xSpeed;
    y = ClampAngle(y - way.y * ySpeed, yMinLimit, yMaxLimit);
  }
  constexpr float kNotch = 0.1f;  // of the wheel, at a speed of 1
  distance = std::clamp(distance - Input::Wheel() * kNotch * mSpeed, minDistance, maxDistance);

  const float share = needDamping ? Time::Delta() * damping : 1;
  Transform& eye = Host().Transform();
  const Quaternion turn = FromAngles({y, x, 0});
  const Vector3 place = target->Position() + turn * Vector3(0, 0, -distance);
  eye.SetRotation(Slerp(eye.Rotation(), turn, share));
  eye.SetPosition(Lerp(eye.Position(), place, share));
}

// ---- For developers

void DebugButtonControl::Members(MemberList& list) {
  Component::Members(list);
  list("mainPlane", _mainPlane);
}

void DebugButtonControl::OnCreated() {
  if (MivoDebugSettingsData::Instance().IsDebugStoreMode()) return _mainPlane->SetActive(true);
  Destroy(_mainPlane);
}

void DebugFunction::Members(MemberList& list) {
  GameView::Members(list);
  list("addButton", addButton);
  list("reduceButton", reduceButton);
  list("info", info);
}

void DebugFunction::OnStarted() {
  GameView::OnStarted();
  if (!MivoDebugSettingsData::Instance().IsGodModeEnabled()) return Destroy(Host());
  addButton->OnClickEvent().Add(this, &DebugFunction::OnAdd);
  reduceButton->OnClickEvent().Add(this, &DebugFunction::OnReduce);
  Change(0);
}

void DebugFunction::Change(int wins) {
  recordStateModel->SetContestWinCount(recordStateModel->contestWinCount() + wins);
  info->SetText(Format("win: {0}", recordStateModel->contestWinCount()));
}

}  // namespace Game
