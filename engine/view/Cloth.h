// Lets skirts, coats and long hair swing after the bones that carry them. It stands beside a SkinRenderer,
// whose mesh says how loose it is at each vertex, and does nothing where nothing is loose.
//
// A few points of the mesh are pulled to where the bones would have them, keep their distances and stay out
// of the body; all other vertices go with the points next to them. So cloth always finds back into its
// motion, wherever that takes it.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

namespace engine {

class Mesh;
class SkinRenderer;
struct Sway;

class Cloth : public Component {
 public:
  // A part of the body: a capsule on a bone, in the bone's space.
  struct Limb {
    Ref<Transform> bone;
    Vector3 centre{0};
    float radius = 0, height = 0;  // with both round ends
    int axis = 1;                  // x, y or z
  };
  void SetLimbs(std::vector<Limb> limbs);

  // Begins anew from where the bones stand.
  void OnActivated() override;
  void OnDeactivated() override;
  void OnLateFrame() override;

 private:
  struct Point {
    std::uint32_t vertex = 0;
    float loose = 0;
    Vector3 before{0}, goal{0};  // where the bones have it, in the last frame and now
    Vector3 place{0}, speed{0};
  };
  // Two points that keep their distance.
  struct Thread {
    std::uint32_t a, b;
  };
  // The straight part of a limb, in the world.
  struct Bar {
    Vector3 from, to;
    float radius;
  };

  void Cut(const std::shared_ptr<Mesh>& mesh);
  void HoldVertices();
  void FindGoals(const SkinRenderer& renderer);
  void Swing(float time);
  void KeepOut(std::size_t point);

  std::shared_ptr<Mesh> mesh_;  // that the points belong to
  std::vector<Point> points_;
  std::vector<Thread> threads_;
  std::vector<Limb> limbs_;
  std::vector<Bar> bars_;
  std::vector<float> room_;  // that each point has beside each bar, in parts of its radius
  std::shared_ptr<Sway> sway_;
  float size_ = 0;   // of all that is loose, in the mesh
  float reach_ = 0;  // how far the loosest point gets away from its goal, in the world
  bool isNew_ = true;
};

}  // namespace engine
