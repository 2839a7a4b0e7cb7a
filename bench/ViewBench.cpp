// What players see on the cover page, and painting.
#include "bench/Game.h"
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

// Two dressed dancers with their shadows, a shower of stars, and sixty buttons.
bool FillCover() {
  const auto interface = Scenes::Find("Interface");
  if (!interface) return false;
  for (int i = 0; i < 60; ++i) {
    auto image = SceneObject::Create("button", interface)->Add<Image>();
    image->Host().SetLayer(interface->Layer());
    image->SetSprite(Resources::Load<Sprite>("ui/buttons/sun-96"));
    image->Host().Transform().SetLocalPosition({(i % 12 - 5.5f) * 100, (i / 12 - 2) * 130, 0});
  }
  auto stars = SceneObject::Create("stars")->Add<Particles>();
  auto material = std::make_shared<Material>("Transparent");
  material->SetTexture(Resources::Load<Texture>("ui/particles/gold-star"));
  stars->SetMaterials({material});
  stars->SetLooping(true);
  stars->SetRate(40);
  stars->SetLifetime({1, 2});
  stars->SetStartSize({0.05f, 0.2f});
  stars->SetSpread(60);
  stars->SetGravity(1);
  stars->Host().Transform().SetPosition({0, 1, 0});
  stars->Host().Transform().SetAngles({-90, 0, 0});
  for (int i = 0; i < 120; ++i) FrameLoop::Step();
  return true;
}

const Figure scene = Frames("scene", FillCover);

// A stamp on a character's face, shown in the same frame.
const Figure paint("paint", 5000, [](benchmark::State& state) {
  Texture face(1024, 1024);
  face.SetMipLevels(true);
  face.DeviceName();
  std::uint8_t shade = 0;
  for (auto _ : state) {
    // What is painted over with its own colour would cost nothing.
    const std::vector<Colour32> stamp(64 * 64, Colour32{++shade, 96, 158, 255});
    face.SetPixels(Random::Int(0, 960), Random::Int(0, 960), 64, 64, stamp);
    face.Upload();
    face.DeviceName();
  }
});

}  // namespace
}  // namespace engine
