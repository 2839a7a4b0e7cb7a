// One talk: a speaker, and its texts one after the other in a bubble. Each text stays until the player taps
// the mask or presses the back key, or until its time is over.
//
// The speaker stands far away from the scene, in front of a camera of its own, and shows over the mask.
#pragma once

#include <memory>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/common/HiddenFigure.h"
#include "game/tutorial/MivoStoryDialogDB.h"
#include "scenes-ui/BackButtonView.h"
#include "studio/sound/MivoAudioID.h"

namespace engine {
class Camera;
}  // namespace engine

namespace Tamsel {
class KvCharacterAnimation;
class MivoRoleControl;
class MivoRoleEntity;
}  // namespace Tamsel

namespace Game {

class GameGlobalData;

class MivoStoryDialogItemControl : public BackButtonView {
 public:
  using Dialog = std::shared_ptr<MivoStoryDialogDataModel>;

  // Comes in, and says all that it has to say.
  Routine Show(Dialog dialog);
  // One line of a talk of two, if there is such: its speaker comes in, unless it is there, and says it.
  Routine BringSpeaker(Dialog dialog, int index);
  Routine ControlShow(Dialog dialog, int index);
  // Comes in with an empty bubble.
  Routine Init(Dialog dialog);
  // The speaker's last moves, and the way out.
  Routine End(Dialog dialog);

  // ---- Ways to close the present text. None counts while the bubble still grows or shrinks.

  void OnButtonClick();       // with the talk's action
  void OnCloseButtonClick();  // without
  void OnMaskClick();

  // The speaker, from when it has come until it goes.
  const Ref<SceneObject>& InFront() const { return inFront_; }

  void OnLateFrame() override;
  void OnResized() override;
  void OnDestroyed() override;
  void Members(MemberList& list) override;

 protected:
  void RemoveListeners() override;
  // Whoever hears the key after the talk does not get it.
  bool OnBackButtonPress() override;

 private:
  Routine InAnimation();
  Routine OutAnimation();
  void SlideSpeakerIn();
  void ShowInFront();
  Routine Say(std::string key, MivoAudioID endSound);
  Routine AutoClose();
  Routine ShowTip();

  void CreateRole();
  bool IsPlayer() const;
  Ref<MivoRoleEntity> CreateSpeaker(GameRoleID speaker, const Ref<SceneObject>& stage);
  void PlaySpeaker(bool isGirl);
  void PlayChild(const MivoStoryDialogDataModel::Clips& clips);
  Ref<KvCharacterAnimation> SpeakerAnimation() const;
  Ref<Camera> StageCamera() const;
  float Outside() const;

  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<MivoRoleControl> roleControl_{this};

  Ref<Image> headIcon_;
  Ref<SceneObject> textTransform_;  // the bubble
  Ref<SceneObject> tip_;
  Ref<SceneObject> next_;            // the arrow: a tap leads on
  Ref<SceneObject> button_, close_;  // may be missing
  Ref<Label> text_, nameText_;       // the name stands on a plate

  Dialog data_;
  Ref<SceneObject> cameraParent_;  // the speaker's stage
  Ref<SceneObject> entity_, inFront_;
  Ref<SceneObject> figure_;       // the player's character in the scene, if it is the one who speaks
  HiddenFigure inScene_;          // the same, while it speaks in front
  bool isDialogShowing_ = false;  // the text can be closed
  RoutineHandle autoClose_, showingTip_;
};

}  // namespace Game
