// The photo studio: the player's character stands in a place of the player's choice, alone or with a friend.
// Fingers move and turn them, pull the next place into view and bring the camera closer. The first photo
// completes the activity.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextureImage.h"
#include "engine/view/Camera.h"
#include "game/activities/ActivitySceneBase.h"
#include "game/activities/photo/GamePhotoModule.h"
#include "studio/screens/GestureSignals.h"

namespace Game {

class GamePhotoSceneManage : public ActivitySceneBase {
 public:
  // None until it has been invited; then it waits inactive while it is not wanted.
  const Ref<MivoRoleEntity>& OtherRole() const { return otherRole_; }

  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  bool NeedsTwoFingers() const override { return true; }
  void AddListeners() override;
  void initScene() override;
  void cleanScene() override;
  void initCharacter() override;
  void cleanCharacter() override;
  void initUI() override;
  void OnButtonClickWithButtonId(const Ref<MivoUINormalButton>& button, MivoUIButtonID buttonID) override;
  void OnPopupClose(const std::string& key) override;
  void KeepEarned() override;

 private:
  // ---- Characters
  void MakeTouchable(const MivoRoleEntity& role) const;
  void Pose(MivoRoleEntity& role, bool isGirl, bool isInPair) const;
  bool HasFriend() const { return otherRole_ && otherRole_->Host().Active(); }
  void InviteFriend();
  void SendFriendAway();
  void CreateFriend(bool isGirl);
  // Of the player's character. The camera comes back to its first distance.
  void MoveTo(Vector3 position, Vector3 angles, float scale);
  void ShowParticleEffect();

  // ---- What is behind them
  void ProcessBgStatus(PhotoBgType type, bool reorder);
  void ResultPickImageFromAlbum(PhotoAssetsData asset);
  Routine OnProcessCameraPermission();
  // Buttons that change the background rest for a moment.
  Routine EnableButtonShield();

  // ---- Fingers
  void ProcessDragGesture(DragGesture gesture);
  void ProcessTwoFingerDragGesture(DragGesture gesture);
  void ProcessPinchGesture(PinchGesture gesture);
  void ProcessSwipeGesture(SwipeGesture gesture);
  // A gesture has begun there.
  void Begin(Vector2 point);
  // Takes the character below the point, if there is one.
  void Take(Vector2 point);
  void MoveTaken(Vector2 point);
  // Whoever was moved out of sight comes back as far as it takes to be found again.
  void LetGo();
  // Where the camera has come too near for somebody's place, they stand at its edge until it goes back.
  void StayInView();
  // The place, or the nearest one to it where somebody is seen.
  Vector3 InView(Vector3 place) const;
  Ref<SceneObject> Taken() const;
  // Where the camera sees the point, at that depth of the scene.
  static Vector3 GetWorldPos(const Camera& camera, Vector2 point, float z);

  // ---- Tips: one at a time, until its gesture was used. Who knows a gesture already never sees its tip.
  // Never do two hands point at once: first one asks for the photo, and the tips come after it.
  std::array<Ref<SceneObject>, 4> Tips() const {
    return {bgTip_, oneFingerDragTip_, twoFingerDragTip_, pinchTip_};
  }
  bool IsUsed(const SceneObject& tip) const;
  void ProcessGestureTips(const Ref<SceneObject>& tip);
  void PointAtShutter();
  void ShowNextGestureTip();

  // ---- The task
  Routine ShowPhoto();
  // The screen has buttons around the characters. The photo has none, and comes closer; but who has been
  // placed by the player stays there.
  Rect PhotoPart() const;
  void HangUpPhoto();
  void OnPhotoComplete();
  void UpdateProgressValue(float value);

  Inject<PhotoInitBgImageByTypeSignal> typeSignal_{this};
  Inject<PhotoStudioBgImageMoveSignal> bgMoveSignal_{this};
  Inject<RequestPickImageByAlbumSignal> pickSignal_{this};
  Inject<ResultPickImageByAlbumSignal> pickedSignal_{this};
  Inject<DragGestureSignal> dragGestureSignal_{this};
  Inject<TwoFingerDragGestureSignal> twoFingerDragGestureSignal_{this};
  Inject<PinchGestureSignal> pinchGestureSignal_{this};
  Inject<SwipeGestureSignal> swipeGestureSignal_{this};

  Ref<SceneObject> switchCameraMode_, changeCamera_, switchImageMode_, pickImage_;  // buttons
  Ref<SceneObject> friendComes_, friendGoes_;  // what a tap would bring about; they share their place
  Ref<SceneObject> bgTip_, oneFingerDragTip_, twoFingerDragTip_, pinchTip_;
  std::vector<Ref<Image>> tipFigures_;  // girls, unless the player's character is a boy
  Ref<Image> progressBarImage_;
  Ref<Label> progressBarText_;
  Ref<TextureImage> progressPhoto_;          // the last one of this visit
  Ref<SceneObject> hand_;                    // at the button that takes the first one
  Ref<SceneObject> shutter_, quietShutter_;  // that button, and what takes its place after it

  Ref<Camera> mainCamera_;
  Ref<SceneObject> sceneRoot_;  // of the player's character: who moves her moves this
  Ref<MivoRoleEntity> otherRole_;
  Ref<SceneObject> effect_;
  RoutineHandle cameraQuestion_;
  bool isBackCamera_ = true;
  bool isShielded_ = false;

  std::optional<DragGesture> drag_;  // that is under way
  bool hasBegunOnUI_ = false;
  bool isOperateCharacter_ = false;  // the finger has one
  bool isPlaced_ = false;            // by fingers, since they last stood up for the photo
  bool isFriendTaken_ = true;        // not the player's character: by the last finger that took one
  Vector3 hitPointPos_{0}, hitPointOffset_{0};
  std::optional<Vector3> ownPlace_, friendsPlace_;  // where a finger has put them
  // How far two fingers went together, and how far apart and back. Those that turn somebody never keep quite
  // the same distance, and those that pinch move their middle, too: only what they did more of is known now.
  float turned_ = 0, pinched_ = 0;

  std::shared_ptr<Texture> smallPhoto_;
  bool isComplete_ = false;
};

}  // namespace Game
