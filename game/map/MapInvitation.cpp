#include "game/map/MapInvitation.h"

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "game/common/CommonWidgets.h"
#include "game/map/GameMapUI.h"
#include "studio/MivoMainController.h"

namespace Game {
namespace {

constexpr float kFirstHop = 1.5f, kBetweenHops = 5;
constexpr float kHopHeight = 18, kHopTime = 0.16f, kNextPlace = 0.08f;
constexpr float kPatience = 6;  // until the hand comes

}  // namespace

void MapInvitation::Members(MemberList& list) {
  GameView::Members(list);
  list("mapUI", mapUI_);
  list("places", places_);
  list("hand", hand_);
}

void MapInvitation::OnDeactivated() {
  GameView::OnDeactivated();
  hand_->SetActive(false);
  quiet_ = 0;
}

bool MapInvitation::IsBusy() const {
  return !Input::Touches().empty() || !MivoMainController::Instance()->TouchEnable() ||
         MivoMainController::isPopupShowing() || TaskDialog::storyTalks() || mapUI_->IsGuiding();
}

void MapInvitation::OnFrame() {
  if (IsBusy()) {
    hand_->SetActive(false);
    quiet_ = 0;
    nextHop_ = kFirstHop;
    return;
  }
  quiet_ += Time::UnscaledDelta();
  if (quiet_ >= nextHop_) Hop();
  if (quiet_ >= kPatience && !hand_->Active()) mapUI_->PointAtFirst(*hand_);
}

void MapInvitation::Hop() {
  nextHop_ += kBetweenHops;
  float delay = 0;
  for (const auto& place : places_->Children()) {
    Tween::MoveLocalY(*place, kHopHeight, kHopTime).Ease(Ease::QuadOut).PingPong(1).Delay(delay);
    delay += kNextPlace;
  }
}

}  // namespace Game
