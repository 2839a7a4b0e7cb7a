// Lets a clip move the objects at and below one. Names are looked up when the clip is another one, and again
// after any change in the scene's tree: clothes come and go under a skeleton.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/motion/Clip.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class ClipPose {
 public:
  // Writes the pose that the clip has at a time. A share below 1 goes only so far from the pose that was
  // kept.
  void Write(SceneObject& root, const Clip& clip, float time, float share = 1);

  // Keeps the pose in which the clip's objects stand now.
  void Keep(SceneObject& root, const Clip& clip);

 private:
  struct Kept {
    const SceneObject* object;
    Vector4 value;
  };

  bool LookUp(SceneObject& root, const Clip& clip);
  void Match(SceneObject& object);

  std::shared_ptr<const ClipTracks> tracks_;
  std::vector<SceneObject*> objects_;  // parallel to the names; valid until the tree changes
  int changes_ = 0;
  std::vector<Kept> kept_;  // parallel to the tracks
};

}  // namespace engine
