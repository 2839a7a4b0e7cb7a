// A slice of cucumber. Let go anywhere, it flies to a free eye. When both lie there, they blink, and fly onto
// the tray when a finger takes them.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Pointers.h"
#include "game/activities/spa/SpaPlantControl.h"

namespace Game {

class SpaPasteButton : public GameView,
                       public PointerDownHandler,
                       public PointerUpHandler,
                       public DragHandler {
 public:
  // To be put on; to be taken off; flying or lying, where no finger moves it.
  enum class Status { Paste, Remove, Freeze };
  BOOST_DESCRIBE_NESTED_ENUM(Status, Paste, Remove, Freeze)

  Callback<Ref<SpaPasteButton>> onPasteFinished, onRemoveFinished;

  bool CanTouch() const { return status_ != Status::Freeze; }
  // It may be taken off now, and goes there.
  void PrepareRemove(const Ref<Transform>& slot);

  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  Routine Paste();
  Routine Remove();
  Routine MoveIconTo(Vector3 position);
  Routine PromptForRemove();
  void PutAway();

  Inject<GameGlobalData> gameGlobalData_{this};

  float targetScale_ = 1, trayScale_ = 0.6f, dragScale_ = 1.1f;
  float autoMoveSpeed_ = 1;
  Ref<Image> iconImage_;

  Status status_ = Status::Paste;
  Ref<SpaPlantControl> plantControl_;
  Ref<Transform> originParent_, trayPosTrans_;
  RoutineHandle prompt_;
};

}  // namespace Game
