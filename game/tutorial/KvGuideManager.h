// Points the player at something: a ring, a clicking hand, a circle with an arrow, a finger that slides or
// drags. Each scene makes an overlay of its own; the parts can be shown side by side. Positions are those of
// the interface in the world.
//
//   guide = KvGuideManager::Create(Canvas->Transform());
//   guide->ShowHandClick(button->Transform().Position());
//   ...
//   guide->Stop();
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "studio/KvTweens.h"
#include "studio/Studio.h"

// On which side of the circle the arrow stands.
enum class GuideArrowType { Left, Right, Up, Down };
BOOST_DESCRIBE_ENUM(GuideArrowType, Left, Right, Up, Down)

// A blinking circle with an arrow that points at it.
class KvGuideCircle : public Component {
 public:
  void SetArrowEnable(bool isOn) { ArrowEnable = isOn; }
  void SetTipPosition(Vector3 position, GuideArrowType type);
  void ShowTip(Vector3 position, GuideArrowType type);
  // Goes after so many changes between on and off; never with 0.
  void ShowTip(int count);
  void HideTip();

  void Members(MemberList& list) override;

 private:
  void InitPosition();
  Routine ShowCircle(int count);

  Ref<TweenPosition> targetArrow;
  Ref<SceneObject> targetCircle;
  Vector3 m_TipPos{0};
  GuideArrowType m_ArrowType = GuideArrowType::Left;
  bool ArrowEnable = true;
  RoutineHandle circle_;
};

// Takes the touches round a free place.
class KvGuideArea : public Component {
 public:
  // "position" is that of the place, from the middle of the screen.
  void SetArea(Vector3 position, Vector2 size);
  void Members(MemberList& list) override;

 private:
  Ref<UiRect> Collider_Up, Collider_Down, Collider_Left, Collider_Right;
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

  Ref<Image> m_HandeImage;
  std::vector<std::shared_ptr<Sprite>> m_SpriteList;  // how it presses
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
  void HideTouch();
  void HideMirrorTouch();
  void HideTouchAnimation();
  void HideHandClick();

  // As those of KvGuideCircle.
  void SetArrowEnable(bool isOn) { m_Circle->SetArrowEnable(isOn); }
  void SetTipPosition(Vector3 position, GuideArrowType type) { m_Circle->SetTipPosition(position, type); }
  void ShowTip(Vector3 position, GuideArrowType type) { m_Circle->ShowTip(position, type); }
  void ShowTip(int count) { m_Circle->ShowTip(count); }
  void HideTip() { m_Circle->HideTip(); }

  // Slides three times, or without end.
  void ShowFinger(Vector3 start, Vector3 end, bool loop);
  void StartOnceFingerTip(Vector3 start, Vector3 end);
  void HideFinger();

  void PlayDrag(Vector3 start, Vector3 end, bool loop) { m_GuideDrag->Play(start, end, loop); }
  void StopDrag() { m_GuideDrag->Stop(); }

  // Hides everything.
  using Component::Stop;
  void Stop();

  // For callers that change it, such as one that wants the hand without its ring.
  const Ref<SceneObject>& HandClick() const { return m_HandClick; }

  void Members(MemberList& list) override;

 private:
  static void ShowAt(const Ref<SceneObject>& part, Vector3 position);
  void Frame(const SceneObject& part, Vector2 size);
  Routine FingerTip(Vector3 start, Vector3 end, bool loop);
  Routine OnceFingerTip(Vector3 end);

  Ref<KvGuideCircle> m_Circle;
  Ref<SceneObject> targetFinger, targetTouch, targetMirrorTouch, m_HandAnimation, m_HandClick;
  Ref<KvGuideArea> m_GuideArea;
  Ref<KvGuideDrag> m_GuideDrag;
  bool ToucPpointEnable = true;
  Ref<Image> TouchPoint;
  RoutineHandle finger_;
};
