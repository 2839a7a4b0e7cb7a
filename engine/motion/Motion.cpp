#include "engine/motion/Motion.h"

#include <utility>

#include "engine/assets/Resources.h"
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

}  // namespace

void RegisterMotionTypes() {
  static bool isDone = false;
  if (std::exchange(isDone, true)) return;
  Types::Add<Animated, Component>("engine.Animated");
  Types::Add<ClipPlayer, Animated>("engine.ClipPlayer");
  Types::Add<Animator, Animated>("engine.Animator");
  Resources::AddLoader<Clip>({{".glb"}, ReadClip, ClipNames});
  Resources::AddLoader<AnimatorController>(
      {{".animator.json"},
       [](const AssetFile& file, std::string_view) { return AnimatorController::Read(file); },
       {}});
  FrameLoop::Add(Stage::Tweens, StepTweens);
  FrameLoop::Add(Stage::Animation, Animated::AnimateAll);
}

}  // namespace engine
