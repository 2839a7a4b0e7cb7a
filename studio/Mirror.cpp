#include "studio/Mirror.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"

namespace Tamsel {
namespace {

constexpr std::uint32_t kWaterLayer = 1u << 4;  // never reflected

// Mirrors the space at a plane, whose normal has the length 1.
Matrix ReflectionMatrix(const Vector4& plane) {
  Matrix matrix(1);
  for (int column = 0; column < 4; ++column) {
    for (int row = 0; row < 3; ++row) matrix[column][row] -= 2 * plane[row] * plane[column];
  }
  return matrix;
}

// Moves the near end of the view into the plane, which is given in the camera's space: nothing behind the
// mirror may stand in front of its picture.
Matrix ObliqueMatrix(Matrix projection, Vector4 plane) {
  const Vector4 corner = glm::inverse(projection) * Vector4(glm::sign(plane.x), glm::sign(plane.y), 1, 1);
  plane *= 2 / glm::dot(plane, corner);
  for (int column = 0; column < 4; ++column) projection[column][2] = plane[column] - projection[column][3];
  return projection;
}

// Puts things back as they were, whatever happens while a mirror draws.
struct MirrorView {
  explicit MirrorView(bool& isInside, bool withoutLights)
      : isInside(isInside), lights(Drawing::PixelLights()), culling(Drawing::InvertCulling()) {
    isInside = true;
    if (withoutLights) Drawing::SetPixelLights(0);
    Drawing::SetInvertCulling(!culling);
  }
  ~MirrorView() {
    Drawing::SetInvertCulling(culling);
    Drawing::SetPixelLights(lights);
    isInside = false;
  }
  bool& isInside;
  int lights;
  bool culling;
};

}  // namespace

void Mirror::Members(MemberList& list) {
  Component::Members(list);
  list("disablePixelLights", disablePixelLights_);
  list("textureSize", textureSize_);
  list("textureRows", textureRows_);
  list("clipPlaneOffset", clipPlaneOffset_);
  list("isFlatMirror", isFlatMirror_);
  list("reflectLayers", reflectLayers_);
}

Ref<Renderer> Mirror::MirrorRenderer() const {
  return Host().Get<Renderer>();
}

bool Mirror::CanRendered() const {
  if (isRenderPaused_ || isRenderResuming_ || !IsOn()) return false;
  const Ref<Renderer> surface = MirrorRenderer();
  return surface && surface->Enabled() && !surface->Materials().empty() && surface->Materials().front();
}

void Mirror::OnBeforeDraw(Camera& camera) {
  if (isInsideRendering_ || !CanRendered()) return;
  CreateMirrorObjects(camera);
  Camera& reflection = ReflectionOf(camera);
  {
    const MirrorView view(isInsideRendering_, disablePixelLights_);
    Reflect(camera, reflection);
    reflection.Render();
  }
  for (const auto& material : MirrorRenderer()->Materials()) {
    if (material && material->Has("_Ref")) material->SetTexture("_Ref", reflectionTexture_);
  }
}

void Mirror::CreateMirrorObjects(Camera& camera) {
  const int rows = textureRows_ > 0 ? textureRows_ : textureSize_;
  if (!reflectionTexture_ || reflectionTexture_->Width() != textureSize_ ||
      reflectionTexture_->Height() != rows) {
    if (reflectionTexture_) reflectionTexture_->Free();
    reflectionTexture_ = std::make_shared<RenderTarget>(textureSize_, rows, 16);
  }
  std::erase_if(reflectionCameras_, [](const auto& pair) {
    if (!pair.first && pair.second) Destroy(pair.second->Host());
    return !pair.first || !pair.second;
  });
  if (std::ranges::any_of(reflectionCameras_, [&](const auto& pair) { return pair.first == &camera; }))
    return;
  const Ref<SceneObject> object = SceneObject::Create("Mirror Refl Camera for " + camera.Host().Name());
  const Ref<Camera> reflection = object->Add<Camera>();
  reflection->SetEnabled(false);
  reflectionCameras_.emplace_back(camera, reflection);
}

Camera& Mirror::ReflectionOf(Camera& camera) {
  const auto found =
      std::ranges::find_if(reflectionCameras_, [&](const auto& pair) { return pair.first == &camera; });
  return *found->second;
}

void Mirror::Reflect(const Camera& camera, Camera& reflection) {
  const Transform &eye = camera.Host().Transform(), &own = Host().Transform();
  const Vector3 place = own.Position();
  const Vector3 normal = isFlatMirror_ ? own.Up() : glm::normalize(place - eye.Position());
  const Matrix mirrored = ReflectionMatrix(Vector4(normal, -glm::dot(normal, place) - clipPlaneOffset_));

  reflection.CopySettings(camera);
  reflection.SetMain(false);
  reflection.SetAspect(camera.Aspect());
  reflection.SetViewport({0, 0, 1, 1});
  reflection.SetTarget(reflectionTexture_);
  reflection.SetLayers(reflectLayers_ & ~kWaterLayer);
  const Matrix view = camera.ViewMatrix() * mirrored;
  reflection.SetViewMatrix(view);

  const Vector3 ahead = glm::normalize(Vector3(view * Vector4(normal, 0)));
  const Vector3 edge = view * Vector4(place + normal * clipPlaneOffset_, 1);
  reflection.SetProjection(ObliqueMatrix(camera.Projection(), Vector4(ahead, -glm::dot(edge, ahead))));
  // Far things are drawn before near ones, as seen from here.
  reflection.Host().Transform().SetPosition(mirrored * Vector4(eye.Position(), 1));
}

void Mirror::OnDeactivated() {
  for (const auto& [camera, reflection] : reflectionCameras_) {
    if (reflection) Destroy(reflection->Host());
  }
  reflectionCameras_.clear();
  if (reflectionTexture_) reflectionTexture_->Free();
  reflectionTexture_ = nullptr;
}

void Mirror::OnPause(bool isPaused) {
  if (isRenderPaused_ == isPaused) return;
  isRenderPaused_ = isPaused;
  isRenderResuming_ = !isPaused;
  if (isRenderResuming_) Run(Resume());
}

// The device may not have its pictures back at once.
Routine Mirror::Resume() {
  for (int frame = 0; frame < 3; ++frame) co_await EndOfFrame();
  if (!isRenderPaused_) isRenderResuming_ = false;
}

}  // namespace Tamsel
