#include "game/activities/team-club/GameTeamClubColliderControl.h"

#include "engine/core/Members.h"

namespace Game {
namespace {

constexpr float kSides = 300;  // what stays free of it: the arrows, or the outfits
constexpr float kHeight = 0.7f;

}  // namespace

void GameTeamClubColliderControl::Members(MemberList& list) {
  Component::Members(list);
  list("rectTransform", rectTransform_);
  list("canvas", canvas_);
  list("boxCollider", boxCollider_);
}

void GameTeamClubColliderControl::OnActivated() {
  const Vector2 size(canvas_->Width() - kSides, canvas_->Height() * kHeight);
  rectTransform_->SetWidth(size.x);
  rectTransform_->SetHeight(size.y);
  boxCollider_->SetSize({size, 0});
}

}  // namespace Game
