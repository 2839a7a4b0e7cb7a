#include "characters/LineRendererMove.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/view/LineStrip.h"

namespace Tamsel {

void LineRendererMove::Members(MemberList& list) {
  Component::Members(list);
  list("vertexPath1", path1_);
  list("vertexPath2", path2_);
  list("moveTime", moveTime_);
}

void LineRendererMove::OnCreated() {
  const Ref<LineStrip> line = Host().Get<LineStrip>();
  if (!line) return;
  line->SetLocalPoints(true);
  line->SetSortOrder(3100);
}

void LineRendererMove::Show(const Path& path, bool pAnim) {
  const Ref<LineStrip> line = Host().Get<LineStrip>();
  if (!line) return;
  std::vector<Vector3> points;
  for (const auto& point : path) {
    // A little before what it lies on.
    if (point) points.push_back(point->LocalPosition() - Vector3(0, 0, 0.1f));
  }
  if (pAnim && points.size() > 1) {
    Run(Draw(std::move(points)));
  } else {
    line->SetPoints(std::move(points));
  }
}

// Each part of the way takes its share of the time.
Routine LineRendererMove::Draw(std::vector<Vector3> points) {
  float whole = 0;
  for (std::size_t i = 1; i < points.size(); ++i) whole += glm::distance(points[i - 1], points[i]);
  std::vector<Vector3> drawn = {points.front()};
  for (std::size_t i = 1; i < points.size(); ++i) {
    const double start = Time::Now();
    const float duration = whole > 0 ? glm::distance(points[i - 1], points[i]) * moveTime_ / whole : 0;
    drawn.push_back(points[i - 1]);
    for (float passed = 0; passed < duration; passed = static_cast<float>(Time::Now() - start)) {
      drawn.back() = glm::mix(points[i - 1], points[i], passed / duration);
      Host().Get<LineStrip>()->SetPoints(drawn);
      co_await EndOfFrame();
    }
    drawn.back() = points[i];
    Host().Get<LineStrip>()->SetPoints(drawn);
  }
}

}  // namespace Tamsel
