// The cover page: both of the player's characters dance beside the title. The start button leads to the
// intro at first, and later to where the player left.
#pragma once

#include "game/common/GameGenericSceneBase.h"
#include "studio/screens/GestureSignals.h"

namespace engine {
class Camera;
}

namespace Game {

class MivoUITweenScaleButton;

class GameCoverSceneManage : public GameGenericSceneBase {
 public:
  // Over and over. The boy and the girl do the same, each in an own way.
  static void LetDance(MivoRoleEntity& role, GameRoleID roleId);

  void OnStarted() override;
  void OnResized() override { Arrange(); }
  void Members(MemberList& list) override;

 protected:
  void initCharacter() override;
  void cleanCharacter() override;
  void AddListeners() override;
  void OnLoadingFinished() override;
  void OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& button, const std::string& name) override;

 private:
  Routine startButtonAnim();
  void Start();
  Ref<MivoRoleEntity> Bring(GameRoleID roleId);
  // Who is tapped strikes a pose among stars, and dances on.
  void OnTap(FingerGesture tap);
  // For the width of the screen: the dancers stand free beside the title, the picture behind them leaves no
  // gap, and the buttons keep clear of notches.
  void Arrange();

  Inject<HalvoSessionStartSignal> halvoSessionStartSignal_{this};
  Inject<TapGestureSignal> tapGestureSignal_{this};

  Ref<MivoUITweenScaleButton> tweenButton_;
  Ref<SceneObject> introButton_;  // shows the intro again
  Ref<Camera> camera_;
  Ref<SceneObject> title_, picture_, corners_;
  float width_ = 0;  // of the floor that is always in sight

  Ref<MivoRoleEntity> girl_, boy_;
  Ref<SceneObject> stars_;                 // none before the first tap
  float fieldOfView_ = 0, eyeHeight_ = 0;  // as the scene sets them
};

}  // namespace Game
