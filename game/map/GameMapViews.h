// The parts of the map. Its two halves, the boys' court and the girls' terrace, share the screen; the border
// between them moves, so that the one who is played has more room and stands in front.
#pragma once

#include <boost/describe/enum.hpp>
#include <vector>

#include "characters/KvAnimationData.h"
#include "engine/view/Camera.h"
#include "game/progress/MapSignals.h"
#include "studio/MivoUINormalButton.h"

namespace Game {

// Who stands in front: the boy, the girl, or both alike.
enum class EMoveDirection { Left, Right, Middle };
BOOST_DESCRIBE_ENUM(EMoveDirection, Left, Right, Middle)

// Moves the border, on its own object, and the characters' size.
class GameMapBackgrounMoveControl : public GameView {
 public:
  Vector2 ScreenSize() const { return _ScreenSize; }
  float MoveTime() const { return moveTime; }

  // The border's distance from the middle of the screen.
  void Move(float pOffset, bool pWithAnim);
  void RoleScale(EMoveDirection direction, bool pWithAnim);
  // A quarter of the screen is left for the other one.
  void ShowBoth(bool girlInFront, bool pWithAnim);
  // Nothing is.
  void ShowOne(bool girlInFront, bool pWithAnim);
  void MoveToMiddle(bool pWithAnim);

  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  void Init();

  Ref<SceneObject> m_LeftBg, m_Right_Bg;
  Ref<SceneObject> m_BoyRoot, m_GirlRoot;
  Vector2 _ScreenSize{0};
  float moveTime = 0.5f;
};

// Keeps a character's stand, on its own object, in the middle of its half of the screen.
class GameMapRoleFollowUI : public GameView {
 public:
  void OnLateFrame() override;
  void Members(MemberList& list) override;

 private:
  Ref<Transform> m_MiddleTrans;  // the border
  Ref<Camera> m_3DCamera, m_UICamera;
  bool m_Left = false;
};

// Leads to the scene whose name is its key. The lock of one that does not exist yet shakes its head.
class GameMapButton : public MivoUINormalButton {
 public:
  void OnClick() override;
  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  void UpdateLockState();

  Inject<GameMapSceneButtonSignal> SceneSignal{this};

  MivoSceneID m_sceneID = MivoSceneID::None;
  Ref<SceneObject> m_lock;
};

// A character that waits: it stands for a while, then strikes a pose, and so on.
class GameMapAnimationData final : public Object, public ISceneAnimationData {
 public:
  explicit GameMapAnimationData(bool pIsGirl);

  // Called when it has stood long enough: the next clip is due.
  Callback<GameMapAnimationData*> m_action;

  KvAnimation GetNextAnimData() override;
  // For a character that has just come.
  KvAnimation Stand();
  // At every fixed step.
  void Update();

 private:
  KvAnimation m_StandbyData;
  std::vector<KvAnimation> m_PoseData;
  bool m_start = false;
  float m_waitTime = 0;
  int oldIndex;
};

}  // namespace Game
