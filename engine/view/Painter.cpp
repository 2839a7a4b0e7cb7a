#include "engine/view/Painter.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>
#include <optional>
#include <tuple>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/view/DrawList.h"
#include "engine/view/Glyphs.h"
#include "engine/view/PictureSheet.h"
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
  Texture* texture;
  const Material* material;
  Colour32 colour;
  bool isPremultiplied = false;
};

// Twice the area, whatever way round.
float Area(Vector2 a, Vector2 b, Vector2 c) {
  return std::abs((b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y));
}

Colour32 Faded(const Look& look, float opacity) {
  if (opacity >= 1) return look.colour;
  const Colour colour(look.colour);
  const float shade = look.isPremultiplied ? opacity : 1;
  return (colour * Colour(shade, shade, shade, opacity)).Bytes();
}

Look LookOf(Texture* texture, const Material* material, Colour colour, bool isSoft = false) {
  if (material) return {texture, material, colour.Bytes()};
  // Pixels of a single colour need no look at the texture. What was painted on it counts once it is asked
  // for.
  if (texture && texture->PlainPart().IsAll() && texture->DeviceName() && texture->PlainPart().IsAll()) {
    colour = colour * texture->PlainPart().colour;
    texture = nullptr;
  }
  if (!texture && colour.a >= 1 && !isSoft) return {nullptr, &SolidMaterial(), colour.Bytes()};
  if (!texture || !texture->IsPremultiplied()) return {texture, nullptr, colour.Bytes()};
  // Pictures that cameras drew onto nothing would get dark edges if they were blended like others.
  static const Material premultiplied = [] {
    Material made("Transparent");
    made.SetNumber("_SrcBlend", static_cast<float>(Blend::One));
    return made;
  }();
  return {texture, &premultiplied, (colour * Colour(colour.a, colour.a, colour.a)).Bytes(), true};
}

std::array<FlatVertex, 4> Quad(const Matrix& toWorld, const Rect& place, const Rect& part, Colour32 colour) {
  const Vector3 origin = toWorld * Vector4(place.x, place.y, 0, 1);
  const Vector3 right = Vector3(toWorld[0]) * place.width, up = Vector3(toWorld[1]) * place.height;
  const Vector2 low = part.Low(), high = part.High();
  return {{{origin, low, colour},
           {origin + up, {low.x, high.y}, colour},
           {origin + up + right, high, colour},
           {origin + right, {high.x, low.y}, colour}}};
}

FlatVertex Between(const FlatVertex& a, const FlatVertex& b, float part) {
  return {glm::mix(a.place, b.place, part), glm::mix(a.uv, b.uv, part),
          Lerp(a.colour, b.colour, part).Bytes()};
}

// A rectangle of the screen, in pixels.
struct Box {
  Vector2 low{INFINITY}, high{-INFINITY};

  bool Meets(const Box& other) const {
    return low.x < other.high.x && other.low.x < high.x && low.y < other.high.y && other.low.y < high.y;
  }
  Box In(const Box& other) const { return {glm::max(low, other.low), glm::min(high, other.high)}; }
  void Add(const Box& other) {
    low = glm::min(low, other.low);
    high = glm::max(high, other.high);
  }
};

Box BoxOf(std::span<const Vector2> places, std::span<const std::uint16_t> corners) {
  Box box;
  for (const std::uint16_t corner : corners) box.Add({places[corner], places[corner]});
  return box;
}

// Pictures that can be drawn at once.
struct Batch {
  struct Kind {
    Texture* texture = nullptr;
    const Material* material = nullptr;
    int level = 0;  // which copy of the texture is drawn

    bool operator==(const Kind&) const = default;
  };
  Kind kind;
  std::vector<std::uint16_t> indices;
  std::vector<Box> places;
  Box whole;
  std::size_t first = 0;   // in the list of all indices
  std::uint64_t look = 0;  // when it is the first thing on a screen

  bool Covers(const Box& place) const {
    return whole.Meets(place) &&
           std::ranges::any_of(places, [&place](const Box& other) { return other.Meets(place); });
  }
  bool Meets(const Batch& other) const {
    return whole.Meets(other.whole) &&
           std::ranges::any_of(places, [&other](const Box& place) { return other.Covers(place); });
  }
};

// What painters work with. It is kept, as there are several of them in each frame.
struct Scratch {
  std::vector<FlatVertex> corners;
  std::vector<std::uint16_t> indices;
  std::vector<Batch> batches;
  std::size_t batchCount = 0;
  // For a single call.
  std::vector<FlatVertex> placed, onSheet, cut, next;
  std::vector<std::uint16_t> quads;
  std::vector<Vector2> places;
  // Of renderers among the pictures, and of those above them.
  DrawList among{DrawSpace(), false}, above{DrawSpace(), false};
};
Scratch scratch;

}  // namespace

struct Painter::State {
  struct Clip {
    std::size_t edges;  // how many there were before it
    Rect pixels;        // what it leaves of the screen
  };

  DrawSpace space;  // everything at one depth
  DrawSpace deep;   // for renderers that hide parts of themselves
  Matrix toClip;
  std::uint32_t layers;
  float unit, pixels;  // how long a unit of the canvas is, in the world and on the screen

  // Pictures that wait to be drawn. A later one may join those of its kind when nothing that it touches lies
  // between them.
  Scratch own = std::exchange(scratch, {});

  std::vector<Edge> edges;
  std::vector<Clip> clips;
  std::vector<std::pair<std::vector<Edge>, std::vector<Clip>>> setAside;

  struct Run {
    DrawList& list;
    float near = INFINITY, far = -INFINITY;  // from the camera

    void Start(const DrawSpace& space) {
      list.Start(space);
      near = INFINITY, far = -INFINITY;
    }
  };
  Run renderers{own.among}, last{own.above};

  State(const DrawSpace& space, std::uint32_t layers, float unit, float pixels)
      : space(space),
        deep(space),
        toClip(space.projection * space.view),
        layers(layers),
        unit(unit),
        pixels(pixels) {
    renderers.Start(space), last.Start(space);
    deep.isScreen = false;
    for (int column = 0; column < 4; ++column) this->space.projection[column][2] = 0;
  }
  ~State() { scratch = std::move(own); }

  Vector2 OnScreen(const Vector4& clip) const {
    const Vector2 half = Vector2(space.area.width, space.area.height) * 0.5f;
    return space.area.Low() + half + Vector2(clip) / clip.w * half;
  }

  // What the clip areas leave of the screen.
  Box Window() const {
    const Rect& seen = clips.empty() ? space.area : clips.back().pixels;
    return {seen.Low(), seen.High()};
  }

  // Where the corners lie on the screen. False when one of them is behind the viewer, and has no place.
  bool Place(std::span<const FlatVertex> shape) {
    own.places.clear();
    for (const FlatVertex& corner : shape) {
      const Vector4 clip = toClip * Vector4(corner.place, 1);
      if (clip.w <= 0) return false;
      own.places.push_back(OnScreen(clip));
    }
    return true;
  }

  // Interface pictures have up to two pixels for each one of the screen. Phones show 1.4 of them, and would
  // get the smaller, soft copy without the shift.
  int LevelOf(std::span<const FlatVertex> shape, std::span<const std::uint16_t> triangles,
              const Texture& texture) const {
    const Vector2 size(texture.Width(), texture.Height());
    // The mean over all pixels of the texture that are shown: those at the border of a stretched panel count,
    // not the few in its middle.
    float pixels = 0, crowd = 0;
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
      const std::uint16_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
      const float shown = Area(shape[a].uv * size, shape[b].uv * size, shape[c].uv * size);
      pixels += shown;
      crowd += shown * shown / std::max(Area(own.places[a], own.places[b], own.places[c]), 1.0f);
    }
    const float share = std::max(crowd / std::max(pixels, 1e-3f), 1.0f);
    return std::clamp(static_cast<int>(std::lround(std::log2(share) / 2 - 0.4f)), 0,
                      Graphics::kMostLevels - 1);
  }

  void Add(std::span<const FlatVertex> shape, std::span<const std::uint16_t> triangles, Texture* texture,
           const Material* material) {
    const Box window = Window();
    const bool isPlaced = Place(shape);
    const Box box = isPlaced ? BoxOf(own.places, triangles) : window;
    if (!box.Meets(window)) return;
    const bool isIcon = isPlaced && shape.size() == 4 && texture && !material && texture->HasMipLevels();
    if (const auto* place =
            isIcon ? PictureSheet::Of(*texture, LevelOf(shape, triangles, *texture)) : nullptr) {
      texture = place->sheet;
      own.onSheet.assign(shape.begin(), shape.end());
      for (FlatVertex& corner : own.onSheet)
        corner.uv = place->part.Low() + corner.uv * Vector2(place->part.width, place->part.height);
      shape = own.onSheet;
    }
    const bool isInside = IsInside(shape);
    const std::size_t most = isInside ? shape.size() : triangles.size() / 3 * (3 + edges.size());
    DrawRenderers(renderers);
    if (own.corners.size() + most > kMostCorners) DrawPictures();
    const auto start = static_cast<std::uint16_t>(own.corners.size());
    if (isInside) own.corners.insert(own.corners.end(), shape.begin(), shape.end());

    const bool hasLevels = isPlaced && texture && texture->HasMipLevels();
    Batch& batch = BatchFor({texture, material, hasLevels ? LevelOf(shape, triangles, *texture) : 0}, box);
    if (isInside) {
      for (const std::uint16_t corner : triangles)
        batch.indices.push_back(static_cast<std::uint16_t>(start + corner));
      return;
    }
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
      const FlatVertex triangle[] = {shape[triangles[i]], shape[triangles[i + 1]], shape[triangles[i + 2]]};
      AddCut(triangle, batch.indices);
    }
  }

  // The first one of that kind from which on nothing was added that lies there, or a new one.
  Batch& BatchFor(const Batch::Kind& kind, const Box& place) {
    std::size_t found = own.batchCount;
    for (std::size_t i = own.batchCount; i-- > 0;) {
      if (own.batches[i].kind == kind) found = i;
      if (own.batches[i].Covers(place)) break;
    }
    if (found == own.batchCount && ++own.batchCount > own.batches.size()) own.batches.emplace_back();
    Batch& batch = own.batches[found];
    batch.kind = kind;
    batch.places.push_back(place);
    batch.whole.Add(place);
    return batch;
  }

  // No clip area cuts the shape.
  bool IsInside(std::span<const FlatVertex> shape) const {
    return std::ranges::all_of(edges, [shape](const Edge& edge) {
      return std::ranges::all_of(shape,
                                 [&edge](const FlatVertex& corner) { return edge.Depth(corner) >= 0; });
    });
  }

  // What the clip areas leave of a triangle.
  void AddCut(std::span<const FlatVertex> triangle, std::vector<std::uint16_t>& indices) {
    std::vector<FlatVertex>&cut = own.cut, &next = own.next;
    cut.assign(triangle.begin(), triangle.end());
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
    const auto start = static_cast<std::uint16_t>(own.corners.size());
    own.corners.insert(own.corners.end(), cut.begin(), cut.end());
    for (std::size_t i = 2; i < cut.size(); ++i) {
      indices.push_back(start);
      indices.push_back(static_cast<std::uint16_t>(start + i - 1));
      indices.push_back(static_cast<std::uint16_t>(start + i));
    }
    // An even number, or the rectangles after it would no longer be found.
    if (cut.size() % 2 == 1) indices.insert(indices.end(), 3, start);
  }

  std::uint64_t LookOf(const Batch& batch, Fingerprint look) const {
    const Batch::Kind& kind = batch.kind;
    look.AddMaterial(kind.material ? *kind.material : PlainMaterial(), kind.texture);
    look.Add(kind.level);
    for (const std::uint16_t corner : batch.indices) look.Add(own.corners[corner]);
    return look.Number();
  }

  // What stays as it is comes first, unless it lies over something that moves.
  static void PutStillFirst(std::span<Batch> batches, const StillStart& start) {
    auto end = batches.begin();
    for (auto batch = end; batch != batches.end(); ++batch) {
      const auto isBelow = [&](const Batch& other) { return other.Meets(*batch); };
      if (!start.IsStill(batch->look) || std::any_of(end, batch, isBelow)) continue;
      std::rotate(end, batch, batch + 1);
      ++end;
    }
  }

  // What takes the place of none.
  const Material& MaterialFor(const Batch& batch) const {
    static const Material bare("Bare");
    const Texture* texture = batch.kind.texture;
    const auto isWhite = [this](std::uint16_t corner) {
      return own.corners[corner].colour == Colour32{255, 255, 255, 255};
    };
    const bool isBare = texture && !(texture->Repeats() && texture->HasMipLevels()) &&
                        std::ranges::all_of(batch.indices, isWhite);
    return isBare ? bare : PlainMaterial();
  }

  void DrawBatch(const Batch& batch) {
    const Batch::Kind& kind = batch.kind;
    if (batch.indices.empty() ||
        !UseMaterial(kind.material ? *kind.material : MaterialFor(batch), space, Matrix(1), kind.texture))
      return;
    Graphics::UseLevel(kind.texture ? kind.texture->DeviceLevel(kind.level) : -1);
    Graphics::SetDepth(false, false);
    Graphics::SetVisible(Graphics::Side::Both);
    Graphics::DrawStored(batch.first, batch.indices.size());
  }

  void DrawPictures() {
    const std::span batches = std::span(own.batches).first(std::exchange(own.batchCount, 0));
    if (batches.empty()) return;
    own.indices.clear();
    for (Batch& batch : batches) {
      batch.first = own.indices.size();
      own.indices.insert(own.indices.end(), batch.indices.begin(), batch.indices.end());
    }
    if (!own.indices.empty()) Graphics::StoreFlat(own.corners, own.indices);
    StillStart start(space, false);
    if (start.IsFirst()) {
      for (Batch& batch : batches) batch.look = LookOf(batch, start.Space());
      PutStillFirst(batches, start);
    }
    for (const Batch& batch : batches) start.Add(batch.look);
    const std::size_t place = start.Place();
    std::optional<Graphics::WithoutDepth> withoutDepth;
    if (place < batches.size()) withoutDepth.emplace();
    for (std::size_t i = place; i < batches.size(); ++i) {
      DrawBatch(batches[i]);
      start.Pass(i);
    }
    withoutDepth.reset();
    for (Batch& batch : batches) {
      batch.indices.clear();
      batch.places.clear();
      batch.whole = {};
    }
    own.corners.clear();
    Graphics::UseLevel(-1);
  }

  void DrawRenderers(Run& run) {
    if (run.list.Empty()) return;
    DrawPictures();
    if (!clips.empty()) Graphics::SetClip(clips.back().pixels);
    // Only solid things need depth, and then one that nothing before them has left.
    const bool hasSolids = run.list.HasSolids();
    if (hasSolids) {
      Graphics::Clear(nullptr);
      SpanDepth(run.near, run.far);
    }
    run.list.Draw(hasSolids ? deep : space, hasSolids);
    // Nor do they leave any: a scene may be drawn over this canvas.
    if (hasSolids) Graphics::Clear(nullptr);
    Graphics::SetClip(std::nullopt);
    run.Start(deep);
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

bool Painter::Sees(const Matrix& toWorld, const Rect& place) const {
  const Matrix toClip = state_->toClip * toWorld;
  const Vector2 low = place.Low(), high = place.High();
  Box box;
  for (const Vector2& corner : {low, Vector2(low.x, high.y), high, Vector2(high.x, low.y)}) {
    const Vector4 clip = toClip * Vector4(corner, 0, 1);
    if (clip.w <= 0) return true;
    const Vector2 at = state_->OnScreen(clip);
    box.Add({at - 1.0f, at + 1.0f});  // with soft edges
  }
  return box.Meets(state_->Window());
}

bool Painter::IsUpright(const Matrix& toWorld) const {
  const Matrix toClip = state_->toClip * toWorld;
  constexpr float kLeast = 1e-8f;  // not even part of a pixel, from one side of the screen to the other
  return std::abs(toClip[0].y) < kLeast && std::abs(toClip[1].x) < kLeast;
}

void Painter::Picture(const Matrix& toWorld, const Rect& place, Texture* texture, const Rect& part,
                      const Colour& colour, const Material* material) {
  const bool fadesOut = texture && texture->FadesOut() && part == Rect{0, 0, 1, 1};
  const Vector2 size(place.width, place.height), softness = Softness(toWorld);
  if (fadesOut || softness == Vector2(0)) return Plate(toWorld, place, texture, part, colour, material);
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
  state_->Add(Quad(toWorld, place, part, look.colour), kQuad, look.texture, look.material);
}

void Painter::Shape(const Matrix& toWorld, std::span<const Corner> corners,
                    std::span<const std::uint16_t> triangles, Texture* texture, const Colour& colour,
                    const Material* material) {
  const bool isSoft = std::ranges::any_of(corners, [](const Corner& corner) { return corner.opacity < 1; });
  const Look look = LookOf(texture, material, colour, isSoft);
  if (look.colour.a == 0) return;
  std::vector<FlatVertex>& shape = state_->own.placed;
  shape.clear();
  for (const Corner& corner : corners) {
    shape.push_back({toWorld * Vector4(corner.place, 0, 1), corner.uv, Faded(look, corner.opacity)});
  }
  state_->Add(shape, triangles, look.texture, look.material);
}

void Painter::Text(const Matrix& toWorld, Vector2 origin, const TextLayout& text, const Colour& colour,
                   const Material* material) {
  const float size = text.Style().size, width = text.Style().width;
  // Single letters may reach out of their line.
  const Vector2 whole = text.Size() + 2 * size;
  const float free = width > 0 ? (width - text.Size().x) * text.Style().align : 0;
  if (!Sees(toWorld, {origin.x + free - size, origin.y + size - whole.y, whole.x, whole.y})) return;
  // Letters that grow and shrink for a moment keep their pictures; those that stay large or small get their
  // own.
  const float scale = glm::length(Vector3(toWorld[0])) / state_->unit;
  const float sharpness = state_->pixels * std::exp2(std::round(std::log2(std::max(scale, 0.01f)) * 2) / 2);
  const int pixels = std::clamp(static_cast<int>(std::lround(size * sharpness)), 6, 200);
  const float unit = size / static_cast<float>(pixels);
  // All its letters are one shape, unless their pictures lie on several pages or they are too many.
  std::vector<FlatVertex>& corners = state_->own.placed;
  std::vector<std::uint16_t>& triangles = state_->own.quads;
  Texture* page = nullptr;
  const auto add = [&] {
    if (!corners.empty()) state_->Add(corners, triangles, page, material);
    corners.clear();
    triangles.clear();
  };
  corners.clear();
  triangles.clear();
  for (const TextLayout::Glyph& glyph : text.Glyphs()) {
    const GlyphPicture& picture = GlyphPicture::Of(glyph.font, glyph.index, pixels, glyph.isBold);
    if (picture.size.x <= 0) continue;
    const Vector2 low = origin + glyph.place + picture.offset * unit;
    Colour tint = colour;
    if (glyph.hasColour) {
      tint = glyph.colour;
      tint.a *= colour.a;
    }
    if (tint.a <= 0) continue;
    if (picture.page != page || corners.size() + 4 > kMostCorners) add();
    page = picture.page;
    for (const std::uint16_t index : kQuad)
      triangles.push_back(static_cast<std::uint16_t>(corners.size() + index));
    const Vector2 letter = picture.size * unit;
    const auto quad = Quad(toWorld, {low.x, low.y, letter.x, letter.y}, picture.part, tint.Bytes());
    corners.insert(corners.end(), quad.begin(), quad.end());
  }
  add();
}

void Painter::Draw(Renderer& renderer) {
  if (!renderer.IsOn() || !(state_->layers & (1u << renderer.Host().Layer()))) return;
  State::Run& run = renderer.SortOrder() > 0 ? state_->last : state_->renderers;
  const Bounds bounds = renderer.Reach().Transformed(state_->space.view);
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
