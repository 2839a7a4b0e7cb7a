// The spa: eight treatments make a face fresh again. The player's own character waits outside while a copy of
// it is treated.
#pragma once

#include "game/activities/ActivitySceneBase.h"
#include "game/activities/spa/SpaCategoryControl.h"
#include "game/activities/spa/SpaCharacterControl.h"

namespace Game {

class SpaSceneManager : public ActivitySceneBase {
 public:
  void OnStarted() override;
  void OnFrame() override;
  void Members(MemberList& list) override;

 protected:
  void initCharacter() override;
  void SceneComplete() override;

 private:
  void InitSpa();
  void OnDragStartAction() { HideChallengePanel(); }

  Ref<SpaCharacterControl> characterController_;
  Ref<SpaCategoryControl> uiControl_;
  Ref<SceneObject> well_;  // the shower behind the head, when all is done
};

}  // namespace Game
