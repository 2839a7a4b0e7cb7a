// What the studio does with moving figures: sparkles on them, and clips that run both ways.
#include "engine/assets/Resources.h"
#include "engine/motion/Clip.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Template.h"
#include "engine/view/Particles.h"
#include "studio/motion/MivoAnimationExtensions.h"
#include "studio/motion/MivoSkinnedMeshEffect.h"
#include "tests/support/ProgramTest.h"

namespace Tamsel {
namespace {

class SparkleTest : public ProgramTest {
 protected:
  SparkleTest() {
    Open();
    const auto source = Resources::Load<Template>("role/girl/girl");
    girl = source ? Instantiate(source) : nullptr;
    Frames(1);
  }
  Ref<SceneObject> girl;
};

TEST_F(SparkleTest, SparklesStayOnTheFigure) {
  ASSERT_TRUE(girl);
  const auto renderer = girl->Find<SkinRenderer>();
  const auto effect = MivoSkinnedMeshEffect::Create(*renderer);
  ASSERT_TRUE(effect);
  const auto particles = effect->Host().Get<Particles>();
  RunFor(1);
  ASSERT_FALSE(particles->List().empty());

  // The figure jumps: every sparkle comes along.
  girl->Transform().SetPosition({5, 1, 0});
  Frames(2);
  const auto pose = renderer->Bake();
  for (const Particle& sparkle : particles->List()) {
    const Vector3 place = effect->Host().Transform().ToWorld(sparkle.position);
    float nearest = INFINITY;
    for (const Vector3& corner : pose->Positions())
      nearest = std::min(nearest, glm::distance(place, renderer->Host().Transform().ToWorld(corner)));
    EXPECT_LT(nearest, 0.05f);
  }
  // It goes with its last sparkle.
  WaitFor([&] { return !effect; }, 9);
}

TEST_F(SparkleTest, AClipTurnsRoundInItsMiddle) {
  const auto clip = Resources::Load<Clip>("player01@dance_01");
  ASSERT_TRUE(clip);
  const auto player = SceneObject::Create("Figure")->Add<ClipPlayer>();
  player->SetClip(clip);
  EXPECT_FLOAT_EQ(MivoAnimationExtensions::Play(*player), clip->Length());
  RunFor(clip->Length() / 2);
  const auto state = player->State("");
  EXPECT_NEAR(state->Part(), 0.5f, 0.1f);
  MivoAnimationExtensions::PlayWithBreakpoint(*player, "", false);
  EXPECT_NEAR(state->Part(), 0.5f, 0.1f);
  RunFor(clip->Length() / 4);
  EXPECT_NEAR(state->Part(), 0.25f, 0.1f);

  bool hasEnded = false;
  player->Run(MivoAnimationExtensions::WaitForPlay(player, "unknown", true, [&] { hasEnded = true; }));
  EXPECT_TRUE(hasEnded) << "there is nothing to wait for";
  MivoAnimationExtensions::Sample(*player, 0.75f);
  EXPECT_FALSE(player->Playing());
  EXPECT_NEAR(state->Part(), 0.75f, 0.01f);
}

}  // namespace
}  // namespace Tamsel
