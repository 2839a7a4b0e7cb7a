// The opening of a battle: both portraits clash in the middle of the screen, and the letters V and S fall
// between them.
#pragma once

#include <memory>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/progress/GameChallengerData.h"

namespace Game {

// Who stands on a side: banner and portrait in the colour of girls or boys.
class VSTeamHeadControl : public Component {
 public:
  void SetHeadInfo(GameChallengerData& data);
  void Members(MemberList& list) override;

 private:
  Ref<Image> _bigBG;  // may be missing, like the name
  Ref<Image> _smallBG, _myHead;
  Ref<Label> _name;
  int _posIndex = 1;  // 1 for the left, 2 for the right
};

class VSPanelControl : public Component {
 public:
  void ShowCountry(GameChallengerData& myData, GameChallengerData& opponentData);
  void Members(MemberList& list) override;

 private:
  void SetShown(bool areHeadsShown, bool areLettersShown);
  Routine Play();

  Ref<VSTeamHeadControl> _myHead, _opponentHead;
  Ref<SceneObject> _letterV, _letterS, _letterBG;
};

// Whose turn it is, in words and in a picture.
class TurnPanelControl : public Component {
 public:
  void Play(const std::string& name, GameChallengerData& who);
  void Members(MemberList& list) override;

 private:
  Ref<Label> turnName;
  Ref<VSTeamHeadControl> who_;
};

}  // namespace Game
