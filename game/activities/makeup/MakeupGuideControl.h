// A hand that taps on the next thing to try, whenever the player has rested for a while. It stands below the
// lists' control.
#pragma once

#include <set>
#include <vector>

#include "engine/view/Camera.h"
#include "game/activities/makeup/GameMakeupUIControl.h"
#include "game/tutorial/KvGuideManager.h"
#include "studio/screens/GestureSignals.h"

namespace Game {

class MakeupGuideControl : public GameView {
 public:
  // Until a finger lifts.
  void StopFinger();

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void OnCategoryClick(Ref<MakeupCategoryButton> button);
  void OnItemClick(Ref<MakeupItemButton> button);
  void OnSceneDown(FingerGesture /*gesture*/) { StopFinger(); }
  void OnSceneUP(FingerGesture /*gesture*/) { Start(false); }
  void OnPaintEnd(MivoMakeupCategory /*category*/) { Start(false); }  // its last point has stopped the hand
  void Start(bool first);
  Routine StartKeepTime(bool first);

  // The next thing to tap; none when all has been tried.
  Ref<SceneObject> GetItem() const;
  Ref<SceneObject> GetCategory() const;

  Inject<DownEventSignal> downSignal_{this};
  Inject<UpEventSignal> upSignal_{this};
  Inject<MakeupCategoryClickSignal> categoryClickSignal_{this};
  Inject<MakeupItemClickSignal> itemClickSignal_{this};
  Inject<MivoMakeupPaintEndSignal> paintEndSignal_{this};
  Inject<GameGlobalData> gameGlobalData_{this};

  Ref<Camera> uiCamera_;
  Ref<GameMakeupUIControl> uiControl_;
  Ref<KvGuideManager> guideManager_;
  RoutineHandle hand_;
  bool one_ = true;  // no category was chosen yet
  MivoMakeupCategory category_ = MivoMakeupCategory::None;
  std::set<MivoMakeupCategory> tried_;
};

}  // namespace Game
