// Stores the battle that has just been danced: it shows the picture that was taken, and the picture flies
// into the album. It closes by itself, and the battle goes on.
#pragma once

#include <optional>
#include <string>

#include "engine/ui/TextureImage.h"
#include "game/contest/ContestData.h"
#include "game/progress/GameVideoRecordModel.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Tamsel {
class MivoRoleControl;
}

namespace Game {

class GameDanceVideoSavePopup : public MivoGenericPopupBase {
 public:
  void OnActivated() override;
  void Members(MemberList& list) override;

 protected:
  void OnUnRegister() override;
  void Init() override;
  void OnShowFinished() override;
  bool OnBackButtonPress() override { return true; }

 private:
  Routine FlyIntoAlbum();
  GameVideoData MakeRecord();

  Inject<GameGlobalData> globalData_{this};
  Inject<GameVideoRecordModel> videoRecordModel_{this};
  Inject<ContestData> contestData_{this};
  Inject<MivoRoleControl> roleControl_{this};

  Ref<TextureImage> captureImage_;
  Ref<SceneObject> fly_, particles_, target_;
  std::optional<std::string> thumbnailName_;  // none when no picture was taken
  bool isStored_ = false;
};

}  // namespace Game
