#include "game/contest/ContestEffectControl.h"

#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/contest/ContestCategoryButton.h"
#include "game/contest/TeamControl.h"
#include "studio/objects/MivoTransformExtensions.h"

namespace Game {
namespace {

constexpr float kEffectsSlideTime = 0.3f;
constexpr float kHideAfter = 6;
constexpr Vector3 kFingertip(-34, 0, 0);  // at the left edge: the signs of all buttons stay in sight
constexpr Vector3 kFingertipAbove(0, 34, 0);

}  // namespace

// ---- ContestEffectButton

void ContestEffectButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("category", category_);
  list("index", index_);
}

void ContestEffectButton::OnClick() {
  MivoUINormalButton::OnClick();
  onEffectClick(category_, index_);
}

// ---- ContestEffectControl

void ContestEffectControl::Members(MemberList& list) {
  GameView::Members(list);
  list("bodyEffect", bodyEffect_);
  list("sceneEffect", sceneEffect_);
  list("sceneLight", sceneLight_);
  list("interactive", interactive_);
  list("categoryRoot", categoryRoot_);
  list("guideHand", guideHand_);
  list("hidePosX", hidePosX_);
}

void ContestEffectControl::OnStarted() {
  GameView::OnStarted();
  for (const auto& button : categoryRoot_->FindAll<ContestCategoryButton>(Scope::All)) {
    button->onCategoryClick = {this, &ContestEffectControl::OnCategoryClick};
    if (button->category() == ContestCategory::SceneEffect) ShowHandGuide(button->Host(), kFingertip);
  }
  for (const auto& layer : {bodyEffect_, sceneEffect_, sceneLight_, interactive_}) {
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

void ContestEffectControl::ShowHandGuide(const Ref<SceneObject>& target, Vector3 fingertip) {
  guideHand_->SetActive(true);
  guideHand_->SetParent(target->Parent());  // over its panel
  guideHand_->Transform().SetLocalPosition(target->Transform().LocalPosition() + fingertip);
}

// ---- Kinds

void ContestEffectControl::OnCategoryClick(Ref<ContestCategoryButton> button) {
  if (button == selectedCategoryButton_) return;
  if (selectedCategoryButton_) selectedCategoryButton_->SetSelected(false);
  selectedCategoryButton_ = button;
  button->SetSelected(true);
  if (const auto layer = GetLayer(button->category())) SetLayer(layer);
  RestartHiding();
}

Ref<SceneObject> ContestEffectControl::GetLayer(ContestCategory category) const {
  switch (category) {
    case ContestCategory::BodyEffect:
      return bodyEffect_;
    case ContestCategory::SceneEffect:
      return sceneEffect_;
    case ContestCategory::SceneLight:
      return sceneLight_;
    case ContestCategory::Interactive:
      return interactive_;
    default:
      return nullptr;
  }
}

void ContestEffectControl::SetLayer(const Ref<SceneObject>& layer) {
  if (!selectedLayer_) return SlideIn(layer);
  // It was about to leave.
  if (layer == selectedLayer_) return Slide(0, kEffectsSlideTime);
  constexpr float kWayInTime = 200;
  SlideOut(kWayInTime, [this, layer] { SlideIn(layer); });
}

void ContestEffectControl::SlideIn(const Ref<SceneObject>& layer) {
  selectedLayer_ = layer;
  MivoTransformExtensions::SetLocal_X(layer->Transform(), hidePosX_);
  layer->SetActive(true);
  Slide(0, kEffectsSlideTime, [this, layer] {
    // From above, as beside the list a friend may dance, whose face it would cover.
    ShowHandGuide(layer->Child(0), kFingertipAbove);
    guideHand_->Transform().SetLocalAngles(Vector3(0));
    guideHand_->Transform().SetLocalScale({1, -1, 1});
  });
}

void ContestEffectControl::SlideOut(float wayInTime, Callback<> then) {
  const float way = std::abs(selectedLayer_->Transform().LocalPosition().x - hidePosX_);
  Slide(hidePosX_, way / wayInTime * kEffectsSlideTime, [layer = selectedLayer_, then = std::move(then)] {
    layer->SetActive(false);
    then();
  });
}

void ContestEffectControl::Slide(float x, float time, Callback<> then) {
  Tween::CancelAll(selectedLayer_);
  Tween::MoveLocalX(selectedLayer_, x, time).Ease(Ease::SineIn).OnEnd(std::move(then));
}

void ContestEffectControl::RestartHiding() {
  Stop(hiding_);
  hiding_ = Run(HideLater());
}

Routine ContestEffectControl::HideLater() {
  constexpr float kWayInTime = 130;
  co_await Seconds(kHideAfter);
  if (!selectedLayer_) co_return;
  // At once, so that a tap on it brings the layer back.
  if (selectedCategoryButton_) selectedCategoryButton_->SetSelected(false);
  selectedCategoryButton_ = nullptr;
  SlideOut(kWayInTime, [this] { selectedLayer_ = nullptr; });
}

// ---- Effects

void ContestEffectControl::OnItemClick(ContestCategory category, int index) {
  RestartHiding();
  if (!OnSelectEffect || !shownEffects_.Show(category, index, *contestData_->MyTeam, effectParent, time))
    return;
  OnSelectEffect(category, index);
  guideHand_->SetActive(false);
}

}  // namespace Game
