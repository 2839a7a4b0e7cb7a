// An open challenge on the map: the opponent looks out of a tab at the edge of the screen. New ones, and
// those that are ready for the battle, wave from time to time.
#pragma once

#include <memory>

#include "game/progress/GameGlobalData.h"
#include "game/progress/MapSignals.h"
#include "studio/MivoUINormalButton.h"

namespace Game {

class TaskDialog;

class ChallengeTrophyButton : public MivoUINormalButton {
 public:
  using Challenge = std::shared_ptr<ChallengeData>;

  // What a tap does: which place it has, its challenge, and where it stands below the anchor's parent.
  Callback<int, Challenge, Vector3> m_action;

  const Challenge& Data() const { return m_data; }
  void SetChallengeData(int index, const Challenge& data);
  void Fresh();
  // The boy's side is the left one.
  void SetSide(bool boy);
  void PlayTweenRotate();
  void StopTweenRotate();
  void Click();

  void OnClick() override { Click(); }
  void OnStarted() override;
  void OnFrame() override;
  void OnDeactivated() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;

 private:
  Routine FreshHead();
  Routine WaveAgain();
  void OnSwitchCharacter(const std::string& id, const std::string& name);
  void ResetRecordTime();

  Inject<GameGlobalData> gameGlobalData{this};
  Inject<SwitchCharacterSignal> switchCharacterSignal{this};

  Challenge m_data;
  int m_index = 0;
  Ref<SceneObject> m_newFlag;
  Ref<Image> m_trophy, m_bg;  // the opponent's head, and what lies behind it
  Ref<SceneObject> m_parent;  // what wiggles
  bool m_boy = false;
  RoutineHandle head_, wave_;
  Ref<TaskDialog> dialog_;  // with hints, on the map only
  float interval = 0, recordTime = 0;
};

}  // namespace Game
