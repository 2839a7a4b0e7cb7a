// Draws a line through points of the scene, at once or as if a pen drew it.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "studio/Studio.h"

namespace Tamsel {

class LineRendererMove : public Component {
 public:
  void ShowPath1(bool pAnim) { Show(path1_, pAnim); }
  void ShowPath2(bool pAnim) { Show(path2_, pAnim); }

  void Members(MemberList& list) override;
  void OnCreated() override;

 private:
  using Path = std::vector<Ref<Transform>>;

  void Show(const Path& path, bool pAnim);
  Routine Draw(std::vector<Vector3> points);

  Path path1_, path2_;
  float moveTime_ = 1;  // seconds for a whole path
};

}  // namespace Tamsel
