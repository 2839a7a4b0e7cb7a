// Small things that stand on an object and need nothing else: clicks that are heard, a swipe detector,
// falling roses, a ring that tells that something goes on.
#pragma once

#include <memory>
#include <string>

#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "scenes-ui/GameView.h"
#include "scenes-ui/SoundManager.h"

namespace Orvane {

// Plays the game's usual click when its button is clicked.
class ButtonClickSound : public View {
 public:
  void OnCreated() override;

 private:
  void OnClick();

  Inject<SoundManager> soundManager_{this};
};

// Plays a sound of its own, also when the click takes the button away.
class ButtonClickBasicSound : public View {
 public:
  std::string sound;  // as it is called in the folder "Sounds"

  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  void OnClick();

  Inject<SoundManager> soundManager_{this};
};

// Tells of each swipe anywhere on the screen.
class GestureController : public View {
 public:
  Event<> OnSwipeEvent;
  float dragThreshold = 0.05f;  // in pixels

  // What the mouse does while its button is down; others may report a pointer of their own. One drag is one
  // swipe.
  void OnTouchBegin(Vector2 position) { firstPosition_ = position; }
  void OnTouchMove(Vector2 position);
  void OnTouchEnd(Vector2 /*position*/) { isDrag_ = false; }
  void OnBeginDrag() { OnSwipeEvent.Raise(); }
  // Forgets a mouse button that is down.
  void Reset() { isDown_ = isDrag_ = false; }

  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  void FollowTouches();
  void FollowMouse();

  Vector2 firstPosition_{0};
  bool isDown_ = false, isDrag_ = false;
};

// Lets roses fall, from above in the middle to somewhere in front.
class ShowDropRoseView : public GameView {
 public:
  // Those in flight fly on when the effect is hidden.
  void ShowRoseEffectEvent();
  void HideRoseEffect();
  void CreateRose();

  void Members(MemberList& list) override;

 protected:
  void OnUnRegister() override;

 private:
  Routine DropRoses();

  std::shared_ptr<Template> roseTemplate_;
  RoutineHandle roseEffectRoutine_;
};

// A ring that empties and fills again, the other way round each time.
class CircularProgressBar : public Component {
 public:
  void StartProgressUpdate();

  void OnStarted() override { StartProgressUpdate(); }
  void Members(MemberList& list) override;

 private:
  Routine UpdateProgress();

  Ref<Image> progressBarFront_;
  int fillDirection_ = 1;
  float resolution_ = 0.01f;  // seconds from step to step
  float speed_ = 1.2f;
};

}  // namespace Orvane
