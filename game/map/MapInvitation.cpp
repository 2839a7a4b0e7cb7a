#include "game/map/MapInvitation.h"

#include <utility>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/common/CommonWidgets.h"
#include "game/map/GameMapUI.h"
#include "game/map/GameMapViews.h"
#include "studio/screens/MivoMainController.h"

namespace Game {
namespace {

constexpr float kFirstHop = 1.5f, kBetweenHops = 5;
constexpr float kHopHeight = 18, kHopTime = 0.16f, kNextPlace = 0.08f;
constexpr int kHopsOfNamed = 4;

}  // namespace

void MapInvitation::Members(MemberList& list) {
  GameView::Members(list);
  list("mapUI", mapUI_);
  list("places", places_);
}

bool MapInvitation::IsBusy() const {
  return !MivoMainController::Instance()->TouchEnable() || mapUI_->IsCovered() || TaskDialog::storyTalks() ||
         TaskDialog::Showing() || mapUI_->HandPoints();
}

void MapInvitation::OnFrame() {
  if (const MivoSceneID named = TaskDialog::Place(); std::exchange(named_, named) != named) ShowNamed();
  const bool isCovered = IsBusy(), isBusy = isCovered || mapUI_->IsGuiding();
  tasksGuide_.OnFrame(isCovered || !mapUI_->NextWay(), Host().Transform(),
                      [this](KvGuideManager& guide) { guide.ShowHandClick(*mapUI_->NextWay()); });
  restGuide_.OnFrame(isBusy, Host().Transform(), [this](KvGuideManager& guide) {
    if (const auto first = mapUI_->FirstChallenge()) guide.ShowHandClick(*first->Badge());
  });
  if (restGuide_.RestTime() == 0) nextHop_ = kFirstHop;
  if (restGuide_.RestTime() >= nextHop_) Hop();
}

void MapInvitation::ShowNamed() {
  for (const auto& place : places_->Children()) {
    const auto button = place->Get<GameMapButton>();
    button->UpdateLockState();
    if (named_ == MivoSceneID::None || button->SceneID() != named_) continue;
    TaskDialog::HangOver(*place);
    Tween::MoveLocalY(*place, kHopHeight, kHopTime).Ease(Ease::QuadOut).PingPong(kHopsOfNamed);
  }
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
