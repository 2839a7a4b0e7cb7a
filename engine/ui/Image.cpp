#include "engine/ui/Image.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/core/Members.h"
#include "engine/view/Painter.h"

namespace engine {
namespace {

// Corners of the share of a unit square that a hand covers on its way round the middle, from the top and with
// the clock.
std::vector<Vector2> Fan(float share) {
  constexpr float kWholeTurn = 6.2831853f;
  const float end = share * kWholeTurn;
  std::vector<Vector2> corners{{0.5f, 0.5f}, {0.5f, 1}};
  constexpr Vector2 kSquare[] = {{1, 1}, {1, 0}, {0, 0}, {0, 1}};
  for (int i = 0; i < 4; ++i) {
    if (end > (static_cast<float>(i) + 0.5f) * kWholeTurn / 4) corners.push_back(kSquare[i]);
  }
  const Vector2 hand(std::sin(end), std::cos(end));
  corners.push_back(Vector2(0.5f) + hand * (0.5f / std::max(std::abs(hand.x), std::abs(hand.y))));
  return corners;
}

// Where the lines lie that cut one side of a picture into border, middle and border: in the rectangle and in
// the picture, up to the share that is filled.
struct Cuts {
  float place[4], part[4];
};

Cuts Cut(float length, float size, float low, float high, float share) {
  const float both = low + high;
  // What is too small for its borders has smaller ones.
  const float shrink = both > length ? length / both : 1;
  Cuts cuts{{0, low * shrink, length - high * shrink, length}, {0, low / size, 1 - high / size, 1}};
  const float end = length * share;
  for (int i = 1; i < 4; ++i) {
    if (cuts.place[i] <= end) continue;
    const float before = cuts.place[i - 1], left = (end - before) / (cuts.place[i] - before);
    cuts.part[i] = cuts.part[i - 1] + (cuts.part[i] - cuts.part[i - 1]) * left;
    cuts.place[i] = end;
  }
  return cuts;
}

struct Line {
  float place, part, opacity = 1;
};

// The same lines, with two at each end between which the picture fades.
std::vector<Line> Softened(const Cuts& cuts, float soft) {
  std::vector<Line> lines;
  lines.reserve(6);
  if (soft <= 0) {
    for (int i = 0; i < 4; ++i) lines.push_back({cuts.place[i], cuts.part[i]});
    return lines;
  }
  const float end = cuts.place[3], inset = std::min(soft, end / 2);
  const auto line = [&cuts](float place) {
    int i = 0;
    while (i < 2 && place > cuts.place[i + 1]) ++i;
    const float length = cuts.place[i + 1] - cuts.place[i];
    const float share = length > 0 ? (place - cuts.place[i]) / length : 0;
    return Line{place, cuts.part[i] + (cuts.part[i + 1] - cuts.part[i]) * share};
  };
  lines.push_back({-soft, cuts.part[0], 0});
  for (const float place : {inset, cuts.place[1], cuts.place[2], end - inset})
    lines.push_back(line(std::clamp(place, inset, end - inset)));
  lines.push_back({end + soft, cuts.part[3], 0});
  return lines;
}

}  // namespace

// All pictures of a panel that opens are decoded side by side.
void Image::OnActivated() {
  if (sprite_ && sprite_->Texture()) sprite_->Texture()->Prepare();
}

void Image::SetSprite(std::shared_ptr<engine::Sprite> sprite) {
  sprite_ = std::move(sprite);
  if (IsOn()) Image::OnActivated();
}

void Image::SetFill(float fill) {
  fill_ = std::clamp(fill, 0.0f, 1.0f);
}

void Image::Members(MemberList& list) {
  UiElement::Members(list);
  list("sprite", sprite_);
  list.Property("fill", &Image::Fill, &Image::SetFill);
  list("fillKind", fillKind_);
  list("clockwise", isClockwise_);
  list("border", border_);
}

void Image::UseSpriteSize() {
  UiRect* rect = UiRect::Of(Host());
  if (!sprite_ || !rect) return;
  rect->SetWidth(sprite_->Size().x);
  rect->SetHeight(sprite_->Size().y);
}

void Image::Paint(Painter& painter, const UiRect& rect, const engine::Colour& colour) {
  if (fill_ <= 0) return;
  const Rect area = rect.Area(), part = sprite_ ? sprite_->Part() : Rect{0, 0, 1, 1};
  Texture* texture = sprite_ ? sprite_->Texture().get() : nullptr;
  const Matrix& toWorld = rect.WorldMatrix();
  if (fill_ >= 1 || fillKind_ != engine::FillKind::Radial) {
    Vector2 share(1);
    if (fill_ < 1) share[fillKind_ == engine::FillKind::Horizontal ? 0 : 1] = fill_;
    if (sprite_ && border_ != Edges()) return PaintBordered(painter, rect, share, colour);
    painter.Picture(toWorld, {area.x, area.y, area.width * share.x, area.height * share.y}, texture,
                    {part.x, part.y, part.width * share.x, part.height * share.y}, colour, Material().get());
    return;
  }
  std::vector<Painter::Corner> corners;
  for (Vector2 corner : Fan(fill_)) {
    if (!isClockwise_) corner.x = 1 - corner.x;
    corners.push_back({area.Low() + corner * Vector2(area.width, area.height),
                       part.Low() + corner * Vector2(part.width, part.height)});
  }
  std::vector<std::uint16_t> triangles;
  for (std::uint16_t i = 2; i < corners.size(); ++i) {
    triangles.insert(triangles.end(), {0, static_cast<std::uint16_t>(i - 1), i});
  }
  painter.Shape(toWorld, corners, triangles, texture, colour, Material().get());
}

void Image::PaintBordered(Painter& painter, const UiRect& rect, Vector2 share,
                          const engine::Colour& colour) const {
  const Rect area = rect.Area(), part = sprite_->Part();
  const Vector2 size = sprite_->Size();
  const Vector2 soft = painter.Softness(rect.WorldMatrix());
  const auto across = Softened(
      Cut(area.width, size.x, static_cast<float>(border_.left), static_cast<float>(border_.right), share.x),
      soft.x);
  const auto up = Softened(
      Cut(area.height, size.y, static_cast<float>(border_.bottom), static_cast<float>(border_.top), share.y),
      soft.y);
  std::vector<Painter::Corner> corners;
  std::vector<std::uint16_t> triangles;
  const std::size_t columns = across.size();
  corners.reserve(columns * up.size());
  triangles.reserve(6 * corners.capacity());
  for (std::size_t y = 0; y < up.size(); ++y) {
    for (std::size_t x = 0; x < columns; ++x) {
      const auto corner = static_cast<std::uint16_t>(corners.size());
      corners.push_back({area.Low() + Vector2(across[x].place, up[y].place),
                         part.Low() + Vector2(across[x].part, up[y].part) * Vector2(part.width, part.height),
                         across[x].opacity * up[y].opacity});
      if (x + 1 == columns || y + 1 == up.size()) continue;
      for (const std::size_t next :
           {std::size_t{0}, columns, columns + 1, std::size_t{0}, columns + 1, std::size_t{1}})
        triangles.push_back(static_cast<std::uint16_t>(corner + next));
    }
  }
  painter.Shape(rect.WorldMatrix(), corners, triangles, sprite_->Texture().get(), colour, Material().get());
}

}  // namespace engine
