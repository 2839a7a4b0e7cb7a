// A child who cannot read. It does what the hand shows, repeats the moves that the dance teacher shows, and
// touches nothing else.
//
// To follow it for longer, name the minutes in FOLLOW; to look at it, a folder in PICTURES (see
// ProgramTest.h).
#include <cstdlib>
#include <map>
#include <set>

#include "engine/assets/Resources.h"
#include "engine/scene/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "tests/game/activities/ActivityTest.h"
#include "tests/game/activities/DanceMoves.h"

namespace Game {
namespace {

constexpr double kPatience = 25;  // seconds without a hand
constexpr double kShow = 100;     // the same while there is something to look at
constexpr int kTrials = 6;        // at the same hand, before the child gives up

class FollowerTest : public Both<ActivityTest> {
 protected:
  // Until that has come, or the child no longer knows what to do.
  void Follow(const std::function<bool()>& isDone);

 private:
  struct Way {
    Vector2 from{0}, to{0};
  };

  // The one that the child looks at; none when there is none.
  static Ref<SceneObject> Hand();
  static bool IsSeen(const Image& hand);
  // Where it presses, and where it drags to: the same place when it only taps.
  Way Watch(const Ref<SceneObject>& hand);
  void Copy(const Way& way);
  // Its own choice, the only one: the hand shows both.
  bool ChooseCharacter();
  // What the teacher has just shown.
  bool RepeatMoves();
  void See(const std::string& what);

  int picture_ = 0;
};

bool FollowerTest::IsSeen(const Image& hand) {
  float opacity = hand.Colour().a;
  for (Ref<SceneObject> above = &hand.Host(); above; above = above->Parent()) {
    if (const auto fade = above->Get<FadeGroup>()) opacity *= fade->Opacity();
  }
  const Vector2 tip = Play::PointOf(hand.Host());
  return hand.Enabled() && opacity > 0.5f && UiRect::Of(hand.Host())->Width() > 200 && tip.x >= 0 &&
         tip.y >= 0 && tip.x < static_cast<float>(Screen::Width()) &&
         tip.y < static_cast<float>(Screen::Height());
}

Ref<SceneObject> FollowerTest::Hand() {
  std::set<const Texture*> looks;
  for (int i = 1; i <= 6; ++i)
    looks.insert(Resources::Load<Sprite>("ui/hand/" + std::to_string(i))->Texture().get());
  Ref<SceneObject> found;
  for (const auto& image : Scenes::FindComponents<Image>()) {
    if (image->Sprite() && looks.contains(image->Sprite()->Texture().get()) && IsSeen(*image))
      found = &image->Host();
  }
  return found;
}

FollowerTest::Way FollowerTest::Watch(const Ref<SceneObject>& hand) {
  const bool drags = hand->FindAbove<KvGuideDrag>() != nullptr;
  Way way{Play::PointOf(*hand), Play::PointOf(*hand)};
  bool moves = false;
  const double end = Time::Real() + 8;
  for (double still = 0; still < 0.3 && Time::Real() < end;) {
    Frames();
    if (!hand || !hand->ActiveInHierarchy()) break;
    const Vector2 now = Play::PointOf(*hand);
    const float step = glm::distance(now, way.to);
    still = step < 1 && (moves || !drags) ? still + Time::RealDelta() : 0;
    if (!drags || step > 60) {  // it walks to another button, or begins anew
      way.from = now;
      moves = false;
    } else if (step > 1) {
      moves = true;
    }
    way.to = now;
  }
  return way;
}

void FollowerTest::Copy(const Way& way) {
  if (glm::distance(way.from, way.to) < 30) return Play::Tap(way.to);
  Play::Press(way.from);
  for (int i = 1; i <= 20; ++i) Play::Move(way.from + (way.to - way.from) * (static_cast<float>(i) / 20));
  // There it rubs to and fro, from top to bottom: a whole face may be dirty.
  const auto height = static_cast<float>(Screen::Height());
  for (int i = 0; i < 720; ++i) {
    const float row = 0.2f - 0.6f * static_cast<float>(i) / 720;
    Play::Move(way.to + height * Vector2(0.25f * std::sin(static_cast<float>(i) * 0.1f), row));
  }
  for (int i = 0; i < 30; ++i) Play::Move(way.to);
  Play::Release(way.to);
}

bool FollowerTest::ChooseCharacter() {
  const auto next = Scenes::Find("Pick/ButtonNext"),
             own = Scenes::Find(GetParam() == GameRoleID::Mivo ? "Gender/Girl" : "Gender/Boy");
  if (!own || next) return false;
  Play::Tap(own);
  return true;
}

bool FollowerTest::RepeatMoves() {
  if (Scenes::Name() != "DanceStudio" || !DanceMoves::Data().m_SkillIconCanTouch) return false;
  DanceMoves::TapShownMoves();
  WaitFor([] { return !DanceMoves::Data().m_SkillIconCanTouch; }, 40);
  return true;
}

void FollowerTest::See(const std::string& what) {
  Picture("follow-" + std::string(EnumName(GetParam())) + "-" + std::to_string(1000 + picture_++) + "-" +
          Scenes::Name() + "-" + what);
}

void FollowerTest::Follow(const std::function<bool()>& isDone) {
  double quietSince = Time::Clock();
  std::string scene, lastHand;
  int trials = 0;
  while (!isDone() && !HasFailure()) {
    RunFor(0.25);
    const bool isNew = std::exchange(scene, Scenes::Name()) != scene;
    if (isNew || ChooseCharacter() || RepeatMoves()) {
      quietSince = Time::Clock();
      continue;
    }
    const Ref<SceneObject> hand = Hand();
    if (!hand) {
      // A battle and a change of scenes go on by themselves.
      const bool isShown = Scenes::Name() == "Contest" || !MivoMainController::Instance()->TouchEnable();
      if (Time::Clock() - quietSince < (isShown ? kShow : kPatience)) continue;
      See("stands-still");
      ADD_FAILURE() << "no hand in " << Scenes::Name() << " since " << quietSince;
      return;
    }
    const Way way = Watch(hand);
    if (!hand || !hand->ActiveInHierarchy()) continue;
    See("hand");
    const auto under = Pointers::Hit(way.from);
    const std::string place = Scenes::Name() + " " + (under ? under->Path() : "nothing");
    trials = place == lastHand ? trials + 1 : 0;
    lastHand = place;
    EXPECT_LT(trials, kTrials) << "the hand still points at " << place;
    Copy(way);
    RunFor(1);
    quietSince = Time::Clock();
    EXPECT_EQ(Phone::Shown(), "") << "the hand led there: " << place;
  }
}

TEST_P(FollowerTest, NeverStandsStill) {
  const char* minutes = std::getenv("FOLLOW");
  Open("CoverPage");
  RunFor(1.3);
  Play::Tap(FindByKey<MivoUINormalButton>("tomap")->Host());
  const double end = Time::Clock() + 60 * (minutes ? std::atof(minutes) : 6);
  Follow([end] { return Time::Clock() > end; });
  EXPECT_GE(Record().ShowCompleteTimes(), 1) << "battles";
  EXPECT_EQ(Global().CurGameRoleId(), GetParam()) << "it has never wished to be somebody else";
}

// Each of them asks for other things, and some are asked for only late in the game.
TEST_P(FollowerTest, ComesToTheEndOfEveryPlace) {
  Enter(MivoSceneID::Map, "Map", GetParam(), kAfterTutorial);
  Remember("the map");
  for (const auto& [place, name] :
       std::map<MivoSceneID, std::string>{{MivoSceneID::DressUp, "Dressup"},
                                          {MivoSceneID::DanceStudio, "DanceStudio"},
                                          {MivoSceneID::Makeup, "Makeup"},
                                          {MivoSceneID::Photo, "Photo"},
                                          {MivoSceneID::Clinic, "Clinic"},
                                          {MivoSceneID::Spa, "Spa"},
                                          {MivoSceneID::TeamClub, "TeamClub"}}) {
    SCOPED_TRACE(name);
    StartFrom("the map");
    Remember("the map");
    AskFor(place);
    const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
    Enter(place, name, GetParam(), kAfterTutorial);
    Follow([&] { return Scenes::Name() != name && !MivoMainController::SceneSwitchControl(); });
    EXPECT_TRUE(challenge->CheckTaskComplete(place));
  }
}

INSTANTIATE_TEST_SUITE_P(GirlAndBoy, FollowerTest, kBoth);

}  // namespace
}  // namespace Game
