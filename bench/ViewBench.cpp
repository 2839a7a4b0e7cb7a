// What players see, drawn as it ships: the figures are times of whole frames.
#include "bench/Figure.h"
#include "engine/assets/Resources.h"
#include "engine/core/Random.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/view/Drawing.h"
#include "engine/view/Particles.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"

namespace engine {
namespace {

// Two dressed dancers with their shadows, a shower of stars, and sixty buttons. 60 frames a second leave 16.6
// ms.
const Figure scene("scene", [](benchmark::State& state) {
  Time::Simulate(1.0 / 60);
  Drawing::SetFrames(true);
  Screen::Simulate(1280, 720);
  Scenes::Load("CoverPage");
  FrameLoop::Step();
  const auto interface = Scenes::Find("Interface");
  if (!interface) return state.SkipWithError("the cover page is missing");
  for (int i = 0; i < 60; ++i) {
    auto image = SceneObject::Create("button", interface)->Add<Image>();
    image->Host().SetLayer(interface->Layer());
    image->SetSprite(Resources::Load<Sprite>("ui/buttons/sun-96-play"));
    image->Host().Transform().SetLocalPosition({(i % 12 - 5.5f) * 100, (i / 12 - 2) * 130, 0});
  }
  auto stars = SceneObject::Create("stars")->Add<Particles>();
  auto material = std::make_shared<Material>("Transparent");
  material->SetTexture(Resources::Load<Texture>("ui/effects/glow"));
  stars->SetMaterials({material});
  stars->Host().Transform().SetPosition({0, 1, 0});
  for (int i = 0; i < 30; ++i) FrameLoop::Step();
  for (auto _ : state) FrameLoop::Step();
  FrameLoop::Shutdown();
});

// A stamp on a character's face, shown in the same frame.
const Figure paint("paint", [](benchmark::State& state) {
  Texture face(1024, 1024);
  const std::vector<Colour32> stamp(64 * 64, Colour32{240, 96, 158, 255});
  face.Upload();
  face.DeviceName();
  for (auto _ : state) {
    face.SetPixels(Random::Int(0, 960), Random::Int(0, 960), 64, 64, stamp);
    face.Upload();
    face.DeviceName();
  }
});

}  // namespace
}  // namespace engine
