// The opening of a battle: both portraits clash in the middle of the screen, and the letters V and S fall
// between them.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/progress/GameChallengerData.h"

namespace Game {

// Who stands on a side: banner and portrait in the colour of girls or boys.
class VSTeamHeadControl : public Component {
 public:
  void SetHeadInfo(GameChallengerData& data);
  // Its half of the screen slides away.
  void OpenField();
  void Members(MemberList& list) override;

 private:
  void ShowFace(bool isGirl);

  Ref<Image> bigBG_;  // may be missing, like the field and the name
  Ref<Image> field_;  // its half of the screen
  std::vector<Ref<Image>> fans_;
  Ref<Image> smallBG_, myHead_;
  Ref<Label> name_;
  int posIndex_ = 1;  // 1 for the left, 2 for the right
};

class VSPanelControl : public Component {
 public:
  void ShowCountry(GameChallengerData& myData, GameChallengerData& opponentData);
  void OnDeactivated() override;
  void Members(MemberList& list) override;

 private:
  void SetShown(bool areHeadsShown, bool areLettersShown);
  Routine Play();

  Ref<VSTeamHeadControl> myHead_, opponentHead_;
  Ref<SceneObject> letterV_, letterS_, letterBG_;
};

// Whose turn it is, in words and in a picture.
class TurnPanelControl : public Component {
 public:
  void Play(const std::string& name, GameChallengerData& who);
  void Members(MemberList& list) override;

 private:
  Ref<Label> turnName_;
  Ref<VSTeamHeadControl> who_;
};

}  // namespace Game
