#pragma once

#include <string>

#include "characters/MivoRoleControl.h"
#include "game/progress/GameGlobalData.h"

namespace Game {

// A character cut out for the interface, in its own clothes: the one that is played, or the other one. It
// poses once, out of everybody's sight; its object's TextureImage is switched on when the picture is there.
class RoleFigure : public GameView {
 public:
  void OnStarted() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 private:
  Routine TakePicture();

  Inject<MivoRoleControl> roleControl_{this};
  Inject<GameGlobalData> globalData_{this};

  Ref<MivoRoleEntity> role_;  // until its picture is taken
  bool isOther_ = false;
  std::string girlClip_, boyClip_;
  float seconds_ = 0;            // of the clip
  float low_ = 0, high_ = 1.4f;  // the heights between which it shows
  float turn_ = 0;
};

}  // namespace Game
