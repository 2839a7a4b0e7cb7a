// The finished photo. It takes the picture when it opens, and puts it among the player's own pictures as soon
// as it is seen; its buttons save it once more, or pass it on.
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/TextureImage.h"
#include "engine/view/Sprite.h"
#include "game/activities/photo/GamePhotoModule.h"
#include "game/progress/GameGlobalData.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Game {

class PhotoStudioPhotoPrefabView : public MivoGenericPopupBase {
 public:
  void OnStarted() override;
  void OnFrame() override;
  void OnResized() override;
  void Members(MemberList& list) override;

 protected:
  void OnShowFinished() override;
  void OnButtonClickWithButtonId(MivoUIButtonID buttonID) override;
  void ClosePopup() override;

 private:
  void CaptureScreen();
  void Save();
  Routine Share();
  static void ShareFileByNative(const std::string& body, const std::string& file, const std::string& address);

  Inject<PhotoAlbumSaveImageSignal> saveSignal_{this};
  Inject<GameGlobalData> globalData_{this};

  Ref<TextureImage> photoImage_;
  Ref<SceneObject> shareButton_;
  Ref<SceneObject> savedMark_;
  Ref<SceneObject> album_;  // where a finished photo goes
  Ref<Image> caption_;
  std::shared_ptr<Sprite> boySprite_;  // the caption below a boy's photo
  std::string shareLink_;              // where friends get the game
  bool isSilent_ = false;              // closes without telling the scene
};

}  // namespace Game
