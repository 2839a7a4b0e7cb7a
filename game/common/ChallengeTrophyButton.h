// An open challenge on the map: the opponent looks out of a tab at the edge of the screen. New ones, and
// those that are ready for the battle, wave from time to time.
#pragma once

#include <memory>

#include "game/progress/GameGlobalData.h"
#include "game/progress/MapSignals.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

class TaskDialog;

class ChallengeTrophyButton : public MivoUINormalButton {
 public:
  using Challenge = std::shared_ptr<ChallengeData>;

  // What a tap does: which place it has, its challenge, and where it stands below the anchor's parent.
  Callback<int, Challenge, Vector3> m_action;

  const Challenge& Data() const { return data_; }
  // That of the battle, at a tab's corner.
  const Ref<SceneObject>& Badge() const { return battle_; }
  // From its middle to the rim that faces the screen's middle.
  float Reach() const;
  void SetChallengeData(int index, const Challenge& data);
  void Fresh();
  // The boy's side is the left one.
  void SetSide(bool boy);
  // On the map only. Without them, one that shows goes.
  void SetHints(bool areGiven);
  void PlayTweenRotate();
  void StopTweenRotate();
  void Click();

  void OnClick() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnResized() override;
  void OnDeactivated() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  Routine FreshHead();
  Routine WaveAgain();
  void OnSwitchCharacter(const std::string& id, const std::string& name);
  void ResetRecordTime();

  Inject<GameGlobalData> gameGlobalData_{this};
  Inject<SwitchCharacterSignal> switchCharacterSignal_{this};

  Challenge data_;
  int index_ = 0;
  Ref<SceneObject> newFlag_, battle_;  // badges
  Ref<SceneObject> light_;             // shines with the flag
  Ref<Image> trophy_, bg_;             // the opponent's head, and what lies behind it
  Ref<SceneObject> parent_;            // what wiggles
  Ref<SceneObject> body_;              // all that is seen of a tab
  bool boy_ = false;
  RoutineHandle head_, wave_;
  Ref<TaskDialog> dialog_;  // with hints
  bool givesHints_ = true;
  float interval_ = 0, recordTime_ = 0;
};

}  // namespace Game
