// The soft shadow on the floor below a character. It slides along under the hips and never tilts.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "engine/view/Material.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoRoleShadow : public Component {
 public:
  // None follows the parent.
  const Ref<Transform>& FollowTarget() const { return target_; }
  void SetFollowTarget(const Ref<Transform>& target) { target_ = target; }
  Vector3 FollowOffset() const { return offset_; }
  void SetFollowOffset(Vector3 offset) { offset_ = offset; }
  bool FollowInLocalSpace() const { return isLocal_; }
  void SetFollowInLocalSpace(bool isLocal) { isLocal_ = isLocal; }

  // Keeps it at one height, whatever the character does. 0 while it does not.
  void EnableFollowFreezeY(float height) { height_ = height; }
  void DisableFollowFreezeY() { height_ = std::nullopt; }
  float FollowFreezeY() const { return height_.value_or(0.0f); }

  Vector3 ShadowSize() const { return size_; }
  void SetShadowSize(Vector3 size);
  // From 0 to 1.
  float ShadowStrength() const { return strength_; }
  void SetShadowStrength(float strength);
  int ShadowRenderQueue() const { return queue_; }
  void SetShadowRenderQueue(int queue);

  Vector3 ShadowAngles() const { return angles_; }
  void SetShadowAngles(Vector3 angles) { angles_ = angles; }
  bool ShadowAnglesInLocalSpace() const { return areAnglesLocal_; }
  void SetShadowAnglesInLocalSpace(bool areLocal) { areAnglesLocal_ = areLocal; }

  // This shadow's own; none without a renderer.
  std::shared_ptr<Material> ShadowMaterial() const;

  void Members(MemberList& list) override;
  void OnActivated() override;
  void OnLateFrame() override;

 private:
  Ref<Transform> target_;
  Vector3 offset_{0};
  std::optional<float> height_ = 0.01f;
  bool isLocal_ = true;
  Vector3 size_{11, 1, 11};
  float strength_ = 0.3f;
  std::string strengthProperty_ = "_Color";
  int queue_ = 3001;
  Vector3 angles_{0};
  bool areAnglesLocal_ = true;
};

}  // namespace Tamsel
