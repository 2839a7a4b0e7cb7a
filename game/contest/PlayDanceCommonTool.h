// Makes the dancers of a battle and its effects. The battle and its replay use the same.
#pragma once

#include <string>
#include <vector>

#include "game/contest/DummyDancerControl.h"
#include "game/progress/ContestCategory.h"
#include "game/progress/TeamData.h"

namespace Game {

class PlayDanceCommonTool : public Component {
 public:
  // Made when it is first asked for.
  static Ref<PlayDanceCommonTool> Instance();

  // A member of a crew: in exactly the record's clothes, or in those that the player has chosen for it.
  // Dressed when this returns.
  template <class T>
  Ref<T> CreateTeamRoleEntity(const Ref<Transform>& parent, const TeamRoleData& data, bool usesItsDress) {
    return Fill(NewDancer<T>("DummyDancer", parent), CreateMember(data, usesItsDress), data.roleDB->roleID);
  }
  // Somebody who only exists for this battle.
  template <class T>
  Ref<T> CreateTempCharacter(const Ref<Transform>& parent, const GameRoleDB& roleDB,
                             const std::vector<std::string>& dressIds) {
    return Fill(NewDancer<T>("MainDancer", parent), CreateTemp(roleDB, dressIds), roleDB.roleID);
  }

  // The effect's object, still silent; an empty one when there is no such effect.
  static Ref<SceneObject> CreateEffect(ContestCategory category, int index,
                                       const Ref<Transform>& effectParent);
  // Lets it begin, for this dancer.
  static void ShowEffect(const Ref<SceneObject>& curShowEffect, const Ref<Transform>& flowCharacter);
  // Ends the music of a dance within a second.
  static void FadeMusic(const Ref<SceneObject>& music);

  void OnCreated() override;

 private:
  template <class T>
  static Ref<T> NewDancer(const char* name, const Ref<Transform>& parent) {
    return SceneObject::Create(name, parent ? Ref<SceneObject>(parent->Host()) : nullptr)->template Add<T>();
  }
  template <class T>
  static Ref<T> Fill(const Ref<T>& dancer, const Ref<MivoRoleEntity>& role, GameRoleID roleId) {
    dancer->Init(role, GenderOf(roleId));
    return dancer;
  }
  static Ref<MivoRoleEntity> CreateMember(const TeamRoleData& data, bool usesItsDress);
  static Ref<MivoRoleEntity> CreateTemp(const GameRoleDB& roleDB, const std::vector<std::string>& dressIds);

  static inline Ref<PlayDanceCommonTool> instance_;
};

}  // namespace Game
