#include "engine/view/Sprite.h"

namespace engine {

Sprite::Sprite(std::shared_ptr<engine::Texture> texture) : texture_(std::move(texture)) {
  if (texture_) rectangle_ = texture_->Whole();
}

std::shared_ptr<Sprite> Sprite::Copy() const {
  return std::make_shared<Sprite>(texture_, rectangle_, pivot_);
}

Vector2 Sprite::Size() const {
  return Vector2(rectangle_.width, rectangle_.height) / (texture_ ? texture_->Density() : 1);
}

Rect Sprite::Part() const {
  if (!texture_) return {0, 0, 1, 1};
  const auto width = static_cast<float>(texture_->Width()), height = static_cast<float>(texture_->Height());
  return {rectangle_.x / width, rectangle_.y / height, rectangle_.width / width, rectangle_.height / height};
}

}  // namespace engine
