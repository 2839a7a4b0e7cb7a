// A ribbon through points that always shows its broad side. Its picture runs along it once.
#pragma once

#include <vector>

#include "engine/view/Renderer.h"

namespace engine {

class LineStrip : public Renderer {
 public:
  const std::vector<Vector3>& Points() const { return points_; }
  void SetPoints(std::vector<Vector3> points) { points_ = std::move(points); }
  // Off: the points are in the world.
  void SetLocalPoints(bool isLocal) { isLocal_ = isLocal; }
  float Width() const { return width_; }
  void SetWidth(float width) { width_ = width; }

  void Members(MemberList& list) override;
  engine::Bounds Bounds() const override;
  void Draw(DrawList& list) override;

 private:
  std::vector<Vector3> points_;
  bool isLocal_ = true;
  float width_ = 1;
};

}  // namespace engine
