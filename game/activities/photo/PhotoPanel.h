// The base of what can be behind the characters: a picture that fills the screen, cropped and never squeezed.
// Each panel stands on the canvas that the main camera draws first, with a TextureImage, as large as the
// canvas. It waits above the screen until its kind of background is wanted.
#pragma once

#include "engine/ui/TextureImage.h"
#include "engine/ui/UiRect.h"
#include "game/activities/photo/GamePhotoModule.h"

namespace Game {

class PhotoPanel : public GameView {
 public:
  void OnLateFrame() override;

 protected:
  void OnRegister() override;
  void AddListeners() override;

  virtual void InitBgImageEvent(PhotoBgType type, bool needOrder) = 0;
  // Comes into view, or leaves it upwards.
  void SetShown(bool isShown);
  UiRect& Place() const { return *UiRect::Of(Host()); }

  Inject<PhotoInitBgImageByTypeSignal> typeSignal_{this};

  Ref<TextureImage> image_;
};

}  // namespace Game
