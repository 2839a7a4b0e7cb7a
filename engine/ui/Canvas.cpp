#include "engine/ui/Canvas.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <tuple>
#include <utility>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/UiElement.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Renderer.h"
#include "engine/view/Screen.h"

namespace engine {
namespace {

// A canvas below another one is a layer of its own.
bool BelongsToParent(const SceneObject& object) {
  return object.Active() && !Part<Canvas>(object);
}

void LayOutBelow(const SceneObject& object) {
  if (auto* layout = Part<Layout>(object); layout && layout->Enabled()) layout->Arrange();
  for (const auto& child : object.Children()) {
    if (BelongsToParent(*child)) LayOutBelow(*child);
  }
}

bool Covers(const UiRect& rect, const UiRect& canvas) {
  const auto corners = [](const UiRect& of) {
    const Rect area = of.Area();
    return std::pair(Vector3(of.WorldMatrix() * Vector4(area.Low(), 0, 1)),
                     Vector3(of.WorldMatrix() * Vector4(area.High(), 0, 1)));
  };
  const auto [low, high] = corners(rect);
  const auto [canvasLow, canvasHigh] = corners(canvas);
  const float most = 0.001f * glm::length(canvasHigh - canvasLow);
  return glm::length(low - canvasLow) < most && glm::length(high - canvasHigh) < most;
}

bool HasVeil(const SceneObject& object, const UiRect& canvas) {
  constexpr float kThick = 0.7f;
  const UiRect* rect = UiRect::Of(object);
  if (!rect || !Covers(*rect, canvas)) return false;
  const auto* image = Part<Image>(object);
  if (image && image->Enabled() && !image->Sprite() && !image->Material() && image->Colour().a > kThick)
    return true;
  return std::ranges::any_of(object.Children(), [&canvas](const auto& child) {
    return BelongsToParent(*child) && !Part<FadeGroup>(*child) && HasVeil(*child, canvas);
  });
}

void PaintObject(const SceneObject& object, Painter& painter, float opacity) {
  const UiRect* rect = UiRect::Of(object);
  const auto* open = painter.IsClipped() ? Part<Unclipped>(object) : nullptr;
  const bool isOpen = open && open->Enabled();
  if (isOpen) painter.PushOpen();
  if (const auto* group = Part<FadeGroup>(object); group && group->Enabled()) opacity *= group->Opacity();
  for (const auto& component : object.Components()) {
    if (auto* element = As<UiElement>(*component)) {
      Colour colour = element->Colour();
      colour.a *= opacity;
      const bool isSeen =
          rect && element->Enabled() && colour.a > 0 && painter.Layers() & (1u << object.Layer());
      if (isSeen) element->Paint(painter, *rect, colour);
    } else if (auto* renderer = As<Renderer>(*component)) {
      painter.Draw(*renderer);
    }
  }
  const auto* clip = rect ? Part<ClipArea>(object) : nullptr;
  const bool isClipped = clip && clip->Enabled();
  if (isClipped) painter.PushClip(rect->WorldMatrix(), rect->Area());
  for (const auto& child : object.Children()) {
    if (BelongsToParent(*child)) PaintObject(*child, painter, opacity);
  }
  if (isClipped) painter.PopClip();
  if (isOpen) painter.PopOpen();
}

}  // namespace

std::vector<Ref<Canvas>> Canvas::All() {
  const std::vector<Ref<engine::Camera>> cameras = Camera::All();
  // The place of its camera, behind the scene or before it, its order; equal ones by age.
  using Place = std::tuple<std::ptrdiff_t, bool, int>;
  std::vector<std::pair<Place, Canvas*>> sorted;
  for (CanvasLayer* layer : AllLayers()) {
    auto* canvas = dynamic_cast<Canvas*>(layer);
    if (!canvas || !canvas->IsOn()) continue;
    // Those without a camera come last, and so do those whose camera is off.
    const auto camera = std::find(cameras.begin(), cameras.end(), canvas->camera_) - cameras.begin();
    sorted.push_back({{camera, !canvas->isBehind_, canvas->order_}, canvas});
  }
  std::stable_sort(sorted.begin(), sorted.end(), [](auto& a, auto& b) { return a.first < b.first; });
  std::vector<Ref<Canvas>> all;
  for (const auto& [place, canvas] : sorted) all.emplace_back(canvas);
  return all;
}

void Canvas::UpdateAll() {
  for (const Ref<Canvas>& canvas : All()) canvas->LayOut();
}

void Canvas::FollowScreen() {
  using Shape = std::tuple<int, int, Rect>;
  static Shape followed;
  const Shape shape(Screen::Width(), Screen::Height(), Screen::SafeArea());
  if (std::exchange(followed, shape) == shape) return;
  UpdateAll();
  World::Get().TellResized();
}

Ref<Canvas> Canvas::Above(const SceneObject& object) {
  return object.FindAbove<Canvas>();
}

void Canvas::Members(MemberList& list) {
  Component::Members(list);
  list("camera", camera_);
  list("distance", distance_);
  list("order", order_);
  list("behind", isBehind_);
}

void Canvas::Made() {
  // From now on the rectangle has the canvas's size, before anything is laid out.
  if (UiRect* rect = UiRect::Of(Host())) rect->canvas_ = this;
}

// Its object may stay, with a rectangle like any other.
void Canvas::OnDestroyed() {
  UiRect* rect = UiRect::Of(Host());
  if (!rect) return;
  rect->canvas_ = nullptr;
  rect->Changed();
}

void Canvas::SetCamera(const Ref<engine::Camera>& camera) {
  camera_ = camera;
  Place();
}

void Canvas::SetDistance(float distance) {
  distance_ = distance;
  Place();
}

float Canvas::ScreenWidth() {
  return kHeight * static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
}

Vector2 Canvas::Size() const {
  const engine::Camera* camera = camera_.Get();
  return {camera ? kHeight * camera->Aspect() : ScreenWidth(), kHeight};
}

void Canvas::Place() {
  UiRect* rect = UiRect::Of(Host());
  if (!rect) return;
  Vector3 position;
  Quaternion rotation(1, 0, 0, 0);
  float height = 0;
  if (const engine::Camera* camera = camera_.Get()) {
    const Vector3 low = camera->ViewportToWorld({0.5f, 0, distance_});
    const Vector3 high = camera->ViewportToWorld({0.5f, 1, distance_});
    position = (low + high) * 0.5f;
    rotation = camera->Host().Transform().Rotation();
    height = glm::length(high - low);
  } else {
    height = static_cast<float>(Screen::Height());
    position = {static_cast<float>(Screen::Width()) * 0.5f, height * 0.5f, 0};
  }
  // Only changes are written, since each one reaches everything below.
  rect->SetPivot(Vector2(0.5f));
  rect->SetExtraSize(Size());
  const Vector3 above = rect->Parent() ? rect->Parent()->Scale() : Vector3(1);
  const Vector3 scale = Vector3(height / kHeight) / glm::max(glm::abs(above), Vector3(1e-6f));
  if (rect->LocalScale() != scale) rect->SetLocalScale(scale);
  if (rect->Rotation() != rotation) rect->SetRotation(rotation);
  if (rect->Position() != position) rect->SetPosition(position);
}

bool Canvas::IsVeiled() const {
  const UiRect* rect = UiRect::Of(Host());
  return rect && HasVeil(Host(), *rect);
}

void Canvas::LayOut() {
  Place();
  LayOutBelow(Host());
}

void Canvas::Paint(Painter& painter) {
  PaintObject(Host(), painter, 1);
}

}  // namespace engine
