#include "engine/motion/ClipPose.h"

#include <algorithm>

#include "engine/motion/ClipTracks.h"

namespace engine {
namespace {

using Path = ModelFile::Path;

Vector4 Read(const Transform& transform, Path path) {
  if (path == Path::Position) return {transform.LocalPosition(), 0};
  if (path == Path::Scale) return {transform.LocalScale(), 0};
  const Quaternion& turn = transform.LocalRotation();
  return {turn.x, turn.y, turn.z, turn.w};
}

}  // namespace

bool ClipPose::LookUp(SceneObject& root, const Clip& clip) {
  if (!clip.Tracks()) return false;
  if (tracks_ == clip.Tracks() && changes_ == SceneObject::Changes()) return true;
  tracks_ = clip.Tracks();
  changes_ = SceneObject::Changes();
  objects_.assign(tracks_->names.size(), nullptr);
  Match(root);
  return true;
}

// Of several objects with one name the first counts.
void ClipPose::Match(SceneObject& object) {
  const auto& names = tracks_->names;
  const auto name = std::lower_bound(names.begin(), names.end(), object.Name());
  if (name != names.end() && *name == object.Name()) {
    SceneObject*& place = objects_[static_cast<std::size_t>(name - names.begin())];
    if (!place) place = &object;
  }
  for (const auto& child : object.Children()) Match(*child);
}

void ClipPose::Write(SceneObject& root, const Clip& clip, float time, float share) {
  if (!LookUp(root, clip)) return;
  for (std::size_t i = 0; i < tracks_->tracks.size(); ++i) {
    const ClipTracks::Track& track = tracks_->tracks[i];
    SceneObject* object = objects_[track.name];
    if (!object) continue;
    Transform& transform = object->Transform();
    const Vector4* kept =
        share < 1 && i < kept_.size() && kept_[i].object == object ? &kept_[i].value : nullptr;
    if (track.path == Path::Rotation) {
      Quaternion turn = tracks_->Turn(track, time);
      if (kept)
        turn = glm::normalize(glm::slerp(Quaternion(kept->w, kept->x, kept->y, kept->z), turn, share));
      transform.SetLocalRotation(turn);
      continue;
    }
    Vector3 value = tracks_->Vector(track, time);
    if (kept && track.path != Path::Scale) value = glm::mix(Vector3(*kept), value, share);
    if (track.path == Path::Position) {
      transform.SetLocalPosition(value);
    } else {
      transform.SetLocalScale(value);
    }
  }
}

void ClipPose::Keep(SceneObject& root, const Clip& clip) {
  kept_.clear();
  if (!LookUp(root, clip)) return;
  for (const ClipTracks::Track& track : tracks_->tracks) {
    const SceneObject* object = objects_[track.name];
    kept_.push_back({object, object ? Read(object->Transform(), track.path) : Vector4(0)});
  }
}

}  // namespace engine
