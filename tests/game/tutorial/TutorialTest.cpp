#include "tests/game/tutorial/TutorialTest.h"

#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "game/tutorial/MivoStoryDialogItemControl.h"

namespace Game {
namespace {

constexpr char kSceneText[] = R"({"objects": [
  {"name": "SceneManager", "components": [{"SoundListener": {}}]},
  {"name": "Main Camera", "components": [{"Camera": {"main": true, "clearColour": "#BDE3FB", "layers": 4294967263}}]},
  {"name": "UI Camera", "tag": "UICamera", "transform": {"position": [0, 0, -100]}, "components": [
    {"Camera": {"orthographic": true, "clear": "Depth", "drawOrder": 10, "layers": 32, "touchLayers": 32}}]},
  {"name": "Interface", "tag": "Canvas_UI", "layer": 5, "components": [{"Canvas": {"camera": "UI Camera"}}],
    "children": [{"name": "Picture", "rect": {"extraSize": [1706, 768]},
      "components": [{"Image": {"sprite": "ui/backgrounds/dance", "touchable": false}}]}]}]})";

}  // namespace

TutorialTest::TutorialTest() {
  Scenes::Offer(
      kScene, [] { return std::string(kSceneText); }, this);
  FTUEHandRectEvent::GuideHandToButton = nullptr;
  FTUEShowChallengePanel::m_showChallengePanel = nullptr;
}

TutorialTest::~TutorialTest() {
  Scenes::Withdraw(kScene, this);
}

bool TutorialTest::Start(const std::shared_ptr<FTUEStory>& story) {
  return story->DoNextStep(Find("SceneManager")->Transform(), MivoRoot::GetInstance<GameGlobalData>());
}

Ref<SceneObject> TutorialTest::Place(const std::string& path) {
  Ref<SceneObject> place;
  for (const std::string& name : Split(path, "/")) {
    const Ref<SceneObject> known = place ? place->Child(name) : Scenes::Find(name);
    place = known ? known : SceneObject::Create(name, place);
  }
  return place;
}

std::string TutorialTest::Spoken() {
  const auto talk = Scenes::FindComponent<MivoStoryDialogItemControl>();
  return talk ? talk->Host().FindNamed("Bubble")->FindNamed("Text")->Get<Label>()->Text() : "";
}

}  // namespace Game
