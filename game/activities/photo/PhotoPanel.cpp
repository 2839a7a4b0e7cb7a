#include "game/activities/photo/PhotoPanel.h"

#include <algorithm>

namespace Game {
namespace {

constexpr float kAway = 1000;  // canvas units

// The largest part of a picture that has the panel's proportions, from its middle.
Rect Crop(const Texture& picture, Vector2 panel) {
  const float widthHeld = static_cast<float>(picture.Width()) / panel.x,
              heightHeld = static_cast<float>(picture.Height()) / panel.y;
  const float width = std::min(heightHeld / widthHeld, 1.0f), height = std::min(widthHeld / heightHeld, 1.0f);
  return {(1 - width) / 2, (1 - height) / 2, width, height};
}

}  // namespace

void PhotoPanel::OnRegister() {
  image_ = Host().Get<TextureImage>();
  GameView::OnRegister();
}

void PhotoPanel::AddListeners() {
  GameView::AddListeners();
  Listen(typeSignal_, &PhotoPanel::InitBgImageEvent);
}

void PhotoPanel::SetShown(bool isShown) {
  const Vector3 offset = Place().Offset();
  Place().SetOffset({offset.x, isShown ? 0 : kAway, offset.z});
}

// The screen may change its size at any time, and a camera tells its own only with its first picture.
void PhotoPanel::OnLateFrame() {
  if (image_->Texture()) image_->SetPart(Crop(*image_->Texture(), Place().Size()));
}

}  // namespace Game
