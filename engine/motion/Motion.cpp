#include "engine/motion/Motion.h"

#include <algorithm>
#include <utility>

#include "engine/assets/AssetJson.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Types.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ClipTracks.h"
#include "engine/scene/FrameLoop.h"
#include "engine/view/ModelFile.h"

namespace engine {
namespace {

std::shared_ptr<Clip> ReadClip(const AssetFile& file, std::string_view name) {
  const auto model = ModelFile::Read(file);
  if (!model || (name.empty() && model->animations.size() != 1)) return nullptr;
  for (const ModelFile::Animation& animation : model->animations) {
    if (!name.empty() && !EqualsIgnoreCase(animation.name, name)) continue;
    auto clip = std::make_shared<Clip>(animation.name, std::make_shared<const ClipTracks>(animation));
    clip->SetLoops(animation.loops);
    return clip;
  }
  return nullptr;
}

std::vector<std::string> ClipNames(const AssetFile& file) {
  std::vector<std::string> names;
  if (const auto model = ModelFile::Read(file)) {
    for (const ModelFile::Animation& animation : model->animations) names.push_back(animation.name);
  }
  return names;
}

// A movement written by hand, for panels, coins and cameras:
//
//   { "loop": true, "objects": { "Coin": { "angles": [[0, 0, 0, 0], [0.5, 0, 90, 0]] } } }
//
// Each key is a time in seconds and three numbers. Between two keys an object turns the short way.
struct WrittenClip {
  struct Moves {
    std::vector<Vector4> position, angles, scale;
    void Members(MemberList& list) {
      list("position", position);
      list("angles", angles);
      list("scale", scale);
    }
  };
  bool loops = false;
  TextMap<Moves> objects;
  void Members(MemberList& list) {
    list("loop", loops);
    list("objects", objects);
  }
};

std::shared_ptr<Clip> ReadWrittenClip(const AssetFile& file, std::string_view) {
  WrittenClip written;
  if (!ReadAssetJson(file, written)) return nullptr;
  ModelFile::Animation animation;
  animation.name = file.path.substr(file.path.rfind('/') + 1);
  const auto add = [&](const std::string& object, ModelFile::Path path, const std::vector<Vector4>& keys) {
    if (keys.empty()) return;
    ModelFile::Track track;
    track.node = object;
    track.path = path;
    for (const Vector4& key : keys) {
      if (!track.times.empty() && key.x <= track.times.back()) {
        return Log::Error(file.location + ": the times of \"" + object + "\" must rise");
      }
      track.times.push_back(key.x);
      const Vector3 value(key.y, key.z, key.w);
      const Quaternion turn = FromAngles(value);
      track.values.push_back(path == ModelFile::Path::Rotation ? Vector4(turn.x, turn.y, turn.z, turn.w)
                                                               : Vector4(value, 0));
    }
    animation.length = std::max(animation.length, track.times.back());
    animation.tracks.push_back(std::move(track));
  };
  for (const auto& [object, moves] : written.objects) {
    add(object, ModelFile::Path::Position, moves.position);
    add(object, ModelFile::Path::Rotation, moves.angles);
    add(object, ModelFile::Path::Scale, moves.scale);
  }
  auto clip = std::make_shared<Clip>(animation.name, std::make_shared<const ClipTracks>(animation));
  clip->SetLoops(written.loops);
  return clip;
}

}  // namespace

void RegisterMotionTypes() {
  static bool isDone = false;
  if (std::exchange(isDone, true)) return;
  Types::Add<Animated, Component>("engine.Animated");
  Types::Add<ClipPlayer, Animated>("engine.ClipPlayer");
  Types::Add<Animator, Animated>("engine.Animator");
  Resources::AddLoader<Clip>({{".glb"}, ReadClip, ClipNames});
  Resources::AddLoader<Clip>({{".clip.json"}, ReadWrittenClip, {}});
  Resources::AddLoader<AnimatorController>(
      {{".animator.json"},
       [](const AssetFile& file, std::string_view) { return AnimatorController::Read(file); },
       {}});
  FrameLoop::Add(Stage::Tweens, StepTweens);
  FrameLoop::Add(Stage::Animation, Animated::AnimateAll);
}

}  // namespace engine
