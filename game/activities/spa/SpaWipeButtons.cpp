#include "game/activities/spa/SpaWipeButtons.h"

#include "engine/core/Members.h"

namespace Game {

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
  const auto touch = TouchFace();
  OnTouch(touch.has_value());
  MivoMakeupPaintKit& kit = *Character().MainPaintKit();
  if (!touch) return kit.PaintEnd();
  kit.Paint(touch->to);
  int index = 0;
  for (const Vector2& place : Places().m_PosData) {
    if (touch->Reaches(place, Reach())) Places().AddFinished(index);
    ++index;
  }
  OnWiped();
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

// ---- SpaConcealerButton

void SpaConcealerButton::Members(MemberList& list) {
  SpaWipeButton::Members(list);
  list("particle", particle_);
}

void SpaConcealerButton::OnTouch(bool isOnFace) {
  if (!particle_ || particle_->Playing() == isOnFace) return;
  isOnFace ? particle_->Play() : particle_->Stop();
}

}  // namespace Game
