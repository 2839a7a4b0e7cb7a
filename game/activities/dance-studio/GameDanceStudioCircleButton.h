#pragma once

#include "game/activities/dance-studio/GameDanceStudioUIControl.h"

namespace Game {

// A circle closes around a move. Whichever move is tapped, it tells whether that was the right one, and no
// other tap counts: it is not for the training.
class GameDanceStudioCircleButton : public GameView {
 public:
  void ShowCircle();

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void OnMoveTapped(Ref<GameDanceStudioSkillIconButton> button);

  Inject<GameDanceStudioSkillIconBtnClickSignal> clickSignal_{this};
  Inject<GameDanceStudioData> studioData_{this};

  SkillIcon skillIcon_ = SkillIcon::SkillIcon_None;
  Ref<SceneObject> circle_, right_, wrong_;
};

}  // namespace Game
