#include "game/activities/spa/SpaCategoryControl.h"

#include <algorithm>
#include <cmath>

#include "characters/MivoRoleEntity.h"
#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "game/activities/ActivityRules.h"
#include "game/activities/spa/GameSpaNozzleItemView.h"
#include "game/activities/spa/SpaNosestripControl.h"
#include "studio/objects/KvCollider.h"

namespace Game {
namespace {

constexpr float kNozzleSide = 0.1f;  // beside the character
constexpr float kSlowTurnPerPixel = -0.3f;
// The part of a long strip that shows.
constexpr float kLowest = -690, kStripRest = -631;
constexpr float kScrollTime = 0.3f / 100;  // for a unit

SpaCharacterControl& Character() {
  return *SpaData::CharacterControl();
}

}  // namespace

void SpaCategoryControl::Members(MemberList& list) {
  GameView::Members(list);
  list("uiCollider", uiCollider_);
  list("uiCamera", uiCamera_);
  list("categoryScroll", categoryScroll_);
  list("plantControl", plantControl_);
  list("nozzleView", nozzleView_);
}

void SpaCategoryControl::AddListeners() {
  GameView::AddListeners();
  Listen(nextSingal_, &SpaCategoryControl::SetNext);
  Listen(dragGestureSignal_, &SpaCategoryControl::OnSceneDrag);
}

void SpaCategoryControl::InitCategory() {
  nozzleView_->showPos.x = Character().Character()->Host().Transform().Position().x - kNozzleSide;
  if (buttonList_.empty()) {
    for (const SpaCategory category : SpaData::GetCategory()) {
      const auto button =
          SpaCategoryButton::Create(category, categoryScroll_->GridGroup()->Host().Transform());
      button->onCategoryClick = {this, &SpaCategoryControl::OnCategoryClick};
      buttonList_.push_back(button);
    }
    categoryScroll_->InitSize();
  }
  OnCategoryClick(buttonList_.front());
}

// ---- Steps

void SpaCategoryControl::OnCategoryClick(Ref<SpaCategoryButton> button) {
  if (button == selectedButton_) return;
  if (selectedButton_) {
    selectedButton_->SetUnSelected();
    Character().FaceToCamera();
    if (selectedButton_->Category() == SpaCategory::Nosestrip) StopNosestripGuide();
  }
  button->SetSelected();
  selectedButton_ = button;
  SpaData::Instance().canDrag = true;
  SpaData::Instance().isPasteMask = false;
  const SpaCategory category = button->Category();
  if (category != SpaCategory::Cleanser && category != SpaCategory::Mask) return SetCategoryLater(category);
  requested_.reset();
  SetCategory(category);
}

void SpaCategoryControl::SetCategoryLater(SpaCategory category) {
  requested_ = category;
  nozzleView_->Hide({this, &SpaCategoryControl::OnNozzleHidden});
}

void SpaCategoryControl::OnNozzleHidden() {
  if (const auto category = std::exchange(requested_, std::nullopt)) SetCategory(*category);
}

void SpaCategoryControl::SetCategory(SpaCategory category) {
  Character().DetailPaintKit()->Reset();
  category_ = category;
  CheckSelectStates();
  Character().HidePouchGuide();
  PrepareStep(category);
  categorySignal_->Dispatch(category);
  Character().SetEyeOpenEnable(true);
  if (std::exchange(isRelieved_, false)) Character().ShowRelief();
  Character().FaceToCamera();
  CheckScorll();
}

void SpaCategoryControl::PrepareStep(SpaCategory category) {
  SpaData& data = SpaData::Instance();
  switch (category) {
    case SpaCategory::Mask:
      data.InitMaskData();
      [[fallthrough]];
    case SpaCategory::Cleanser:
      data.InitCleanserData();
      return Character().InitCleaner();
    case SpaCategory::Pimple:
      return Character().InitPimple();
    case SpaCategory::Pouch:
      Character().ShowPouchGuide();
      return Character().InitPouch();
    case SpaCategory::Concealer:
      return Character().InitConcealer();
    default:
      return;
  }
}

void SpaCategoryControl::SetNext(SpaCategory category) {
  SetFinished(category);
  isRelieved_ = category != SpaCategory::None;  // the perfume has a joy of its own
  Character().FaceToCamera();
  StarScore(category);
  SpaData::Instance().canDrag = true;
  SpaData::Instance().isPasteMask = false;
  if (category == SpaCategory::Perfume) plantControl_->Hide();
  // Whoever has tapped another step meanwhile gets that one.
  const bool isLeft = category != SpaCategory::None && category != selectedButton_->Category();
  if (!isLeft) SetCategoryLater(SpaCategoryExtensions::GetNext(category));
}

// The perfume ends the visit, and so it reports no step.
void SpaCategoryControl::SetFinished(SpaCategory category) {
  const SpaCategory step = category == SpaCategory::None ? SpaCategory::Perfume : category;
  const auto button = std::ranges::find(buttonList_, step, &SpaCategoryButton::Category);
  if (button != buttonList_.end()) (*button)->SetFinished();
}

void SpaCategoryControl::StarScore(SpaCategory category) {
  if (scored_.insert(category).second) generateStarSingal_->Dispatch(kStepCoins, kStepPoints);
}

void SpaCategoryControl::CheckSelectStates() {
  for (const auto& button : buttonList_) {
    if (button->Category() != category_) {
      button->SetUnSelected();
      continue;
    }
    button->SetSelected();
    selectedButton_ = button;
  }
}

void SpaCategoryControl::CheckScorll() {
  const Ref<SceneObject> grid = categoryScroll_->GridGroup()->Host();
  const float height = grid->Transform().LocalPosition().y;
  const float place = height + selectedButton_->Host().Transform().LocalPosition().y;
  if (place >= kLowest && place <= 0) return;
  const float target = place > 0 ? 0 : height + kStripRest - place;
  Tween::MoveLocalY(grid, target, std::abs(height - target) * kScrollTime);
}

Ref<SceneObject> SpaCategoryControl::OpenStep() const {
  const auto open = std::ranges::find(buttonList_, false, &SpaCategoryButton::IsFinished);
  if (category_ != SpaCategory::None || requested_ || open == buttonList_.end()) return nullptr;
  return (*open)->Host();
}

void SpaCategoryControl::StopNosestripGuide() {
  if (const auto control = Scenes::FindComponent<SpaNosestripControl>()) control->StopsGuide();
}

// ---- Drags

void SpaCategoryControl::OnSceneDrag(DragGesture gesture) {
  switch (gesture.phase) {
    case GesturePhase::Started:
      return OnDragStart(gesture);
    case GesturePhase::Updated:
      if (isDragRotating_ && SpaData::Instance().canDrag) {
        Character().Character()->Host().Transform().Turn({0, gesture.move.x * kSlowTurnPerPixel, 0});
      }
      if (inDragNozzle_) nozzleView_->OnDrag(gesture.position.x, gesture.position.y, 0);
      if (m_dragAction) m_dragAction();
      return;
    case GesturePhase::Ended:
      return OnDragEnd();
  }
}

void SpaCategoryControl::OnDragStart(const DragGesture& gesture) {
  isUGUITouched_ = KvCollider::IsTouchCollider(uiCamera_, uiCollider_, gesture.Start());
  if (isUGUITouched_) return;
  inDragNozzle_ = nozzleView_->IsTouch(gesture.Start());
  isDragRotating_ = !inDragNozzle_;
  if (inDragNozzle_) {
    Character().FaceToCamera();
    nozzleView_->DragStart();
  }
  if (category_ == SpaCategory::Nosestrip) StopNosestripGuide();
  if (category_ == SpaCategory::Pouch) Character().HidePouchGuide();
  if (m_dragAction) m_dragAction();
}

void SpaCategoryControl::OnDragEnd() {
  if (inDragNozzle_) nozzleView_->DragEnd();
  isUGUITouched_ = isDragRotating_ = inDragNozzle_ = false;
}

void SpaCategoryControl::OnFrame() {
  // A drag may lose its end, such as when a popup opens below the finger.
  if (inDragNozzle_ && Input::Touches().empty()) OnDragEnd();
}

}  // namespace Game
