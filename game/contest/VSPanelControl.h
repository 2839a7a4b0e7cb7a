// The opening of a battle: both portraits clash in the middle of the screen, and the letters V and S fall
// between them.
#pragma once

#include <memory>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/shell/GameChallengerData.h"

namespace Game {

// One side's portrait with its name.
class VSTeamHeadControl : public Component {
 public:
  void SetHeadInfo(GameChallengerData& data);
  void Members(MemberList& list) override;

 private:
  Ref<Image> _bigBG, _smallBG, _myHead;
  Ref<Label> _name;   // may be missing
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

// Whose turn it is.
class TurnPanelControl : public Component {
 public:
  void Play(const std::string& name);
  void Members(MemberList& list) override;

 private:
  Ref<Label> turnName;
};

}  // namespace Game
