#include "engine/ui/Ui.h"

#include <utility>

#include "engine/core/Types.h"
#include "engine/input/Input.h"
#include "engine/scene/FrameLoop.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Gestures.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextureImage.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiRect.h"

namespace engine {
namespace {

// Everything that stands on a canvas has a rectangle.
template <class T, class Base = Component>
void Add(const char* name) {
  Types::Add<T, Base>(name).template Requires<UiRect>();
}

}  // namespace

void RegisterUiTypes() {
  static bool isDone = false;
  if (std::exchange(isDone, true)) return;
  RegisterInputTypes();
  Types::Add<UiRect, Transform>("engine.UiRect");
  Add<Canvas, CanvasLayer>("engine.Canvas");
  Add<Layout>("engine.Layout");
  Add<GridLayout, Layout>("engine.GridLayout");
  Add<LineLayout, Layout>("engine.LineLayout");
  Add<PreferredSize>("engine.PreferredSize");
  Add<ClipArea>("engine.ClipArea");
  Add<Unclipped>("engine.Unclipped");
  Add<FadeGroup>("engine.FadeGroup");
  Add<UiElement>("engine.UiElement");
  Add<Image, UiElement>("engine.Image");
  Add<TextureImage, UiElement>("engine.TextureImage");
  Add<Label, UiElement>("engine.Label");
  Add<Control>("engine.Control");
  Add<Button, Control>("engine.Button");
  Add<Toggle, Control>("engine.Toggle");
  Add<DropDown, Control>("engine.DropDown");
  Add<TextInput, Control>("engine.TextInput");
  Add<ScrollView>("engine.ScrollView");
  Types::Add<ToggleGroup, Component>("engine.ToggleGroup");
  Types::Add<PointerHooks, Component>("engine.PointerHooks");
  Types::Add<Gestures, Component>("engine.Gestures");
  FrameLoop::Add(Stage::Pointers, [] { Canvas::FollowScreen(); });
  FrameLoop::Add(Stage::Pointers, [] { Pointers::Update(); });
  FrameLoop::Add(Stage::Gestures, [] { Gestures::UpdateAll(); });
}

}  // namespace engine
