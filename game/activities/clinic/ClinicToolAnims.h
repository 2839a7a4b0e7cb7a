// What tools do by themselves while they work. These components sit on the object that the player drags.
//
// Their places are points of the canvas, from its middle, where the patient sits whatever the screen's width.
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "game/activities/clinic/ClinicData.h"
#include "game/progress/GameGlobalData.h"
#include "scenes-ui/GameView.h"
#include "studio/motion/MivoTweens.h"

namespace Game {

class BoneGamePopup;

class IDragItemAnim {
 public:
  virtual ~IDragItemAnim() = default;
  // The tool has reached its place.
  virtual void Play() = 0;
};

// One for girls, who are smaller, and one for boys.
struct ClinicPlace {
  Vector3 girl{0}, boy{0};

  void Members(MemberList& list);
};

// Of tools that have to go to a certain place to work.
class ClinicPlacedAnim : public GameView, public IDragItemAnim {
 protected:
  bool IsGirl() const { return gameGlobalData_->CurRoleIsGirl(); }
  // In the world.
  Vector3 PointOf(const ClinicPlace& place) const;

 private:
  Inject<GameGlobalData> gameGlobalData_{this};
};

class ThermometerAnim : public ClinicPlacedAnim {
 public:
  void Play() override;
  void Members(MemberList& list) override;

 private:
  Routine playAnim();

  Ref<Image> animIamge_;  // the column
  float animTime_ = 3;
  Ref<SceneObject> head_;  // in the mouth while it measures
  ClinicPlace beforeMouth_, inMouth_;
};

// The heart's beat on a monitor that comes in from the edge.
class ECGAnim : public ClinicPlacedAnim {
 public:
  void OnStarted() override;
  void Play() override;
  void Members(MemberList& list) override;

 private:
  Routine PlayToolEffect();
  void Beat(const Ref<SceneObject>& heart) const;

  Ref<SceneObject> heartBeatParentObj_;
  Ref<Image> waveImg_;
  std::vector<Ref<SceneObject>> hearts_;
  float speed_ = 1;  // of the wave: widths a second
  ClinicPlace atHeart_;
};

class InjectorAnim : public ClinicPlacedAnim {
 public:
  void Play() override;
  void Members(MemberList& list) override;

 private:
  Routine injecterAnim();

  Ref<SceneObject> mainObject_, injectorPusher_;
  Ref<Image> injecterliquid_;
  ClinicPlace atArm_;
};

// The X-ray. Each time the player takes it, it finds one of the fractures, and then that one's puzzle opens.
class StethoscopeDragControl : public GameView, public IDragItemAnim {
 public:
  // Where that one is. Known while the tool still lies in the case.
  const Ref<SceneObject>& Place() { return colliders_[Next()]; }

  void OnActivated() override;
  void OnDeactivated() override;
  void Play() override;
  void Members(MemberList& list) override;

 private:
  void InitBouns();
  void HideAll();
  std::size_t Next();
  Routine ShowPuzzle();
  static Routine SoundAlarm();

  Inject<ClinicData> clinicData_{this};
  // These belong together by their order.
  std::vector<Ref<SceneObject>> fractures_, colliders_;
  std::vector<Ref<BoneGamePopup>> popups_;
  Ref<MivoTweenScale> tweenScale_;  // its frame, at work
  std::optional<std::size_t> next_;
};

}  // namespace Game
