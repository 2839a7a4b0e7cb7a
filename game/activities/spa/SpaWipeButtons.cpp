#include "game/activities/spa/SpaWipeButtons.h"

#include "engine/core/Members.h"

namespace Game {
namespace {

constexpr float kPouchReach = 0.0005f, kConcealerReach = 0.004f;  // squared

}  // namespace

// ---- SpaWipeButton

void SpaWipeButton::OnStarted() {
  SpaDragButton::OnStarted();
  Places().Clear();
}

void SpaWipeButton::OnTaken() {
  PlayLoop(Sound());
}

void SpaWipeButton::OnUsed() {
  if (isDone_) return;
  const auto hit = FaceHit();
  OnTouch(hit.has_value());
  MivoMakeupPaintKit& kit = *Character().MainPaintKit();
  if (!hit) return kit.PaintEnd();
  kit.Paint(hit->uv1);
  const int place = FindPlace(hit->uv1);
  if (place < 0) return;
  Places().AddFinished(place);
  OnTreated();
  if (!Places().IsAllFinished()) return;
  Character().EraseTextures(category_);
  Finish();
}

void SpaWipeButton::OnLeft() {
  OnTouch(false);
  Character().MainPaintKit()->PaintEnd();
}

// ---- SpaPouchButton

void SpaPouchButton::OnTaken() {
  SpaWipeButton::OnTaken();
  Character().ShowPouchGuide();
}

void SpaPouchButton::OnLeft() {
  SpaWipeButton::OnLeft();
  Character().HidePouchGuide();
}

int SpaPouchButton::FindPlace(Vector2 touch) const {
  const SpaItemData& bags = Places();
  return SpaData::FindNear(bags.m_PosData, touch, kPouchReach, [&](int i) { return bags.IsFinished(i); });
}

// ---- SpaConcealerButton

void SpaConcealerButton::Members(MemberList& list) {
  SpaWipeButton::Members(list);
  list("particle", particle_);
}

int SpaConcealerButton::FindPlace(Vector2 touch) const {
  return SpaData::FindNear(Places().m_PosData, touch, kConcealerReach);
}

void SpaConcealerButton::OnTouch(bool isOnFace) {
  if (!particle_ || particle_->Playing() == isOnFace) return;
  isOnFace ? particle_->Play() : particle_->Stop();
}

}  // namespace Game
