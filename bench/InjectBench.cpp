// What injection costs: a button of the game that is made from a template, beside one that does the same for
// the player but has nothing injected. A thousand views are there already.
#include <memory>
#include <string>
#include <vector>

#include "bench/Figure.h"
#include "bench/Game.h"
#include "engine/core/Members.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/view/Drawing.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Tamsel {
namespace {

constexpr int kViews = 1000, kButtons = 100;

// A MivoUINormalButton without the container.
class PlainButton : public Component,
                    public PointerDownHandler,
                    public PointerUpHandler,
                    public PointerClickHandler {
 public:
  void OnCreated() override {
    originalScale_ = Host().Transform().LocalScale();
    if (!mainImage_) mainImage_ = Host().Find<Image>(Scope::All);
    if (mainImage_) originalSprite_ = mainImage_->Sprite();
  }
  void OnPointerDown(const PointerEvent&) override {}
  void OnPointerUp(const PointerEvent&) override {}
  void OnPointerClick(const PointerEvent&) override {}
  void Members(MemberList& list) override {
    Component::Members(list);
    list("buttonId", buttonId_);
    list("pressScale", pressScale_);
    list("pressSprite", pressSprite_);
    list("mainImage", mainImage_);
    list("handleClick", handleClick_);
    list("clickAudio", clickAudio_);
    list("clicked", clickEvent_);
  }

 private:
  MivoUIButtonIDProperty buttonId_;
  MivoOptionalFloatProperty pressScale_{1.1f};
  MivoOptionalSpriteProperty pressSprite_;
  Ref<Image> mainImage_;
  bool handleClick_ = true;
  MivoUIButtonAudioProperty clickAudio_{MivoAudioID::Button_Click_01};
  Event<Ref<MivoUINormalButton>> clickEvent_;
  Vector3 originalScale_{1};
  std::shared_ptr<Sprite> originalSprite_;
};

std::shared_ptr<Template> ButtonOf(const std::string& component) {
  return Template::FromJson(
      R"({ "name": "Button", "components": [ { "Image": {} }, { ")" + component + R"(": {} } ],
      "children": [ { "name": "Icon", "components": [ { "Image": {} } ] } ] })",
      "button");
}

void MakeButtons(benchmark::State& state, const std::string& component) {
  if (!StartGame()) return state.SkipWithError("the game does not start");
  // The driver would still be drawing the former frame while buttons are made.
  Drawing::SetFrames(false);
  const auto view = ButtonOf("MivoUINormalButton"), button = ButtonOf(component);
  for (int i = 0; i < kViews; ++i) Instantiate(view);
  FrameLoop::Step();
  for (auto _ : state) {
    std::vector<Ref<SceneObject>> made;
    for (int i = 0; i < kButtons; ++i) made.push_back(Instantiate(button));
    state.PauseTiming();
    for (const auto& object : made) Destroy(object);
    World::Get().DestroyDoomed();
    state.ResumeTiming();
  }
  EndGame();
}

const Figure inject(
    "inject", [](benchmark::State& state) { MakeButtons(state, "MivoUINormalButton"); },
    [](benchmark::State& state) {
      [[maybe_unused]] static const Type& type = Types::Add<PlainButton>("Figures.PlainButton");
      MakeButtons(state, "PlainButton");
    });

}  // namespace
}  // namespace Tamsel
