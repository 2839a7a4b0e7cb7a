#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleEntity.h"
#include "engine/ui/Image.h"
#include "engine/view/Renderer.h"
#include "game/progress/GameGlobalData.h"
#include "scenes-ui/SoundManager.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoSceneSwitchControl.h"
#include "studio/sound/MivoAudio.h"
#include "tests/support/ProgramTest.h"

namespace engine {
namespace {

using Orvane::SoundLayer;
using Tamsel::MivoAudio;
using Tamsel::MivoMainController;

// The cover page as the player gets it.
class CoverPageTest : public ProgramTest {
 protected:
  void OpenCover() {
    Open("CoverPage");
    RunFor(1.3);  // until the start button has its size
  }

  static std::string Picture(const Ref<SceneObject>& object) {
    return object->Get<Image>()->Sprite()->AssetPath();
  }
  static bool IsHeard(const std::string& sound, SoundLayer layer) {
    return Tamsel::MivoRoot::GetInstance<Orvane::SoundManager>()->IsClipPlaying("Sounds/" + sound, layer);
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
  OpenCover();
  struct Case {
    std::string button, picture;
  };
  for (const auto& [path, picture] : {Case{"Interface/Start", "Interface/Start/Play"},
                                      Case{"Interface/Corners/Privacy", "Interface/Corners/Privacy/Picture"},
                                      Case{"Interface/Corners/Music", "Interface/Corners/Music"}}) {
    const auto button = Find(path), image = Find(picture);
    const std::string rest = Picture(image);
    EXPECT_FALSE(IsHeard("sound_effect/button_click_01", SoundLayer::Main)) << path;
    Play::Press(Play::PointOf(*image));
    EXPECT_EQ(Picture(image), rest + "-pressed");
    EXPECT_TRUE(IsHeard("sound_effect/button_click_01", SoundLayer::Main)) << path;
    RunFor(0.1);
    EXPECT_GT(button->Transform().LocalScale().x, 1.03f) << path;
    // Also a finger that changes its mind leaves the button as it was.
    Play::Move({10, 300});
    Play::Release({10, 300});
    RunFor(1);
    EXPECT_EQ(Picture(image), rest);
  }
}

TEST_F(CoverPageTest, WhoIsTappedAnswersAndDancesOn) {
  OpenCover();
  const auto clip = [this](const std::string& who) {
    return Find(who)->Get<Tamsel::MivoRoleEntity>()->Animation()->CurrAnimData();
  };
  const auto girl = clip("Mivo"), boy = clip("Vade");
  Play::Tap(Camera::Main()->WorldToScreen(Find("Vade")->FindNamed("Bip001 Head")->Transform().Position()));
  EXPECT_EQ(clip("Mivo"), girl);
  EXPECT_NE(clip("Vade"), boy);
  WaitFor([&] { return clip("Vade") == boy; }, 10);
}

// The other one waits for the next visit.
TEST_F(CoverPageTest, OnlyThePlayersOwnDancerGoesOn) {
  for (const auto role : {Game::GameRoleID::Mivo, Game::GameRoleID::Vade}) {
    OpenCover();
    Global().SetCurGameRoleId(role);
    OpenCover();
    const auto girl = Find("Mivo"), boy = Find("Vade");
    EXPECT_TRUE(girl->Active() && boy->Active());
    MivoMainController::EnterScene(MivoSceneID::DressUp);
    WaitForScene("Dressup");
    const bool isGirl = role == Game::GameRoleID::Mivo;
    const auto [own, other] = isGirl ? std::pair(girl, boy) : std::pair(boy, girl);
    EXPECT_TRUE(own->Active());
    ASSERT_TRUE(other);
    EXPECT_FALSE(other->Active());
    EXPECT_EQ(other->Transform().LocalPosition(), Vector3(0));
  }
}

TEST_F(CoverPageTest, SwitchesTheSoundOffAndOn) {
  OpenCover();
  EXPECT_TRUE(IsHeard("bgm/groove_rivals_2_map_music", SoundLayer::Music));
  const auto button = Find("Interface/Corners/Music");
  const std::string on = Picture(button);
  Play::Tap(button);
  EXPECT_FALSE(MivoAudio::IsOn());
  EXPECT_NE(Picture(button), on);
  Play::Tap(button);
  EXPECT_TRUE(MivoAudio::IsOn());
  EXPECT_EQ(Picture(button), on);
}

// The loading screen hides the whole change and leaves nothing behind.
TEST_F(CoverPageTest, TheCurtainClosesBetweenTwoScenes) {
  OpenCover();
  const auto old = Find("Scene");
  MivoMainController::EnterScene(MivoSceneID::CoverPage);
  // Its halves are not drawn while the loading page covers them.
  const auto isClosed = [] {
    const auto cloth = Scenes::Find("Curtain/Cloth");
    return cloth && Covered(cloth->Child("Left")).High().x >= Covered(cloth->Child("Right")).x - 0.5f;
  };
  Frames(2);
  EXPECT_FALSE(isClosed());
  while (old) {
    Frames(1);
    if (!old) EXPECT_TRUE(isClosed());
  }
  WaitFor([] { return !MivoMainController::SceneSwitchControl(); });
  Frames(2);
  EXPECT_FALSE(Scenes::Find("Visuals"));
  EXPECT_TRUE(MivoMainController::Instance()->TouchEnable());
  EXPECT_EQ(Scenes::Name(), "CoverPage");
}

// What it hides is not drawn, and nobody sees a difference.
// Soft edges on the screen's border may let the last of 255 steps through, and the processor rounds by up
// to three where it draws a picture row by row.
bool LooksLike(const std::vector<Colour32>& a, const std::vector<Colour32>& b) {
  const auto isNear = [](int x, int y) { return std::abs(x - y) <= 3; };
  return std::ranges::equal(a, b, [isNear](const Colour32& x, const Colour32& y) {
    return isNear(x.r, y.r) && isNear(x.g, y.g) && isNear(x.b, y.b);
  });
}

TEST_F(CoverPageTest, NothingBehindTheClosedCurtainIsDrawn) {
  for (const auto& [width, height] : {std::pair(400, 300), std::pair(481, 270), std::pair(600, 270)}) {
    Screen::Simulate(width, height);
    OpenCover();
    MivoMainController::EnterScene(MivoSceneID::CoverPage);
    RunFor(1);  // closed, with all that is seen before it, and the old scene still behind
    const Ref<Camera> camera = Canvas::Above(*Find("Curtain/Cloth"))->Camera();
    Play::Picture();  // how soft a picture's edges are is known once it was drawn
    const auto alone = Play::Picture()->Pixels();
    const int calls = Drawing::LastFrame().drawCalls;
    camera->SetClear(CameraClear::Depth);
    EXPECT_TRUE(LooksLike(Play::Picture()->Pixels(), alone)) << width;
    EXPECT_GT(Drawing::LastFrame().drawCalls, calls + 10);
    WaitFor([] { return !MivoMainController::SceneSwitchControl(); });
    Frames(1);
  }
}

// Nor what it hides on its way.
TEST_F(CoverPageTest, TheSceneIsDrawnOnlyBetweenTheHalvesOfTheCurtain) {
  for (const auto& [width, height] : {std::pair(400, 300), std::pair(600, 250)}) {
    Screen::Simulate(width, height);
    OpenCover();
    MivoMainController::EnterScene(MivoSceneID::CoverPage);
    RunFor(0.2);
    const Ref<Camera> camera = Canvas::Above(*Find("Curtain/Cloth"))->Camera();
    Play::Picture();  // how soft a picture's edges are is known once it was drawn
    const auto between = Play::Picture()->Pixels();
    EXPECT_LT(camera->Gap().width, 0.5f);
    EXPECT_GT(camera->Gap().width, 0.2f);
    camera->SetGap({0, 0, 1, 1});
    EXPECT_TRUE(LooksLike(Play::Picture()->Pixels(), between)) << width;
    WaitFor([] { return !MivoMainController::SceneSwitchControl(); });
    Frames(1);
  }
}

// Whether a camera sees them is told from their bones: nothing of them may reach further.
TEST_F(CoverPageTest, DancersStayWithinTheirReach) {
  OpenCover();
  std::size_t parts = 0;
  for (int beat = 0; beat < 20; ++beat) {
    RunFor(0.3);
    for (const auto& part : Scenes::FindComponents<SkinRenderer>()) {
      const Bounds shape = part->Bounds(), reach = part->Reach();
      const Vector3 inside = glm::min(shape.low - reach.low, reach.high - shape.high);
      EXPECT_GT(std::min({inside.x, inside.y, inside.z}), -0.001f) << part->Host().Path();
      EXPECT_LT(glm::length(reach.Size()), 3 * glm::length(shape.Size()) + 0.5f) << part->Host().Path();
      ++parts;
    }
  }
  EXPECT_GT(parts, 100u);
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
    OpenCover();
    for (const std::string name : {"Intro", "Music", "Privacy", "Terms"}) {
      const Rect button = Covered(Find("Interface/Corners")->Child(name));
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
      for (const std::string doll : {"Mivo", "Vade"}) {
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
