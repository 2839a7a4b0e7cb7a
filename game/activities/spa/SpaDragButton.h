// The base of the tools that a finger takes from the panel to the face. While it is dragged, its picture
// hangs above everything else, no other touch counts, and the character looks at the player with closed eyes.
// What the finger hides does no work: the tool's tip is beside it.
//
// A template gives each tool:
//   Tool         this component, and an Image for touches
//     Shadow     "shadow", shown while the tool lies in its place
//     Tip        "iconPos", where the tip is while it is dragged
//     Icon       "icon", the picture, whose own place is its tip
#pragma once

#include <optional>
#include <string>

#include "engine/view/Rays.h"
#include "game/activities/spa/SpaCharacterControl.h"
#include "game/activities/spa/SpaPlantControl.h"
#include "studio/screens/TouchLock.h"
#include "studio/widgets/MivoUIDragButton.h"

namespace Game {

class SpaDragButton : public MivoUIDragButton {
 public:
  // Has work left that the player may not know of.
  virtual bool IsWanted() const { return isCanDrag_ && !isDone_; }

  void OnStarted() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 protected:
  void OnKvDragStart(const PointerEvent& eventData) override;
  void OnKvDragMove(const PointerEvent& eventData) override;
  void OnKvDragEnd(const PointerEvent& eventData) override;
  void AbandonDrag() override;

  // ---- What a tool does

  virtual bool MayDrag() const { return isCanDrag_; }
  virtual void OnTaken() {}
  // Its tip has moved.
  virtual void OnUsed() {}
  // Out of the hand, however that came: ends what runs only while it is held.
  virtual void OnLeft() {}
  virtual void FreeFace();
  // The finger has let go of it. Reports a step that is done.
  virtual void OnReleased();
  virtual SpaCategory Step() const { return category_; }
  // Another step begins: whatever it was doing ends.
  virtual void PutAway();

  // ---- For them

  bool IsHeld() const { return touchLock_.has_value(); }
  static Vector2 ScreenPoint(const Transform& place);
  // To be asked once a move. None: its tip is beside the face.
  std::optional<SpaTouch> TouchFace();
  static SpaCharacterControl& Character() { return *SpaData::CharacterControl(); }
  bool IsGirl() const { return gameGlobalData_->CurRoleIsGirl(); }
  // The whole step is done, to the player's joy.
  void Finish();
  void PlayLoop(const std::string& sound) const;
  void StopLoop() const;

  Inject<SpaNextSignal> nextSingal_{this};
  Inject<GameGlobalData> gameGlobalData_{this};

  SpaCategory category_ = SpaCategory::None;
  Ref<Transform> icon_;
  Ref<Transform> dragRoot_;
  Ref<SpaPlantControl> plantControl_;
  Ref<SceneObject> shadow_;
  bool isDone_ = false;

 private:
  void PlaceIcon() const;
  void ReturnIcon() const;
  void LetGo();

  Ref<Transform> iconPos_;
  Ref<Transform> iconParent_;
  Vector3 iconOriginPos_{0}, iconEulerAngles_{0};
  bool isCanDrag_ = true;
  std::optional<TouchLock> touchLock_;
  std::optional<Vector2> lastTouch_;  // none while its tip is beside the face
};

}  // namespace Game
