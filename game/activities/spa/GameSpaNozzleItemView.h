// The shower that rinses cleanser and mask off the face. It slides in when there is something to rinse; a
// finger on it takes it along, and it pours for as long as it is held.
#pragma once

#include <memory>

#include "engine/view/Camera.h"
#include "engine/view/Rays.h"
#include "game/activities/spa/MivoMakeupShowerhead.h"
#include "game/activities/spa/SpaCharacterControl.h"

namespace Game {

class GameSpaNozzleItemView : public GameView {
 public:
  // Where it waits, in its parent.
  Vector3 showPos{-0.0951f, 1.0327f, 0.197f};

  // Comes, unless somebody has just sent it away.
  void Show();
  void Hide(Callback<> endAction = {});

  // Waits for a finger.
  bool IsOut() const { return collider_->Enabled() && Host().Transform().LocalPosition() == showPos; }
  // A finger that lands at this point of the screen takes it.
  bool IsTouch(Vector2 point) const;
  void DragStart();
  // To a point of the screen.
  void OnDrag(float x, float y, float z);
  void DragEnd();

  void OnStarted() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void AddListeners() override;

 private:
  void OnChangeCategory(SpaCategory category);
  void Move(Vector3 target, Callback<> endAction);
  Routine MoveTo(Vector3 target, Callback<> endAction);
  void StartWater();
  void InitWaterMaterial();
  void SetWater(float alpha);
  void SetEraseData();
  void OnShowerCollision(Bounds bounds);
  void Rinse();
  void EndStep();

  Inject<SpaCategorySignal> categorySignal_{this};
  Inject<SpaNextSignal> nextSingal_{this};
  Inject<GameGlobalData> gameGlobalData_{this};

  Vector3 hidePos_{-0.3f, 1.026f, 0.197f};
  float offset_ = 0.42f;  // from the camera while it is dragged
  Ref<MivoMakeupShowerhead> waterShowerhead_;
  std::shared_ptr<Texture> eraseMask_;

  float showDistance_ = 0;
  Ref<Camera> mainCamera_;
  Ref<Collider> collider_;
  std::shared_ptr<MivoMakeupBrush> eraseBrush_;
  SpaCategory category_ = SpaCategory::None;
  std::shared_ptr<Material> waterMat_;  // drops on the face; none before the first use
  bool isCategoryFinished_ = false;
  bool isLeaving_ = false;
  RoutineHandle move_;
  Vector2 lastPoint_{0};  // of the screen, where water landed last
};

}  // namespace Game
