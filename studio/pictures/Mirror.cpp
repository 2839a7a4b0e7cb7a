#include "studio/pictures/Mirror.h"

#include <algorithm>
#include <array>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/DrawList.h"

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

// So far may a thing's picture be off.
constexpr float kOff = 0.15f;

// Where on the mirror's ground the eye sees it.
Bounds PlaceOnMirror(const Bounds& thing, const Vector3& eye) {
  constexpr float kSoft = 0.06f;
  Bounds place;
  if (thing.Empty() || thing.high.y < 0) return place;
  for (const float height : {std::max(thing.low.y, 0.0f) - kOff, thing.high.y}) {
    const float share = eye.y / (eye.y + height);
    for (const Vector3& end : {thing.low, thing.high}) place.Add(glm::mix(eye, end, share));
  }
  place.low -= kSoft, place.high += kSoft;
  return place;
}

bool Overlap(const Bounds& a, const Bounds& b) {
  return a.low.x < b.high.x && b.low.x < a.high.x && a.low.z < b.high.z && b.low.z < a.high.z;
}

// Where it sees anything. No two places overlap, or things would be drawn twice there.
const std::vector<Bounds>& PlacesOnMirror(const Renderer& mirror, const Matrix& toGround,
                                          const Vector3& eye) {
  static std::vector<Bounds> places;  // kept for its memory
  places.clear();
  for (const Renderer* thing : Renderer::All()) {
    if (thing == &mirror || 1u << thing->Host().Layer() == kWaterLayer) continue;
    Bounds place = PlaceOnMirror(thing->Reach().Transformed(toGround), eye);
    if (place.Empty()) continue;
    const auto isBeside = [&place](const Bounds& other) { return !Overlap(place, other); };
    for (;;) {
      const auto other = std::ranges::find_if_not(places, isBeside);
      if (other == places.end()) break;
      place.Add(*other);
      places.erase(other);
    }
    places.push_back(place);
  }
  return places;
}

// A triangle, or what four cuts leave of it.
struct Piece {
  std::array<Vector3, 7> corners;
  std::size_t count = 0;

  void Add(const Vector3& corner) { corners[count++] = corner; }
  // What lies on one side of a line along an axis.
  Piece CutAt(int axis, float line, float side) const {
    Piece cut;
    for (std::size_t i = 0; i < count; ++i) {
      const Vector3 &a = corners[i], &b = corners[(i + 1) % count];
      const float from = (a[axis] - line) * side, to = (b[axis] - line) * side;
      if (from >= 0) cut.Add(a);
      if ((from >= 0) != (to >= 0)) cut.Add(glm::mix(a, b, from / (from - to)));
    }
    return cut;
  }
};

}  // namespace

void MirrorSurface::Draw(DrawList& list) {
  if (!Mesh()) return;
  const Matrix& toWorld = Host().Transform().WorldMatrix();
  const Matrix toGround = glm::inverse(toWorld);
  const Vector3 eye = toGround * glm::inverse(list.Space().view)[3];
  if (eye.y <= kOff) return ModelRenderer::Draw(list);
  static std::vector<FlatVertex> corners;
  static std::vector<std::uint16_t> indices;
  corners.clear(), indices.clear();
  const std::vector<std::uint32_t>& triangles = Mesh()->Triangles();
  for (const auto& place : PlacesOnMirror(*this, toGround, eye)) {
    for (std::size_t i = 0; i < triangles.size(); i += 3) {
      Piece piece;
      for (std::size_t k = i; k < i + 3; ++k) piece.Add(Mesh()->Positions()[triangles[k]]);
      for (const int axis : {0, 2})
        piece = piece.CutAt(axis, place.low[axis], 1).CutAt(axis, place.high[axis], -1);
      const std::size_t first = corners.size();
      for (std::size_t k = 0; k < piece.count; ++k) {
        corners.push_back({toWorld * Vector4(piece.corners[k], 1), {}, {255, 255, 255, 255}});
        if (k < 2) continue;
        for (const std::size_t corner : {first, first + k - 1, first + k})
          indices.push_back(static_cast<std::uint16_t>(corner));
      }
    }
  }
  list.AddFlat(*this, corners, indices, toWorld[3]);
}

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
