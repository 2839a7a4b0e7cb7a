// Saves a picture of a template, for whoever lays out a popup, a button or a piece of the scene:
//
//   look-template PICTURE.png ui/TextButton
//   look-template PICTURE.png Popup/TrophyPopup 2048x1536
//
// The whole game runs round it, so that it has its texts, its services and its own behaviour; the picture
// shows it after a second. An interface template stands in the middle of a canvas, anything else before a
// camera.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <string>

#include "content/look/Program.h"
#include "content/look/SaveScreen.h"
#include "engine/assets/Resources.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"

using namespace engine;

namespace {

// Far enough back to see all of it, from its front.
void StandBefore(const SceneObject& object, Camera& camera) {
  Bounds whole;
  for (const auto& renderer : object.FindAll<Renderer>()) whole.Add(renderer->Bounds());
  if (whole.Empty()) return;
  const Vector3 middle = (whole.low + whole.high) * 0.5f, size = whole.high - whole.low;
  const float half = std::max(size.y, size.x / camera.Aspect()) * 0.55f;
  const float distance = half / std::tan(glm::radians(camera.FieldOfView() / 2)) + size.z / 2;
  camera.Host().Transform().SetPosition(middle + Vector3(0, 0, distance));
  camera.Host().Transform().SetAngles({0, 180, 0});
}

bool Save(const std::string& picture, const std::string& path) {
  const auto source = Resources::Load<Template>(path);
  if (!source) {
    std::fprintf(stderr, "there is no template %s\n", path.c_str());
    return false;
  }
  const auto object = Instantiate(source);
  if (UiRect::Of(*object)) object->SetParent(Scenes::Find("Canvas"), Keep::Local);
  for (int i = 0; i < 60; ++i) FrameLoop::Step();
  if (object && !UiRect::Of(*object)) {
    StandBefore(*object, *Scenes::Find("Camera")->Get<Camera>());
    FrameLoop::Step();
  }
  return SaveScreen(picture);
}

}  // namespace

int main(int count, char** arguments) {
  int width = 1366, height = 768;
  if (count < 3 || count > 4 || (count == 4 && std::sscanf(arguments[3], "%dx%d", &width, &height) != 2)) {
    std::fprintf(stderr, "usage: look-template PICTURE.png TEMPLATE [WIDTHxHEIGHT]\n");
    return 2;
  }
  LookProgram program(width, height);
  if (!program.Start()) {
    std::fprintf(stderr, "the game does not start\n");
    return 1;
  }
  return Save(arguments[1], arguments[2]) ? 0 : 1;
}
