// Keeps its object, as a rule a camera, at a distance from a target and looks at it. It can be zoomed and
// turned round the target, follows softly, and comes nearer when something stands between.
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "studio/values/MivoOptionalProperty.h"

namespace Tamsel {

class MivoSceneObjectFollow : public Component {
 public:
  Event<Ref<MivoSceneObjectFollow>> OnMoveEvent;  // after each frame in which it placed itself
  bool followOnStart = true;
  MivoFloatRange followDistanceRange{10, 20};
  MivoOptionalFloatProperty followDumpping{4.0f};  // how softly it follows; off: at once
  MivoOptionalFloatRangeProperty horizontalAngleRange;
  MivoFloatRange verticalAngleRange{-20, 75};
  // The layers that push it nearer.
  MivoOptionalLayerMaskProperty obstructionLayerMask{1u};

  // Takes its distance and direction from where it stands. Once, and not without a target.
  void Init();
  // The focal point is in the target's space.
  void InitFollowTarget(const Ref<Transform>& target, Vector3 focalPointOffset);
  const Ref<Transform>& FollowTargetTrans() const { return followTargetTrans_; }
  Vector3 FollowTargetOffset() const { return followTargetOffset_; }
  void SetFollowTargetOffset(Vector3 offset) { followTargetOffset_ = offset; }

  // Nearer by so much.
  void Zoom(float delta);
  // Degrees to the side and up, added to those it has turned since it began.
  void Rotate(Vector2 angle);
  void ReturnInitPosition();

  void OnStarted() override;
  void OnLateFrame() override;
  void Members(MemberList& list) override;

 private:
  void UpdateExpectedPosition();
  Vector3 FocalPoint() const { return followTargetTrans_->ToWorld(followTargetOffset_); }
  bool AvoidObstruction(Vector3& offset) const;

  bool isInited_ = false;
  Vector3 initOffset_{0};
  Ref<Transform> followTargetTrans_;
  Vector3 followTargetOffset_{0};
  Vector3 expectedOffset_{0};
  float expectedDistance_ = 0;
  Vector2 rotateAngle_{0};
};

}  // namespace Tamsel
