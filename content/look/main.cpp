// Saves a picture of a doll in clothes, drawn as in the game, for whoever makes them:
//
//   look PICTURE.png girl girl_top_001_001 girl_bottom_001_001
//   look PICTURE.png boy boy_top_001_001 player01@dance_02
//
// Without a motion the doll is seen from all sides, with one at each of its counts.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <string>
#include <vector>

#include "content/look/Wear.h"
#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/motion/Clip.h"
#include "engine/motion/ClipPose.h"
#include "engine/motion/Motion.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"

using namespace engine;

namespace {

constexpr float kWidth = 1.1f, kHeight = 1.5f;  // of the place that each doll takes
constexpr float kSecondsPerCount = 0.5f;
constexpr int kPixels = 350;  // for one unit

// The doll in all that it wears; none when something is missing.
Ref<SceneObject> Dress(const std::string& doll, const std::vector<std::string>& items) {
  const auto load = [&](const std::string& path) {
    const auto source = Resources::Load<Template>("characters/" + doll + "/" + path);
    if (!source) std::fprintf(stderr, "there is no %s for the %s\n", path.c_str(), doll.c_str());
    return source ? Ref<SceneObject>(Instantiate(source)) : nullptr;
  };
  const auto wears = [&](std::string_view kind) {
    return std::any_of(items.begin(), items.end(),
                       [&](const std::string& item) { return item.find(kind) != std::string::npos; });
  };
  const auto model = load(doll);
  for (const std::string& item : items) {
    // "girl_top_001_001" lies in the folder "top".
    const std::size_t start = item.find('_') + 1;
    const auto clothes = load(item.substr(start, item.find('_', start) - start) + "/" + item);
    if (!model || !clothes) return nullptr;
    Wear(*model, *clothes);
  }
  const auto each = [](std::string_view name, const auto& change) {
    for (const auto& skin : Scenes::FindComponents<SkinRenderer>())
      if (skin->Host().Name() == name) change(*skin);
  };
  // As in the game: a coat hides other sleeves, and a boy's arms unless it is one of his waistcoats. A hat
  // presses the hair flat.
  const auto drawFirstPart = [](SkinRenderer& skin) { skin.SetMaterials({skin.Materials().front()}); };
  if (wears("_outfitter_")) each("top", drawFirstPart);
  if (wears("boy_outfitter_") && !wears("boy_outfitter_005") && !wears("boy_outfitter_009"))
    each("body", drawFirstPart);
  if (wears("_outfitter_")) each("necklace", [](SkinRenderer& chain) { chain.SetBlendShape(0, 100); });
  if (wears("_hat_")) each("hair", [](SkinRenderer& hair) { hair.SetBlendShape(0, 100); });
  return model;
}

bool Save(const std::string& picture, const std::string& doll, const std::vector<std::string>& items,
          const std::string& motion) {
  const auto clips = motion.empty() ? std::vector<std::shared_ptr<Clip>>() : Resources::LoadAll<Clip>(motion);
  if (!motion.empty() && clips.empty()) {
    std::fprintf(stderr, "there is no motion %s\n", motion.c_str());
    return false;
  }
  const int count =
      clips.empty() ? 5 : static_cast<int>(std::lround(clips.front()->Length() / kSecondsPerCount)) + 1;
  const int columns = std::min(count, 9), rows = (count + columns - 1) / columns;
  Screen::Simulate(static_cast<int>(static_cast<float>(columns) * kWidth * kPixels),
                   static_cast<int>(static_cast<float>(rows) * kHeight * kPixels));

  const auto camera = SceneObject::Create("Camera")->Add<Camera>();
  camera->SetOrthographic(true);
  camera->SetSize(static_cast<float>(rows) * kHeight / 2);
  camera->SetClearColour({0.75f, 0.86f, 0.9f, 1});
  camera->Host().Transform().SetPosition({0, 0, 20});
  camera->Host().Transform().SetAngles({0, 180, 0});
  for (int i = 0; i < count; ++i) {
    const auto model = Dress(doll, items);
    if (!model) return false;
    const float column = static_cast<float>(i % columns), row = static_cast<float>(i / columns);
    const float right = (column - static_cast<float>(columns - 1) / 2) * kWidth;
    const float top = (static_cast<float>(rows) / 2 - row) * kHeight;
    // The camera looks back at the dolls' faces, so its right is where x falls.
    model->Transform().SetPosition({-right, top - kHeight + 0.06f, 0});
    if (clips.empty()) {
      constexpr float kTurns[] = {0, 45, 90, 180, 270};
      model->Transform().SetAngles({0, kTurns[i], 0});
    } else {
      ClipPose().Write(*model, *clips.front(), static_cast<float>(i) * kSecondsPerCount);
    }
  }
  FrameLoop::Step();
  Texture shown(Screen::Width(), Screen::Height(), TextureFormat::Rgb24);
  shown.ReadActive(shown.Whole());
  return Files::Write(picture, shown.EncodePng());
}

}  // namespace

int main(int count, char** arguments) {
  std::vector<std::string> items;
  std::string motion;
  for (int i = 3; i < count; ++i) {
    const std::string name = arguments[i];
    name.find('@') == std::string::npos ? items.push_back(name) : void(motion = name);
  }
  if (count < 3) {
    std::fprintf(stderr, "usage: look PICTURE.png girl|boy [ITEM...] [MOTION]\n");
    return 2;
  }
  unsetenv("DISPLAY");
  unsetenv("WAYLAND_DISPLAY");
  Time::Simulate(1.0 / 60);
  Screen::Open("Look");
  RegisterAssetTypes();
  RegisterViewTypes();
  RegisterMotionTypes();
  const bool isSaved = Save(arguments[1], arguments[2], items, motion);
  FrameLoop::Shutdown();
  Screen::Close();
  return isSaved ? 0 : 1;
}
