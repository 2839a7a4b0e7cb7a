#include "engine/view/Particles.h"

#include "engine/scene/Time.h"
#include "tests/engine/view/ViewTest.h"

namespace engine {
namespace {

class ParticlesTest : public ViewTest {};

TEST_F(ParticlesTest, LivesFromPlayToItsLastParticle) {
  auto object = SceneObject::Create("Effect");
  object->SetActive(false);
  auto effect = object->Add<Particles>();
  auto below = SceneObject::Create("Below", object)->Add<Particles>();
  for (const auto& system : {effect, below}) {
    system->SetPlayOnActivation(false);
    system->SetDuration(0.5f);
    system->SetRate(20);
    system->SetBurst(3);
    system->SetLifetime({1, 1});
  }
  object->SetActive(true);
  Frames(5);
  EXPECT_FALSE(effect->Alive());

  effect->Play();
  EXPECT_TRUE(below->Playing());
  Frames(1);
  EXPECT_EQ(effect->List().size(), 3u);
  RunFor(0.7);
  EXPECT_EQ(effect->List().size(), 13u);
  EXPECT_TRUE(effect->Playing()) << "until the last particle is gone";
  below->Stop();
  EXPECT_FALSE(below->Playing());
  EXPECT_TRUE(below->Alive());
  Time::SetScale(0);
  RunFor(2);
  EXPECT_TRUE(effect->Alive()) << "game time stands still";
  Time::SetScale(1);
  RunFor(1);
  EXPECT_FALSE(effect->Playing());
  EXPECT_FALSE(effect->Alive());
  EXPECT_FALSE(below->Alive());
}

TEST_F(ParticlesTest, BurstsAgainBesideItsLastParticles) {
  const auto effect = SceneObject::Create("Effect")->Add<Particles>();
  effect->SetDuration(0.2f);
  effect->SetRate(0);
  effect->SetBurst(10);
  Frames(1);
  effect->Play();
  Frames(1);
  EXPECT_EQ(effect->List().size(), 10u) << "it plays already";
  RunFor(0.5);
  effect->Play();
  Frames(1);
  EXPECT_EQ(effect->List().size(), 20u);
}

TEST_F(ParticlesTest, ReportsAllPointsOfACollider) {
  struct Drops : Component, ParticleHitHandler {
    std::vector<Vector3> points;
    int calls = 0;
    void OnParticleHit(const Ref<Collider>&, const std::vector<Vector3>& hits) override {
      ++calls;
      points = hits;
    }
  };
  auto shower = SceneObject::Create("Shower")->Add<Particles>();
  shower->SetCollides(true);
  shower->SetRate(0);
  shower->SetBurst(5);
  shower->SetSpeed({10, 10});
  shower->SetLifetime({5, 5});
  auto drops = shower->Host().Add<Drops>();
  for (const int layer : {2, 0}) {
    auto wall = SceneObject::Create("Wall")->Add<ColliderBox>();
    wall->Host().Transform().SetPosition({0, 0, layer == 2 ? 2.0f : 4.0f});
    wall->Host().SetLayer(layer);
  }
  RunFor(1);
  EXPECT_EQ(drops->calls, 1);
  ASSERT_EQ(drops->points.size(), 5u);
  EXPECT_NEAR(drops->points[0].z, 3.5f, 0.001f) << "the wall on layer 2 is left out";
  EXPECT_TRUE(shower->List().empty());
}

TEST_F(ParticlesTest, FacesTheCameraWithItsColours) {
  auto effect = SceneObject::Create("Effect")->Add<Particles>();
  effect->SetPlayOnActivation(false);
  effect->SetColours({kGreen, kRed});
  effect->Host().Transform().SetAngles({0, 90, 0});
  Particle particle;
  particle.position = {0, 2, 2};  // to the right, as the object is turned
  particle.size = 4;
  particle.startLifetime = particle.lifetime = 100;
  effect->SetList({particle});
  EXPECT_EQ(Shown(4, 4), "\n..gg\n..gg\n....\n....");
}

}  // namespace
}  // namespace engine
