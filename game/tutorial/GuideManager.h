// Simple guides beside the stories, for scenes and templates to hold: one that lifts things above a dark
// mask, a circle that pulses, and a hand beside a hole in the mask.
#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "game/Game.h"
#include "game/tutorial/KvGuideManager.h"
#include "scenes-ui/GameView.h"
#include "studio/screens/GestureSignals.h"

namespace Game {

// How far the player has got with these guides, in the progress record.
struct GuideData {
  // Stored as 0 when it is first asked for.
  static int CurGuide();
  // Above 3 the first time is over.
  static void SetCurGuide(int guide);
  static bool GuideOver() { return CurGuide() > 3; }

  // The photo studio's guide comes at most three times, and once a run.
  static int CurGuideTimes();
  static void SetCurGuideTimes(int count);
  static bool CanGuidePhoto() { return GuideOver() && CurGuideTimes() <= 2 && !CurGameHaveGuide; }
  static inline bool CurGameHaveGuide = false;
};

// Whoever taps about instead of following it is left alone from the tenth touch on, for good: a scene that
// holds one ends the first time of its player.
class GuideManager : public GameView {
 public:
  // Mask and panel.
  void SetGuideEnable(bool enable);
  void ShowGuide(const Ref<SceneObject>& target, bool needMirror);
  // Everything goes back to its place.
  void HideGuide();
  void SkipGuide();

  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void AddListeners() override;

 private:
  struct Lifted {
    Ref<SceneObject> target, parent;
  };
  void OnFingerDown(FingerGesture finger);

  Inject<DownEventSignal> downSingal_{this};

  Ref<Image> mask_;
  Ref<SceneObject> guidePanel_;  // above the mask
  Ref<KvGuideManager> guideHand_;
  std::vector<Lifted> recordGuideTargetParent_;
  int touchtime_ = 0;
};

// Grows and fades its image again and again, whatever the time scale.
class GuideCircle : public Component {
 public:
  void OnActivated() override;
  void OnDeactivated() override;
  void Members(MemberList& list) override;

 private:
  Routine Pulse();

  Vector3 startScale_{1}, endScale_{1};
  float time_ = 0.5f, delaytime_ = 0;
  Colour startColor_{1, 1, 1, 1}, endAlpha_{1, 1, 1, 0};
  RoutineHandle pulse_;
};

// A hand beside a free place in a mask that takes all other touches. The mask's material draws the hole.
class FingureGuideUI : public GameView {
 public:
  static constexpr char CENTER_PARAM[] = "_Center";
  static constexpr char SLIDER_PARAM[] = "_Silder";

  // "slider" is half the size of the place.
  void SetGuideUI(Vector3 center, float slider);
  void SetHandTips(Vector3 center);
  void SetMaskMaterial(Vector4 center, float slider);
  void ResetColliderRect(Vector4 center, float slider);

  void Members(MemberList& list) override;

 private:
  Ref<SceneObject> handTips_;
  Ref<Image> mask_;
  Ref<UiRect> topCollider_, leftCollider_, rightCollider_, bottomCollider_;
};

}  // namespace Game
