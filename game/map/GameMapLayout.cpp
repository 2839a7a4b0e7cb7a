#include "game/map/GameMapLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "game/map/ChallengesPopupUI.h"
#include "studio/objects/MivoTransformExtensions.h"

namespace Game {
namespace {

constexpr float kRoleX = 0.625f, kSwitchX = 0.125f;  // of the screen's width, where the girl is played
// All of it in units.
constexpr float kMargin = 14;                           // from the edge: signs stick out of the activities
constexpr float kBorder = 14;                           // to both sides of its middle
constexpr float kStep = 124, kWidestStep = 150;         // from one activity to the next, in full size
constexpr float kCornerButtons = 312, kProfile = 142;   // widths of the upper corners
constexpr float kScores = 540;                          // and of what stands between them
constexpr float kRoomForOne = 240, kBesidePanel = 190;  // of a challenge

void Shrink(const Ref<SceneObject>& object, float size) {
  object->Transform().SetLocalScale({size, size, 1});
}

}  // namespace

void GameMapLayout::Members(MemberList& list) {
  Component::Members(list);
  list("roleButton", roleButton_);
  list("switchButton", switchButton_);
  list("activities", activities_);
  list("scores", scores_);
  list("leftCorner", leftCorner_);
  list("boyStand", boyStand_);
  list("girlStand", girlStand_);
  list("border", border_);
}

void GameMapLayout::Arrange(bool isGirl) {
  isGirl_ = isGirl;
  const auto hang = [isGirl](const Ref<SceneObject>& button, float x) {
    UiRect::Of(*button)->SetAnchor({isGirl ? x : 1 - x, 0.5f});
  };
  hang(switchButton_, kSwitchX);
  hang(roleButton_, kRoleX);

  const float edge = UiRect::Of(Host())->Width() / 2, border = Canvas::Above(Host())->Size().x / 4;
  const float left = isGirl ? kBorder - border : kMargin - edge;
  const float right = isGirl ? edge - kMargin / 2 : border - kBorder;
  ArrangeActivities(left, right);

  // These stay in their corner, which is small where the boy has a quarter of a narrow screen.
  Shrink(leftCorner_, isGirl ? std::min((edge - border - kBorder) / kCornerButtons, 1.0f) : 1);
  const float from = isGirl ? left : kCornerButtons - edge, to = std::min(right, edge - kProfile);
  MivoTransformExtensions::SetLocal_X(scores_->Transform(), (from + to) / 2);
  Shrink(scores_, std::min((to - from) / kScores, 1.0f));
}

void GameMapLayout::ArrangeActivities(float left, float right) {
  const auto& places = activities_->Children();
  const float step = std::min((right - left) / static_cast<float>(places.size()), kWidestStep);
  const float size = std::min(step / kStep, 1.0f);
  float x = -step * static_cast<float>(places.size() - 1) / 2;
  for (const auto& place : places) {
    MivoTransformExtensions::SetLocal_X(place->Transform(), x / size);
    x += step;
  }
  MivoTransformExtensions::SetLocal_X(activities_->Transform(), (left + right) / 2);
  Shrink(activities_, size);
}

// Narrow screens have no room beside the panel: the border goes, and the other character with it.
void GameMapLayout::MakeRoom(bool boy, float tab, const ChallengesPopupUI& panel) {
  const Ref<Canvas> canvas = Canvas::Above(Host());
  const float half = canvas->Size().x / 2, edge = std::abs(tab) - panel.FarEdge();
  const bool isNarrow = edge + half / 2 < kRoomForOne;
  const float middle = edge - std::min((edge + (isNarrow ? half : half / 2)) / 2, kBesidePanel);
  const Vector3 place = Host().Transform().ToWorld({boy ? -middle : middle, 0, 0});
  (boy ? boyStand_ : girlStand_)->StepAside(canvas->Camera()->WorldToViewport(place).x);
  if (isNarrow) boy ? border_->MoveToLeftEnd(true) : border_->MoveToRightEnd(true);
}

void GameMapLayout::TakeRoomBack(bool boy) {
  (boy ? boyStand_ : girlStand_)->StepBack();
  boy ? border_->MoveToLeft(true) : border_->MoveToRight(true);
}

}  // namespace Game
