// Points on their way into the gold bar: at once, or as coins that wobble on the floor until the player
// collects them.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Transform.h"
#include "engine/ui/Pointers.h"
#include "engine/view/Particles.h"
#include "game/progress/ProgressSignals.h"
#include "scenes-ui/GameView.h"

namespace Game {

class GameGenerateStarView : public GameView {
 public:
  void startGenerateStar(int count, int value);
  // Scatters coins that are worth so much together, one after the other; none after a full bar of them.
  Routine GenerateArrayStar(int count, int value);
  // So many coins, each of which is worth so much.
  Routine GenerateStar(int count, int value);

  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  Ref<SceneObject> MakeStar(int index, int value);

  Inject<GenerateStarSingal> generateStarSingal_{this};
  Inject<GoldFlyToScoreBarFinishSignal> goldFlyToScoreBarFinishSignal_{this};

  std::vector<Vector2> starRange_;  // for each coin: between which x it lies
  float y_ = 0;
  std::string starPerfabName_ = "Gold";
  std::string parentObjectName_ = "Anchor_Bottom";  // unless there is a parent
  Ref<Transform> parentTransform_;
  int allValue_ = 0;
};

// One coin. It wobbles, and after a while it flies to the bar by itself.
class GameGoldMoveView : public GameView,
                         public PointerClickHandler,
                         public BeginDragHandler,
                         public DragHandler,
                         public EndDragHandler {
 public:
  void SetValue(int points) { value_ = points; }
  void FlyToTarget();

  void OnFrame() override;
  void OnPointerClick(const PointerEvent&) override { FlyToTarget(); }
  // A finger that lands on a coin sweeps up all that it passes.
  void OnBeginDrag(const PointerEvent&) override { isSweeping_ = true; }
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void Members(MemberList& list) override;

 private:
  void PlayClip(const char* name);
  void OnArrived();
  void Remove();

  Inject<GoldFlyToScoreBarFinishSignal> goldFlyToScoreBarFinishSignal_{this};

  Ref<Particles> starPar_;
  float destoryTime_ = 4;  // seconds of wobbling

  int value_ = 0;
  int playAnimStepIndex_ = 0;
  float timeRecord_ = 0, shakePosTimeRecord_ = 0;  // of the next step, and of the next wobble
  bool playShakePos_ = false;
  bool isCollected_ = false, hasArrived_ = false;
  bool isSweeping_ = false;  // the finger is felt only for as long as this coin is there
};

// Keeps its object where the target is, beside its own parent.
class GameStarMoveView : public Component {
 public:
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  Ref<Transform> targetTrans_;
};

}  // namespace Game
