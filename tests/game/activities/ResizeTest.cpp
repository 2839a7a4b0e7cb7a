// A window that is drawn larger or smaller, and a phone that is turned or unfolded: what is seen then is the
// same as if the game had come there on such a screen.
#include <map>

#include "characters/MivoRoleEntity.h"
#include "engine/view/Camera.h"
#include "game/common/ChallengePanel.h"
#include "game/contest/ContestSignals.h"
#include "game/contest/TrophyPopupControl.h"
#include "studio/screens/MivoUINormalButton.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

struct Situation {
  std::string name;
  MivoSceneID scene;
  std::string sceneName;
  std::function<void()> begin = [] {};
};

void OpenChallenge() {
  Play::Tap(Scenes::Find("SceneManager/UI/Camera_UI/Canvas_UI/adapt/Base/Anchor_MiddleRight/Trophy01"));
}

// After a while a hand shows what to do.
void Rest() {
  for (int i = 0; i < 7 * 60; ++i) FrameLoop::Step();
}

void ShowTasks() {
  Scenes::FindComponent<ChallengePanel>()->ShowPopup(Vector3(0), 0, nullptr, false);
}

void ChooseMoves() {
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::DesignDance);
}

void ShowCrews() {
  MivoRoot::GetInstance<ContestStepControlSignal>()->Dispatch(ContestStep::ShowFinalScore);
}

void ShowTrophies() {
  MivoRoot::GetInstance<GameRecordStateModel>()->SetContestWinCount(30);
  MivoMainController::ShowPopup("Popup/TrophyPopup");
}

void PrintTo(const Situation& situation, std::ostream* out) {
  *out << situation.name;
}

class ResizeTest : public ActivityTest, public testing::WithParamInterface<Situation> {
 protected:
  using Places = std::map<std::string, Vector2>;
  static constexpr int kNarrow = 1024, kWide = 1664;

  // Of all buttons and hints, of the last trophy, and of the characters from their feet to the height of
  // their heads.
  static Places Seen() {
    Places places;
    for (const auto& button : Scenes::FindComponents<MivoUINormalButton>())
      places[button->Host().Path()] = Play::PointOf(button->Host());
    for (const auto& trophy : Scenes::FindComponents<TargetTrophy>())
      places["trophy"] = Play::PointOf(trophy->Host());
    const auto guide = Scenes::FindComponent<KvGuideManager>();
    if (guide && guide->HandClick()->Active()) places["hand"] = Play::PointOf(*guide->HandClick());
    for (const auto& role : Scenes::FindComponents<MivoRoleEntity>()) {
      if (!role->Host().ActiveInHierarchy()) continue;
      const Transform& body = role->Host().Transform();
      for (const float height : {0.0f, 1.2f})
        places[Format("{0} at {1}", role->Host().Path(), height)] =
            Vector2(Camera::Main()->WorldToScreen(body.ToWorld({0, height, 0})));
    }
    return places;
  }
  static void ExpectSame(const Places& changed, const Places& started) {
    EXPECT_EQ(changed.size(), started.size());
    for (const auto& [name, place] : started) {
      const auto same = changed.find(name);
      ASSERT_NE(same, changed.end()) << name;
      EXPECT_LT(glm::distance(same->second, place), 4) << name;
    }
  }

  // A notch covers the left end of the wide one.
  static void UseScreen(int width) {
    Screen::Simulate(width, 768, width == kWide ? Rect{100, 0, kWide - 100, 768} : Rect());
  }

  // On a screen of this width, and after it has got another one.
  std::pair<Places, Places> Visit(int width, int later) {
    UseScreen(width);
    Enter(GetParam().scene, GetParam().sceneName, GameRoleID::Mivo, kAfterTutorial);
    RunFor(1);
    GetParam().begin();
    RunFor(1.5);
    const Places before = Seen();
    UseScreen(later);
    RunFor(1);
    return {before, Seen()};
  }
};

TEST_P(ResizeTest, LooksAsIfTheScreenHadAlwaysBeenSo) {
  const auto [narrow, widened] = Visit(kNarrow, kWide);
  const auto [wide, narrowed] = Visit(kWide, kNarrow);
  {
    SCOPED_TRACE("widened");
    ExpectSame(widened, wide);
  }
  SCOPED_TRACE("narrowed");
  ExpectSame(narrowed, narrow);
}

const Situation kSituations[] = {{"Challenge", MivoSceneID::Map, "Map", OpenChallenge},
                                 {"Trophies", MivoSceneID::Map, "Map", ShowTrophies},
                                 {"Hint", MivoSceneID::DressUp, "Dressup", Rest},
                                 {"Face", MivoSceneID::Makeup, "Makeup"},
                                 {"Tasks", MivoSceneID::TeamClub, "TeamClub", ShowTasks},
                                 {"Stage", MivoSceneID::Contest, "Contest"},
                                 {"Moves", MivoSceneID::Contest, "Contest", ChooseMoves},
                                 {"Crews", MivoSceneID::Contest, "Contest", ShowCrews}};
INSTANTIATE_TEST_SUITE_P(Scenes, ResizeTest, testing::ValuesIn(kSituations),
                         [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace Game
