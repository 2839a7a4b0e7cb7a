#include "game/activities/photo/GamePhotoSceneManage.h"

#include "characters/MivoRoleEntity.h"
#include "game/activities/photo/GamePhotoBgImageView.h"
#include "game/activities/photo/PhotoStudioPhotoPrefabView.h"
#include "game/progress/GameChallengeControl.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

class PhotoTest : public ActivityTest {
 protected:
  PhotoTest() {
    if (const char* home = std::getenv("HOME")) home_ = home;
    ::setenv("HOME", Folder().c_str(), 1);
  }
  ~PhotoTest() override { ::setenv("HOME", home_.c_str(), 1); }

  void Enter(GameRoleID role) {
    ActivityTest::Enter(MivoSceneID::Photo, "Photo", role, kAfterTutorial);
    RunFor(1);
  }
  // Active or not.
  static Ref<SceneObject> Part(std::string_view name) { return Scenes::Find("iphonexAdapt")->Child(name); }
  static Ref<SceneObject> PopupPart(std::string_view name) {
    return Scenes::FindComponents<PhotoStudioPhotoPrefabView>().front()->Host().FindNamed(name);
  }
  std::vector<std::string> Photos() const { return Files::List(Folder() / "Pictures"); }

 private:
  std::string home_;
};

class PhotoRoadTest : public Both<PhotoTest> {};
INSTANTIATE_TEST_SUITE_P(GirlAndBoy, PhotoRoadTest, kBoth);

TEST_P(PhotoRoadTest, TheFirstPhotoCompletesTheTask) {
  const std::string who(EnumName(GetParam()));
  Enter(GetParam());
  Picture(who + "-start");
  Play::Tap(Part("ScreenShot"));
  WaitFor([&] { return !Photos().empty(); }, 5);
  Picture(who + "-photo");
  Play::Tap(PopupPart("Close"));
  RunFor(3);
  Picture(who + "-done");
  EXPECT_TRUE(Part("NextButton")->Active());
  Play::Tap(Part("NextButton"));
  WaitForScene("Map");
}

}  // namespace
}  // namespace Game
