// How fast characters are made, dressed, painted and photographed.
#include <memory>
#include <string>
#include <vector>

#include "bench/Game.h"
#include "characters/KvCharacterAnimation.h"
#include "characters/MivoMakeupControlExecutor.h"
#include "characters/MivoRoleBody.h"
#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "engine/assets/Resources.h"
#include "engine/scene/FrameLoop.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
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
const Figure dress("dress", 500, [](benchmark::State& state) {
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
    FrameLoop::Step();
    state.ResumeTiming();
  }
});

// The girls of the crew and the player's own, from their files to the screen.
const Figure crew("crew", 3, [](benchmark::State& state) {
  if (!StartGame()) return state.SkipWithError("the game does not start");
  const auto camera = MakeCamera();
  const TeamData team;
  const auto show = [&] {
    std::vector<Ref<MivoRoleEntity>> all;
    for (const auto& dancer : team.GetRoleDatas(true)) {
      all.push_back(GameCreateRoleTool::RestoreTeamRoleEntity(nullptr, dancer.get()));
    }
    all.push_back(MakeGirl());
    Draw(*camera);
    return all;
  };
  const auto leave = [](const std::vector<Ref<MivoRoleEntity>>& all) {
    for (const auto& girl : all) DestroyNow(girl->Host());
    Resources::Reset();
    FrameLoop::Step();
  };
  leave(show());
  for (auto _ : state) {
    const auto all = show();
    state.PauseTiming();
    leave(all);
    state.ResumeTiming();
  }
});

// A point of a stroke on a girl's lips, from the finger on the glass to the face that is drawn.
const Figure makeup("makeup", 2000, [](benchmark::State& state) {
  if (!StartGame()) return state.SkipWithError("the game does not start");
  const auto girl = MakeGirl();
  const Ref<Camera> camera = Camera::Main();
  const Vector3 face = girl->Body()->GetBone(MivoRoleBoneID::Head)->Position() + Vector3(0, 0.1f, 0);
  camera->Host().Transform().SetPosition(face + Vector3(0, 0, 1));
  camera->Host().Transform().SetAngles({0, 180, 0});
  MivoMakeupControlPaint painter(girl->Body()->GetRenderer(MivoRoleRendererID::Head), "_LayerTex1", false);
  painter.OnCategoryItemChanged(
      MivoRoot::GetInstance<IMivoMakeupData>()->GetItem(MivoMakeupCategory::Painting, 0));
  // Where the painting covers the face.
  Vector2 place = camera->WorldToScreen(face);
  for (float y = -0.3f; y < 0.3f && !painter.Reaches(place); y += 0.02f) {
    for (float x = -0.3f; x < 0.3f && !painter.Reaches(place); x += 0.02f)
      place = Vector2(camera->WorldToScreen(face)) + Vector2(x, y);
  }
  if (!painter.Reaches(place)) return state.SkipWithError("the finger misses the face");
  const float way = 0.1f * static_cast<float>(Screen::Height());
  float along = 0;
  for (auto _ : state) {
    along += 0.3f * way;
    if (along > way) {
      along = -way;
      painter.PaintKit()->IsEraseMode = !painter.PaintKit()->IsEraseMode;  // each point changes something
    }
    painter.OnPaint(place + Vector2(along, 0));
    painter.PaintKit()->TargetTexture()->DeviceName();  // the upload
  }
  if (painter.TakeStrokes().empty()) state.SkipWithError("nothing was painted");
});

// An opponent whom nobody has met, from the clothes to the sprite.
const Figure portrait("portrait", 30, [](benchmark::State& state) {
  if (!StartGame()) return state.SkipWithError("the game does not start");
  const auto graber = ChallengCharacterImageGraber::Instance();
  GameChallengerData opponent;
  opponent.Init();
  graber->StartGrab(opponent, RoleGender::Female);  // reads the files
  for (auto _ : state) {
    if (!graber->StartGrab(opponent, RoleGender::Female)) state.SkipWithError("there is no picture");
    state.PauseTiming();
    FrameLoop::Step();
    state.ResumeTiming();
  }
});

}  // namespace
}  // namespace Game
