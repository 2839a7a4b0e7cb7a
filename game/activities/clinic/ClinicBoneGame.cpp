#include "game/activities/clinic/ClinicBoneGame.h"

#include <algorithm>
#include <array>

#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "engine/view/Rays.h"
#include "foundation/TransformExtensions.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoWait.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr float kGrowTime = 0.5f, kSuccessTime = 0.5f;
constexpr float kRayLength = 1000;
constexpr char kSnapEffect[] = "Particle_star_SpliceBone";
constexpr std::array kSnapSounds = {"sound_effect/hospital_13_bone", "sound_effect/hospital_14_bone",
                                    "sound_effect/hospital_15_bone"};

}  // namespace

// ---- A piece

void ClinicPieceDragItemView::Members(MemberList& list) {
  GameView::Members(list);
  list("targetTrans", targetTrans_);
  list("particleParent", particleParent_);
}

void ClinicPieceDragItemView::OnActivated() {
  GameView::OnActivated();
  isCanDrag_ = true;
  initScale_ = Host().Transform().LocalScale();
  startPos_ = Host().Transform().LocalPosition();
  targetTrans_->Host().Get<Image>()->SetEnabled(false);
}

// A puzzle that closes takes the piece out of the player's hand.
void ClinicPieceDragItemView::OnDeactivated() {
  GameView::OnDeactivated();
  GoBack();
}

void ClinicPieceDragItemView::SetStartPos(Vector3 place) {
  startPos_ = place;
  Host().Transform().SetLocalPosition(place);
}

void ClinicPieceDragItemView::GoBack() {
  Host().Transform().SetLocalScale(initScale_);
  Host().Transform().SetLocalPosition(startPos_);
}

void ClinicPieceDragItemView::OnBeginDrag(const PointerEvent&) {
  if (!isCanDrag_) return;
  Host().SetSiblingIndex(Host().Parent()->ChildCount());
  Host().Transform().SetLocalScale(targetTrans_->Scale() / Host().Parent()->Transform().Scale());
}

void ClinicPieceDragItemView::OnDrag(const PointerEvent& event) {
  if (!isCanDrag_) return;
  const Ref<Camera> camera = Canvas::Above(Host())->Camera();
  const Ray ray = camera->ScreenToRay(event.position);
  Host().Transform().SetPosition(ray.origin);
  const auto hits = Rays::All(ray, kRayLength);
  if (std::ranges::any_of(hits, [&](const RayHit& hit) { return hit.transform == targetTrans_; })) Snap();
}

void ClinicPieceDragItemView::OnEndDrag(const PointerEvent&) {
  if (isCanDrag_) GoBack();
}

void ClinicPieceDragItemView::Snap() {
  isCanDrag_ = false;
  if (const auto star = MivoLoad::Instantiate(kSnapEffect, particleParent_, TransStayOption::Local)) {
    star->Transform().SetLocalPosition(targetTrans_->LocalPosition());
    star->Transform().SetLocalScale(Vector3(1));
  }
  const int sound = Random::Int(0, static_cast<int>(kSnapSounds.size()));
  MivoAudio::PlaySound(kSnapSounds[static_cast<std::size_t>(sound)]);
  targetTrans_->Host().Get<Image>()->SetEnabled(true);
  Host().SetActive(false);
  OnDragSuccess();
}

// ---- The bone

void ClinicBoneControl::Members(MemberList& list) {
  GameView::Members(list);
  list("pieces", m_PieceDragItem_);
}

void ClinicBoneControl::OnStarted() {
  GameView::OnStarted();
  for (const auto& piece : m_PieceDragItem_) piece->OnDragSuccess = {this, &ClinicBoneControl::OnPiecePlaced};
}

void ClinicBoneControl::InitItem() {
  std::vector<Vector3> places;
  for (const auto& piece : m_PieceDragItem_) places.push_back(piece->Host().Transform().LocalPosition());
  for (const auto& piece : m_PieceDragItem_) {
    const auto place = places.begin() + Random::Int(0, static_cast<int>(places.size()));
    piece->Host().SetActive(true);
    piece->SetStartPos(*place);
    places.erase(place);
  }
  gameSuccess_ = false;
}

void ClinicBoneControl::ShowWay(KvGuideManager& guide) const {
  const auto next = FirstWhere(m_PieceDragItem_, [](const auto& piece) { return piece.Host().Active(); });
  if (next) next->ShowWay(guide);
}

bool ClinicBoneControl::UpdateSuccess() const {
  return std::ranges::none_of(m_PieceDragItem_, [](const auto& piece) { return piece->Host().Active(); });
}

void ClinicBoneControl::OnPiecePlaced() {
  gameSuccess_ = UpdateSuccess();
  if (gameSuccess_) Host().FindAbove<BoneGamePopup>()->DelayClose();
}

// ---- The way out

void ClinicCloseBoneGameView::OnActivated() {
  BackButtonView::OnActivated();
  SubscribeToBackButtonEvent();
}

void ClinicCloseBoneGameView::OnDeactivated() {
  BackButtonView::OnDeactivated();
  UnSubscribeFromBackButtonEvent();
  Tween::CancelAll(Host());
  Host().Transform().SetLocalScale(Vector3(1));
}

void ClinicCloseBoneGameView::OnPointerDown(const PointerEvent&) {
  Tween::Scale(Host(), Vector3(1.1f), 0.1f);
}

void ClinicCloseBoneGameView::OnPointerUp(const PointerEvent&) {
  Tween::CancelAll(Host());
  Host().Transform().SetLocalScale(Vector3(1));
}

bool ClinicCloseBoneGameView::OnBackButtonPress() {
  OnCloseButtonClick();
  return true;
}

// ---- The popup

void BoneGamePopup::Members(MemberList& list) {
  GameView::Members(list);
  list("mainPanel", mainPanel_);
  list("closeButton", closeButton_);
  list("boneControl", boneControl_);
  list("particleParent", particleParent_);
}

void BoneGamePopup::OnStarted() {
  GameView::OnStarted();
  closeButton_->OnCloseButtonClick = {this, &BoneGamePopup::HidePopup};
}

void BoneGamePopup::OnFrame() {
  restGuide_.OnFrame(boneControl_->GameSuccess(), Host().Transform(),
                     [this](KvGuideManager& guide) { boneControl_->ShowWay(guide); });
}

void BoneGamePopup::ShowPopup() {
  Host().SetActive(true);
  Pointers::LetPlayerLook();  // its cross may come to where a finger taps
  mainPanel_->Transform().SetLocalScale(Vector3(0));
  Tween::Scale(mainPanel_, Vector3(1), kGrowTime).Ease(Ease::BackOut);
  boneControl_->InitItem();
}

void BoneGamePopup::DelayClose() {
  clinicData_->SetHelped(GameClinicItemId::Perspective);
  Run(MivoWait::WaitForTime(kSuccessTime, {this, &BoneGamePopup::HidePopup}));
}

void BoneGamePopup::HidePopup() {
  for (const auto& effect : particleParent_->Host().FindAll<DestroySelf>()) effect->KillPopup();
  Tween::CancelAll(mainPanel_);
  Tween::Scale(mainPanel_, Vector3(0), kGrowTime).OnEnd(this, &BoneGamePopup::OnHidden);
}

void BoneGamePopup::OnHidden() {
  Host().SetActive(false);
  if (boneControl_->GameSuccess()) clinicData_->SetClinicItemState(GameClinicItemId::Perspective);
  itemDragSignal_->Dispatch(true);
}

}  // namespace Game
