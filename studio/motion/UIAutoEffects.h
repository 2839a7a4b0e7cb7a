// Small movements that decorations make by themselves.
#pragma once

#include <boost/describe/enum.hpp>

#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "studio/Studio.h"

namespace Tamsel {

// What a movement does at its end: it rests there, begins anew, or goes back and forth.
enum class LoopType { linear, loop, pingPong };
BOOST_DESCRIBE_ENUM(LoopType, linear, loop, pingPong)

// One movement when the object starts, of position, angles and scale. Each begins where the object is, unless
// a start is forced.
class UIAutoTransform : public Component {
 public:
  Ref<SceneObject> tweenTarget;  // none: the own object

  bool changePos = false;
  bool isLocalPos = true;
  bool forceStartPos = false;
  Vector3 startPos{0}, endPos{0};
  float posTime = 1;
  Ease posTweenType = Ease::Linear;
  LoopType posLoopType = LoopType::linear;

  bool changeEulr = false;
  bool isLocalEulr = true;
  bool forceStartEulr = false;
  Vector3 startEulr{0}, endEulr{0};
  float eulrTime = 1;
  Ease eulrTweenType = Ease::Linear;
  LoopType eulrLoopType = LoopType::linear;

  bool changeScale = false;
  bool forceStartScale = false;
  Vector3 startScale{0}, endScale{0};
  float scaleTime = 1;
  Ease scaleTweenType = Ease::Linear;
  LoopType scaleLoopType = LoopType::linear;

  void OnStarted() override;
  void Members(MemberList& list) override;
};

// The base of movements that go on and on.
class UIAutoEffect : public Component {
 public:
  float timeDuration = 1;
  float delayTime = 0;
  Ref<SceneObject> targetAnimObj;
  bool stopEffect = false;

  // Lets it run, after the delay, or stops it.
  virtual void ShowEffect(bool pShow);

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  double timeRecord_ = 0;  // of the next step, in game time
};

class UIAutoRotate : public UIAutoEffect {
 public:
  Vector3 rotateAxis{0, 1, 0};
  float rotateSpeed = 60;  // degrees a second

  void OnFrame() override;
  void Members(MemberList& list) override;
};

// Blinks.
class UIAutoActive : public UIAutoEffect {
 public:
  void ShowEffect(bool pShow) override;
  void OnFrame() override;
};

}  // namespace Tamsel
