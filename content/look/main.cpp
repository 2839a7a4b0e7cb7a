// Saves a picture of a doll in clothes, drawn as in the game, for whoever makes them:
//
//   look PICTURE.png girl girl_top_001_001 girl_bottom_001_001
//   look PICTURE.png boy boy_top_001_001 player01@dance_02
//
// Without a motion the doll is seen from all sides, with one at each of its counts. Further words:
//
//   close       the head alone, three times as large
//   chest       chest and arms, as large
//   skin:3      one of the game's skin colours, 0 to 5
//   alone       the clothes without the doll
//   crew:2      one of the girls' crew faces, 0 to 5
//   paint:cheek/cheek_003   makeup; paint:/Spa/mask_004 is any other picture for the face
//   with:Clinic/chair       a thing in the doll's place
//   turn:180    a motion seen from behind, or from any side
//   stage:day   on the contest's stage, or stage:night; with a motion, seen by the camera of
//   rig:front_1 one of its rigs
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <string_view>
#include <vector>

#include "content/look/MakeUp.h"
#include "content/look/SaveScreen.h"
#include "content/look/Wear.h"
#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/motion/Clip.h"
#include "engine/motion/ClipPlayer.h"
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

constexpr float kSecondsPerCount = 0.5f;

// The place that each doll takes, and how far its lower edge is above the floor.
struct Shot {
  float width = 1.1f, height = 1.5f, low = -0.06f;
  int pixels = 350;  // for one unit
};

struct Wishes {
  std::string doll, motion;
  std::vector<std::string> items;
  bool isClose = false, isChest = false, isAlone = false;
  int skin = -1, crew = -1, turn = 0;
  std::vector<std::string> paint, things;
  std::string stage, rig = "front_1";
};

Colour SkinColour(const std::string& doll, int index) {
  constexpr Colour32 kGirls[] = {{147, 130, 130, 255}, {140, 110, 107, 255}, {120, 95, 82, 255},
                                 {100, 74, 65, 255},   {90, 67, 51, 255},    {70, 46, 34, 255}};
  constexpr Colour32 kBoys[] = {{160, 154, 154, 255}, {145, 129, 128, 255}, {125, 101, 88, 255},
                                {112, 89, 81, 255},   {100, 77, 61, 255},   {88, 63, 50, 255}};
  const Colour32 colour = (doll == "girl" ? kGirls : kBoys)[std::clamp(index, 0, 5)];
  return Colour{colour.r / 255.0f, colour.g / 255.0f, colour.b / 255.0f, 1};
}

// The doll in all that it wears; none when something is missing.
Ref<SceneObject> Dress(const Wishes& wishes) {
  const std::string& doll = wishes.doll;
  const std::vector<std::string>& items = wishes.items;
  const auto load = [&](const std::string& path) {
    const bool isWhole = path.starts_with('/');
    const auto source = Resources::Load<Template>(isWhole ? path.substr(1) : "role/" + doll + "/" + path);
    if (!source) std::fprintf(stderr, "there is no %s for the %s\n", path.c_str(), doll.c_str());
    return source ? Ref<SceneObject>(Instantiate(source)) : nullptr;
  };
  const auto wears = [&](std::string_view kind) {
    return std::any_of(items.begin(), items.end(),
                       [&](const std::string& item) { return item.find(kind) != std::string::npos; });
  };
  const auto model = load(doll);
  for (const std::string& item : items) {
    const auto clothes = load(item);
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
  for (const char* part : {"head", "eyeball", "eyebrow", "eyelash", "body", "underwear"}) {
    each(part, [&](SkinRenderer& skin) {
      const bool isSkin = part == std::string_view("head") || part == std::string_view("body");
      if (wishes.isAlone) skin.SetMaterials({});
      if (isSkin && wishes.skin >= 0)
        for (const auto& material : skin.OwnMaterials()) material->SetColour(SkinColour(doll, wishes.skin));
      if (wishes.crew >= 0) skin.SetBlendShape(wishes.crew, 100);
    });
  }
  for (const std::string& path : wishes.paint) MakeUp(*model, path);
  for (const std::string& path : wishes.things)
    if (const auto thing = load("/" + path)) thing->SetParent(model, Keep::Local);
  return model;
}

bool Save(const std::string& picture, const Wishes& wishes) {
  const std::string& motion = wishes.motion;
  const float face = wishes.doll == "girl" ? 1.03f : 1.13f;
  const Shot shot = wishes.isClose   ? Shot{0.6f, 0.54f, face - 0.27f, 900}
                    : wishes.isChest ? Shot{0.9f, 0.8f, face - 0.65f, 900}
                                     : Shot();
  const auto clips = motion.empty() ? std::vector<std::shared_ptr<Clip>>() : Resources::LoadAll<Clip>(motion);
  if (!motion.empty() && clips.empty()) {
    std::fprintf(stderr, "there is no motion %s\n", motion.c_str());
    return false;
  }
  const int count =
      clips.empty() ? 5 : static_cast<int>(std::lround(clips.front()->Length() / kSecondsPerCount)) + 1;
  const int columns = std::min(count, 9), rows = (count + columns - 1) / columns;
  const auto size = [&](int places, float length) {
    return static_cast<int>(static_cast<float>(places * shot.pixels) * length);
  };
  Screen::Simulate(size(columns, shot.width), size(rows, shot.height));

  const auto camera = SceneObject::Create("Camera")->Add<Camera>();
  camera->SetOrthographic(true);
  camera->SetSize(static_cast<float>(rows) * shot.height / 2);
  camera->SetClearColour({0.75f, 0.86f, 0.9f, 1});
  camera->Host().Transform().SetPosition({0, 0, 20});
  camera->Host().Transform().SetAngles({0, 180, 0});
  for (int i = 0; i < count; ++i) {
    const auto model = Dress(wishes);
    if (!model) return false;
    const float column = static_cast<float>(i % columns), row = static_cast<float>(i / columns);
    const float right = (column - static_cast<float>(columns - 1) / 2) * shot.width;
    const float top = (static_cast<float>(rows) / 2 - row) * shot.height;
    // The camera looks back at the dolls' faces, so its right is where x falls.
    model->Transform().SetPosition({-right, top - shot.height - shot.low, 0});
    if (clips.empty()) {
      constexpr float kTurns[] = {0, 45, 90, 180, 270};
      model->Transform().SetAngles({0, kTurns[i], 0});
    } else {
      ClipPose().Write(*model, *clips.front(), static_cast<float>(i) * kSecondsPerCount);
      model->Transform().SetAngles({0, static_cast<float>(wishes.turn), 0});
    }
  }
  FrameLoop::Step();
  return SaveScreen(picture);
}

// Eight pictures of a dance on the stage, as the audience sees it.
bool SaveShow(const std::string& picture, const Wishes& wishes) {
  constexpr int kShots = 8, kColumns = 4, kWidth = 640, kHeight = 360;
  const auto clip = Resources::Load<Clip>(wishes.motion);
  const auto rigSource = Resources::Load<Template>("CameraAnim/" + wishes.rig),
             stageSource = Resources::Load<Template>("Scene/" + wishes.stage + "_scene");
  if (!clip || !rigSource || !stageSource) {
    std::fprintf(stderr, "motion, rig or stage is missing\n");
    return false;
  }
  Screen::Simulate(kWidth, kHeight);
  const Ref<SceneObject> stage = Instantiate(stageSource), rig = Instantiate(rigSource);
  for (const char* piece : {"_graffiti_wall_001", "_graffiti_ground_001"})
    Instantiate(Resources::Load<Template>("Contest_Scene/" + wishes.stage + piece));
  if (const auto speaker = Resources::Load<Template>("Contest_Scene/speaker_001")) Instantiate(speaker);
  const auto camera = SceneObject::Create("Camera")->Add<Camera>();
  camera->SetFieldOfView(40);
  const Ref<SceneObject> model = Dress(wishes);
  if (!model) return false;
  const auto player = rig->Get<ClipPlayer>();
  Texture all(kWidth * kColumns, kHeight * kShots / kColumns, TextureFormat::Rgb24);
  for (int i = 0; i < kShots; ++i) {
    const float share = (static_cast<float>(i) + 0.5f) / kShots;
    ClipPose().Write(*rig, *player->Clip(), player->Clip()->Length() * share);
    ClipPose().Write(*model, *clip, clip->Length() * share);
    const Vector3 eye = rig->FindNamed("Eye")->Transform().Position(),
                  way = rig->FindNamed("Look")->Transform().Position() - eye;
    const float flat = std::hypot(way.x, way.z);
    camera->Host().Transform().SetPosition(eye);
    camera->Host().Transform().SetAngles(
        {glm::degrees(std::atan2(-way.y, flat)), glm::degrees(std::atan2(way.x, way.z)), 0});
    FrameLoop::Step();
    Texture shown(kWidth, kHeight, TextureFormat::Rgb24);
    shown.ReadActive(shown.Whole());
    for (int y = 0; y < kHeight; ++y)
      for (int x = 0; x < kWidth; ++x)
        all.SetPixel(x + i % kColumns * kWidth, y + (kShots / kColumns - 1 - i / kColumns) * kHeight,
                     shown.Pixel(x, y));
  }
  return Files::Write(picture, all.EncodePng());
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 3) {
    std::fprintf(stderr,
                 "usage: look PICTURE.png girl|boy "
                 "[ITEM|MOTION|close|chest|alone|skin:N|crew:N|paint:P|with:T|turn:N|stage:T|rig:R]...\n");
    return 2;
  }
  Wishes wishes;
  wishes.doll = arguments[2];
  for (int i = 3; i < count; ++i) {
    const std::string word = arguments[i];
    if (word == "close") {
      wishes.isClose = true;
    } else if (word == "chest") {
      wishes.isChest = true;
    } else if (word == "alone") {
      wishes.isAlone = true;
    } else if (word.starts_with("skin:")) {
      wishes.skin = std::atoi(word.c_str() + 5);
    } else if (word.starts_with("crew:")) {
      wishes.crew = std::atoi(word.c_str() + 5);
    } else if (word.starts_with("turn:")) {
      wishes.turn = std::atoi(word.c_str() + 5);
    } else if (word.starts_with("paint:")) {
      wishes.paint.push_back(word.substr(6));
    } else if (word.starts_with("with:")) {
      wishes.things.push_back(word.substr(5));
    } else if (word.starts_with("stage:")) {
      wishes.stage = word.substr(6);
    } else if (word.starts_with("rig:")) {
      wishes.rig = word.substr(4);
    } else if (word.find('@') != std::string::npos) {
      wishes.motion = word;
    } else {
      wishes.items.push_back(word);
    }
  }
  unsetenv("DISPLAY");
  unsetenv("WAYLAND_DISPLAY");
  Time::Simulate(1.0 / 60);
  // What the game adds to clothes and stages is missing here, and nobody needs it for a picture.
  Log::SetHandler([console = Log::SetHandler(nullptr)](const LogLine& line) {
    if (line.text.find("expected a component type") == std::string_view::npos) console(line);
  });
  Screen::Open("Look");
  RegisterAssetTypes();
  RegisterViewTypes();
  RegisterMotionTypes();
  const bool isSaved = wishes.stage.empty() ? Save(arguments[1], wishes) : SaveShow(arguments[1], wishes);
  FrameLoop::Shutdown();
  Screen::Close();
  return isSaved ? 0 : 1;
}
