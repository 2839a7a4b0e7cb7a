#include "engine/ui/Image.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/trigonometric.hpp>
#include <span>
#include <vector>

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

struct Line {
  float place, part, opacity = 1;
};

// Lines across one side of an image, from its start to its end. Between two of them the picture runs on
// evenly.
class Lines {
 public:
  static constexpr std::size_t kMost = 10;

  // A part of the whole picture, from 0 to 1, that looks the same however it is stretched.
  struct Same {
    float from = 0, to = 0;
  };
  static Same SameOf(const Sprite::Stops& stops) {
    return stops.count == 4 ? Same{stops.all[1].place, stops.all[2].place} : Same();
  }

  // The side is "length" long, and of that the share shows. Borders of the picture, which is "size" long,
  // keep their size. At both ends the picture fades over twice as much as is soft.
  Lines(const Sprite::Stops& stops, const Same& same, float length, float size, float low, float high,
        float share, float soft)
      : stops_(stops), length_(length), size_(size), low_(low), high_(high) {
    // Files leave out whole groups of pixels: what is the same may begin a little behind a border.
    if (stops.count == 4) {
      const auto grow = [](float border, float same) {
        return border > 0 && same > border && same < border + 4 ? same : border;
      };
      low_ = grow(low, stops.all[1].place * size);
      high_ = grow(high, (1 - stops.all[2].place) * size);
    }
    // What is too small for its borders has smaller ones.
    if (low_ + high_ > length) shrink_ = length / (low_ + high_);
    const float first = Place(stops.begin()->place),
                last = std::min(Place(stops.end()[-1].place), length * share);
    if (last <= first) return;
    std::array<float, 6> inner;
    std::size_t innerCount = 0;
    const auto add = [&](float place) { inner[innerCount++] = place; };
    if (same.from < same.to) {
      add(sameFrom_ = Place(same.from));
      add(sameTo_ = Place(same.to));
    }
    const auto addBend = [&](float place) {
      if (place < sameFrom_ || place > sameTo_) add(place);
    };
    if (stops.count == 4) addBend(Place(stops.all[1].place)), addBend(Place(stops.all[2].place));
    if (low_ + high_ > 0) addBend(low_ * shrink_), addBend(length - high_ * shrink_);
    std::sort(inner.begin(), inner.begin() + static_cast<std::ptrdiff_t>(innerCount));

    const float inset = std::min(soft, (last - first) / 2);
    if (soft > 0) Add(first - soft, first, 0);
    Add(first + inset, first + inset);
    for (std::size_t i = 0; i < innerCount; ++i) {
      if (inner[i] > all_[count_ - 1].place && inner[i] < last - inset) Add(inner[i], inner[i]);
    }
    Add(last - inset, last - inset);
    if (soft > 0) Add(last + soft, last, 0);
  }

  std::size_t size() const { return count_; }
  const Line& operator[](std::size_t i) const { return all_[i]; }
  // From this line to the next one.
  bool IsSame(std::size_t i) const { return all_[i].place >= sameFrom_ && all_[i + 1].place <= sameTo_; }

 private:
  // From the whole picture, where a side goes from 0 to 1, to the image, and back.
  float Place(float part) const {
    const float at = part * size_;
    if (at <= low_) return at * shrink_;
    if (at >= size_ - high_) return length_ - (size_ - at) * shrink_;
    return low_ * shrink_ + (at - low_) * Stretch();
  }
  float PartAt(float place) const {
    float at = low_ + (place - low_ * shrink_) / std::max(Stretch(), 1e-6f);
    if (place <= low_ * shrink_) at = place / shrink_;
    if (place >= length_ - high_ * shrink_) at = size_ - (length_ - place) / shrink_;
    return stops_.PartAt(at / size_);
  }
  // Of what lies between the borders.
  float Stretch() const {
    return (length_ - (low_ + high_) * shrink_) / std::max(size_ - low_ - high_, 1e-6f);
  }

  void Add(float place, float shown, float opacity = 1) { all_[count_++] = {place, PartAt(shown), opacity}; }

  const Sprite::Stops stops_;
  float length_, size_, low_, high_, shrink_ = 1;
  float sameFrom_ = 0, sameTo_ = 0;
  std::array<Line, kMost> all_;
  std::size_t count_ = 0;
};

// The pieces of a picture between lines.
struct Cells {
  std::vector<Painter::Corner> corners;
  std::vector<std::uint16_t> triangles;

  void Clear() { corners.clear(), triangles.clear(); }
  void Add(Vector2 start, const Line& left, const Line& right, const Line& low, const Line& high) {
    for (const std::size_t next : {0, 2, 3, 0, 3, 1})
      triangles.push_back(static_cast<std::uint16_t>(corners.size() + next));
    for (const Line* row : {&low, &high}) {
      for (const Line* column : {&left, &right}) {
        corners.push_back({start + Vector2(column->place, row->place),
                           {column->part, row->part},
                           column->opacity * row->opacity});
      }
    }
  }
};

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
  if (fill_ <= 0 || !painter.Sees(rect.WorldMatrix(), rect.Area())) return;
  if (fill_ < 1 && fillKind_ == engine::FillKind::Radial) return PaintFan(painter, rect, colour);
  Vector2 share(1);
  if (fill_ < 1) share[fillKind_ == engine::FillKind::Horizontal ? 0 : 1] = fill_;
  if (sprite_ && (border_ != Edges() || sprite_->IsTrimmed())) return PaintGrid(painter, rect, share, colour);
  const Rect area = rect.Area(), part = sprite_ ? sprite_->Part() : Rect{0, 0, 1, 1};
  painter.Picture(rect.WorldMatrix(), {area.x, area.y, area.width * share.x, area.height * share.y},
                  sprite_ ? sprite_->Texture().get() : nullptr,
                  {part.x, part.y, part.width * share.x, part.height * share.y}, colour, Material().get());
}

void Image::PaintFan(Painter& painter, const UiRect& rect, const engine::Colour& colour) const {
  const engine::Sprite plain, &sprite = sprite_ ? *sprite_ : plain;
  const Rect area = rect.Area();
  const Vector2 size(area.width, area.height);
  const std::vector<Vector2> fan = Fan(fill_);
  std::vector<std::uint16_t> triangles;
  for (std::uint16_t i = 2; i < fan.size(); ++i) {
    triangles.insert(triangles.end(), {0, static_cast<std::uint16_t>(i - 1), i});
  }
  std::vector<Painter::Corner> corners(fan.size());
  const Sprite::Stops across = sprite.Across(), up = sprite.Up();
  for (std::size_t x = 1; x < across.count; ++x) {
    for (std::size_t y = 1; y < up.count; ++y) {
      // Each piece of the picture runs on evenly, and is cut out of the fan.
      const Sprite::Stop &left = across.all[x - 1], &right = across.all[x], &low = up.all[y - 1],
                         &high = up.all[y];
      const Vector2 from(left.place, low.place), length = Vector2(right.place, high.place) - from;
      const Vector2 part(left.part, low.part), partLength = Vector2(right.part, high.part) - part;
      for (std::size_t i = 0; i < fan.size(); ++i) {
        const Vector2 corner(isClockwise_ ? fan[i].x : 1 - fan[i].x, fan[i].y);
        corners[i] = {area.Low() + corner * size, part + (corner - from) / length * partLength};
      }
      const Vector2 start = area.Low() + from * size, whole = length * size;
      if (sprite.IsTrimmed()) painter.PushClip(rect.WorldMatrix(), {start.x, start.y, whole.x, whole.y});
      painter.Shape(rect.WorldMatrix(), corners, triangles, sprite.Texture().get(), colour, Material().get());
      if (sprite.IsTrimmed()) painter.PopClip();
    }
  }
}

void Image::PaintGrid(Painter& painter, const UiRect& rect, Vector2 share,
                      const engine::Colour& colour) const {
  const Rect area = rect.Area();
  const bool fadesOut = sprite_->Texture() && sprite_->Texture()->FadesOut() && share == Vector2(1);
  const Vector2 size = sprite_->Size(), soft = fadesOut ? Vector2(0) : painter.Softness(rect.WorldMatrix());
  const Sprite::Stops stopsAcross = sprite_->Across(), stopsUp = sprite_->Up();
  const auto linesAcross = [&](const Lines::Same& same) {
    return Lines(stopsAcross, same, area.width, size.x, static_cast<float>(border_.left),
                 static_cast<float>(border_.right), share.x, soft.x);
  };
  const auto linesUp = [&](const Lines::Same& same) {
    return Lines(stopsUp, same, area.height, size.y, static_cast<float>(border_.bottom),
                 static_cast<float>(border_.top), share.y, soft.y);
  };
  const Lines::Same sameAcross = Lines::SameOf(stopsAcross), sameUp = Lines::SameOf(stopsUp);
  const Lines across = linesAcross(sameAcross), up = linesUp(sameUp);
  // The middle of most panels has a single colour, and its pixels need no look at the picture.
  static constexpr Texture::Plain kNone;
  const bool mayBePlain =
      stopsAcross.count == 4 && sprite_->Texture() && !Material() && painter.IsUpright(rect.WorldMatrix());
  const Texture::Plain& plain = mayBePlain ? sprite_->Texture()->PlainPart() : kNone;
  const bool hasPlain = plain.part.height > 0;
  const Vector2 low = plain.part.Low(), high = plain.part.High();
  const Lines acrossPlain = linesAcross({std::min(stopsAcross.PlaceOf(low.x), sameAcross.from),
                                         std::max(stopsAcross.PlaceOf(high.x), sameAcross.to)}),
              upPlain = hasPlain ? linesUp({stopsUp.PlaceOf(low.y), stopsUp.PlaceOf(high.y)}) : up;
  static Cells cells, middle;  // kept, as there are many images in each frame
  cells.Clear(), middle.Clear();
  for (std::size_t y = 0; y + 1 < upPlain.size(); ++y) {
    const Line &bottom = upPlain[y], &top = upPlain[y + 1];
    if (!hasPlain || !upPlain.IsSame(y)) {
      for (std::size_t x = 0; x + 1 < across.size(); ++x)
        cells.Add(area.Low(), across[x], across[x + 1], bottom, top);
      continue;
    }
    for (std::size_t x = 0; x + 1 < acrossPlain.size(); ++x) {
      const Line &left = acrossPlain[x], &right = acrossPlain[x + 1];
      if (acrossPlain.IsSame(x)) {
        middle.Add(area.Low(), left, right, bottom, top);
        continue;
      }
      // Beside it the picture may bend.
      const Line* from = &bottom;
      for (std::size_t i = 0; i < up.size(); ++i) {
        if (up[i].place <= bottom.place || up[i].place >= top.place) continue;
        cells.Add(area.Low(), left, right, *from, up[i]);
        from = &up[i];
      }
      cells.Add(area.Low(), left, right, *from, top);
    }
  }
  if (!middle.corners.empty())
    painter.Shape(rect.WorldMatrix(), middle.corners, middle.triangles, nullptr, colour * plain.colour);
  painter.Shape(rect.WorldMatrix(), cells.corners, cells.triangles, sprite_->Texture().get(), colour,
                Material().get());
}

}  // namespace engine
