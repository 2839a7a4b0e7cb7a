// The reward for a finished scene: a star falls and flies into the star bar, and one of the character's
// skills grows. The record has both before anything moves, so that nobody loses them by leaving.
#pragma once

#include <array>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/Camera.h"
#include "engine/view/Particles.h"
#include "game/common/ProgressModule.h"
#include "game/progress/GameGlobalData.h"
#include "scenes-ui/GameView.h"

namespace Game {

class ProgressBarControl;

class GameFinishedStarView : public GameView {
 public:
  void ShowStarEffect();

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void OnRegister() override;
  void AddListeners() override;

 private:
  enum class Skill { Style, Fitness, Dance, None };

  // How far a skill's bar moves. A part above 1 is on the next level.
  struct Gain {
    int level = 1;  // before
    float from = 0, to = 0;
  };

  static Skill SkillOf(MivoSceneID scene);
  // Level and bar are one change.
  Gain Raise(Skill skill);
  Gain Store(Skill skill);

  Routine ProcessEffect();
  Routine FlyStar();
  Routine FlyToBar(Ref<SceneObject> star, Ref<SceneObject> picture, Vector3 to);
  Routine FlyIcon(Skill skill);
  Routine FillSkill(Skill skill, Gain gain);
  void ShowSkills(Skill raised);
  void Place(const Ref<SceneObject>& object);
  void Fall(const Ref<SceneObject>& object, float x, float y, bool isHeard);
  void OnFall(const Ref<SceneObject>& object);
  void SlideProfile(bool isIn);
  void ClosePopup();
  void onEndSceneEvent(MivoSceneID scene);
  void onStarClicked();

  Inject<IGameDB> gameDB_{this};
  Inject<GameGlobalData> globalData_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<EndSceneSignal> endSceneSignal_{this};
  Inject<FinishedStarCompleteSignal> finishedStarCompleteSignal_{this};
  Inject<ProgressData> progressData_{this};

  Ref<SceneObject> starUI_;  // the scene's own star, from which the new one comes
  Ref<Camera> uiCamera_, popupUICamera_;
  Ref<SceneObject> flyStarUI_, progressBarUI_, profileUI_, shiledImage_;
  // One for each skill, in the order of the enumeration.
  std::vector<Ref<SceneObject>> profileIcons_, flyIconUIs_;
  std::vector<Ref<Image>> profileFillUIs_;
  std::vector<Ref<Label>> levelTexts_;
  std::vector<Ref<Particles>> profileParticles_;  // the icon's trail, and its burst
  Colour changeColor_{0.6f, 0.6f, 0.7f, 1};       // of the skills that stay

  Vector3 recordScale_{1};
  int curStarNum_ = 0;
  RoutineHandle effectCoro_;
};

}  // namespace Game
