#include "game/activities/clinic/ClinicSickItemView.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Material.h"
#include "engine/view/Renderer.h"
#include "game/common/CommonWidgets.h"
#include "studio/objects/KvTool.h"

namespace Game {
namespace {

constexpr int kTips = 3;
constexpr float kHandBelowTool = 90;
constexpr char kBlink[] = "StartTip", kArrow[] = "StartArrow";

}  // namespace

void ClinicSickItemView::Members(MemberList& list) {
  GameView::Members(list);
  list("itemId", itemId_);
  list("woundObj", woundObj_);
  list("targetPos", targetPos_);
  list("time", time_);
}

void ClinicSickItemView::AddListeners() {
  GameView::AddListeners();
  Listen(clinicTipsSignal_, &ClinicSickItemView::SetTipState);
}

void ClinicSickItemView::OnStarted() {
  GameView::OnStarted();
  circle_ = Host().Child("circle");
  arrow_ = Host().Child("arrow");
  if (arrow_) arrowInitPos_ = arrow_->Transform().LocalPosition();
  HideTips();
}

// The patient moves while it is treated, and the player goes for what it sees.
void ClinicSickItemView::OnLateFrame() {
  const auto renderer = woundObj_ ? woundObj_->Find<Renderer>() : nullptr;
  if (!renderer) return;
  Host().Transform().SetPosition(KvTool::GetSceneToUIWorldPos(renderer->Bounds().Centre()));
}

float ClinicSickItemView::WoundAlpha() const {
  return woundObj_->Find<Renderer>()->OwnMaterial()->Colour().a;
}

void ClinicSickItemView::SetWoundAlpha(float alpha) const {
  const auto material = woundObj_->Find<Renderer>()->OwnMaterial();
  Colour colour = material->Colour();
  colour.a = alpha;
  material->SetColour(colour);
}

void ClinicSickItemView::Leave() {
  SetTipState(itemId_, false);
  Host().SetActive(false);
  Destroy(Host());
}

// ---- Tips

void ClinicSickItemView::SetTipState(GameClinicItemId id, bool isOn) {
  if (id != itemId_ || !Host().ActiveInHierarchy()) return;
  HideTips();
  const Ref<SceneObject> tool = clinicData_->GetTreatItem(itemId_);
  if (!isOn || !tool) return;
  if (hand_) {
    hand_->Transform().SetPosition(tool->Transform().Position());
    handInitPos_ = hand_->Transform().LocalPosition() - Vector3(0, kHandBelowTool, 0);
  }
  if (circle_) Run(StartTip(), kBlink);
  if (arrow_) Run(StartArrow(), kArrow);
}

void ClinicSickItemView::HideTips() {
  Stop(kBlink);
  Stop(kArrow);
  for (const auto& tip : {circle_, arrow_, hand_}) {
    if (!tip) continue;
    if (tip != circle_) Tween::CancelAll(tip);
    tip->SetActive(false);
  }
  if (arrow_) arrow_->Transform().SetLocalPosition(arrowInitPos_);
}

Routine ClinicSickItemView::StartTip() {
  co_await Seconds(time_ / 2);
  for (int i = 0; i < kTips; ++i) {
    circle_->SetActive(true);
    co_await Seconds(time_);
    circle_->SetActive(false);
    if (i + 1 < kTips) co_await Seconds(time_);
  }
}

Routine ClinicSickItemView::StartArrow() {
  for (int i = 0; i < kTips; ++i) {
    arrow_->Transform().SetLocalPosition(arrowInitPos_);
    arrow_->SetActive(true);
    if (hand_) {
      hand_->SetActive(true);
      hand_->Get<SpriteAnimation>()->Stop();  // it taps where it arrives, not on the way
    }
    Tween::MoveLocalY(arrow_, targetPos_, time_);
    co_await LeadHand(0, 1, time_);
    if (hand_) hand_->Get<SpriteAnimation>()->Play();
    Tween::MoveLocalY(arrow_, arrowInitPos_.y, time_);
    co_await LeadHand(1, 1, time_ / 2);
    if (hand_) hand_->SetActive(false);
    co_await Seconds(time_ / 2);
  }
  arrow_->SetActive(false);
}

// From a part of its way to another. The way changes, as the patient moves.
Routine ClinicSickItemView::LeadHand(float from, float to, float time) {
  for (float passed = 0; passed < time; passed += Time::Delta()) {
    if (hand_) {
      const Vector3 here =
          hand_->Parent()->Transform().ToLocal((circle_ ? *circle_ : Host()).Transform().Position());
      hand_->Transform().SetLocalPosition(glm::mix(handInitPos_, here, glm::mix(from, to, passed / time)));
    }
    co_await NextFrame();
  }
}

// ---- The hand

void ClinicHandTipView::Members(MemberList& list) {
  GameView::Members(list);
  list("handTip", handTip_);
}

void ClinicHandTipView::AddListeners() {
  GameView::AddListeners();
  Listen(clinicHandSignal_, &ClinicHandTipView::SetTipState);
}

void ClinicHandTipView::SetTipState(GameClinicItemId id) {
  if (chosen_) chosen_->SetHand(nullptr);
  auto places = Host().FindAll<ClinicSickItemView>();
  std::erase_if(places, [id](const auto& place) { return place->ItemId() != id; });
  if (places.empty()) return;
  chosen_ = places[static_cast<std::size_t>(Random::Int(0, static_cast<int>(places.size())))];
  chosen_->SetHand(handTip_);
}

// ---- Wounds

void ClinicWoundPosView::Members(MemberList& list) {
  Component::Members(list);
  list("BoneName", boneName_);
  list("pos", pos_);
  list("rotate", rotate_);
}

void ClinicWoundPosView::OnFrame() {
  const Ref<SceneObject> bone = Scenes::Find(boneName_);
  if (!bone) return;
  Host().SetParent(bone, Keep::Local);
  Host().Transform().SetLocalPosition(pos_);
  Host().Transform().SetLocalAngles(rotate_);
  SetEnabled(false);
}

}  // namespace Game
