// Each button and each list of each scene, as a finger meets them. Popups have the same in PopupLooksTest.
#include "tests/support/EveryButton.h"

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleDress.h"
#include "characters/MivoRoleEntity.h"
#include "game/activities/CategoryButton.h"
#include "game/contest/ContestCategoryButton.h"
#include "game/contest/ContestSignals.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

using testing::IsEmpty;

struct Place {
  std::string name;
  MivoSceneID scene;
  ContestStep step = ContestStep::None;
};
void PrintTo(const Place& place, std::ostream* out) {
  *out << place.name;
}

class EveryButtonTest : public ActivityTest {
 protected:
  static void ExpectAnswers(const std::string& picture) {
    Picture("every-" + picture);
    EXPECT_THAT(EveryButton::DeadParts(), IsEmpty()) << picture;
    EXPECT_THAT(EveryButton::SmallParts(), IsEmpty()) << picture;
    EXPECT_THAT(EveryButton::LostItems(), IsEmpty()) << picture;
  }
  // The tabs of a list.
  static std::vector<Ref<SceneObject>> Tabs() {
    std::vector<Ref<SceneObject>> tabs;
    for (const auto& tab : Scenes::FindComponents<CategoryButton>()) tabs.push_back(tab->Host());
    for (const auto& tab : Scenes::FindComponents<ContestCategoryButton>()) tabs.push_back(tab->Host());
    std::erase_if(tabs, [](const Ref<SceneObject>& tab) {
      const Ref<SceneObject> hit = Pointers::Hit(Play::PointOf(*tab));
      return !hit || !hit->IsBelow(*tab);  // out of sight
    });
    return tabs;
  }
  // Where the interface reaches the left or right edge of the screen.
  static std::vector<Vector2> AtTheEdges() {
    std::vector<Vector2> places;
    for (const int x : {0, Screen::Width() - 1}) {
      for (int y = 24; y < Screen::Height(); y += 48) {
        if (Pointers::Hit({x, y})) places.emplace_back(x, y);
      }
    }
    return places;
  }
  // As a tap does, or the video that some tabs want.
  static void Choose(const SceneObject& tab) {
    const auto lock = tab.Find<GameButtonStateControl>();
    lock ? lock->OnRvReleased() : Play::Tap(tab);
  }
};

class SceneButtonsTest : public EveryButtonTest,
                         public testing::WithParamInterface<std::tuple<GameRoleID, Place>> {
 protected:
  void GoThere() {
    const auto& [role, place] = GetParam();
    Open("CoverPage");
    Record().SetShowCompleteTimes(8);
    Enter(place.scene, place.scene == MivoSceneID::DressUp ? "Dressup" : EnumName(place.scene), role,
          kAfterTutorial);
    if (place.step != ContestStep::None)
      MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(place.step);
    RunFor(2);
    ExpectOwnMoves();
  }

 private:
  // Girls and boys move each in their own way, but for how they wait on the stage.
  static void ExpectOwnMoves() {
    for (const auto& role : Scenes::FindComponents<MivoRoleEntity>()) {
      const auto clip = role->Animation()->CurrAnimData();
      if (!clip || clip->AssetsPath.find("player") == std::string::npos) continue;
      if (clip->AnimName.starts_with("wait_")) continue;
      const bool isBoy = std::ranges::any_of(role->Dress()->GetAllDressIds(),
                                             [](const std::string& id) { return id.starts_with("boy_"); });
      EXPECT_EQ(clip->AssetsPath.find("player01@") != std::string::npos, isBoy)
          << role->Host().Name() << " " << clip->AssetsPath;
    }
  }
};

TEST_P(SceneButtonsTest, AnswerWhereverTheyAreSeen) {
  const auto& [role, place] = GetParam();
  const std::string picture = place.name + "-" + EnumName(role);
  GoThere();
  phone.Answer("RewardedAds.show", false);  // the last item of a list may ask for a video
  ExpectAnswers(picture);
  for (const Ref<SceneObject>& tab : Tabs()) {
    Choose(*tab);
    RunFor(1.5);
    Picture("every-" + picture + "-" + tab->Name());
    EXPECT_THAT(EveryButton::LostItems(), IsEmpty()) << tab->Name();
  }
  // However the phone is turned. What reaches the screen's edge does so below a notch, too.
  Screen::Simulate(1664, 768);
  RunFor(1);
  const std::vector<Vector2> edges = AtTheEdges();
  for (const float left : {100.0f, 0.0f}) {
    Screen::Simulate(1664, 768, Rect{left, 0, 1564, 768});
    RunFor(1);
    Picture("every-" + picture + (left > 0 ? "-notch-left" : "-notch-right"));
    EXPECT_THAT(EveryButton::HiddenByNotch(), IsEmpty()) << left;
    for (const Vector2& place : edges) EXPECT_TRUE(Pointers::Hit(place)) << place.x << ", " << place.y;
  }
}

INSTANTIATE_TEST_SUITE_P(
    GirlAndBoy, SceneButtonsTest,
    testing::Combine(testing::Values(GameRoleID::Mivo, GameRoleID::Vade),
                     testing::Values(Place("Cover", MivoSceneID::CoverPage), Place("Map", MivoSceneID::Map),
                                     Place("DressUp", MivoSceneID::DressUp),
                                     Place("DanceStudio", MivoSceneID::DanceStudio),
                                     Place("Makeup", MivoSceneID::Makeup), Place("Photo", MivoSceneID::Photo),
                                     Place("Clinic", MivoSceneID::Clinic), Place("Spa", MivoSceneID::Spa),
                                     Place("TeamClub", MivoSceneID::TeamClub),
                                     Place("Stage", MivoSceneID::Contest),
                                     Place("Moves", MivoSceneID::Contest, ContestStep::DesignDance))),
    [](const auto& info) { return EnumName(std::get<0>(info.param)) + std::get<1>(info.param).name; });

// From a step of the battle it leads to the one before.
TEST_P(SceneButtonsTest, TheBackKeyLeadsToTheMap) {
  if (std::get<Place>(GetParam()).scene == MivoSceneID::CoverPage) return;  // there it ends the game
  GoThere();
  for (int i = 0; i < 2 && Scenes::Name() != "Map"; ++i) {
    Play::PressKey(Key::Escape);
    RunFor(5);
  }
  EXPECT_EQ(Scenes::Name(), "Map");
}

// The first choice of the game: girl or boy, and then a look.
TEST_F(EveryButtonTest, OfTheFirstChoice) {
  Enter(MivoSceneID::Map, "Map", GameRoleID::Mivo, -2);
  for (const char* button : {"Girl", "Boy", "ButtonNext", "Select3"}) {
    RunFor(2);
    ExpectAnswers(std::string("choice-") + button);
    Play::Tap(FindByKey<MivoUINormalButton>(button)->Host());
  }
}

// On the card that tells them.
TEST_F(EveryButtonTest, OfTheTasks) {
  Enter(MivoSceneID::TeamClub, "TeamClub", GameRoleID::Mivo, kAfterTutorial);
  Scenes::FindComponent<ChallengePanel>()->ShowPopup(Vector3(0), 0, nullptr, false);
  RunFor(1);
  ExpectAnswers("tasks");
}

}  // namespace
}  // namespace Game
