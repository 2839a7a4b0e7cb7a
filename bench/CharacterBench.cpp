// How fast characters are made, dressed, painted and photographed.
#include <memory>
#include <string>
#include <vector>

#include "bench/Figure.h"
#include "bench/Game.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoMakeupControlExecutor.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "engine/assets/Resources.h"
#include "engine/scene/FrameLoop.h"
#include "engine/view/Camera.h"
#include "game/common/CharacterImageGraber.h"
#include "game/progress/GameChallengerData.h"
#include "game/progress/GameCreateRoleTool.h"
#include "studio/modules/MivoRoot.h"

namespace Game {
namespace {

// Draws all that stands before the camera, and waits for it.
void Draw(Camera& camera) {
  camera.Render();
  Texture(1, 1).ReadActive({0, 0, 1, 1});
}

Ref<Camera> MakeCamera() {
  const auto camera = SceneObject::Create("eye")->Add<Camera>();
  camera->Host().Transform().SetPosition({0, 0.7f, 5});
  camera->Host().Transform().SetAngles({0, 180, 0});
  return camera;
}

Ref<MivoRoleEntity> MakeGirl() {
  return MivoRoot::GetInstance<MivoRoleControl>()->CreateTempRole("Mivo", "Figure", nullptr, false);
}

// Eight things on a new character, and its pose, once their files were read.
const Figure dress("dress", Times(0.0035), [](benchmark::State& state) {
  if (!StartGame()) return state.SkipWithError("the game does not start");
  const std::vector<std::string> clothes = {
      "girl_hair_003",    "girl_top_002_001",       "girl_bottom_002_001", "girl_shoes_004_001",
      "girl_hat_002_001", "girl_outfitter_002_001", "girl_accessory_001",  "girl_accessory_005"};
  const auto make = [&clothes] {
    const auto girl = MakeGirl();
    girl->Dress()->AddDressItem(clothes);
    girl->Animation()->SetAnimatorController("Animator/character_base");
    girl->Animation()->Play("com_standby");
    girl->Animation()->animator()->Advance(0);
    return girl;
  };
  const auto first = make();
  for (auto _ : state) {
    const auto girl = make();
    state.PauseTiming();
    DestroyNow(girl->Host());
    state.ResumeTiming();
  }
  EndGame();
});

// The girls of the crew and the player's own, from their files to the screen.
const Figure crew("crew", Times(1.45), [](benchmark::State& state) {
  if (!StartGame()) return state.SkipWithError("the game does not start");
  const auto camera = MakeCamera();
  const TeamData team;
  for (auto _ : state) {
    std::vector<Ref<MivoRoleEntity>> all;
    for (const auto& dancer : team.GetRoleDatas(true)) {
      all.push_back(GameCreateRoleTool::RestoreTeamRoleEntity(nullptr, dancer.get()));
    }
    all.push_back(MakeGirl());
    Draw(*camera);
    state.PauseTiming();
    for (const auto& girl : all) DestroyNow(girl->Host());
    Resources::Reset();
    state.ResumeTiming();
  }
  EndGame();
});

// What a point of a stroke cannot do without, on plain arrays as large as a face: to copy and place it, to
// look for the triangle under the finger, and to mix a stamp into the picture.
void PaintPlainly(benchmark::State& state) {
  constexpr std::size_t kCorners = 1000, kTriangles = 2000, kChannels = 4 * 40 * 40;
  std::vector<Vector3> face(kCorners);
  for (std::size_t i = 0; i < kCorners; ++i) face[i] = Vector3(i % 37, i % 41, i % 43) / 40.0f;
  std::vector<std::size_t> triangles(3 * kTriangles);
  for (std::size_t i = 0; i < triangles.size(); ++i) triangles[i] = i * 7 % kCorners;
  std::vector<int> picture(kChannels), stamp(kChannels);
  for (std::size_t i = 0; i < kChannels; ++i) stamp[i] = static_cast<int>(i % 251);
  const Matrix place = glm::rotate(Matrix(1), 0.1f, Vector3(0, 1, 0));
  const Vector3 ray(0, 0, 1);
  for (auto _ : state) {
    std::vector<Vector3> corners;
    for (const Vector3& corner : face) corners.emplace_back(place * Vector4(corner, 1));
    const std::vector<std::size_t> copy = triangles;
    int hits = 0;
    for (std::size_t i = 0; i < copy.size(); i += 3) {
      const Vector3 &a = corners[copy[i]], toB = corners[copy[i + 1]] - a, toC = corners[copy[i + 2]] - a;
      const float size = glm::dot(toB, glm::cross(ray, toC));
      const float u = glm::dot(-a, glm::cross(ray, toC)) / size,
                  v = glm::dot(ray, glm::cross(-a, toB)) / size;
      hits += u >= 0 && v >= 0 && u + v <= 1;
    }
    benchmark::DoNotOptimize(hits);
    for (std::size_t i = 0; i < kChannels; ++i)
      picture[i] = (picture[i] * (255 - stamp[i]) + 255 * stamp[i]) / 255;
    benchmark::DoNotOptimize(picture.data());
    benchmark::ClobberMemory();
  }
}

// A point of a stroke on a girl's lips, from the finger on the glass to the face that is drawn.
const auto paint = [](benchmark::State& state) {
  if (!StartGame()) return state.SkipWithError("the game does not start");
  const auto girl = MakeGirl();
  const Ref<Camera> camera = Camera::Main();
  const Vector3 face = girl->Body()->GetBone(MivoRoleBoneID::Head)->Position() + Vector3(0, 0.1f, 0);
  camera->Host().Transform().SetPosition(face + Vector3(0, 0, 1));
  camera->Host().Transform().SetAngles({0, 180, 0});
  MivoMakeupControlPaint painter(girl->Body()->GetRenderer(MivoRoleRendererID::Head), "_LayerTex1", false);
  painter.OnCategoryItemChanged(
      MivoRoot::GetInstance<IMivoMakeupData>()->GetItem(MivoMakeupCategory::Painting, 0));
  // Where the painting covers the face; the screen is a single pixel here.
  Vector2 place = camera->WorldToScreen(face);
  for (float y = -0.3f; y < 0.3f && !painter.Reaches(place); y += 0.02f) {
    for (float x = -0.3f; x < 0.3f && !painter.Reaches(place); x += 0.02f)
      place = Vector2(camera->WorldToScreen(face)) + Vector2(x, y);
  }
  if (!painter.Reaches(place)) return state.SkipWithError("the finger misses the face");
  float along = 0;
  for (auto _ : state) {
    along += 0.03f;
    if (along > 0.1f) {
      along = -0.1f;
      painter.PaintKit()->IsEraseMode = !painter.PaintKit()->IsEraseMode;  // each point changes something
    }
    painter.OnPaint(place + Vector2(along, 0));
    painter.PaintKit()->TargetTexture()->DeviceName();  // the upload
  }
  if (painter.TakeStrokes().empty()) state.SkipWithError("nothing was painted");
  EndGame();
};
const Figure makeup("makeup", Times(4.8), paint, PaintPlainly);

// An opponent whom nobody has met, from the clothes to the sprite.
const Figure portrait("portrait", Times(0.078), [](benchmark::State& state) {
  if (!StartGame()) return state.SkipWithError("the game does not start");
  const auto graber = ChallengCharacterImageGraber::Instance();
  GameChallengerData opponent;
  opponent.Init();
  graber->StartGrab(opponent, RoleGender::Female);  // reads the files
  for (auto _ : state) {
    if (!graber->StartGrab(opponent, RoleGender::Female)) state.SkipWithError("there is no picture");
  }
  EndGame();
});

}  // namespace
}  // namespace Game
