// The strip for the nose. Wherever it is let go, it flies onto the nose and works there. Then it blinks until
// a finger pulls it off, and flies onto the tray.
#pragma once

#include "engine/ui/Image.h"
#include "game/activities/spa/SpaDragButton.h"

namespace Game {

class SpaNosestripButton : public SpaDragButton {
 public:
  // The player has put it on.
  Callback<> OnDragEnd;
  // It has reached the nose (true), or the tray.
  Callback<Ref<SpaNosestripButton>, bool> OnMoveEnd;

  // On the nose: works, then waits to be pulled off and put there.
  void PrepareRemove(const Ref<Transform>& slot);
  // Once it is off.
  void ReportDone();

  // On the nose, a tap takes it off, too.
  void OnClick() override;
  void Members(MemberList& list) override;

 protected:
  bool MayDrag() const override { return canDrag_; }
  void OnTaken() override;
  // Eyes stay closed until it is off.
  void FreeFace() override {}
  void OnReleased() override;
  // It stays where it is let go.
  void StopDrag(const PointerEvent& eventData) override;
  void PutAway() override;

 private:
  Routine Paste();
  Routine Remove();
  Routine WaitForRemove();
  Routine MoveTo(Vector3 target, float scale);

  Vector3 endPos_{0, 355, 0};  // the nose, beside the panel
  Ref<Image> processImage_;
  float speed_ = 1, processSpeed_ = 0.6f;
  bool canDrag_ = true;
  bool inUsing_ = false;  // on the nose
  RoutineHandle wait_;
};

}  // namespace Game
