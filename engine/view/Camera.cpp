#include "engine/view/Camera.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>
#include <utility>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/DrawCamera.h"
#include "engine/view/Graphics.h"
#include "engine/view/Screen.h"

namespace engine {
namespace {

std::vector<Camera*> activeCameras;
std::int64_t camerasMade = 0;

const std::vector<Camera*>& InOrder() {
  std::ranges::sort(activeCameras, {},
                    [](const Camera* camera) { return std::pair(camera->DrawOrder(), camera->Age()); });
  return activeCameras;
}

Matrix FlipZ() {
  Matrix flip(1);
  flip[2][2] = -1;
  return flip;
}

}  // namespace

Ref<Camera> Camera::Main() {
  for (Camera* camera : InOrder()) {
    if (camera->IsMain()) return camera;
  }
  return nullptr;
}

std::vector<Ref<Camera>> Camera::All() {
  const std::vector<Camera*>& cameras = InOrder();
  return {cameras.begin(), cameras.end()};
}

void Camera::OnCreated() {
  age_ = ++camerasMade;
}
void Camera::OnActivated() {
  activeCameras.push_back(this);
}
void Camera::OnDeactivated() {
  std::erase(activeCameras, this);
}

void Camera::Members(MemberList& list) {
  Component::Members(list);
  list("main", settings_.isMain);
  list("orthographic", settings_.isOrthographic);
  list("size", settings_.size);
  list("fieldOfView", settings_.fieldOfView);
  list("wholeAspect", settings_.wholeAspect);
  list("near", settings_.near);
  list("far", settings_.far);
  list("viewport", settings_.viewport);
  list("drawOrder", settings_.drawOrder);
  list("clear", settings_.clear);
  list("clearColour", settings_.clearColour);
  list("skyMaterial", settings_.skyMaterial);
  list("layers", settings_.layers);
  list("touchLayers", settings_.touchLayers);
}

Rect Camera::PixelArea() const {
  const auto width = static_cast<float>(settings_.target ? settings_.target->Width() : Screen::Width());
  const auto height = static_cast<float>(settings_.target ? settings_.target->Height() : Screen::Height());
  const Rect& part = settings_.viewport;
  const float x = std::round(part.x * width), y = std::round(part.y * height);
  return {x, y, std::round((part.x + part.width) * width) - x,
          std::round((part.y + part.height) * height) - y};
}

Vector2 Camera::PixelSize() const {
  const Rect area = PixelArea();
  return {area.width, area.height};
}

float Camera::Aspect() const {
  if (settings_.aspect) return *settings_.aspect;
  const Vector2 size = PixelSize();
  return size.x > 0 && size.y > 0 ? size.x / size.y : 1;
}

float Camera::FieldOfView() const {
  const float share = settings_.wholeAspect / Aspect();
  if (share <= 1) return settings_.fieldOfView;
  return glm::degrees(2 * std::atan(std::tan(glm::radians(settings_.fieldOfView / 2)) * share));
}

Matrix Camera::ViewMatrix() const {
  if (settings_.view) return *settings_.view;
  const Transform& transform = Host().Transform();
  return FlipZ() * glm::inverse(Compose(transform.Position(), transform.Rotation(), Vector3(1)));
}

Matrix Camera::Projection() const {
  if (settings_.projection) return *settings_.projection;
  const float aspect = Aspect();
  if (!settings_.isOrthographic) {
    return glm::perspectiveRH_NO(glm::radians(FieldOfView()), aspect, settings_.near, settings_.far);
  }
  const float height = settings_.size, width = height * aspect;
  return glm::orthoRH_NO(-width, width, -height, height, settings_.near, settings_.far);
}

void Camera::Render(std::shared_ptr<RenderTarget> picture) {
  std::swap(settings_.target, picture);
  Render();
  std::swap(settings_.target, picture);
}

void Camera::Render() {
  const Graphics::FrameKeeper keeper;
  DrawCamera(*this, true);
}

Vector3 Camera::ViewportToWorld(Vector3 point) const {
  const Matrix projection = Projection();
  const Vector2 place = Vector2(point) * 2.0f - 1.0f;
  const float z = -point.z;
  const float w = projection[2][3] * z + projection[3][3];
  const Vector3 eye((place.x * w - projection[2][0] * z - projection[3][0]) / projection[0][0],
                    (place.y * w - projection[2][1] * z - projection[3][1]) / projection[1][1], z);
  return glm::inverse(ViewMatrix()) * Vector4(eye, 1);
}

Vector3 Camera::WorldToViewport(Vector3 point) const {
  const Vector4 eye = ViewMatrix() * Vector4(point, 1);
  const Vector4 clip = Projection() * eye;
  // A point in the plane of a perspective camera has no place on the screen: its middle stands for it.
  const Vector2 place = clip.w != 0 ? Vector2(clip) / clip.w : Vector2(0);
  return {place * 0.5f + 0.5f, -eye.z};
}

Vector3 Camera::ScreenToWorld(Vector3 point) const {
  const Rect area = PixelArea();
  return ViewportToWorld({(point.x - area.x) / area.width, (point.y - area.y) / area.height, point.z});
}

Vector3 Camera::WorldToScreen(Vector3 point) const {
  const Rect area = PixelArea();
  const Vector3 place = WorldToViewport(point);
  return {area.x + place.x * area.width, area.y + place.y * area.height, place.z};
}

Ray Camera::ViewportToRay(Vector2 point) const {
  const Vector3 start = ViewportToWorld({point, 0});
  return {start, glm::normalize(ViewportToWorld({point, 1}) - start)};
}

Ray Camera::ScreenToRay(Vector2 point) const {
  const Rect area = PixelArea();
  return ViewportToRay((point - area.Low()) / Vector2(area.width, area.height));
}

}  // namespace engine
