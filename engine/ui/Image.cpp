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
  const Cuts across =
      Cut(area.width, size.x, static_cast<float>(border_.left), static_cast<float>(border_.right), share.x);
  const Cuts up =
      Cut(area.height, size.y, static_cast<float>(border_.bottom), static_cast<float>(border_.top), share.y);
  std::array<Painter::Corner, 16> corners;
  std::vector<std::uint16_t> triangles;
  for (std::uint16_t i = 0; i < corners.size(); ++i) {
    const int x = i % 4, y = i / 4;
    corners[i] = {area.Low() + Vector2(across.place[x], up.place[y]),
                  part.Low() + Vector2(across.part[x], up.part[y]) * Vector2(part.width, part.height)};
    if (x == 3 || y == 3) continue;
    for (const int next : {0, 4, 5, 0, 5, 1}) triangles.push_back(static_cast<std::uint16_t>(i + next));
  }
  painter.Shape(rect.WorldMatrix(), corners, triangles, sprite_->Texture().get(), colour, Material().get());
}

}  // namespace engine
