// The parts of the map. Its two halves, the boys' court and the girls' terrace, share the screen; the border
// between them moves, so that the one who is played has more room and stands in front.
#pragma once

#include <boost/describe/enum.hpp>
#include <vector>

#include "characters/KvAnimationData.h"
#include "engine/view/Camera.h"
#include "game/progress/MapSignals.h"
#include "studio/screens/GestureSignals.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

// Who stands in front: the boy, the girl, or both alike.
enum class EMoveDirection { Left, Right, Middle };
BOOST_DESCRIBE_ENUM(EMoveDirection, Left, Right, Middle)

// Moves the border, on its own object, and the characters' size.
class GameMapBackgrounMoveControl : public GameView {
 public:
  float MoveTime() const { return moveTime_; }

  void RoleScale(EMoveDirection direction, bool pWithAnim);
  // The boy in front, or the girl. A quarter of the screen is left for the other one.
  void MoveToLeft(bool pWithAnim);
  void MoveToRight(bool pWithAnim);
  // Nothing is left for the other one.
  void MoveToLeftEnd(bool pWithAnim);
  void MoveToRightEnd(bool pWithAnim);
  void MoveToMiddle(bool pWithAnim);

  void Members(MemberList& list) override;

 private:
  // From the middle of the screen: a part of its width, and units beyond that.
  void Move(float part, float beyond, bool pWithAnim);

  Ref<SceneObject> boyRoot_, girlRoot_;
  float moveTime_ = 0.5f;
};

// Keeps a character's stand, on its own object, in the middle of its half of the screen.
class GameMapRoleFollowUI : public GameView {
 public:
  // Walks to another place, given as a part of the screen's width, until it is called back.
  void StepAside(float place);
  void StepBack() { isAside_ = false; }

  void OnLateFrame() override;
  void Members(MemberList& list) override;

 private:
  Ref<Transform> middleTrans_;  // the border
  Ref<Camera> sceneCamera_, uiCamera_;
  bool left_ = false;
  bool isAside_ = false;
  float place_ = 0, way_ = 0;  // there, and how much of the way lies behind
};

// The ball on the court. It jumps when it is tapped, and now and then by itself.
class MapBall : public GameView {
 public:
  void OnStarted() override;
  void OnActivated() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;

 private:
  Routine Play();
  void OnTap(FingerGesture gesture);
  void Jump(float height);

  Inject<TapGestureSignal> tapGestureSignal_{this};
  Ref<Camera> camera_;
  float ground_ = 0;
};

// Leads to the scene whose name is its key. The lock of one that does not exist yet shakes its head. A star
// marks where the current challenge has a task, and the place of the next one shines.
class GameMapButton : public MivoUINormalButton {
 public:
  void OnClick() override;
  void OnStarted() override;
  void Members(MemberList& list) override;

  // Shows lock, star and light, or takes them away.
  void UpdateLockState();
  MivoSceneID SceneID() const { return sceneID_; }

 private:
  Inject<GameMapSceneButtonSignal> sceneSignal_{this};

  MivoSceneID sceneID_ = MivoSceneID::None;
  Ref<SceneObject> lock_, task_, next_;
};

// A character that waits: it stands for a while, then strikes a pose, and so on.
class GameMapAnimationData final : public Object, public ISceneAnimationData {
 public:
  // Stands in its own way, or as girls and boys do.
  explicit GameMapAnimationData(bool pIsGirl, KvAnimation standby = nullptr);

  // Called when the next clip is due: it has stood long enough, or must not go on pointing.
  Callback<GameMapAnimationData*> m_action;

  const KvAnimation& StandbyData() const { return standbyData_; }
  KvAnimation GetNextAnimData() override;
  // Follows as soon as the present clip has ended.
  void SetNextPose(KvAnimation pose) { nextPose_ = std::move(pose); }
  // For a character that has just come.
  KvAnimation Stand();
  // Points nowhere itself while words or the tutorial's hand do.
  void LeavePointing(bool toThem);
  // At every fixed step, with the clip that plays. Time passes only while it stands: whatever else it was
  // asked to show goes on to its end.
  void Update(const KvAnimation& playing);

 private:
  KvAnimation standbyData_;
  std::vector<KvAnimation> poseData_;
  KvAnimation pose_;      // the last one; none since it stands again
  KvAnimation nextPose_;  // none: any of them
  bool start_ = false, pointsNowhere_ = false;
  float waitTime_ = 0;
};

}  // namespace Game
