// The base of components that move one thing of their object between two values, without a line of code: a
// pulsing icon, a panel that slides in. They begin when the object appears, and stop when it goes.
#pragma once

#include <boost/describe/enum.hpp>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "studio/Studio.h"

namespace Tamsel {

// At the end of a pass: jump back and rest; begin anew; turn round; stay.
enum class WrapMode { Once, Loop, PingPong, ClampForever };
BOOST_DESCRIBE_ENUM(WrapMode, Once, Loop, PingPong, ClampForever)

class MivoTweenBase : public Component {
 public:
  bool startAutomatically = true;
  bool ignoreTimeScale = true;
  float tweenTime = 0.3f;  // of one pass
  Ease tweenEaseType = Ease::QuadInOut;
  WrapMode tweenWrapMode = WrapMode::PingPong;

  // Puts the object to the start of the next pass: the From value, or reversed the To value. The first form
  // does so once only.
  void Init();
  void Init(bool reversed);

  // "endAction" is called when all passes are over. These tell whether there was anything to move; if not, it
  // is called at once.
  bool Tween(Callback<> endAction = nullptr);
  // So many passes, without end for a count below 0.
  bool TweenLoop(bool reversed, int loopCount, bool pingPong, Callback<> endAction = nullptr);
  // "reset": jumps back to the start afterwards.
  bool TweenOnce(bool reversed, bool reset, Callback<> endAction = nullptr);
  void TweenStop();

  void OnStarted() override;
  void OnActivated() override;
  void OnDeactivated() override;
  void Members(MemberList& list) override;

 protected:
  // Sets the To value when reversed, else the From value.
  virtual void TweenInit(bool reversed) = 0;
  // Towards the To value when reversed, else the From value. An empty handle when there is nothing to move.
  virtual engine::Tween TweenRun(bool reversed, float time) = 0;

 private:
  friend class MivoTweenShowOrHide;
  void EndPass(const Callback<>& endAction);
  bool TakesAnotherPass();

  bool startByReversed_ = false;
  bool isInited_ = false;
  int tweenLoopCount_ = -1;  // passes left; below 0 without end
  int lastTweenId_ = 0;
};

}  // namespace Tamsel
