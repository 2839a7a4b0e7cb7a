// Small things of the contest, each in a scene of its own.
#include <SDL.h>

#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"
#include "game/contest/ContestGlobalData.h"
#include "game/contest/ContestWidgets.h"
#include "game/contest/GameCameraAniControl.h"
#include "game/contest/ResultViews.h"
#include "game/progress/CountryJsonData.h"
#include "studio/texts/MivoLocalization.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

class WidgetsTest : public ActivityTest {
 protected:
  WidgetsTest() { Open("CoverPage"); }

  static std::string Text(const Ref<SceneObject>& object) { return object->Get<Label>()->Text(); }
  static const ListOf<GameSkillsData>& Moves() {
    return MivoRoot::GetInstance<ContestGlobalData>()->GameSkillsConfigDatas(RoleGender::Female);
  }
  // What the mouse does in the next frame.
  void MoveMouse(std::uint32_t event, float x, float y) {
    SDL_Event report{};
    report.type = event;
    if (event == SDL_MOUSEMOTION) {
      report.motion.x = static_cast<int>(x);
      report.motion.y = static_cast<int>(y);
    } else if (event == SDL_MOUSEWHEEL) {
      report.wheel.y = static_cast<int>(y);
      report.wheel.preciseY = y;
    } else {
      report.button.button = SDL_BUTTON_RIGHT;
    }
    SDL_PushEvent(&report);
    Input::Poll();
    Frames(1);
  }
};

TEST_F(WidgetsTest, ALockedSceneTellsHowManyStarsAreThere) {
  Record().SetCurrentStar(2);
  LoadScene(R"({"objects": [{"name": "Stars", "components": [
    {"AppModalView": {}},
    {"NoStarPopup": {"modalView": ".", "progressBar": "Stars/Bar", "progressText": "Stars/Text"}}],
    "children": [{"name": "Bar", "components": [{"Image": {}}]},
                 {"name": "Text", "components": [{"Label": {}}]}]}]})");
  Frames(2);
  EXPECT_EQ(Text(Find("Stars/Text")), "2/3");
  EXPECT_NEAR(Find("Stars/Bar")->Get<Image>()->Fill(), 2 / 3.0, 0.001);
}

TEST_F(WidgetsTest, TheNextEventIsNamedAfterTheBattlesBefore) {
  Record().SetShowCompleteTimes(2);
  LoadScene(R"({"objects": [{"name": "Tips", "components": [
    {"ContestEventTipsControl": {"eventText": "Tips/Panel/Text", "mainPanel": "Tips/Panel"}}],
    "children": [{"name": "Panel", "children": [{"name": "Text", "components": [{"Label": {}}]}]}]}]})");
  Frames(2);
  const Ref<SceneObject> panel = Scenes::Find("Tips")->Child("Panel"), text = panel->Child("Text");
  const auto tips = Scenes::FindComponent<ContestEventTipsControl>();
  EXPECT_FALSE(panel->Active());
  EXPECT_EQ(Text(text), "Next up: School Show");
  tips->Show();
  EXPECT_TRUE(panel->Active());
  tips->UpdateLabel(0);
  EXPECT_EQ(Text(text), "Next up: School Show");
  std::set<std::string> later;
  for (int i = 0; i < 200; ++i) {
    tips->UpdateLabel(6);
    later.insert(Text(text));
  }
  EXPECT_EQ(later.size(), 7u);
  EXPECT_TRUE(later.contains("Next up: Rainbow Parade"));
}

TEST_F(WidgetsTest, AFlagOfThePlayersCountryWavesOnEachStage) {
  const auto countries = MivoRoot::GetInstance<CountryJsonData>();
  for (const std::string stage : {"day_scene", "night_scene"}) {
    countries->SetRecordCountryIndex(countries->CountryCodeToIndex("JP"));
    LoadScene(R"({"objects": [{"name": "Stage", "extends": "Scene/)" + stage + R"("}]})");
    Frames(2);
    const auto flag = Scenes::FindComponent<FlagControl>();
    ASSERT_TRUE(flag) << stage;
    const auto cloth = flag->Host().Get<Renderer>()->Materials().at(0)->Texture();
    ASSERT_TRUE(cloth);
    EXPECT_EQ(cloth, Resources::Load<Texture>("Flags/jp"));
  }
}

TEST_F(WidgetsTest, ACountryIsFoundByItsPlaceCodeAndFlag) {
  const auto countries = MivoRoot::GetInstance<CountryJsonData>();
  const int last = countries->GetCountryCount() - 1;
  ASSERT_GT(last, 0);
  EXPECT_EQ(countries->CountryCodeToIndex(countries->GetCountryCode(last)), last);
  EXPECT_EQ(countries->CountryIconNameToIndex(countries->GetCountryIcon(last)), last);
  EXPECT_EQ(countries->GetCountryIcon("US"), "Flags/us");
  EXPECT_EQ(countries->GetCountryName(last + 1), "");
  EXPECT_EQ(countries->GetCountryIcon("?"), "");
  EXPECT_EQ(countries->CountryCodeToIndex("?"), 0);
}

TEST_F(WidgetsTest, TheMouseLooksFromAllSides) {
  LoadScene(
      R"({"objects": [{"name": "Doll", "transform": {"position": [1, 0, 0]}}, {"name": "Eye", "components": [
    {"MouseFollowRotation": {"target": "Doll", "needDamping": false, "distance": 4}}]}]})");
  Frames(2);
  const Transform& eye = Find("Eye")->Transform();
  const auto expectPlace = [&](Vector3 place) {
    EXPECT_LT(glm::distance(eye.Position(), place), 0.01f) << eye.Position().x << " " << eye.Position().z;
    EXPECT_LT(glm::distance(eye.Position() + eye.Forward() * glm::distance(place, {1, 0, 0}), {1, 0, 0}),
              0.01f);
  };
  expectPlace({1, 0, -4});
  MoveMouse(SDL_MOUSEMOTION, 100, 100);
  expectPlace({1, 0, -4});
  MoveMouse(SDL_MOUSEBUTTONDOWN, 0, 0);
  MoveMouse(SDL_MOUSEMOTION, 325, 100);  // a quarter of the way round
  expectPlace({-3, 0, 0});
  MoveMouse(SDL_MOUSEBUTTONUP, 0, 0);
  MoveMouse(SDL_MOUSEWHEEL, 0, 1);
  expectPlace({-2, 0, 0});
  MoveMouse(SDL_MOUSEWHEEL, 0, 9);
  expectPlace({-1, 0, 0});  // no nearer
}

// Steps of physics are rarer than frames: in some the camera stands still.
TEST_F(WidgetsTest, CamerasRideOnTheirRigsAsThoseWant) {
  for (const bool isPhysical : {false, true}) {
    const std::string mode = isPhysical ? "AnimatePhysics" : "Normal";
    LoadScene(R"({"objects": [{"name": "Camera", "components": [{"Camera": {}}]},
      {"name": "Rig", "extends": "CameraAnim/left_1",
       "components": [{"GameCameraAniControl": {"mode": ")" +
              mode + R"("}}]}]})");
    const auto camera = Find("Camera")->Get<Camera>();
    GameCameraAniControl::mainCamera = camera;
    Find("Rig")->Get<GameCameraAniControl>()->Play();
    RunFor(0.5);
    int still = 0;
    for (int frame = 0; frame < 60; ++frame) {
      const Vector3 before = camera->Host().Transform().Position();
      Frames(1);
      still += camera->Host().Transform().Position() == before;
    }
    EXPECT_EQ(still, isPhysical ? 10 : 0);
  }
}

TEST_F(WidgetsTest, TheCameraMovesAsLongAsTheDancers) {
  ASSERT_FALSE(Moves().empty());
  for (const auto& move : Moves()) {
    for (int dancers = 1; dancers <= 3; ++dancers) {
      const std::string path = move->AniCameraPath + "_" + std::to_string(dancers);
      const auto rig = GameCameraAniControl::CreateCameraAnim(path, Find("Scene")->Transform());
      EXPECT_NEAR(rig->Length(), move->AniTime, 0.05) << move->AnimName << " " << path;
    }
  }
}

// A child who cannot read finds a move by its button. About ten of them can be seen at once.
TEST_F(WidgetsTest, MovesThatAreSeenTogetherDoNotLookAlike) {
  constexpr int kStep = 6;
  constexpr std::size_t kTogether = 10;
  std::vector<std::shared_ptr<Texture>> buttons;
  for (const auto& move : Moves()) {
    buttons.push_back(Resources::Load<Texture>(move->IconPath));
    ASSERT_TRUE(buttons.back()) << move->IconPath;
  }
  const auto difference = [](const Texture& one, const Texture& other) {
    int points = 0, others = 0;
    for (int y = 0; y < one.Height(); y += kStep) {
      for (int x = 0; x < one.Width(); x += kStep, ++points) {
        const Colour a = one.Pixel(x, y), b = other.Pixel(x, y);
        others += std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) > 0.5f;
      }
    }
    return static_cast<float>(others) / static_cast<float>(points);
  };
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    for (std::size_t j = i + 1; j < std::min(i + kTogether, buttons.size()); ++j)
      EXPECT_GT(difference(*buttons[i], *buttons[j]), 0.05f) << i + 1 << " and " << j + 1;
  }
}

// A player must not meet what only developers need.
TEST_F(WidgetsTest, DevelopersToolsGo) {
  LoadScene(R"({"objects": [{"name": "Wins", "components": [{"DebugFunction": {}}]},
    {"name": "Debug", "components": [{"DebugButtonControl": {"mainPlane": "Debug/Panel"}}],
     "children": [{"name": "Panel"}]}]})");
  Frames(3);
  EXPECT_FALSE(Scenes::Find("Wins"));
  EXPECT_EQ(Find("Debug")->ChildCount(), 0);
}

// The player waits for the judges, or does not.
TEST_F(WidgetsTest, JudgesGiveTheirMarks) {
  for (const bool isSkipped : {false, true}) {
    LoadScene(R"({"objects": [{"name": "Judges", "components": [
      {"AppModalView": {}},
      {"FinalScorePopup": {"bars": ["Judges/Style"], "medals": ["Judges/Medal"], "fansText": "Judges/Fans",
                           "closeButton": "Judges/Close"}}],
      "children": [
        {"name": "Style", "components": [{"Image": {}}, {"Label": {}},
                                         {"ScoreProgress": {"text": "Judges/Style", "bar": "Judges/Style"}}]},
        {"name": "Medal", "components": [{"Label": {}}, {"ShowNpcMedal": {"scoreText": "Judges/Medal"}}]},
        {"name": "Fans", "components": [{"Label": {}}]},
        {"name": "Close"}]}]})");
    Find("Judges")->Get<FinalScorePopup>()->SetScore({100, 100, 100}, 700);
    RunFor(0.8);
    EXPECT_EQ(Text(Find("Judges/Fans")), "+0");
    if (isSkipped) {
      Input::Simulate({}, {Key::Escape});
    } else {
      RunFor(4);
    }
    RunFor(1);
    EXPECT_TRUE(Scenes::Find("Judges/Close")) << isSkipped;
    EXPECT_EQ(Text(Find("Judges/Fans")), "+700");
    EXPECT_EQ(Text(Find("Judges/Style")), "100");
    EXPECT_EQ(Text(Find("Judges/Medal")), "10.0");
  }
}

}  // namespace
}  // namespace Game
