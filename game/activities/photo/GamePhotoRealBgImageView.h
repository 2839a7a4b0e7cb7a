// What one of the phone's cameras sees, behind the characters. Only one camera runs at a time.
#pragma once

#include "engine/view/DeviceCamera.h"
#include "engine/view/Screen.h"
#include "game/activities/photo/PhotoPanel.h"

namespace Game {

class GamePhotoRealBgImageView : public PhotoPanel {
 public:
  // The camera that it belongs to.
  PhotoBgType SelfBgType() const { return selfBgType_; }

  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void OnUnRegister() override;
  void InitBgImageEvent(PhotoBgType type, bool needOrder) override;

 private:
  void PrepareWebCamTexture();
  void StopWebCamTexture();
  // Upright, whichever way the phone is held.
  void Mirror();

  static inline std::shared_ptr<CameraTexture> webCamTexture_;  // that of both panels

  PhotoBgType selfBgType_ = PhotoBgType::RealBg_BackCamera;
  Ref<SceneObject> intermediarImage_;  // shown until the camera has started
};

}  // namespace Game
