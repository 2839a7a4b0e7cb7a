// The show of a battle, as everybody sees it: both crews face each other, tease, and then dance in turn while
// the other one watches. The battle itself and its replay are both this; what differs between them are the
// virtual functions.
#pragma once

#include <memory>
#include <string>

#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "engine/view/Camera.h"
#include "game/contest/PlayerPositionControl.h"
#include "game/contest/ShownEffects.h"
#include "game/contest/TeamControl.h"
#include "game/progress/GameVideoData.h"

namespace Game {

class DancePerformance {
 public:
  enum class Side { Mine, Opponent };

  struct Dancers {
    Ref<TeamControl> team;
    ListOf<GameSkillsData> moves;  // gaps are passed over
  };
  struct Stage {
    Ref<Component> host;     // runs the show, which ends with it
    Ref<SceneObject> scene;  // its first animator has a state "Play"
    Ref<Transform> rigs;     // of the camera
    Ref<Transform> effects;  // below this they appear
    Ref<Camera> camera;
    Ref<PlayerPositionControl> places;
    bool isDay = true;
  };

  DancePerformance(Stage stage, Dancers mine, Dancers opponent);
  virtual ~DancePerformance() = default;

  // From the first look at the stage to the last pose.
  Routine Play();
  // Only the player's own dance, from its first move to its last pose.
  Routine PlayOwnTurn();

 protected:
  // Both portraits clash.
  virtual void ShowVs(bool isOn) = 0;
  // Whose turn it is.
  virtual void ShowTurn(Side side, const std::string& title) = 0;
  virtual void HideTurn() = 0;
  virtual void StartMusic(Side side) = 0;
  virtual void StopMusic() = 0;
  virtual std::string OpponentName() const = 0;

  virtual void OnTurnStarted(Side side) = 0;
  virtual void OnTurnEnded(Side /*side*/) {}
  // So far to the left of the middle the crew dances, as a part of the screen's width.
  virtual float Aside(Side /*side*/) const { return 0; }
  // How much of the player's present move is over.
  virtual void OnMoveProgress(int /*move*/, float /*part*/) {}
  // The audience likes the move.
  virtual void CheerMove() { Cheer(); }
  static void Cheer();

  // Sets these off at their times until the turn ends. Their times count sixtieths of a second.
  void StartEffects(Side side, ListOf<GameSceneEffectData> effects);

  const Stage& stage() const { return stage_; }

 private:
  const Dancers& Of(Side side) const { return side == Side::Mine ? mine_ : opponent_; }

  Routine ShowBothCrews();
  Routine Tease();
  Routine Turn(Side side);
  Routine DanceMoves(Side side);
  Routine ReplayEffects(Side side, ListOf<GameSceneEffectData> effects);
  void ClearEffects();
  // The seconds that the rig takes.
  float Film(const std::string& rig, float aside = 0) const;
  // From above, where titles stand.
  void LookUp() const;
  Ref<Animator> Audience() const;
  void LetAudienceDance() const;
  void LetWatch(Side side) const;

  Stage stage_;
  Dancers mine_, opponent_;
  ShownEffects shownEffects_;
  RoutineHandle effects_;
};

}  // namespace Game
