// A crew on the stage: one leads, up to two stand beside it. All of them do everything together.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/contest/DummyDancerControl.h"

namespace Game {

class GameFollowName;

class TeamControl : public Component {
 public:
  using Dancers = std::vector<Ref<DummyDancerControl>>;

  // A new crew in the common formation. Without a parent it stands below the leader's. "withName" gives the
  // leader a label, hidden at first: the player's own without a name.
  static Ref<TeamControl> InitData(const Ref<MainDancerControl>& main, Dancers team,
                                   const Ref<Transform>& parentTransform, const std::string& name,
                                   bool withName);

  const Ref<Game::MainDancerControl>& MainDancerControl() const { return main_; }
  const Dancers& TeammateRoles() const { return team_; }
  const Ref<Game::GameFollowName>& GameFollowName() const { return followName_; }
  int TeamRoleNum() const { return static_cast<int>(team_.size()) + 1; }

  // ---- Formations: for a dance, while its moves are chosen, before the audience at the end, and to face or
  // watch the other crew
  void InitRoleCommonPos();
  void InitRoleTrialPos();
  void InitRoleScorePos();
  void InitRolesidebysidePos();
  // Side by side, with the leader at one end: 1 or -1. A camera there sees the leader largest.
  void LetLeaderStandNearest(float side);
  // Two members of a large crew would hide behind their leader: they step so far out. A pair stands so far
  // apart at least. Gives the width that the crew then has.
  float StepApart(float aside, float time);
  // Between those who stand farthest apart.
  float Width() const;

  void SetRoleVisble(bool enable);
  // How dark their shadows are, and at what height they lie.
  void SetShadows(float strength, float y);

  void Play(const KvAnimation& anim);
  void PlayStandBy();
  void PlayInter();
  void Playprovoke();
  void PlayWin();
  void PlayFail();
  void SetAudienceState(bool enable);
  // All go on in their clips by so much.
  void Advance(float seconds) const;
  // The pose that closes a dance. Some have a camera rig of their own and replace the path.
  void PlayEndPos(std::string& cameraAnim);

  // The leader first.
  void ForEach(const std::function<void(DummyDancerControl&)>& action) const;

  // The dancers and the label go.
  void Clean();

 private:
  struct Formation;
  void Stand(const Formation& formation);

  Ref<Game::MainDancerControl> main_;
  Dancers team_;
  Ref<Game::GameFollowName> followName_;
};

}  // namespace Game
