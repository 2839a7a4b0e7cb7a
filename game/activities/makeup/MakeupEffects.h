// Particles on the face, and the parts of it that can be wiped off.
#pragma once

#include <boost/describe/enum.hpp>
#include <vector>

#include "characters/MivoRoleControl.h"
#include "engine/view/Particles.h"
#include "game/activities/makeup/GameMakeupSceneModule.h"
#include "scenes-ui/GameView.h"

namespace Game {

enum class MakeupEffectState { GirlEye, BoyEye, GirlFace, Girleyebrow };
BOOST_DESCRIBE_ENUM(MakeupEffectState, GirlEye, BoyEye, GirlFace, Girleyebrow)

// Stands beside the particles that it plays.
class MakeupEffectItem : public Component {
 public:
  MakeupEffectState state = MakeupEffectState::GirlEye;

  void Play();
  void Members(MemberList& list) override;
};

// Plays those below it.
class MakeupEffectControl : public Component {
 public:
  // Where the category's makeup sits. Most categories have nothing to play.
  void Play(MivoMakeupCategory category);
};

// An effect for when something is wiped off; stands beside its particles.
class MakeUpParticleClearTag : public Component {
 public:
  MakeupClearTag tag = MakeupClearTag::Mouth;
  void Members(MemberList& list) override;
};

// Marks a collider on the face.
class MakeupClearColliderTag : public Component {
 public:
  MakeupClearTag tag = MakeupClearTag::Mouth;
  void Members(MemberList& list) override;
};

class MakeupClearTool {
 public:
  // Whether the finger is on that part of the face.
  static bool IsTouchCollider(MakeupClearTag tag);
  // The part at that point of the screen; none elsewhere.
  static Ref<MakeupClearColliderTag> GetTouchClearTag(MakeupClearTag tag, Vector2 screenPosition);
};

// Shows on the face where to paint, while it is switched on.
class MakeupPaintingTip : public GameView {
 public:
  void OnActivated() override;
  void OnDeactivated() override;
  void OnFrame() override;

 private:
  void Follow();
  void Show(bool isOn);

  Inject<MivoRoleControl> roleControl_{this};
  Ref<Transform> headTrans_;
};

}  // namespace Game
