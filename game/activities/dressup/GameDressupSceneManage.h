// The dress-up scene: the player dresses the character, turns it with one finger, looks closer with two, and
// earns stars for everything that is tried on. The camera goes to where the change is.
#pragma once

#include <optional>
#include <set>
#include <string>

#include "engine/ui/Groups.h"
#include "engine/view/Camera.h"
#include "engine/view/Rays.h"
#include "game/activities/ActivitySceneBase.h"
#include "game/activities/dressup/MivoDressupUIControl.h"
#include "game/tutorial/RestGuide.h"
#include "studio/screens/GestureSignals.h"

namespace Game {

class GameDressupSceneManage : public ActivitySceneBase {
 public:
  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  bool NeedsTwoFingers() const override { return true; }
  void AddListeners() override;
  void initCharacter() override;
  void cleanCharacter() override;
  void OnLoadingFinished() override;
  void SceneComplete() override;
  void HandleGlodBarComplete() override;

 private:
  void MakeRoomForWords();
  void PoseCharacter();
  Vector3 GetNearPos() const;
  void ResetCameraAndCharaceter();

  void OnSceneDrag(DragGesture gesture);
  void OnScenePinch(PinchGesture gesture);
  bool IsOnPanel(Vector2 point) const;
  void CheckCameraPosY();

  void OnCategoryBtnClick(Ref<MivoDressupCategoryButton> button);
  void OnItemBtnClick(Ref<MivoDressupItemButton> button);
  // Something new is on: stars fly from behind it, and friends like it.
  void Celebrate();
  // The way on, or else a garment that can be put on at once.
  void PointAtItem(KvGuideManager& guide) const;
  void StarScore(const MivoDressupItemButton& item);
  void FTUEShowChallengePopup();
  // One of the two stories that play in this scene has begun.
  bool IsStoryTold() const;
  // The player left in the middle of the tutorial: it begins anew.
  void RestartTutorial();
  bool IsHintAhead() const;
  void StartStories();

  Inject<DragGestureSignal> dragGestureSignal_{this};
  Inject<PinchGestureSignal> pinchGestureSignal_{this};
  Inject<MivoDressupData> dressupData_{this};
  Inject<MivoDressupCategoryBtnClickSignal> categoryBtnClickSignal_{this};
  Inject<MivoDressupItemBtnClickSignal> itemBtnClickSignal_{this};
  Inject<GenerateStarSingal> generateStarSingal_{this};

  // Where the camera stands: for the whole figure, for a close look, for the feet and for the head.
  Vector3 cameraFarPos_{-0.55f, 1.69f, 4.33f};
  Vector3 cameraNearPos_{-0.4f, 1.76f, 2.96f};
  Vector3 cameraPosShoes_{-0.35f, 1.13f, 2.86f}, cameraPosShoesB_{-0.44f, 1.13f, 2.86f};
  Vector3 cameraPosAcessory_{-0.402f, 1.86f, 2.96f};
  // Its height, close to the character.
  float dragMaxY_ = 1.95f, dragMinY_ = 1.2f;
  float cameraAnimTime_ = 0.8f;
  Ref<Collider> uiCollider_;  // the panel with the clothes
  Ref<FadeGroup> scoreBar_;

  Ref<MivoDressupUIControl> uiControl_;
  Ref<Camera> mainCamera_;
  Vector3 cameraOriginAngles_{0}, charOriAngle_{0};
  GameDressCategory curCategory_;
  Ref<SceneObject> dressGuide_;
  int hop_ = 0;  // the tween
  std::optional<float> recordShadowAlpha_;
  bool isUGUITouched_ = false, isDragRotating_ = false;
  std::set<std::string> scored_;  // in this visit
  RestGuide restGuide_{7};        // after the hint that the character can be turned
};

}  // namespace Game
