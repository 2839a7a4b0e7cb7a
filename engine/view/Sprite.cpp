#include "engine/view/Sprite.h"

namespace engine {
namespace {

Sprite::Stops StopsOf(const PictureTrim::Side& side) {
  const auto size = static_cast<float>(side.size), kept = static_cast<float>(side.kept);
  const auto stop = [&](int place, int part) {
    return Sprite::Stop{static_cast<float>(place) / size, static_cast<float>(part) / kept};
  };
  const Sprite::Stop first = stop(side.from, 0), last = stop(side.from + side.kept + side.gap, side.kept);
  if (side.gap == 0) return {{{first, last}}, 2};
  const int cut = side.cut - side.from;
  return {{{first, stop(side.cut, cut), stop(side.cut + side.gap, cut), last}}, 4};
}

}  // namespace

Sprite::Sprite(std::shared_ptr<engine::Texture> texture) : texture_(std::move(texture)) {
  if (texture_) rectangle_ = texture_->Whole();
}

Sprite::Sprite(std::shared_ptr<engine::Texture> texture, const PictureTrim& trim)
    : texture_(std::move(texture)),
      rectangle_(0, 0, static_cast<float>(trim.across.size), static_cast<float>(trim.up.size)),
      trim_(trim) {}

std::shared_ptr<Sprite> Sprite::Copy() const {
  auto copy = std::make_shared<Sprite>(texture_, rectangle_, pivot_);
  copy->trim_ = trim_;
  return copy;
}

Vector2 Sprite::Size() const {
  return Vector2(rectangle_.width, rectangle_.height) / (texture_ ? texture_->Density() : 1);
}

Rect Sprite::Part() const {
  if (!texture_) return {0, 0, 1, 1};
  const auto width = static_cast<float>(texture_->Width()), height = static_cast<float>(texture_->Height());
  return {rectangle_.x / width, rectangle_.y / height, rectangle_.width / width, rectangle_.height / height};
}

float Sprite::Stops::Follow(float Stop::*given, float Stop::*wanted, float value) const {
  std::size_t next = 1;
  while (next + 1 < count && value > all[next].*given) ++next;
  const Stop &from = all[next - 1], &to = all[next];
  const float length = to.*given - from.*given;
  const float share = length > 0 ? (value - from.*given) / length : 0;
  return from.*wanted + (to.*wanted - from.*wanted) * share;
}

float Sprite::Stops::PartAt(float place) const {
  return Follow(&Stop::place, &Stop::part, place);
}
float Sprite::Stops::PlaceOf(float part) const {
  return Follow(&Stop::part, &Stop::place, part);
}

Sprite::Stops Sprite::Across() const {
  if (trim_) return StopsOf(trim_->across);
  const Rect part = Part();
  return {{{{0, part.x}, {1, part.x + part.width}}}, 2};
}

Sprite::Stops Sprite::Up() const {
  if (trim_) return StopsOf(trim_->up);
  const Rect part = Part();
  return {{{{0, part.y}, {1, part.y + part.height}}}, 2};
}

}  // namespace engine
