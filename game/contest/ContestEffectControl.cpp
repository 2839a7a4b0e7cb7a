#include "game/contest/ContestEffectControl.h"

#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/contest/ContestCategoryButton.h"
#include "game/contest/TeamControl.h"
#include "studio/MivoTransformExtensions.h"

namespace Game {
namespace {

constexpr float kSlideTime = 0.3f;
constexpr float kHideAfter = 6;

}  // namespace

// ---- ContestEffectButton

void ContestEffectButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("category", category);
  list("index", index);
}

void ContestEffectButton::OnClick() {
  MivoUINormalButton::OnClick();
  onEffectClick(category, index);
}

// ---- ContestEffectControl

void ContestEffectControl::Members(MemberList& list) {
  GameView::Members(list);
  list("bodyEffect", m_BodyEffect);
  list("sceneEffect", m_SceneEffect);
  list("sceneLight", m_SceneLight);
  list("interactive", m_Interactive);
  list("categoryRoot", m_CategoryRoot);
  list("guideHand", GuideHand);
  list("hidePosX", _hidePos_x);
}

void ContestEffectControl::OnStarted() {
  GameView::OnStarted();
  for (const auto& button : m_CategoryRoot->FindAll<ContestCategoryButton>(Scope::All)) {
    button->onCategoryClick = {this, &ContestEffectControl::OnCategoryClick};
    if (button->category() == ContestCategory::SceneEffect) ShowHandGuide(button->Host());
  }
  for (const auto& layer : {m_BodyEffect, m_SceneEffect, m_SceneLight, m_Interactive}) {
    layer->SetActive(false);
    for (const auto& button : layer->FindAll<ContestEffectButton>(Scope::All)) {
      button->onEffectClick = {this, &ContestEffectControl::OnItemClick};
    }
  }
}

void ContestEffectControl::OnUnRegister() {
  shownEffects_.Clear();
  GameView::OnUnRegister();
}

void ContestEffectControl::ShowHandGuide(const Ref<SceneObject>& target) {
  GuideHand->SetActive(true);
  GuideHand->SetParent(target);
  GuideHand->Transform().SetLocalPosition(Vector3(0));
}

// ---- Kinds

void ContestEffectControl::OnCategoryClick(Ref<ContestCategoryButton> button) {
  if (button == m_SelectedCategoryButton) return;
  if (m_SelectedCategoryButton) m_SelectedCategoryButton->SetSelected(false);
  m_SelectedCategoryButton = button;
  button->SetSelected(true);
  switch (button->category()) {
    case ContestCategory::BodyEffect:
      SetLayer(m_BodyEffect);
      break;
    case ContestCategory::SceneEffect:
      SetLayer(m_SceneEffect);
      break;
    case ContestCategory::SceneLight:
      SetLayer(m_SceneLight);
      break;
    default:
      SetLayer(m_Interactive);
  }
  RestartHiding();
}

void ContestEffectControl::SetLayer(const Ref<SceneObject>& layer) {
  if (!m_SelectedLayer) return SlideIn(layer);
  // It was about to leave.
  if (layer == m_SelectedLayer) return Slide(0, kSlideTime);
  constexpr float kWayInTime = 200;
  SlideOut(kWayInTime, [this, layer] { SlideIn(layer); });
}

void ContestEffectControl::SlideIn(const Ref<SceneObject>& layer) {
  m_SelectedLayer = layer;
  MivoTransformExtensions::SetLocal_X(layer->Transform(), _hidePos_x);
  layer->SetActive(true);
  Slide(0, kSlideTime, [this, layer] { ShowHandGuide(layer->Child(0)); });
}

void ContestEffectControl::SlideOut(float wayInTime, Callback<> then) {
  const float way = std::abs(m_SelectedLayer->Transform().LocalPosition().x - _hidePos_x);
  Slide(_hidePos_x, way / wayInTime * kSlideTime, [layer = m_SelectedLayer, then = std::move(then)] {
    layer->SetActive(false);
    then();
  });
}

void ContestEffectControl::Slide(float x, float time, Callback<> then) {
  Tween::CancelAll(m_SelectedLayer);
  Tween::MoveLocalX(m_SelectedLayer, x, time).Ease(Ease::SineIn).OnEnd(std::move(then));
}

void ContestEffectControl::RestartHiding() {
  Stop(hiding_);
  hiding_ = Run(HideLater());
}

Routine ContestEffectControl::HideLater() {
  constexpr float kWayInTime = 130;
  co_await Seconds(kHideAfter);
  if (!m_SelectedLayer) co_return;
  // At once, so that a tap on it brings the layer back.
  if (m_SelectedCategoryButton) m_SelectedCategoryButton->SetSelected(false);
  m_SelectedCategoryButton = nullptr;
  SlideOut(kWayInTime, [this] { m_SelectedLayer = nullptr; });
}

// ---- Effects

void ContestEffectControl::OnItemClick(ContestCategory category, int index) {
  RestartHiding();
  if (!shownEffects_.Show(category, index, *ContestData->MyTeam, effectParent)) return;
  OnSelectEffect(category, index);
  GuideHand->SetActive(false);
}

}  // namespace Game
