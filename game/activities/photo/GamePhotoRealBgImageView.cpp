#include "game/activities/photo/GamePhotoRealBgImageView.h"

#include "engine/core/Members.h"
#include "studio/screens/MivoPluginManager.h"

namespace Game {
namespace {

constexpr int kLargestWidth = 1024;  // larger screens ask for half their size

// The last one on that side of the phone; empty without one.
std::string CameraName(bool isFront) {
  std::string name;
  for (const DeviceCamera& camera : DeviceCamera::All()) {
    if (camera.Front() == isFront) name = camera.Name();
  }
  return name;
}

}  // namespace

void GamePhotoRealBgImageView::Members(MemberList& list) {
  PhotoPanel::Members(list);
  list("selfBgType", selfBgType_);
  list("intermediarImage", intermediarImage_);
}

void GamePhotoRealBgImageView::OnUnRegister() {
  StopWebCamTexture();
  PhotoPanel::OnUnRegister();
}

void GamePhotoRealBgImageView::InitBgImageEvent(PhotoBgType type, bool /*needOrder*/) {
  const bool isOwnType = type == selfBgType_;
  SetShown(isOwnType);
  image_->SetTexture(nullptr);
  // Between two cameras, the panel of the new one does it.
  if (isOwnType || type == PhotoBgType::ImageBg) StopWebCamTexture();
  if (isOwnType) PrepareWebCamTexture();
}

void GamePhotoRealBgImageView::PrepareWebCamTexture() {
  const std::string name = CameraName(selfBgType_ == PhotoBgType::RealBg_FrontCamera);
  if (name.empty()) return;
  const int part = Screen::Width() <= kLargestWidth ? 1 : 2;
  webCamTexture_ = std::make_shared<CameraTexture>(name, Screen::Width() / part, Screen::Height() / part);
  image_->SetTexture(webCamTexture_);
  webCamTexture_->Start();
}

void GamePhotoRealBgImageView::StopWebCamTexture() {
  if (webCamTexture_) webCamTexture_->Stop();
  webCamTexture_ = nullptr;
}

void GamePhotoRealBgImageView::OnFrame() {
  intermediarImage_->SetActive(!webCamTexture_ || !webCamTexture_->Playing());
  if (image_->Texture()) Mirror();
}

void GamePhotoRealBgImageView::Mirror() {
  using Phone = MivoPluginManager;
  const bool isFront = selfBgType_ == PhotoBgType::RealBg_FrontCamera;
  const float x = isFront ? Phone::FrontCamScaleXReverse() : Phone::BackCamScaleXReverse(),
              y = isFront ? Phone::FrontCamScaleYReverse() : -Phone::BackCamScaleYReverse();
  const ScreenOrientation orientation = Screen::Orientation();
  if (orientation == ScreenOrientation::LandscapeLeft) Place().SetLocalScale({x, y, 1});
  if (orientation == ScreenOrientation::LandscapeRight) Place().SetLocalScale({-x, -y, 1});
}

}  // namespace Game
