#include "startup/SplashScreen.h"

#include "engine/view/Screen.h"
#include "engine/view/View.h"
#include "tests/kernel/KernelTest.h"
#include "tests/support/Play.h"

namespace Orvane {
namespace {

using testing::ElementsAre;

class SplashScreenTest : public KernelTest {
 protected:
  SplashScreenTest() {
    RegisterViewTypes();
    Screen::Simulate(80, 80);
    const auto parent = SceneObject::Create("Boot");
    const auto object = SceneObject::Create("Splash", parent);
    renderer_ = object->Add<WorldSprite>();
    splash_ = object->Add<SplashScreen>();
    splash_->Done().Add([this] { ++done_; });
    splash_->Parallelize([this] { return isLoaded_; }, -1, "load");
  }

  // Their pictures are green.
  void AddSegments(int count) {
    for (int i = 0; i < count; ++i) {
      const auto texture = std::make_shared<Texture>(100, 200 + 100 * i);
      texture->SetPixels(
          std::vector(100 * (200 + 100 * static_cast<std::size_t>(i)), Colour32(0, 255, 0, 255)));
      splash_->segments.push_back({std::make_shared<Sprite>(texture), 1});
    }
  }
  // The number of the picture that is shown, in steps of half a second.
  std::vector<int> Watch(int steps) {
    std::vector<int> shown;
    for (int i = 0; i < steps; ++i) {
      RunFor(0.5);
      const auto found = std::ranges::find(splash_->segments, renderer_->Sprite(),
                                           &SplashScreen::SplashScreenSegment::sprite);
      shown.push_back(static_cast<int>(found - splash_->segments.begin()));
    }
    return shown;
  }

  Ref<SplashScreen> splash_;
  Ref<WorldSprite> renderer_;
  bool isLoaded_ = false;
  int done_ = 0;
};

TEST_F(SplashScreenTest, ShowsPicturesWhileThereIsWork) {
  AddSegments(3);
  EXPECT_THAT(Watch(8), ElementsAre(0, 0, 1, 1, 2, 2, 2, 2)) << "the last one stays";
  EXPECT_NEAR(Scenes::FindComponent<Camera>()->Size(), 2, 0.01) << "400 pixels are 4 units";
  EXPECT_EQ(done_, 0);
  isLoaded_ = true;
  RunFor(1);
  EXPECT_EQ(done_, 1);
}

TEST_F(SplashScreenTest, BeginsAgainWhenItIsCyclic) {
  AddSegments(2);
  splash_->cyclic = true;
  EXPECT_THAT(Watch(7), ElementsAre(0, 0, 1, 1, 0, 0, 1));
}

TEST_F(SplashScreenTest, ChangesPicturesThroughItsEffect) {
  AddSegments(2);
  splash_->transition = {std::make_shared<Material>("CrossFade"), 2};
  Frames(5);
  const auto processor = Scenes::FindComponent<ShaderProcessor>();
  ASSERT_TRUE(processor);
  EXPECT_EQ(processor->material->Number("_now"), 2) << "the first one is there at once";
  RunFor(3);
  EXPECT_NEAR(processor->material->Number("_now"), 1, 0.2);
  EXPECT_TRUE(renderer_->Sprite() == splash_->segments[1].sprite);
}

// The camera has come closer to it since it was made.
TEST_F(SplashScreenTest, FadesThePictureThatIsOnTheScreen) {
  AddSegments(2);
  splash_->transition = {std::make_shared<Material>("CrossFade"), 2};
  for (const double seconds : {2.2, 1.0, 2.0}) {  // as it begins, in its middle, and after the last one
    RunFor(seconds);
    EXPECT_NEAR(Play::Picture()->Pixel(40, 2).g, 1, 0.02);
  }
}

TEST_F(SplashScreenTest, ItsParentMayBeTheCamera) {
  renderer_->Host().Parent()->Add<Camera>();
  AddSegments(1);
  RunFor(0.5);
  EXPECT_EQ(Scenes::FindComponents<SplashScreen>().size(), 1u);
  EXPECT_NEAR(Play::Picture()->Pixel(40, 40).g, 1, 0.02) << "and sees it";
  isLoaded_ = true;
  RunFor(1);
  EXPECT_EQ(done_, 1);
}

TEST_F(SplashScreenTest, EndsWithoutPictures) {
  RunFor(1);
  EXPECT_EQ(done_, 0);
  isLoaded_ = true;
  Frames(3);
  EXPECT_EQ(done_, 1);
}

}  // namespace
}  // namespace Orvane
