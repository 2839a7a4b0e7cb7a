#include "engine/assets/Resources.h"
#include "engine/motion/Motion.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Image.h"
#include "game/shell/Shell.h"
#include "tests/support/Play.h"

namespace engine {
namespace {

// The cover page as it ships.
class CoverPageTest : public PlayTest {
 protected:
  CoverPageTest() {
    RegisterMotionTypes();
    RegisterSoundTypes();
    RegisterShellTypes();
    Files::SetPackagedFolder(std::filesystem::absolute("package"));
    Resources::Reset();
  }
  ~CoverPageTest() override { Files::SetPackagedFolder({}); }

  void Open() {
    Scenes::Load("CoverPage");
    RunFor(1.1);  // until the start button has its size
  }

  static std::string Picture(const Ref<SceneObject>& object) {
    return object->Get<Image>()->Sprite()->AssetPath();
  }

  // What an interface object covers, in pixels.
  static Rect Covered(const Ref<SceneObject>& object) {
    const Rect area = UiRect::Of(*object)->Area();
    const Ref<Camera> camera = Canvas::Above(*object)->Camera();
    const Vector2 low(camera->WorldToScreen(object->Transform().ToWorld({area.Low(), 0})));
    const Vector2 high(camera->WorldToScreen(object->Transform().ToWorld({area.High(), 0})));
    return {low.x, low.y, high.x - low.x, high.y - low.y};
  }
};

TEST_F(CoverPageTest, ButtonsReactAtOnceAndAreHeard) {
  Open();
  const auto click = Find("Click")->Get<SoundSource>();
  for (const std::string path : {"Interface/Start/Play", "Interface/Corners/Language"}) {
    const auto button = Find(path);
    const std::string rest = Picture(button);
    click->Stop();
    Play::Press(Play::PointOf(*button));
    EXPECT_EQ(Picture(button), rest + "-pressed");
    EXPECT_TRUE(click->Playing()) << path;
    RunFor(0.2);
    EXPECT_FLOAT_EQ(button->Transform().LocalScale().x, 1.1f) << path;
    // Also a finger that changes its mind leaves the button as it was.
    Play::Move({10, 300});
    Play::Release({10, 300});
    RunFor(0.2);
    EXPECT_EQ(Picture(button), rest);
    EXPECT_FLOAT_EQ(button->Transform().LocalScale().x, 1) << path;
  }
}

TEST_F(CoverPageTest, SwitchesTheMusicOffAndOn) {
  Open();
  const auto music = Find("Music source")->Get<SoundSource>();
  const auto button = Find("Interface/Corners/Music");
  EXPECT_TRUE(music->Playing());
  const std::string on = Picture(button);
  Play::Tap(button);
  EXPECT_TRUE(music->Mute());
  EXPECT_NE(Picture(button), on);
  Play::Tap(button);
  EXPECT_FALSE(music->Mute());
  EXPECT_EQ(Picture(button), on);
}

// From a tablet to the longest phone with a notch.
TEST_F(CoverPageTest, FitsEveryScreen) {
  struct Size {
    int width, height;
    Rect safeArea;
  };
  for (const Size& size : {Size{400, 300, {0, 0, 400, 300}}, Size{480, 270, {0, 0, 480, 270}},
                           Size{600, 270, {33, 8, 567, 262}}}) {
    SCOPED_TRACE(testing::Message() << size.width << " x " << size.height);
    Screen::Simulate(size.width, size.height, size.safeArea);
    Open();
    for (const std::string name : {"Intro", "Language", "Music", "Privacy"}) {
      const Rect button = Covered(Find("Interface/Corners/" + name));
      EXPECT_TRUE(size.safeArea.Contains(button.Low()) && size.safeArea.Contains(button.High())) << name;
    }
    const Rect picture = Covered(Find("Background/Picture"));
    EXPECT_LE(picture.x, 0.5f);
    EXPECT_GE(picture.x + picture.width, static_cast<float>(size.width) - 0.5f);

    // Dancers stay in sight with both hands, and their faces beside the title.
    const auto eye = Find("Main Camera")->Get<Camera>();
    const Rect title = Covered(Find("Background/Title"));
    const Rect screen{0, 0, static_cast<float>(size.width), static_cast<float>(size.height)};
    for (int beat = 0; beat < 8; ++beat) {
      RunFor(0.5);
      for (const std::string doll : {"Girl", "Boy"}) {
        const auto place = [&](std::string_view joint) {
          return Vector2(eye->WorldToScreen(Find(doll)->FindNamed(joint)->Transform().Position()));
        };
        EXPECT_TRUE(screen.Contains(place("Bip001 L Hand"))) << doll << ", beat " << beat;
        EXPECT_TRUE(screen.Contains(place("Bip001 R Hand"))) << doll << ", beat " << beat;
        EXPECT_FALSE(title.Contains(place("Bip001 Head"))) << doll << ", beat " << beat;
      }
    }
  }
}

}  // namespace
}  // namespace engine
