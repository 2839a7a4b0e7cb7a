#include "game/tutorial/GuideManager.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/progress/GameRecordStateModel.h"
#include "studio/modules/MivoRoot.h"
#include "studio/motion/KvAction.h"
#include "studio/objects/KvTool.h"
#include "studio/records/MivoGlobalRecordModel.h"

namespace Game {
namespace {

constexpr char kGuideKey[] = "CurrentGuideIndex", kPhotoKey[] = "GuidePhotoStudio";

int Count(const char* key) {
  const auto record = MivoRoot::GetInstance<GameRecordStateModel>();
  if (!record->HasKey(key)) record->SetData(key, 0);
  return record->GetInt(key);
}

}  // namespace

// ---- GuideData

int GuideData::CurGuide() {
  return Count(kGuideKey);
}

int GuideData::CurGuideTimes() {
  return Count(kPhotoKey);
}

void GuideData::SetCurGuideTimes(int count) {
  MivoRoot::GetInstance<GameRecordStateModel>()->SetData(kPhotoKey, count);
}

void GuideData::SetCurGuide(int guide) {
  MivoRoot::GetInstance<GameRecordStateModel>()->SetData(kGuideKey, guide);
  if (GuideOver()) MivoRoot::GetInstance<MivoGlobalRecordModel>()->SetFirstTimeFlowOver(true);
}

// ---- GuideManager

void GuideManager::Members(MemberList& list) {
  GameView::Members(list);
  list("mask", mask_);
  list("guidePanel", guidePanel_);
}

void GuideManager::OnRegister() {
  GameView::OnRegister();
  SetGuideEnable(false);
  KvTool::SetImageOpacity(*mask_, 0);
  guideHand_ = KvGuideManager::Create(Host().Transform());
}

void GuideManager::AddListeners() {
  GameView::AddListeners();
  Listen(downSingal_, &GuideManager::OnFingerDown);
}

void GuideManager::OnFingerDown(FingerGesture /*finger*/) {
  if (!GuideData::GuideOver() && ++touchtime_ > 9) SkipGuide();
}

void GuideManager::SetGuideEnable(bool enable) {
  mask_->Host().SetActive(enable);
  guidePanel_->SetActive(enable);
}

void GuideManager::ShowGuide(const Ref<SceneObject>& target, bool needMirror) {
  if (std::ranges::count(recordGuideTargetParent_, target, &Lifted::target)) return;
  target->SetActive(true);
  recordGuideTargetParent_.push_back({target, target->Parent()});
  target->SetParent(guidePanel_);
  Tween::Alpha(mask_->Host(), 0.5f, 0.3f);
  const Vector3 position = target->Transform().Position();
  if (needMirror) {
    guideHand_->ShowMirrorTouch(position);
  } else {
    guideHand_->ShowTouch(position);
  }
}

void GuideManager::HideGuide() {
  guideHand_->Stop();
  for (const auto& [target, parent] : recordGuideTargetParent_) {
    if (target) target->SetParent(parent);
  }
  recordGuideTargetParent_.clear();
  KvAction::Stop(mask_->Host());
  KvTool::SetImageOpacity(*mask_, 0);
}

void GuideManager::SkipGuide() {
  HideGuide();
  SetGuideEnable(false);
  GuideData::SetCurGuide(100);
}

// ---- GuideCircle

void GuideCircle::Members(MemberList& list) {
  Component::Members(list);
  list("startScale", startScale_);
  list("endScale", endScale_);
  list("time", time_);
  list("delayTime", delaytime_);
  list("startColour", startColor_);
  list("endColour", endAlpha_);
}

void GuideCircle::OnActivated() {
  pulse_ = Run(Pulse());
}

void GuideCircle::OnDeactivated() {
  Stop(pulse_);
  KvAction::Stop(Host());
  Host().Transform().SetLocalScale(startScale_);
}

Routine GuideCircle::Pulse() {
  const Ref<Image> image = Host().Get<Image>();
  while (image) {
    KvAction::Stop(Host());
    Host().Transform().SetLocalScale(startScale_);
    KvAction::ScaleTo(Host(), endScale_, time_).RealTime();
    image->SetColour(startColor_);
    Tween::Alpha(Host(), endAlpha_.a, time_).RealTime();
    // At least a frame, also without any time.
    co_await RealSeconds(time_ + delaytime_);
  }
}

// ---- FingureGuideUI

void FingureGuideUI::Members(MemberList& list) {
  GameView::Members(list);
  list("handTips", handTips_);
  list("mask", mask_);
  list("topCollider", topCollider_);
  list("leftCollider", leftCollider_);
  list("rightCollider", rightCollider_);
  list("bottomCollider", bottomCollider_);
}

void FingureGuideUI::SetGuideUI(Vector3 center, float slider) {
  SetHandTips(center);
  SetMaskMaterial({center, 0}, slider);
}

void FingureGuideUI::SetHandTips(Vector3 center) {
  if (handTips_) handTips_->Transform().SetLocalPosition({center.x, center.y, 0});
}

void FingureGuideUI::SetMaskMaterial(Vector4 center, float slider) {
  if (!mask_ || !mask_->Material()) return;
  mask_->Material()->SetVector(CENTER_PARAM, center);
  mask_->Material()->SetNumber(SLIDER_PARAM, slider);
  ResetColliderRect(center, slider);
}

void FingureGuideUI::ResetColliderRect(Vector4 center, float slider) {
  const auto place = [&](const Ref<UiRect>& rect, Vector2 side) {
    if (!rect) return;
    const Vector2 way = (rect->Size() * 0.5f + slider) * side;
    rect->SetLocalPosition({center.x + way.x, center.y + way.y, 0});
  };
  place(leftCollider_, {-1, 0});
  place(rightCollider_, {1, 0});
  place(topCollider_, {0, 1});
  place(bottomCollider_, {0, -1});
}

}  // namespace Game
