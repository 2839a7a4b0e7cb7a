// The makeup scene: the player's character sits before a mirror, and its face is made up by taps and fingers.
// Hair and clothes are seen from a little farther away. Beside it stand the lists (GameMakeupUIControl) and
// what puts makeup on (MakeupNewControl).
#pragma once

#include <memory>
#include <optional>

#include "engine/ui/Pointers.h"
#include "engine/view/Texture.h"
#include "game/activities/ActivitySceneBase.h"
#include "game/activities/makeup/GameMakeupUIControl.h"
#include "game/activities/makeup/MakeupNewControl.h"
#include "game/common/MivoUITweenScaleButton.h"
#include "game/common/PoseAnimationData.h"
#include "studio/screens/GestureSignals.h"

namespace Tamsel {
enum class MivoRoleRendererID;
}

namespace Game {

// It looks about between two breaths.
class MakeupAnimationData final : public PoseAnimationData {
 public:
  explicit MakeupAnimationData(bool isGirl);
};

class GameMakeupSceneManage : public ActivitySceneBase {
 public:
  // Close to the face, or back to see the hair. The character turns to the player.
  void CameraCharacter(bool zoomIn);
  static bool IsFarCategory(MivoMakeupCategory category);
  // How it sits while its eyes or face are made up: still, and with closed eyes for what lies on the lids.
  void PlayCharacterAnimation(MivoMakeupCategory category, bool onStart);
  // It likes what has just been put on, once the player has seen it, and then sits as before.
  void ShowJoy() { Sit(true); }
  void PlayVButtonPop();

  void OnFrame() override;
  void OnResized() override { FaceTheGap(); }
  void Members(MemberList& list) override;

 protected:
  bool NeedsTwoFingers() const override { return true; }
  void AddListeners() override;
  void initCharacter() override;
  void PlayEnd() override;
  void KeepEarned() override;
  void HandleGlodBarComplete() override;

 private:
  // Of a finger that landed where makeup goes. Its hand may lie on the lists, and taps nothing there.
  struct Stroke {
    explicit Stroke(int finger) : finger(finger) { Pointers::SetEnabled(false); }
    ~Stroke() { Pointers::SetEnabled(true); }
    int finger;
  };

  void FaceTheGap();
  void Init();
  // Wipes the face clean.
  void Clean();
  void RePaint();
  void ResetTexture(const std::shared_ptr<Texture>& clean, MivoRoleRendererID part,
                    const std::string& property);
  void HideGlasses();

  const Vector3& NearPos() const;
  const Vector3& FarPos() const;

  void OnSceneDown(FingerGesture gesture);
  void OnSceneDrag(DragGesture gesture);
  void OnScenePinch(PinchGesture gesture);
  void EndPaint();
  void OnPulledOut(Ref<MakeupItemButton> button);
  void OnPaintEnd(MivoMakeupCategory /*category*/) { isPulledOut_ = false; }
  bool IsTouched() const { return stroke_ || isPulledOut_; }
  // Nobody strikes a pose under the brush, or while one may be on its way.
  bool MayPose() const;
  // To be called when the category changes, a finger comes, or there is something to like.
  void Sit(bool isPleased);
  void OnMakeupCategoryClick(Ref<MakeupCategoryButton> button);

  Inject<DownEventSignal> downSignal_{this};
  Inject<DragGestureSignal> dragGestureSignal_{this};
  Inject<PinchGestureSignal> pinchGestureSignal_{this};
  Inject<MakeupCategoryClickSignal> categoryClickSignal_{this};
  Inject<MakeupItemDragStartSignal> dragStartSignal_{this};
  Inject<MivoMakeupPaintSignal> paintSignal_{this};
  Inject<MivoMakeupPaintEndSignal> paintEndSignal_{this};
  Inject<MivoRemovePopupSignal> removePopupSignal_{this};

  // Where the character sits: it moves, and not the camera.
  Vector3 cameraNearPos_{0.03f, -1.05f, -0.55f}, cameraFarPos_{0.05f, -1, -1.23f};
  Vector3 boyCameraNearPos_{0.02f, -1.15f, -0.8f}, boyCameraFarPos_{0.03f, -1.04f, -1.3f};
  float pinchOffset_ = -0.001f;  // of the way, for each pixel
  // Clean faces: the skin, both layers for paint, and lashes.
  std::shared_ptr<Texture> headTexture_, headTextureBoy_, headDetailLayer_, headUV2_, eyelashTexture_;
  Ref<MivoUITweenScaleButton> vbutton_;
  Ref<Transform> room_;  // furnished for whoever comes

  Ref<MakeupNewControl> makeupControl_;
  std::shared_ptr<MakeupAnimationData> curAniData_;
  Ref<SceneObject> glassesObject_;  // hidden while the face is made up
  Ref<SceneObject> hideGO_;         // the same, by the scene itself; may be missing
  MivoMakeupCategory category_ = MivoMakeupCategory::None;
  bool isUGUITouched_ = false;  // the finger landed on the interface
  double landedAt_ = 0;         // when the last one came down on the picture; 0 once it has painted
  std::optional<Stroke> stroke_;
  bool isPulledOut_ = false;  // a finger brings makeup from the list
  float gapTurn_ = 0;         // of the camera, on a narrow screen
  float untilJoy_ = 0;        // seconds
  bool mayPose_ = true;       // in the last frame
};

}  // namespace Game
