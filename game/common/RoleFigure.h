#pragma once

#include <string>

#include "characters/MivoRoleControl.h"
#include "engine/motion/ClipPose.h"
#include "engine/view/Camera.h"
#include "game/progress/GameGlobalData.h"

namespace Game {

// A character in the interface, in its own clothes: the one that is played, or the other one. It dances out
// of everybody's sight, also while the game is paused, and its object's TextureImage shows it from the moment
// when it is dressed.
class RoleFigure : public GameView {
 public:
  void OnStarted() override;
  void OnFrame() override;
  void OnDeactivated() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 private:
  Routine Enter();
  void SetUpCamera(Vector3 place);
  // As sharp as the screen is now.
  void FitPicture();
  // Nobody sees it while its popup is covered, or gives way to a film.
  void Rest(bool isResting);

  Inject<MivoRoleControl> roleControl_{this};
  Inject<GameGlobalData> globalData_{this};

  Ref<MivoRoleEntity> role_;
  Ref<Camera> camera_;  // once the character is dressed
  std::shared_ptr<Clip> clip_, next_;
  ClipPose pose_;
  float sinceRound_ = 1, sinceDrawn_ = 0;  // seconds since the clip has begun again, and since it was drawn
  bool isOther_ = false;
  // An opening is danced once, before the clip; it may be empty.
  std::string girlClip_, boyClip_, girlOpening_, boyOpening_;
  float seconds_ = 0;            // of the clip: where it begins, and where it is
  float low_ = 0, high_ = 1.4f;  // the heights between which it shows
  float turn_ = 0;
  float rise_ = 0;  // so far it jumps up when it comes, from behind whatever hides its lower edge
};

}  // namespace Game
