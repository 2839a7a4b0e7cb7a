#include "engine/view/Painter.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>
#include <tuple>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/view/DrawList.h"
#include "engine/view/Glyphs.h"
#include "engine/view/Renderer.h"

namespace engine {
namespace {

constexpr std::size_t kMostCorners = 65000;  // indices have 16 bits
constexpr std::uint16_t kQuad[] = {0, 1, 2, 0, 2, 3};

std::vector<CanvasLayer*> layers;

struct Edge {
  Vector3 inwards;
  float distance;
  float Depth(const FlatVertex& corner) const { return glm::dot(inwards, corner.place) - distance; }
};

struct Look {
  const Material* material;
  Colour32 colour;
  bool isPremultiplied = false;
};

Colour32 Faded(const Look& look, float opacity) {
  if (opacity >= 1) return look.colour;
  const Colour colour(look.colour);
  const float shade = look.isPremultiplied ? opacity : 1;
  return (colour * Colour(shade, shade, shade, opacity)).Bytes();
}

// Pictures that cameras drew onto nothing would get dark edges if they were blended like others.
Look LookOf(const Texture* texture, const Material* material, Colour colour) {
  if (material || !texture || !texture->IsPremultiplied()) return {material, colour.Bytes()};
  static const Material premultiplied = [] {
    Material made("Transparent");
    made.SetNumber("_SrcBlend", static_cast<float>(Blend::One));
    return made;
  }();
  return {&premultiplied, (colour * Colour(colour.a, colour.a, colour.a)).Bytes(), true};
}

FlatVertex Between(const FlatVertex& a, const FlatVertex& b, float part) {
  return {glm::mix(a.place, b.place, part), glm::mix(a.uv, b.uv, part),
          Lerp(a.colour, b.colour, part).Bytes()};
}

}  // namespace

struct Painter::State {
  struct Clip {
    std::size_t edges;  // how many there were before it
    Rect pixels;        // what it leaves of the screen, for renderers
  };

  DrawSpace space;  // everything at one depth
  DrawSpace deep;   // for renderers that hide parts of themselves
  std::uint32_t layers;
  float unit, pixels;  // how long a unit of the canvas is, in the world and on the screen

  std::vector<FlatVertex> corners;
  std::vector<std::uint16_t> indices;
  // What a call works with. They are kept, as there are thousands of calls in a frame.
  std::vector<FlatVertex> placed, cut, next;
  Texture* texture = nullptr;
  const Material* material = nullptr;

  std::vector<Edge> edges;
  std::vector<Clip> clips;
  std::vector<std::pair<std::vector<Edge>, std::vector<Clip>>> setAside;

  struct Run {
    DrawList list;
    float near = INFINITY, far = -INFINITY;  // from the camera
  };
  Run renderers, last;

  State(const DrawSpace& space, std::uint32_t layers, float unit, float pixels)
      : space(space),
        deep(space),
        layers(layers),
        unit(unit),
        pixels(pixels),
        renderers{DrawList(space, false)},
        last{DrawList(space, false)} {
    for (int column = 0; column < 4; ++column) this->space.projection[column][2] = 0;
  }

  // Gets ready for pictures with this look, after what was drawn with another one.
  void Use(Texture* newTexture, const Material* newMaterial, std::size_t newCorners) {
    DrawRenderers(renderers);
    if (newTexture != texture || newMaterial != material || corners.size() + newCorners > kMostCorners)
      DrawPictures();
    texture = newTexture;
    material = newMaterial;
  }

  void Add(std::span<const FlatVertex> shape, std::span<const std::uint16_t> triangles) {
    const auto start = static_cast<std::uint16_t>(corners.size());
    corners.insert(corners.end(), shape.begin(), shape.end());
    for (const std::uint16_t index : triangles) indices.push_back(static_cast<std::uint16_t>(start + index));
  }

  // No clip area cuts the shape.
  bool IsInside(std::span<const FlatVertex> shape) const {
    return std::ranges::all_of(edges, [shape](const Edge& edge) {
      return std::ranges::all_of(shape,
                                 [&edge](const FlatVertex& corner) { return edge.Depth(corner) >= 0; });
    });
  }

  // Cuts a convex shape at the edges of all clip areas.
  void AddClipped(std::span<const FlatVertex> shape) {
    bool isInside = true;
    for (const Edge& edge : edges) {
      const auto outside =
          std::count_if(shape.begin(), shape.end(), [&](auto& c) { return edge.Depth(c) < 0; });
      if (outside == static_cast<std::ptrdiff_t>(shape.size())) return;
      isInside = isInside && outside == 0;
    }
    cut.assign(shape.begin(), shape.end());
    if (!isInside) {
      for (const Edge& edge : edges) {
        next.clear();
        for (std::size_t i = 0; i < cut.size(); ++i) {
          const FlatVertex &a = cut[i], &b = cut[(i + 1) % cut.size()];
          const float from = edge.Depth(a), to = edge.Depth(b);
          if (from >= 0) next.push_back(a);
          if ((from >= 0) != (to >= 0)) next.push_back(Between(a, b, from / (from - to)));
        }
        cut.swap(next);
      }
    }
    const auto start = static_cast<std::uint16_t>(corners.size());
    corners.insert(corners.end(), cut.begin(), cut.end());
    for (std::size_t i = 2; i < cut.size(); ++i) {
      indices.push_back(start);
      indices.push_back(static_cast<std::uint16_t>(start + i - 1));
      indices.push_back(static_cast<std::uint16_t>(start + i));
    }
  }

  void DrawPictures() {
    if (!indices.empty() && UseMaterial(material ? *material : PlainMaterial(), space, Matrix(1), texture)) {
      Graphics::SetDepth(false, false);
      Graphics::SetVisible(Graphics::Side::Both);
      Graphics::DrawFlat(corners, indices);
    }
    corners.clear();
    indices.clear();
  }

  void DrawRenderers(Run& run) {
    if (run.list.Empty()) return;
    DrawPictures();
    if (!clips.empty()) Graphics::SetClip(clips.back().pixels);
    // Only solid things need depth, and then one that nothing before them has left.
    const bool hasSolids = run.list.HasSolids();
    if (hasSolids) {
      ClearDepth();
      SpanDepth(run.near, run.far);
    }
    run.list.Draw(hasSolids ? deep : space, hasSolids);
    // Nor do they leave any: a scene may be drawn over this canvas.
    if (hasSolids) ClearDepth();
    Graphics::SetClip(std::nullopt);
    run = {DrawList(deep, false)};
  }

  static void ClearDepth() {
    Graphics::SetDepth(true, true);
    glClear(GL_DEPTH_BUFFER_BIT);
  }

  // Fits the depth to the renderers, wherever the canvas stands.
  void SpanDepth(float near, float far) {
    Matrix& projection = deep.projection;
    const bool isFlat = projection[2][3] == 0;
    const float margin = 0.01f * (far - near) + 0.001f;
    const float from = isFlat ? near - margin : std::max(near - margin, 0.001f),
                to = std::max(far + margin, from * 1.01f);
    const auto w = [&](float distance) { return projection[3][3] - projection[2][3] * distance; };
    const float slope = (w(from) + w(to)) / (from - to);
    projection[0][2] = projection[1][2] = 0;
    projection[2][2] = slope;
    projection[3][2] = w(to) + slope * to;
  }
};

Painter::Painter(const DrawSpace& space, std::uint32_t layers, float unit, float pixels)
    : state_(std::make_unique<State>(space, layers, unit, pixels)) {}

Painter::~Painter() {
  state_->DrawRenderers(state_->renderers);
  state_->DrawPictures();
  state_->DrawRenderers(state_->last);
}

std::uint32_t Painter::Layers() const {
  return state_->layers;
}

Vector2 Painter::Softness(const Matrix& toWorld) const {
  if (!state_->space.isFlat) return Vector2(0);
  const float half = 0.5f * state_->unit / state_->pixels;
  return {half / std::max(glm::length(Vector3(toWorld[0])), 1e-6f),
          half / std::max(glm::length(Vector3(toWorld[1])), 1e-6f)};
}

void Painter::Picture(const Matrix& toWorld, const Rect& place, Texture* texture, const Rect& part,
                      const Colour& colour, const Material* material) {
  const Vector2 size(place.width, place.height), softness = Softness(toWorld);
  if (softness == Vector2(0)) return Plate(toWorld, place, texture, part, colour, material);
  const Vector2 soft = glm::min(softness, glm::abs(size) * 0.5f);
  // The corners of what shows fully, then those where nothing does any more.
  Corner corners[8];
  constexpr Vector2 kSquare[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
  for (int i = 0; i < 4; ++i) {
    const Vector2 outwards = kSquare[i] * 2.0f - 1.0f, edge = place.Low() + kSquare[i] * size;
    const Vector2 share = kSquare[i] - outwards * soft / glm::max(glm::abs(size), Vector2(1e-6f));
    const Vector2 partSize(part.width, part.height);
    corners[i] = {edge - outwards * soft, part.Low() + share * partSize};
    corners[i + 4] = {edge + outwards * soft, part.Low() + kSquare[i] * partSize, 0};
  }
  constexpr std::uint16_t kTriangles[] = {0, 1, 2, 0, 2, 3, 0, 4, 5, 0, 5, 1, 1, 5, 6,
                                          1, 6, 2, 2, 6, 7, 2, 7, 3, 3, 7, 4, 3, 4, 0};
  Shape(toWorld, corners, kTriangles, texture, colour, material);
}

void Painter::Plate(const Matrix& toWorld, const Rect& place, Texture* texture, const Rect& part,
                    const Colour& colour, const Material* material) {
  const Look look = LookOf(texture, material, colour);
  if (look.colour.a == 0) return;
  state_->Use(texture, look.material, 12);
  const Vector3 origin = toWorld * Vector4(place.x, place.y, 0, 1);
  const Vector3 right = Vector3(toWorld[0]) * place.width, up = Vector3(toWorld[1]) * place.height;
  const float left = part.x, low = part.y, end = part.x + part.width, top = part.y + part.height;
  const FlatVertex corners[] = {{origin, {left, low}, look.colour},
                                {origin + up, {left, top}, look.colour},
                                {origin + up + right, {end, top}, look.colour},
                                {origin + right, {end, low}, look.colour}};
  if (state_->edges.empty()) {
    state_->Add(corners, kQuad);
  } else {
    state_->AddClipped(corners);
  }
}

void Painter::Shape(const Matrix& toWorld, std::span<const Corner> corners,
                    std::span<const std::uint16_t> triangles, Texture* texture, const Colour& colour,
                    const Material* material) {
  const Look look = LookOf(texture, material, colour);
  if (look.colour.a == 0) return;
  std::vector<FlatVertex>& shape = state_->placed;
  shape.clear();
  for (const Corner& corner : corners) {
    shape.push_back({toWorld * Vector4(corner.place, 0, 1), corner.uv, Faded(look, corner.opacity)});
  }
  if (state_->IsInside(shape)) {
    state_->Use(texture, look.material, shape.size());
    state_->Add(shape, triangles);
    return;
  }
  for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
    state_->Use(texture, look.material, 12);
    const FlatVertex triangle[] = {shape[triangles[i]], shape[triangles[i + 1]], shape[triangles[i + 2]]};
    state_->AddClipped(triangle);
  }
}

void Painter::Text(const Matrix& toWorld, Vector2 origin, const TextLayout& text, const Colour& colour,
                   const Material* material) {
  const float size = text.Style().size;
  // Letters that grow and shrink for a moment keep their pictures; those that stay large or small get their
  // own.
  const float scale = glm::length(Vector3(toWorld[0])) / state_->unit;
  const float sharpness = state_->pixels * std::exp2(std::round(std::log2(std::max(scale, 0.01f)) * 2) / 2);
  const int pixels = std::clamp(static_cast<int>(std::lround(size * sharpness)), 6, 200);
  const float unit = size / static_cast<float>(pixels);
  for (const TextLayout::Glyph& glyph : text.Glyphs()) {
    const GlyphPicture& picture = GlyphPicture::Of(glyph.font, glyph.index, pixels, glyph.isBold);
    if (picture.size.x <= 0) continue;
    const Vector2 low = origin + glyph.place + picture.offset * unit;
    Colour tint = colour;
    if (glyph.hasColour) {
      tint = glyph.colour;
      tint.a *= colour.a;
    }
    Plate(toWorld, {low.x, low.y, picture.size.x * unit, picture.size.y * unit}, picture.page, picture.part,
          tint, material);
  }
}

void Painter::Draw(Renderer& renderer) {
  if (!renderer.IsOn() || !(state_->layers & (1u << renderer.Host().Layer()))) return;
  State::Run& run = renderer.SortOrder() > 0 ? state_->last : state_->renderers;
  const Bounds bounds = renderer.Bounds().Transformed(state_->space.view);
  if (!bounds.Empty()) {
    run.near = std::min(run.near, -bounds.high.z);
    run.far = std::max(run.far, -bounds.low.z);
  }
  renderer.Draw(run.list);
}

void Painter::PushClip(const Matrix& toWorld, const Rect& area) {
  State& state = *state_;
  const auto place = [&](float x, float y) { return Vector3(toWorld * Vector4(x, y, 0, 1)); };
  const Vector2 end = area.High();
  const Vector3 low = place(area.x, area.y), high = place(end.x, end.y);
  const Vector3 corners[] = {low, high, place(area.x, end.y), place(end.x, area.y)};
  const Rect outer = state.clips.empty() ? state.space.area : state.clips.back().pixels;
  state.DrawRenderers(state.renderers);
  state.clips.push_back({state.edges.size(), Overlap(state.space.PixelsRound(corners), outer)});
  for (const Vector3& axis : {Vector3(toWorld[0]), Vector3(toWorld[1])}) {
    state.edges.push_back({axis, glm::dot(axis, low)});
    state.edges.push_back({-axis, -glm::dot(axis, high)});
  }
}

void Painter::PopClip() {
  State& state = *state_;
  state.DrawRenderers(state.renderers);
  state.edges.resize(state.clips.back().edges);
  state.clips.pop_back();
}

bool Painter::IsClipped() const {
  return !state_->clips.empty();
}

void Painter::PushOpen() {
  State& state = *state_;
  state.DrawRenderers(state.renderers);
  state.setAside.emplace_back(std::exchange(state.edges, {}), std::exchange(state.clips, {}));
}

void Painter::PopOpen() {
  State& state = *state_;
  state.DrawRenderers(state.renderers);
  std::tie(state.edges, state.clips) = std::move(state.setAside.back());
  state.setAside.pop_back();
}

CanvasLayer::CanvasLayer() {
  layers.push_back(this);
}
CanvasLayer::~CanvasLayer() {
  std::erase(layers, this);
}
const std::vector<CanvasLayer*>& CanvasLayer::AllLayers() {
  return layers;
}

}  // namespace engine
