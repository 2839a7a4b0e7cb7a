#include "game/tutorial/GuideManager.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/progress/GameRecordStateModel.h"
#include "studio/KvAction.h"
#include "studio/KvTool.h"
#include "studio/MivoGlobalRecordModel.h"
#include "studio/MivoRoot.h"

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
  list("mask", mMask);
  list("guidePanel", guidePanel);
}

void GuideManager::OnRegister() {
  GameView::OnRegister();
  SetGuideEnable(false);
  KvTool::SetImageOpacity(*mMask, 0);
  guideHand = KvGuideManager::Create(Host().Transform());
}

void GuideManager::AddListeners() {
  GameView::AddListeners();
  m_DownSingal->AddListener(this, &GuideManager::OnFingerDown);
}

void GuideManager::RemoveListeners() {
  m_DownSingal->RemoveListener(this, &GuideManager::OnFingerDown);
  GameView::RemoveListeners();
}

void GuideManager::OnFingerDown(FingerGesture /*finger*/) {
  if (!GuideData::GuideOver() && ++touchtime > 9) SkipGuide();
}

void GuideManager::SetGuideEnable(bool enable) {
  mMask->Host().SetActive(enable);
  guidePanel->SetActive(enable);
}

void GuideManager::ShowGuide(const Ref<SceneObject>& target, bool needMirror) {
  if (std::ranges::count(recordGuideTargetParent, target, &Lifted::target)) return;
  target->SetActive(true);
  recordGuideTargetParent.push_back({target, target->Parent()});
  target->SetParent(guidePanel);
  Tween::Alpha(mMask->Host(), 0.5f, 0.3f);
  const Vector3 position = target->Transform().Position();
  if (needMirror) {
    guideHand->ShowMirrorTouch(position);
  } else {
    guideHand->ShowTouch(position);
  }
}

void GuideManager::HideGuide() {
  guideHand->Stop();
  for (const auto& [target, parent] : recordGuideTargetParent) {
    if (target) target->SetParent(parent);
  }
  recordGuideTargetParent.clear();
  KvAction::Stop(mMask->Host());
  KvTool::SetImageOpacity(*mMask, 0);
}

void GuideManager::SkipGuide() {
  HideGuide();
  SetGuideEnable(false);
  GuideData::SetCurGuide(100);
}

// ---- GuideCircle

void GuideCircle::Members(MemberList& list) {
  Component::Members(list);
  list("startScale", StartScale);
  list("endScale", EndScale);
  list("time", m_time);
  list("delayTime", m_delaytime);
  list("startColour", m_StartColor);
  list("endColour", m_EndAlpha);
}

void GuideCircle::OnActivated() {
  pulse_ = Run(Pulse());
}

void GuideCircle::OnDeactivated() {
  Stop(pulse_);
  KvAction::Stop(Host());
  Host().Transform().SetLocalScale(StartScale);
}

Routine GuideCircle::Pulse() {
  const Ref<Image> image = Host().Get<Image>();
  while (image) {
    KvAction::Stop(Host());
    Host().Transform().SetLocalScale(StartScale);
    KvAction::ScaleTo(Host(), EndScale, m_time).RealTime();
    image->SetColour(m_StartColor);
    Tween::Alpha(Host(), m_EndAlpha.a, m_time).RealTime();
    // At least a frame, also without any time.
    co_await RealSeconds(m_time + m_delaytime);
  }
}

// ---- FingureGuideUI

void FingureGuideUI::Members(MemberList& list) {
  GameView::Members(list);
  list("handTips", m_handTips);
  list("mask", m_mask);
  list("topCollider", m_topCollider);
  list("leftCollider", m_leftCollider);
  list("rightCollider", m_rightCollider);
  list("bottomCollider", m_bottomCollider);
}

void FingureGuideUI::SetGuideUI(Vector3 center, float slider) {
  SetHandTips(center);
  SetMaskMaterial({center, 0}, slider);
}

void FingureGuideUI::SetHandTips(Vector3 center) {
  if (m_handTips) m_handTips->Transform().SetLocalPosition({center.x, center.y, 0});
}

void FingureGuideUI::SetMaskMaterial(Vector4 center, float slider) {
  if (!m_mask || !m_mask->Material()) return;
  m_mask->Material()->SetVector(CENTER_PARAM, center);
  m_mask->Material()->SetNumber(SLIDER_PARAM, slider);
  ResetColliderRect(center, slider);
}

void FingureGuideUI::ResetColliderRect(Vector4 center, float slider) {
  const auto place = [&](const Ref<UiRect>& rect, Vector2 side) {
    if (!rect) return;
    const Vector2 way = (rect->Size() * 0.5f + slider) * side;
    rect->SetLocalPosition({center.x + way.x, center.y + way.y, 0});
  };
  place(m_leftCollider, {-1, 0});
  place(m_rightCollider, {1, 0});
  place(m_topCollider, {0, 1});
  place(m_bottomCollider, {0, -1});
}

}  // namespace Game
