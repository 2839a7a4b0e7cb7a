// Points the player at something: a ring, a clicking hand, a circle with an arrow, a finger that slides or
// drags. Each scene makes an overlay of its own; the parts can be shown side by side. Positions are those of
// the interface in the world.
//
//   guide = KvGuideManager::Create(canvas->Transform());
//   guide->ShowHandClick(*button);
//   ...
//   guide->Stop();
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "studio/motion/KvTweens.h"
#include "studio/Studio.h"

// On which side of the circle the arrow stands.
enum class GuideArrowType { Left, Right, Up, Down };
BOOST_DESCRIBE_ENUM(GuideArrowType, Left, Right, Up, Down)

// A blinking circle with an arrow that points at it.
class KvGuideCircle : public Component {
 public:
  void SetArrowEnable(bool isOn) { arrowEnable_ = isOn; }
  void SetTipPosition(Vector3 position, GuideArrowType type);
  void ShowTip(Vector3 position, GuideArrowType type);
  // Goes after so many changes between on and off; never with 0.
  void ShowTip(int count);
  void HideTip();

  void Members(MemberList& list) override;

 private:
  void InitPosition();
  Routine ShowCircle(int count);

  Ref<TweenPosition> targetArrow_;
  Ref<SceneObject> targetCircle_;
  Vector3 tipPos_{0};
  GuideArrowType arrowType_ = GuideArrowType::Left;
  bool arrowEnable_ = true;
  RoutineHandle circle_;
};

// Takes the touches round a free place.
class KvGuideArea : public Component {
 public:
  // "position" is that of the place, from the middle of the screen.
  void SetArea(Vector3 position, Vector2 size);
  void Members(MemberList& list) override;

 private:
  Ref<UiRect> colliderUp_, colliderDown_, colliderLeft_, colliderRight_;
};

// A hand that presses, drags and lets go.
class KvGuideDrag : public Component {
 public:
  // Three times, or without end.
  void Play(Vector3 start, Vector3 end, bool loop);
  using Component::Stop;
  void Stop();
  void Members(MemberList& list) override;

 private:
  Routine Drag(Vector3 start, Vector3 end, bool loop);
  Routine Tap();

  Ref<Image> handeImage_;
  std::vector<std::shared_ptr<Sprite>> spriteList_;  // how it presses
  RoutineHandle drag_;
};

class KvGuideManager : public Component {
 public:
  // Below the scene's canvas when there is no parent.
  static Ref<KvGuideManager> Create(const Ref<Transform>& parent = nullptr);

  void ShowTouch(Vector3 position);
  // Only a place of this size can be touched.
  void ShowTouch(Vector3 position, Vector2 size);
  void ShowMirrorTouch(Vector3 position);
  void ShowTouchAnimation(Vector3 position, Vector2 size);
  void ShowHandClick(Vector3 position);
  void ShowHandClick(const SceneObject& button);
  // Every hand that points at a button does it here. It comes from below; from above where the screen ends
  // there; or from the side, where it would hide the next button of a column, or a face. So all of it is
  // seen, and the sign of the button, too. "keepsSide": it has pointed there already, and goes along with the
  // button as long as it finds room.
  static void PointAt(Transform& hand, const SceneObject& button, bool keepsSide = false);
  // From the right: for screens that have words above and below the button.
  static void PointFromRight(Transform& hand, const SceneObject& button);
  void HideTouch();
  void HideMirrorTouch();
  void HideTouchAnimation();
  void HideHandClick();

  // As those of KvGuideCircle.
  void SetArrowEnable(bool isOn) { circle_->SetArrowEnable(isOn); }
  void SetTipPosition(Vector3 position, GuideArrowType type) { circle_->SetTipPosition(position, type); }
  void ShowTip(Vector3 position, GuideArrowType type) { circle_->ShowTip(position, type); }
  void ShowTip(int count) { circle_->ShowTip(count); }
  void HideTip() { circle_->HideTip(); }

  // Slides three times, or without end.
  void ShowFinger(Vector3 start, Vector3 end, bool loop);
  void StartOnceFingerTip(Vector3 start, Vector3 end);
  void HideFinger();

  void PlayDrag(Vector3 start, Vector3 end, bool loop) { guideDrag_->Play(start, end, loop); }
  void StopDrag() { guideDrag_->Stop(); }

  // Hides everything.
  using Component::Stop;
  void Stop();

  // For callers that ask whether it is shown, and where.
  const Ref<SceneObject>& HandClick() const { return handClick_; }

  // Whoever switches it off and on finds the hand at its button, wherever that is now.
  void OnActivated() override;
  void OnLateFrame() override;
  void OnResized() override;
  void Members(MemberList& list) override;

 private:
  static void ShowAt(const Ref<SceneObject>& part, Vector3 position);
  void Frame(const SceneObject& part, Vector2 size);
  Routine FingerTip(Vector3 start, Vector3 end, bool loop);
  Routine OnceFingerTip(Vector3 end);
  Routine PointAgain();

  Ref<KvGuideCircle> circle_;
  Ref<SceneObject> targetFinger_, targetTouch_, targetMirrorTouch_, handAnimation_, handClick_;
  Ref<SceneObject> clicked_;  // the button at which that hand points
  Ref<KvGuideArea> guideArea_;
  Ref<KvGuideDrag> guideDrag_;
  bool toucPpointEnable_ = true;
  Ref<Image> touchPoint_;
  RoutineHandle finger_;
};
