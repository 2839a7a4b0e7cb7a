#include "game/activities/photo/GamePhotoBgImageView.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/Resources.h"
#include "engine/core/Members.h"
#include "engine/scene/Time.h"
#include "engine/view/Screen.h"

namespace Game {
namespace {

constexpr int kPanels = 3;
constexpr float kTurn = 0.3f;  // the share of the screen that a finger has to go for another place
constexpr float kGlide = 10;   // a second, of the way that is left
constexpr float kArrived = 0.001f;

}  // namespace

void GamePhotoBgImageView::Members(MemberList& list) {
  PhotoPanel::Members(list);
  list("selfBgIndex", selfBgIndex_);
}

void GamePhotoBgImageView::AddListeners() {
  PhotoPanel::AddListeners();
  Listen(moveSignal_, &GamePhotoBgImageView::OnPosMoveEvent);
  seat_ = selfBgIndex_ - 1;
  MoveTo(static_cast<float>(seat_));
}

void GamePhotoBgImageView::InitBgImageEvent(PhotoBgType type, bool needOrder) {
  isOwnType_ = type == PhotoBgType::ImageBg;
  SetShown(isOwnType_);
  if (!isOwnType_) return;
  GamePhotoStudioData& data = GamePhotoStudioData::Instance();
  if (needOrder) selfBgIndex_ = data.PhotoStudioCenterImageIndex + seat_;
  if (seat_ == 0) data.PhotoStudioCenterImageIndex = selfBgIndex_;
  ChangeImageBgByIndex(selfBgIndex_);
}

// ---- Moving

void GamePhotoBgImageView::OnPosMoveEvent(Vector3 delta, bool isEnd) {
  if (!isOwnType_) return;
  const float way = delta.x / static_cast<float>(Screen::Width());
  isGliding_ = isEnd;
  if (!isEnd) {
    hasTurned_ = false;
    MoveTo(x_ + way);
  } else if (std::abs(way) > kTurn && !std::exchange(hasTurned_, true)) {
    seat_ += way > 0 ? 1 : -1;
    if (seat_ == 0) GamePhotoStudioData::Instance().PhotoStudioCenterImageIndex = selfBgIndex_;
  }
}

void GamePhotoBgImageView::MoveTo(float x) {
  x_ = x;
  // Half a panel beyond its neighbours nobody sees it change sides.
  if (std::abs(x_) > kPanels / 2.0f) {
    const int sides = x_ > 0 ? -kPanels : kPanels;
    x_ += static_cast<float>(sides);
    seat_ += sides;
    ChangeImageBgByIndex(selfBgIndex_ + sides);
  }
  Place().SetOffset({x_ * Place().Width(), Place().Offset().y, 0});
}

void GamePhotoBgImageView::OnFrame() {
  const float left = static_cast<float>(seat_) - x_;
  if (!isGliding_) {
    MoveTo(x_);  // the screen may have another size now
  } else if (std::abs(left) > kArrived) {
    MoveTo(x_ + left * std::min(kGlide * Time::Delta(), 1.0f));
  } else {
    isGliding_ = false;
    MoveTo(static_cast<float>(seat_));
  }
}

// ---- Pictures

void GamePhotoBgImageView::ChangeImageBgByIndex(int index) {
  const auto& places = GamePhotoStudioData::Instance().listPhotoImageData;
  // The list goes before the panels do.
  if (places.empty()) return;
  const int count = static_cast<int>(places.size());
  selfBgIndex_ = (index + count) % count;
  const PhotoAssetsData& place = places[static_cast<std::size_t>(selfBgIndex_)];
  // What was on its way belongs to another place.
  Stop(loading_);
  if (place.type == PhotoAssetsType::Inner) {
    ShowPicture(Resources::Load<Texture>(place.imgPath));
  } else {
    loading_ = Run(
        GamePhotoStudioData::ProcessDownloadImage(place.imgPath, {this, &GamePhotoBgImageView::ShowPicture}));
  }
}

// Without one the last picture stays.
void GamePhotoBgImageView::ShowPicture(std::shared_ptr<Texture> picture) {
  if (picture) image_->SetTexture(std::move(picture));
}

}  // namespace Game
