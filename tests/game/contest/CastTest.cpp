// Who is at a battle beside the dancers: the referee with his microphone, and the audience.
#include "engine/motion/Animator.h"
#include "engine/view/Camera.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

class CastTest : public ActivityTest {
 protected:
  void EnterBattle() {
    if (!MivoMainController::Instance()) Open("CoverPage");
    Record().SetShowCompleteTimes(5);
    Enter(MivoSceneID::Contest, "Contest", GameRoleID::Mivo, kAfterTutorial);
    RunFor(1);
  }
  static SceneObject& Root(std::string_view name) {
    for (SceneObject* root : Scenes::Roots())
      if (root->Name() == name) return *root;
    throw std::runtime_error("nobody is called " + std::string(name));
  }
  static Vector3 Place(const SceneObject& object, std::string_view name) {
    return object.FindNamed(name)->Transform().Position();
  }
};

TEST_F(CastTest, TheRefereeHoldsHisMicrophone) {
  EnterBattle();
  SceneObject& referee = Root("Judgment");
  referee.SetActive(true);
  const auto animators = referee.FindAll<Animator>();
  ASSERT_EQ(animators.size(), 2u);
  for (const char* state : {"show_standby", "show_pose"}) {
    for (const auto& animator : animators) animator->Play(state);
    for (int i = 0; i < 8; ++i) {
      RunFor(0.7);
      EXPECT_LT(glm::distance(Place(referee, "Held"), Place(referee, "Bip001 L Hand")), 0.08f) << state;
      EXPECT_GT(referee.FindNamed("Bip001 L Fist")->Transform().LocalScale().x, 0.9f) << state;
    }
  }
}

TEST_F(CastTest, TheFirstRowStaysAtTheLowerEdgeOnceTheShowBegins) {
  EnterBattle();
  const Ref<Camera> camera = MivoMainController::MainCamera();
  const Ref<SceneObject> crowd = Find("Crowd");
  // The height of the highest head in the picture.
  const auto highest = [&] {
    float height = -1;
    for (const auto& fan : crowd->FindNamed("Front row")->Children())
      height = std::max(height, camera->WorldToViewport(fan->Child(0)->Child(0)->Transform().Position()).y);
    return height;
  };
  EXPECT_LT(highest(), 0);
  crowd->Get<Animator>()->Play("Play");
  for (const Vector3& eye : {Vector3(0, 0.3f, 2.5f), Vector3(-2, 3.4f, 6), Vector3(1.7f, 0.9f, 2)}) {
    camera->Host().Transform().SetPosition(eye);
    camera->Host().Transform().LookAt({0, 0.7f, 0});
    RunFor(0.1);
    EXPECT_GT(highest(), 0) << eye.y;
    EXPECT_LT(highest(), 0.2f) << eye.y;
  }
}

}  // namespace
}  // namespace Game
