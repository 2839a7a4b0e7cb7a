#include "engine/view/Drawing.h"

#include <algorithm>
#include <glm/matrix.hpp>
#include <vector>

#include "engine/core/Guard.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/DeviceCamera.h"
#include "engine/view/DrawCamera.h"
#include "engine/view/DrawList.h"
#include "engine/view/Glyphs.h"
#include "engine/view/Overlay.h"
#include "engine/view/Painter.h"
#include "engine/view/PictureSheet.h"
#include "engine/view/Renderer.h"
#include "engine/view/Screen.h"
#include "engine/view/ScreenCopy.h"
#include "engine/view/StillStart.h"

namespace engine {
namespace {

int pixelLights = 4;
bool drawsFrames = true;
Drawing::Counts lastFrame;

void ClearFrame(const Rect& area, RenderTarget& picture, const Colour* colour) {
  const Rect inside = Overlap(area, picture.Whole());
  if (inside == picture.Whole()) {
    picture.ClearSolid();
  } else {
    Graphics::SetClip(inside);
  }
  Graphics::Clear(colour);
  Graphics::SetClip(std::nullopt);
}

// Draws the material over the whole area, with a part of the picture.
void Cover(const Material& material, Texture* picture, const Rect& area, const Rect& part = {0, 0, 1, 1}) {
  DrawSpace space;
  space.area = area;
  if (!UseMaterial(material, space, Matrix(1), picture)) return;
  constexpr Colour32 white{255, 255, 255, 255};
  const Vector2 low = part.Low(), high = part.High();
  const FlatVertex corners[] = {{{-1, -1, 0}, low, white},
                                {{-1, 1, 0}, {low.x, high.y}, white},
                                {{1, 1, 0}, high, white},
                                {{1, -1, 0}, {high.x, low.y}, white}};
  constexpr std::uint16_t triangles[] = {0, 1, 2, 0, 2, 3};
  Graphics::SetDepth(false, false);
  Graphics::SetVisible(Graphics::Side::Both);
  Graphics::DrawFlat(corners, triangles);
}

void CopyPart(RenderTarget& source, const Rect& part, RenderTarget& destination, const Rect& area) {
  const unsigned frame = destination.DrawFrame();
  if (!frame) return;
  destination.SetPremultiplied(source.IsPremultiplied());
  Graphics::UseFrame(frame, area);
  const Vector2 unit(1 / static_cast<float>(source.Width()), 1 / static_cast<float>(source.Height()));
  Cover(SolidMaterial(), &source, area,
        {part.x * unit.x, part.y * unit.y, part.width * unit.x, part.height * unit.y});
}

// The canvas that the object hangs below, or none.
CanvasLayer* CanvasAbove(const SceneObject& object) {
  if (CanvasLayer::AllLayers().empty()) return nullptr;
  for (const SceneObject* above = &object; above; above = above->ParentObject()) {
    for (CanvasLayer* layer : CanvasLayer::AllLayers()) {
      if (&layer->Host() == above) return layer;
    }
  }
  return nullptr;
}

bool IsInView(const Bounds& bounds, const Matrix& toClip) {
  if (bounds.Empty()) return false;
  int outside[6] = {};
  for (const Vector3& corner : bounds.Corners()) {
    const Vector4 clip = toClip * Vector4(corner, 1);
    for (int axis = 0; axis < 3; ++axis) {
      outside[axis * 2] += clip[axis] < -clip.w;
      outside[axis * 2 + 1] += clip[axis] > clip.w;
    }
  }
  return std::ranges::count(outside, 8) == 0;
}

bool WritesDepth(const Renderer& renderer) {
  return std::ranges::any_of(renderer.Materials(), [](const std::shared_ptr<Material>& material) {
    return material && StateOf(*material).writesDepth;
  });
}

struct Visible {
  std::vector<Renderer*> inScene, inCanvases;
};

Visible VisibleTo(const Camera& camera, const Matrix& toClip) {
  Visible visible;
  // Most cameras see only one kind, and what this asks for is asked for in each frame.
  const auto add = [](auto& list, const auto& value) {
    if (list.empty()) list.reserve(Renderer::All().size());
    list.push_back(value);
  };
  for (Renderer* renderer : Renderer::All()) {
    if (!(camera.Layers() & (1u << renderer->Host().Layer()))) continue;
    if (const CanvasLayer* canvas = CanvasAbove(renderer->Host())) {
      if (canvas->DrawnBy() != &camera || !canvas->IsOn()) continue;
      add(visible.inCanvases, renderer);
    } else if (IsInView(renderer->Reach(), toClip)) {
      add(visible.inScene, renderer);
    }
  }
  std::sort(visible.inScene.begin(), visible.inScene.end(),
            [](const Renderer* a, const Renderer* b) { return a->Age() < b->Age(); });
  return visible;
}

// Tells the components beside these renderers that the camera is about to draw them.
void Announce(Camera& camera, const std::vector<Renderer*>& renderers) {
  for (const Renderer* renderer : renderers) {
    const auto& components = renderer->Host().Components();
    // Counted anew each time, as a handler may add some.
    for (std::size_t i = 0; i < components.size(); ++i) {
      Component* component = components[i].get();
      auto* handler = dynamic_cast<BeforeDrawHandler*>(component);
      if (handler && component->IsOn()) Guard(component, [&] { handler->OnBeforeDraw(camera); });
    }
  }
}

std::vector<CanvasLayer*> CanvasesOf(const Camera* camera) {
  std::vector<CanvasLayer*> canvases;
  for (CanvasLayer* layer : CanvasLayer::AllLayers()) {
    // A camera that is switched off still draws when it is told to, but never through a canvas that is off.
    if (!layer->IsOn() || layer->DrawnBy() != camera) continue;
    const auto place = std::ranges::upper_bound(canvases, layer->LayerOrder(), {}, &CanvasLayer::LayerOrder);
    canvases.insert(place, layer);
  }
  return canvases;
}

void PaintCanvas(CanvasLayer& canvas, DrawSpace space, std::uint32_t layers) {
  const Matrix& toWorld = canvas.Host().Transform().WorldMatrix();
  const float unit = glm::length(Vector3(toWorld[0]));
  if (unit <= 0) return;
  space.toCanvas = glm::inverse(toWorld);
  Painter painter(space, layers, unit, space.area.height / CanvasLayer::kHeight);
  Guard(&canvas, [&] { canvas.Paint(painter); });
}

void RunImagePasses(Camera& camera, const std::shared_ptr<RenderTarget>& target, const Rect& whole) {
  std::vector<std::pair<Component*, ImagePassHandler*>> passes;
  for (const auto& component : camera.Host().Components()) {
    auto* handler = dynamic_cast<ImagePassHandler*>(component.get());
    if (handler && component->Enabled()) passes.emplace_back(component.get(), handler);
  }
  const Rect area = Overlap(whole, target->Whole());
  if (passes.empty() || area.width <= 0 || area.height <= 0) return;
  Graphics::SetLimit(std::nullopt);  // they may read what lies beside
  const auto borrow = [&] {
    return RenderTarget::Borrow(static_cast<int>(area.width), static_cast<int>(area.height), 16,
                                target->Format());
  };
  std::shared_ptr<RenderTarget> source = borrow();
  CopyPart(*target, area, *source, source->Whole());
  for (std::size_t i = 0; i < passes.size(); ++i) {
    const bool isLast = i + 1 == passes.size() && area == target->Whole();
    const std::shared_ptr<RenderTarget> destination = isLast ? target : borrow();
    const bool isDone = Guard(passes[i].first, [&] { passes[i].second->OnImagePass(source, destination); });
    if (!isDone) Drawing::Copy(source, destination);
    RenderTarget::GiveBack(std::exchange(source, destination));
  }
  if (source == target) return;
  CopyPart(*source, source->Whole(), *target, area);
  RenderTarget::GiveBack(source);
}

// Nothing is left to see of what earlier cameras drew.
bool FillsScreen(const Camera& camera) {
  return !camera.Target() && camera.Viewport() == Rect{0, 0, 1, 1} &&
         (camera.Clear() == CameraClear::Colour || camera.Clear() == CameraClear::Sky);
}

// The pixels where something is left to see of what comes before that camera.
std::optional<Rect> SeenBefore(const std::vector<Ref<Camera>>& cameras, std::size_t index,
                               const Rect& screen) {
  constexpr Rect all{0, 0, 1, 1};
  Rect seen = all;
  for (; index < cameras.size(); ++index) {
    const Camera* camera = cameras[index].Get();
    if (camera && !camera->Target()) seen = Overlap(seen, camera->Gap());
  }
  if (seen == all) return std::nullopt;
  const Vector2 size(screen.width, screen.height);
  const Vector2 low = glm::floor(seen.Low() * size), high = glm::ceil(seen.High() * size);
  return Rect(low.x, low.y, high.x - low.x, high.y - low.y);
}

// Draws nothing but interface, and nothing there hides behind anything. No camera is the screen itself.
bool IsFlat(const Camera* camera) {
  if (camera && camera->Target()) return true;  // it does not touch the screen
  if (camera) {
    for (const auto& component : camera->Host().Components()) {
      if (dynamic_cast<ImagePassHandler*>(component.get())) return false;
    }
  }
  const std::uint32_t layers = camera ? camera->Layers() : Camera::kAllLayers;
  const Matrix toClip = camera ? camera->Projection() * camera->ViewMatrix() : Matrix(1);
  return std::ranges::none_of(Renderer::All(), [&](const Renderer* renderer) {
    if (!(layers & (1u << renderer->Host().Layer()))) return false;
    const CanvasLayer* canvas = CanvasAbove(renderer->Host());
    if (canvas) return canvas->DrawnBy() == camera && canvas->IsOn() && WritesDepth(*renderer);
    return camera && IsInView(renderer->Reach(), toClip);
  });
}

// The first of the cameras from which on all is flat. Past the end when not even what comes after them is.
std::size_t FirstFlat(const std::vector<Ref<Camera>>& cameras) {
  if (!IsFlat(nullptr)) return cameras.size() + 1;
  std::size_t first = cameras.size();
  while (first > 0 && IsFlat(cameras[first - 1].Get())) --first;
  return first;
}

// Who looks up from a popup sees the scene through its veil. While the same things stand there, it shows the
// picture that was there when the popup came, and costs next to nothing.
class KeptScene {
 public:
  // The scene is what the cameras before "flat" draw.
  bool Shows(const std::vector<Ref<Camera>>& cameras, std::size_t flat, const Rect& screen) {
    isVeiled_ = flat > 0 && flat <= cameras.size() && IsVeiled(cameras, flat);
    if (!isVeiled_) {
      picture_.Free();
      return false;
    }
    const std::size_t look = LookOf(cameras, flat, screen);
    return std::exchange(look_, look) == look && picture_.IsThere();
  }
  void Show() const { picture_.PutBack(); }
  // A scene that a curtain covers was not drawn there.
  void Take(bool isWhole) {
    if (!isWhole) picture_.Free();
    if (isVeiled_ && isWhole) picture_.Take(false);
  }

 private:
  // By something that is drawn later.
  static bool IsVeiled(const std::vector<Ref<Camera>>& cameras, std::size_t flat) {
    return std::ranges::any_of(CanvasLayer::AllLayers(), [&](const CanvasLayer* canvas) {
      const auto scene = cameras.begin() + static_cast<std::ptrdiff_t>(flat);
      return canvas->IsOn() && std::find(cameras.begin(), scene, canvas->DrawnBy()) == scene &&
             canvas->IsVeiled();
    });
  }

  // Tells what stands there, and from where it is seen. How it moves does not count.
  static std::size_t LookOf(const std::vector<Ref<Camera>>& cameras, std::size_t flat, const Rect& screen) {
    std::size_t look = 0;
    const auto add = [&look](auto value) {
      look = (look ^ std::hash<decltype(value)>()(value)) * 0x9E3779B97F4A7C15u;
      look ^= look >> 32;
    };
    add(screen.width), add(screen.height);
    std::uint32_t layers = 0;
    for (std::size_t i = 0; i < flat; ++i) {
      const Camera& camera = *cameras[i];
      if (camera.Target()) continue;
      const Matrix toClip = camera.Projection() * camera.ViewMatrix();
      for (int k = 0; k < 16; ++k) add(toClip[k / 4][k % 4]);
      add(camera.Age());
      layers |= camera.Layers();
    }
    for (const Renderer* renderer : Renderer::All()) {
      if (!(layers & (1u << renderer->Host().Layer())) || CanvasAbove(renderer->Host())) continue;
      add(renderer->Age());
      for (const auto& material : renderer->Materials()) add(material.get());
    }
    return look;
  }

  ScreenCopy picture_;
  std::size_t look_ = 0;
  bool isVeiled_ = false;
};
KeptScene keptScene;

}  // namespace

void DrawCamera(Camera& camera, bool laysOut) {
  const std::shared_ptr<RenderTarget> target = camera.Target() ? camera.Target() : Screen::Target();
  DrawSpace space;
  space.area = camera.PixelArea();
  if (!target->DrawFrame() || space.area.width < 1 || space.area.height < 1) return;

  const std::vector<CanvasLayer*> canvases = CanvasesOf(&camera);
  if (laysOut) {
    for (CanvasLayer* canvas : canvases) Guard(canvas, [&] { canvas->LayOut(); });
  }
  space.isFlat = target->HasSingleSamples();
  space.isScreen = !camera.Target() && space.area == target->Whole();
  space.view = camera.ViewMatrix();
  space.projection = camera.Projection();

  const Visible visible = VisibleTo(camera, space.projection * space.view);
  Announce(camera, visible.inScene);
  Announce(camera, visible.inCanvases);

  // From here on nothing else is drawn until this picture is done.
  const unsigned frame = target->DrawFrame();
  Graphics::UseFrame(frame, space.area);
  const bool hasSky = camera.Clear() == CameraClear::Sky && camera.SkyMaterial();
  const bool hasColour = camera.Clear() == CameraClear::Colour || camera.Clear() == CameraClear::Sky;
  if (hasColour || (camera.Clear() == CameraClear::Depth && !target->IsFlat())) {
    ClearFrame(space.area, *target, hasColour ? &camera.ClearColour() : nullptr);
    if (hasColour) target->SetPremultiplied(camera.ClearColour() == Colour(0, 0, 0, 0));
    target->SetProjection(space.projection);
  }
  if (hasSky) Cover(*camera.SkyMaterial(), nullptr, space.area);
  for (CanvasLayer* canvas : canvases) {
    if (canvas->IsBehind()) PaintCanvas(*canvas, space, camera.Layers());
  }
  static DrawList list(space, true);
  list.Start(space);
  for (Renderer* renderer : visible.inScene) {
    if (!renderer->IsOn()) continue;  // a handler switched it off
    Guard(renderer, [&] { renderer->Draw(list); });
    if (WritesDepth(*renderer)) target->AddSolid(space.PixelsRound(renderer->Reach().Corners()));
  }
  list.Draw(space);
  for (CanvasLayer* canvas : canvases) {
    if (!canvas->IsBehind()) PaintCanvas(*canvas, space, camera.Layers());
  }
  RunImagePasses(camera, target, space.area);
}

void Drawing::Frame() {
  Graphics::Start();
  Graphics::drawCalls = Graphics::triangles = Graphics::movedCorners = 0;
  CameraTexture::UpdateAll();
  RenderTarget::TrimPool();
  GlyphPicture::Trim();
  TrimCompiler();
  PictureSheet::Trim();
  StillStart::Trim();
  const std::vector<CanvasLayer*> canvases = CanvasLayer::AllLayers();
  for (CanvasLayer* canvas : canvases) {
    if (canvas->IsOn()) Guard(canvas, [&] { canvas->LayOut(); });
  }
  if (!drawsFrames && !Screen::IsCaptureDue()) return Overlay::DrawAll(false);
  Texture::TrimAll();
  const std::shared_ptr<RenderTarget> screen = Screen::Target();
  const Rect whole = screen->Whole();
  const std::vector<Ref<Camera>> cameras = Camera::All();
  std::size_t first = cameras.size();
  while (first > 0 && !FillsScreen(*cameras[first - 1])) --first;
  // Edges that need several samples for each pixel are rare in the interface, so it is drawn over the merged
  // picture.
  const std::size_t flat = FirstFlat(cameras);
  const bool isKept = keptScene.Shows(cameras, flat, whole);
  if (isKept || flat < std::max<std::size_t>(first, 1)) screen->StartFlat();
  const Colour black(0, 0, 0);
  Graphics::UseFrame(screen->DrawFrame(), whole);
  ClearFrame(whole, *screen, &black);
  if (isKept) keptScene.Show();
  const auto endScene = [&] {
    if (isKept) return;
    screen->Flatten();
    keptScene.Take(first <= flat && !SeenBefore(cameras, flat, whole));
  };
  for (std::size_t i = 0; i < cameras.size(); ++i) {
    if (i == flat) endScene();
    const Ref<Camera>& camera = cameras[i];
    if (!camera || ((i + 1 < first || (isKept && i < flat)) && !camera->Target())) continue;
    Graphics::SetLimit(camera->Target() ? std::nullopt : SeenBefore(cameras, i + 1, whole));
    Guard(camera.Get(), [&] { DrawCamera(*camera, false); });
  }
  Graphics::SetLimit(std::nullopt);

  if (flat == cameras.size()) endScene();
  DrawSpace space;
  space.area = whole;
  space.isFlat = screen->HasSingleSamples();
  space.isScreen = true;
  space.projection = glm::orthoRH_NO(0.0f, whole.width, 0.0f, whole.height, -1.0f, 1.0f);
  Graphics::UseFrame(screen->DrawFrame(), whole);
  for (CanvasLayer* canvas : CanvasesOf(nullptr)) PaintCanvas(*canvas, space, Camera::kAllLayers);
  Overlay::DrawAll(true);
  lastFrame = {Graphics::drawCalls, Graphics::triangles, Graphics::movedCorners, Graphics::TextureBytes()};
  Screen::Show();
  screen->Unflatten();
}

void Drawing::SetFrames(bool on) {
  drawsFrames = on;
}

bool Drawing::DrawsFrames() {
  return drawsFrames;
}

Drawing::Counts Drawing::LastFrame() {
  return lastFrame;
}

void Drawing::Copy(const std::shared_ptr<Texture>& source, const std::shared_ptr<RenderTarget>& destination,
                   const std::shared_ptr<Material>& material) {
  if (!source) return;
  const Graphics::FrameKeeper keeper;
  const std::shared_ptr<RenderTarget> target = destination ? destination : Screen::Target();
  // Nothing can be read while it is drawn into.
  std::shared_ptr<RenderTarget> copy;
  if (source == target) {
    copy = RenderTarget::Borrow(target->Width(), target->Height(), 16, target->Format());
    CopyPart(*target, target->Whole(), *copy, copy->Whole());
  }
  Texture& picture = copy ? *copy : *source;
  // What was freed can neither be drawn nor be drawn into.
  if (!target->DrawFrame() || !picture.DeviceName()) return;
  target->SetPremultiplied(source->IsPremultiplied());
  Graphics::UseFrame(target->DrawFrame(), target->Whole());
  Cover(material ? *material : SolidMaterial(), &picture, target->Whole());
  RenderTarget::GiveBack(copy);
}

bool Drawing::InvertCulling() {
  return Graphics::InvertCulling();
}
void Drawing::SetInvertCulling(bool invert) {
  Graphics::SetInvertCulling(invert);
}
int Drawing::PixelLights() {
  return pixelLights;
}
void Drawing::SetPixelLights(int count) {
  pixelLights = count;
}

}  // namespace engine
