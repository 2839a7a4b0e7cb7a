// Seven dancers of 60 bones, the most that a stage holds.
#include <cmath>
#include <vector>

#include "bench/Figure.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ClipTracks.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

constexpr int kDancers = 7, kBones = 60, kKeys = 40;

std::string BoneName(int bone) {
  return "Bone " + std::to_string(bone);
}

// Arms and legs: each bone hangs on one in the middle of those before it.
std::vector<Ref<SceneObject>> MakeDancer() {
  std::vector<Ref<SceneObject>> bones = {SceneObject::Create(BoneName(0))};
  for (int i = 1; i < kBones; ++i)
    bones.push_back(SceneObject::Create(BoneName(i), bones[static_cast<std::size_t>(i / 2)]));
  return bones;
}

std::shared_ptr<Clip> MakeDance() {
  ModelFile::Animation dance{"dance", 4, true, {}};
  for (int bone = 0; bone < kBones; ++bone) {
    ModelFile::Track track{BoneName(bone), ModelFile::Path::Rotation, false, {}, {}};
    for (int key = 0; key <= kKeys; ++key) {
      const float angle = std::sin(static_cast<float>(key + bone));
      track.times.push_back(4.0f * static_cast<float>(key) / kKeys);
      track.values.emplace_back(std::sin(angle), 0, 0, std::cos(angle));
    }
    dance.tracks.push_back(std::move(track));
  }
  auto clip = std::make_shared<Clip>("dance", std::make_shared<const ClipTracks>(dance));
  clip->SetLoops(true);
  return clip;
}

const Figure clips("clips", 10000, [](benchmark::State& state) {
  const auto dance = MakeDance();
  std::vector<Ref<ClipPlayer>> dancers;
  for (int i = 0; i < kDancers; ++i) {
    dancers.push_back(MakeDancer().front()->Add<ClipPlayer>());
    dancers.back()->SetClip(dance);
    dancers.back()->Play();
  }
  float time = 0;
  for (auto _ : state) {
    time = std::fmod(time + 1 / 60.0f, dance->Length());
    for (const auto& dancer : dancers) {
      dancer->State("dance")->SetTime(time);
      dancer->Sample();
    }
  }
});

}  // namespace
}  // namespace engine
