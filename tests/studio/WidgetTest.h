// The base of the widgets' tests: the game's own templates on a canvas of the interface, on a screen where a
// canvas unit is a pixel.
#pragma once

#include <string>

#include "engine/assets/Resources.h"
#include "engine/ui/Label.h"
#include "studio/resources/MivoLoad.h"
#include "studio/widgets/MivoScrollControl.h"
#include "studio/widgets/MivoScrollDragButton.h"
#include "tests/studio/StudioTest.h"
#include "tests/support/Play.h"

namespace Tamsel {

class WidgetTest : public StudioTest {
 protected:
  WidgetTest() {
    Screen::Open("Test");
    Screen::Simulate(1024, 768);
    Input::Forget();
    Input::SetMultiTouch(true);
    Pointers::SetEnabled(true);
    Pointers::SetDragThreshold(10);
    Files::SetPackagedFolder(std::filesystem::absolute("package"));
    Resources::Reset();

    controller = StartController();
    camera = SceneObject::Create("UI Camera")->Add<Camera>();
    camera->Host().SetTag("UICamera");
    camera->Host().Transform().SetPosition({0, 0, -100});
    camera->SetOrthographic(true);
    camera->SetClearColour(Colour(0.77f, 0.85f, 0.92f));
    const auto object = SceneObject::Create("Canvas");
    object->SetTag("Canvas_UI");
    object->Add<Canvas>()->SetCamera(camera);
    canvas = object;
  }
  ~WidgetTest() override { Resources::Reset(); }

  // From a template of the game, so far from the middle of the screen.
  Ref<SceneObject> Show(const std::string& path, Vector2 place = Vector2(0),
                        Ref<SceneObject> parent = nullptr) {
    const auto made =
        MivoLoad::Instantiate(path, (parent ? parent : canvas)->Transform(), TransStayOption::Local);
    EXPECT_TRUE(made) << path;
    if (!parent) UiRect::Of(*made)->SetOffset(Vector3(place, 0));
    return made;
  }
  template <class T>
  Ref<T> Show(const std::string& path, Vector2 place = Vector2(0), Ref<SceneObject> parent = nullptr) {
    return Show(path, place, parent)->template Get<T>();
  }
  // Made here, with a picture that can be touched.
  template <class T>
  Ref<T> Add(Vector2 place = Vector2(0)) {
    const Ref<SceneObject> object = SceneObject::Create(TypeOf<T>().Name(), canvas);
    object->Add<Image>();
    UiRect::Of(*object)->SetOffset(Vector3(place, 0));
    return MivoLoad::GetOrAddComponent<T>(*object);
  }

  Ref<MivoMainController> controller;
  Ref<Camera> camera;
  Ref<SceneObject> canvas;
};

}  // namespace Tamsel
