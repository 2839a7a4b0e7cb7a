// A dancer of a battle: a character, and how it behaves on the stage. Girls and boys have clips of their own.
#pragma once

#include "characters/KvAnimationData.h"
#include "characters/MivoRoleEntity.h"
#include "game/progress/GameRoleID.h"
#include "scenes-ui/GameView.h"

namespace Game {

class DummyDancerControl : public GameView {
 public:
  // The character moves below this object.
  void Init(const Ref<MivoRoleEntity>& targetrole, RoleGender sexual);

  const Ref<MivoRoleEntity>& Role() const { return role_; }
  RoleGender roleGender() const { return roleGender_; }

  // Nothing happens while the dancer is hidden.
  void Play(const KvAnimation& roleAnim);
  void PlayAnim(const KvAnimation& femaleAnim, const KvAnimation& maleAnim);

  // Each place in the crew, from 0 on, has its own way to wait.
  void PlayStandBy(int place = 0);
  // Dances onto the stage.
  void PlayInter();
  void PlayWin();
  void PlayWinSpeical();
  void Playprovoke();
  // Something silly pops onto the loser's head first: one of these, any number will do.
  void PlayFail(int headgear);
  static constexpr int kHeadgears = 3;
  // Watches the other crew dance, and teases now and then.
  void SetAudienceState(bool enable);

  void Clean();

 private:
  // Never the same one twice in a row: each list has two or more.
  void PlayOneOf(const std::vector<KvAnimation>& female, const std::vector<KvAnimation>& male);
  void PlayLost();

  Ref<MivoRoleEntity> role_;
  RoleGender roleGender_ = RoleGender::Female;
  KvAnimation last_;           // of several that it chose from
  Ref<SceneObject> headgear_;  // after a lost battle
};

// The one who leads a crew.
class MainDancerControl : public DummyDancerControl {};

}  // namespace Game
