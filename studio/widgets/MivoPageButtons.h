// The buttons that open the publisher's pages outside the game, and the one for its other games. No scene
// hears of their clicks.
#pragma once

#include <memory>
#include <vector>

#include "engine/ui/TextureImage.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Tamsel {

class MivoPrivacyPolicyButton : public MivoUINormalButton {
 public:
  void OnClick() override;
};

class MivoTermsOfUseButton : public MivoUINormalButton {
 public:
  void OnClick() override;
};

// Comes into view once there is a shelf with more games, and shows their icons in turn.
class MivoMoreAppButton : public MivoUINormalButton {
 public:
  void OnClick() override;
  // Hides it. It comes back only if it has never been in view.
  void OnMoreAppsButtonShowOrHide(bool isShow);

  void OnStarted() override;
  void OnFrame() override;
  void OnActivated() override;
  void Members(MemberList& list) override;

 private:
  void LoadIcons();
  Routine DisplayImage();
  Routine ChangColor(bool isClear);

  Ref<TextureImage> iconRawTexture_;
  std::vector<std::shared_ptr<Texture>> iconTexturesList_;
  std::size_t nextIcon_ = 0;
  std::string iconPathPrefix_ = "icon_moreapps_";  // a number follows
  int iconNumLimit_ = 10;
  Vector3 showPosVec_{-61, 50, 0}, hidePosVec_{-61, -110, 0};
  Ref<Transform> targetTransform_;
  bool isNeedShow_ = true, isWaiting_ = true;
  float checkTime_ = 0;
  bool isStarted_ = false;
  RoutineHandle displayImage_;
};

}  // namespace Tamsel
