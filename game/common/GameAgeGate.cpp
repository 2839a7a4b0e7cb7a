#include "game/common/GameAgeGate.h"

#include <algorithm>
#include <cmath>

#include "engine/core/DateTime.h"
#include "engine/core/Members.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "game/progress/MivoGcGpgsService.h"
#include "publishing/HalvoMgr.h"
#include "studio/resources/MivoLoad.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr int kNobody = -1;
constexpr int kOldest = 81;  // stands for all above 80
constexpr int kGrownUp = 13;
constexpr int kSkipped = 11;
constexpr std::size_t kFirstOnes = 3;

constexpr float kGlideSpeed = 15;  // how much of its way it would glide in a second
constexpr float kFling = 10;       // frames that a finger's last move goes on
constexpr float kMiddleSize = 1.2f;

std::string NameOf(int age) {
  return age == kNobody ? "--" : age == kOldest ? "80+" : std::to_string(age);
}

}  // namespace

void GameAgeGateManagerView::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("wheel", wheel_);
  list("itemSizeY", itemSizeY_);
  list("disableOkButton", disableOkButton_);
  list("fromColor", fromColor_);
  list("toColor", toColor_);
}

void GameAgeGateManagerView::Init() {
  MivoGenericPopupBase::Init();
  InitAgeItems();
}

void GameAgeGateManagerView::InitAgeItems() {
  ages_ = {kNobody};
  for (int age = 1; age <= kOldest; ++age) ages_.push_back(age);
  for (const int age : ages_) {
    const Ref<Label> number = MivoLoad::Instantiate<Label>("AgeGateNumber", wheel_);
    number->SetText(NameOf(age));
    numbers_.push_back(number);
  }
  SetCurAge(0);
  Turn(0);
}

// ---- The wheel

void GameAgeGateManagerView::Turn(float distance) {
  const float round = itemSizeY_ * static_cast<float>(numbers_.size());
  turn_ = std::remainder(turn_ + distance, round);
  const float reach = wheel_->Height() / 2 + itemSizeY_;
  std::size_t middle = 0;
  float nearest = round;
  for (std::size_t i = 0; i < numbers_.size(); ++i) {
    Label& number = *numbers_[i];
    const float y = std::remainder(turn_ - itemSizeY_ * static_cast<float>(i), round);
    // Where the ages begin, the oldest are not seen before them.
    const bool isBefore = middle_ < kFirstOnes && i > numbers_.size() / 2;
    number.Host().SetActive(std::abs(y) < reach && !isBefore);
    number.Host().Transform().SetLocalPosition({0, y, 0});
    SetItemScaleAndColor(number, y);
    if (std::abs(y) < nearest) nearest = std::abs(y), middle = i;
  }
  if (middle == middle_) return;
  SetCurAge(middle);
  MivoAudio::PlaySound("sound_effect/machinery");
}

void GameAgeGateManagerView::SetItemScaleAndColor(Label& number, float y) const {
  const float away = std::min(std::abs(y) / itemSizeY_, 1.0f);
  number.Host().Transform().SetLocalScale(Vector3(kMiddleSize + (1 - kMiddleSize) * away));
  number.SetColour(Lerp(toColor_, fromColor_, away));
}

void GameAgeGateManagerView::SetCurAge(std::size_t middle) {
  middle_ = middle;
  if (disableOkButton_) disableOkButton_->SetActive(CurAge() == kNobody);
}

void GameAgeGateManagerView::Drag(float distance) {
  way_ = 0;
  Turn(distance);
}

void GameAgeGateManagerView::GlideBy(float distance) {
  way_ = std::round((turn_ + distance) / itemSizeY_) * itemSizeY_ - turn_;
}

void GameAgeGateManagerView::OnFrame() {
  if (way_ == 0) return;
  float step = way_ * std::min(Time::UnscaledDelta() * kGlideSpeed, 1.0f);
  if (std::abs(way_ - step) < 0.05f) step = way_;
  way_ -= step;
  Turn(step);
}

// ---- The answer

void GameAgeGateManagerView::OnButtonClickWithButtonName(const std::string& buttonName) {
  MivoGenericPopupBase::OnButtonClickWithButtonName(buttonName);
  if (buttonName == "AgeGateUp") Step(-1);
  if (buttonName == "AgeGateDown") Step(1);
  const bool isAnswer = buttonName == "AgeGateOK" && CurAge() != kNobody;
  if (!isAnswer && buttonName != "age_skip") return;
  Answer(isAnswer ? CurAge() : kSkipped);
  CloseBtnClick();
}

void GameAgeGateManagerView::Answer(int age) {
  if (const auto audience = HalvoMgr::Instance()->GetAudience())
    audience->SetBirthYear(DateTime::Now().Year() - age);
  MivoGcGpgsService::Instance()->SetAgeGateAge(age);
}

// Whoever is too young, or does not tell, cannot go on this way.
bool GameAgeGateManagerView::OnBackButtonPress() {
  if (IsClosing()) return true;
  if (CurAge() < kGrownUp) {
    backButtonService_->DefaultBackButtonAction();
    return false;
  }
  Answer(CurAge());
  return MivoGenericPopupBase::OnBackButtonPress();
}

// ---- GameAgeGateDragView

void GameAgeGateDragView::Members(MemberList& list) {
  Component::Members(list);
  list("manager", manager_);
  list("enableClick", enableClick_);
}

float GameAgeGateDragView::HeightOf(Vector2 point) const {
  const Ref<Canvas> canvas = Canvas::Above(Host());
  return UiRect::Of(Host())->FromScreen(point, canvas ? canvas->Camera() : nullptr).y;
}

// The click that ends a drag is none.
void GameAgeGateDragView::OnPointerClick(const PointerEvent& event) {
  if (enableClick_ && !haveDraged_) manager_->GlideBy(-HeightOf(event.position));
}

void GameAgeGateDragView::OnDrag(const PointerEvent& event) {
  manager_->Drag(WayOf(event));
}

void GameAgeGateDragView::OnEndDrag(const PointerEvent& event) {
  haveDraged_ = false;
  manager_->GlideBy(kFling * WayOf(event));
}

void GameAgeGateDragView::OnWheel(float notches) {
  turned_ -= notches;
  const float whole = std::trunc(turned_);
  turned_ -= whole;
  manager_->Step(static_cast<int>(whole));
}

}  // namespace Game
