// Who do you want to be? On the first visit of the map the player chooses a girl or a boy, and one of four
// looks. The tutorial goes on from there.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "game/map/GameMapSceneManager.h"

namespace Game {

class SpriteAnimation;

class GameMapSelection : public GameView {
 public:
  void OnStarted() override;
  void OnFixedStep() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;

 private:
  void ShowMoveControl();
  void OnButtonClick(Ref<MivoUINormalButton> button);
  void PlayChooseGender(bool girl);
  void PlaySelectEntity(int index);
  Routine ShowPresets();
  void PlaceStands();
  Routine CreateRole();
  Routine SelectCharacter();
  void SaveLooks();
  void SwithAnim(GameMapAnimationData* data);
  void DestroyRole();

  // The hand walks from one to the next, and taps each three times.
  Routine WalkHand(bool isAtPresets);
  void PointAtNextButton();
  void HideHand();
  // Where a character stands, on the interface.
  Vector3 TransferPosition(const MivoRoleEntity& role) const;

  void PlaceFootParticle(const Ref<SceneObject>& parent, Vector3 position, float size);

  const RoleData& Chosen() const { return presets()[static_cast<std::size_t>(m_index)]; }
  const RoleData::Presets& presets() const {
    return m_girl ? RoleData::CreateGirlRole() : RoleData::CreateBoyRole();
  }

  Inject<MivoUIButtonClickSignal> m_buttonClickSignal{this};
  Inject<GameRecordStateModel> recordStateModel{this};
  Inject<GameGlobalData> GlobalData{this};
  Inject<MivoRoleControl> m_roleControl{this};

  Ref<GameMapBackgrounMoveControl> m_moveControl;
  Ref<GameMapUI> m_mapUI;
  Ref<GameMapSceneManager> m_sceneManger;
  Ref<SceneObject> m_selectRoleParent;  // the stands of the four looks
  std::vector<Ref<SceneObject>> lookButtons_;
  Ref<SceneObject> tick_;  // at the chosen one's name
  Ref<SceneObject> m_boyRoot, m_girlRoot;
  Ref<SceneObject> m_nextButton, m_hand;
  Ref<Camera> m_3dCamera, m_2dCamera;

  bool m_playing = false;  // a step is under way: buttons don't count
  bool m_girl = true;
  GameRoleID m_roleID = GameRoleID::Mivo;
  int m_index = -1;  // of the chosen look
  std::array<Ref<MivoRoleEntity>, 4> m_entities;
  std::array<std::shared_ptr<GameMapAnimationData>, 4> m_animDatas;
  Ref<SceneObject> m_footParticle;
  RoutineHandle walk_;
};

}  // namespace Game
