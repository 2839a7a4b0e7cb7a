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
  void OnResized() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  void ShowMoveControl();
  void OnButtonClick(Ref<MivoUINormalButton> button);
  void PlayChooseGender(bool girl);
  void PlaySelectEntity(int index);
  Routine ShowPresets();
  void PlaceStands();
  void PlaceStand(std::size_t look, float x);
  Routine CreateRole();
  Routine SelectCharacter();
  void TakeTheMiddle();
  void GiveLook(const RoleData& look, GameRoleID roleID);
  void SwithAnim(GameMapAnimationData* data);
  void DestroyRole();

  // The hand walks from one to the next, and taps each three times.
  Routine WalkHand(bool isAtPresets);
  void PointAtNextButton();
  void HideHand();
  // Where a character stands, on the interface.
  Vector3 TransferPosition(const MivoRoleEntity& role) const;

  void PlaceFootParticle(const Ref<SceneObject>& parent, Vector3 position, float size);

  const RoleData& Chosen() const { return presets()[static_cast<std::size_t>(index_)]; }
  float PresetSize() const;
  const RoleData::Presets& presets() const {
    return girl_ ? RoleData::CreateGirlRole() : RoleData::CreateBoyRole();
  }

  Inject<MivoUIButtonClickSignal> buttonClickSignal_{this};
  Inject<GameRecordStateModel> recordStateModel_{this};
  Inject<GameGlobalData> globalData_{this};
  Inject<IGameDB> gameDB_{this};
  Inject<MivoRoleControl> roleControl_{this};

  Ref<GameMapBackgrounMoveControl> moveControl_;
  Ref<GameMapUI> mapUI_;
  Ref<GameMapSceneManager> sceneManger_;
  Ref<SceneObject> selectRoleParent_;  // the stands of the four looks
  std::vector<Ref<SceneObject>> lookButtons_;
  Ref<SceneObject> tick_;  // at the chosen one's name
  Ref<SceneObject> boyRoot_, girlRoot_;
  Ref<SceneObject> nextButton_, hand_;
  Ref<Camera> sceneCamera_, uiCamera_;

  bool playing_ = false;  // a step is under way: buttons don't count
  bool girl_ = true;
  GameRoleID roleID_ = GameRoleID::Mivo;
  int index_ = -1;  // of the chosen look
  std::array<Ref<MivoRoleEntity>, 4> entities_;
  std::array<std::shared_ptr<GameMapAnimationData>, 4> animDatas_;
  Ref<SceneObject> footParticle_;
  RoutineHandle walk_;
};

}  // namespace Game
