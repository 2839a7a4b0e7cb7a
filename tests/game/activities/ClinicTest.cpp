#include "game/activities/clinic/ClinicSceneManager.h"

#include <algorithm>
#include <vector>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleDress.h"
#include "game/activities/clinic/ClinicBoneGame.h"
#include "game/activities/clinic/ClinicItemView.h"
#include "game/activities/clinic/ClinicSickItemView.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/TouchLock.h"
#include "tests/game/activities/ActivityTest.h"

namespace Game {
namespace {

using Id = GameClinicItemId;
constexpr Id kFirstPage[] = {Id::Cotton, Id::Spray, Id::IceBag, Id::Perspective};

class ClinicTest : public ActivityTest {
 protected:
  static ClinicData& Data() { return *MivoRoot::GetInstance<ClinicData>(); }
  static ClinicSceneManager& Clinic() { return *Scenes::FindComponent<ClinicSceneManager>(); }
  static Ref<SceneObject> Part(std::string_view name) { return Scenes::Find("iphonexAdapt")->Child(name); }
  static Ref<BoneGamePopup> Puzzle() { return Scenes::FindComponent<BoneGamePopup>(); }
  static float Points() { return Part("GoldScoreBar")->FindNamed("Fill")->Get<Image>()->Fill() * 100; }

  void Enter(GameRoleID role) {
    ActivityTest::Enter(MivoSceneID::Clinic, "Clinic", role, kAfterTutorial);
    RunFor(1);
  }

  static ClinicItemView& Tool(Id id) {
    const auto tools = Scenes::FindComponents<ClinicItemView>();
    return **std::ranges::find(tools, id, [](const auto& tool) { return tool->ItemID(); });
  }
  static std::vector<Ref<ClinicSickItemView>> PlacesOf(Id id) {
    auto places = Scenes::FindComponents<ClinicSickItemView>();
    std::erase_if(places, [id](const auto& place) { return place->ItemId() != id; });
    return places;
  }
  void TurnTo(Id id) {
    const bool isFirst = std::ranges::count(kFirstPage, id) > 0;
    const float y = Part("Case")->Child("Tools")->Transform().LocalPosition().y;
    if (isFirst == (y < 0)) return;
    Play::Tap(FindByKey<MivoUINormalButton>(isFirst ? "downArrow" : "upArrow")->Host());
    RunFor(0.7);
  }

  // Takes a tool out of the case; gives the finger's place.
  Vector2 Take(Id id) {
    TurnTo(id);
    const Vector2 from = Play::PointOf(Tool(id).Host());
    Play::Press(from);
    for (int i = 1; i <= 5; ++i) Play::Move(from - Vector2(8.0f * static_cast<float>(i), 0));
    return from - Vector2(40, 0);
  }
  // Moves the finger until the tool's tip is at the place.
  Vector2 Reach(Id id, Vector2 finger, const ClinicSickItemView& place) {
    const Ref<SceneObject> drag = Tool(id).Host().Child("Drag"), tip = drag->Child("target");
    const Vector2 to = Play::PointOf(place.Host()) - Play::PointOf(tip ? *tip : *drag) + finger;
    for (int i = 1; i <= 10; ++i) Play::Move(finger + (to - finger) * (static_cast<float>(i) / 10));
    return to;
  }
  // As a player does it, with a picture of the tool at work.
  void Use(Id id, const std::string& picture = "");
  void SolvePuzzle();
};

void ClinicTest::Use(Id id, const std::string& picture) {
  Vector2 finger = Take(id);
  while (!PlacesOf(id).empty() && !Data().GetClinicItemState(id)) {
    const auto places = PlacesOf(id);
    finger = Reach(id, finger, *places.front());
    if (id != Id::Cotton && id != Id::Spray) break;
    for (int i = 0; i < 12 && places.front() && places.front()->Host().Active(); ++i)
      Play::Move(finger + Vector2(i % 2 == 0 ? 3 : -3, 0));
    if (!picture.empty() && PlacesOf(id).size() == 1) Picture(picture);
  }
  Play::Release(finger);
  if (id == Id::Perspective) {
    RunFor(0.5);
    if (!picture.empty()) Picture(picture);
    SolvePuzzle();
    return;
  }
  RunFor(id == Id::Stethoscope ? 3 : 1.7);
  if (!picture.empty()) Picture(picture + "-work");
  WaitFor([id] { return Data().GetClinicItemState(id); }, 10);
  WaitFor([] { return MivoMainController::Instance()->TouchEnable(); });
  RunFor(0.8);
}

void ClinicTest::SolvePuzzle() {
  WaitFor([] { return Puzzle() != nullptr; }, 5);
  RunFor(0.7);
  const Ref<SceneObject> panel = Puzzle()->Host().FindNamed("Panel");
  const Ref<SceneObject> bone = panel->FindNamed("Bone");
  for (int i = 1; panel->Child("Piece " + std::to_string(i)); ++i) {
    const Ref<SceneObject> piece = panel->Child("Piece " + std::to_string(i));
    Play::Drag(Play::PointOf(*piece), Play::PointOf(*bone->Child("Slot " + std::to_string(i))));
  }
  WaitFor([] { return Data().GetClinicItemState(Id::Perspective); }, 3);
  RunFor(0.7);
}

TEST_F(ClinicTest, Tour) {
  for (const GameRoleID role : {GameRoleID::Mivo, GameRoleID::Vade}) {
    const std::string who(EnumName(role));
    Enter(role);
    Picture(who + "-0");
    for (const Id id : {Id::Cotton, Id::Spray, Id::IceBag, Id::Perspective, Id::Stethoscope, Id::Injector,
                        Id::Thermometer, Id::Pill}) {
      Use(id, who + "-" + EnumName(id));
      EXPECT_TRUE(Data().GetClinicItemState(id)) << EnumName(id);
    }
    RunFor(1.5);
    Picture(who + "-9");
  }
}

}  // namespace
}  // namespace Game
