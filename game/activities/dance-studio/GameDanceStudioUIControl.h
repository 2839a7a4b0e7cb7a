// The interface of the dance studio: the four moves, the teacher's words, the round and the stars.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/Particles.h"
#include "game/activities/dance-studio/GameDanceStudioData.h"
#include "game/activities/dance-studio/GameDanceStudioSceneModule.h"
#include "game/tutorial/StoryHand.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

// One move. It lights up when the teacher dances it and when the player taps it.
class GameDanceStudioSkillIconButton : public MivoUINormalButton {
 public:
  SkillIcon Icon() const { return skillIcon_; }
  // A finger has just left it: one that comes down again means one tap.
  bool TapsOn() const;
  Routine ShowIcon();
  // Its frame calls for a tap.
  void SetPointedAt(bool isOn);
  // A tick or a cross.
  void ShowResult(bool right);

  void OnClick() override;
  void OnButtonPress(bool press) override;
  // A tap counts as it lands: of two thumbs that take turns, the first one may lift last.
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent&) override {}
  void OnFrame() override;
  void Members(MemberList& list) override;

 private:
  bool CanBeTapped() const;
  void ChangeButtonStatus(bool select);
  Routine showResultEffect(Ref<SceneObject> mark);

  Inject<GameDanceStudioSkillIconBtnClickSignal> clickSignal_{this};
  Inject<GameDanceStudioData> studioData_{this};

  SkillIcon skillIcon_ = SkillIcon::SkillIcon_None;
  std::shared_ptr<Sprite> normalIcon_, selectIcon_;
  Ref<Image> iconImage_;
  Ref<SceneObject> selectObj_;
  Ref<Particles> buttonEffect_;
  Ref<SceneObject> v_, x_;
  RoutineHandle result_;
  bool isPointedAt_ = false, isLit_ = false;
  double liftTime_ = -1;  // of the last finger, also before the player's turn
};

// Its object's text counts the rounds that are done.
class GameRoundText : public GameView {
 public:
  void OnStarted() override;
  void OnFrame() override;

 private:
  Inject<GameDanceStudioData> studioData_{this};
  Ref<Label> text_;
};

class GameDanceStudioUIControl : public GameView {
 public:
  // These return how long they take.
  float ShowSkillIcon() { return ScaleIcons(1); }
  float HideSkillIcon() { return ScaleIcons(0); }
  // Once a frame: the moves sink out of sight while the tasks are shown. True where they can be tapped.
  bool MoveTray(bool areTasksShown);
  float ShowRoundTip(int roundIndex);
  float HideRoundTip();

  void ShowSkillIconSelect(SkillIcon icon);
  // None for none.
  void PointAt(SkillIcon icon);
  // The player's turn: the moves hop, one after the other.
  void InviteToTap();
  // Until the bubble has gone.
  Routine ShowTeacherTalk(std::string key, float seconds);
  // Three, two, one, start. For studios that have the pictures for it.
  Routine ShowCountDownIEnumerator();
  void SetDanceStudioStarBar();
  // In the world.
  Vector3 GetShowGuidPos(SkillIcon icon) const;
  Ref<GameDanceStudioSkillIconButton> GetSkillIconButton(SkillIcon icon) const;

  void OnStarted() override;
  void Members(MemberList& list) override;

 private:
  float ScaleIcons(float size);
  void InitDanceStudioStarBar();
  void ShowStars(float fill);

  // The tutorial points at something by its path.
  void SetHandOnTheTarget(std::string path, Vector2 offset, bool showMask);
  void SetHandRectOnTheTarget(std::string path, Vector2 offset, Vector4 rect, bool showMask, float alpha);

  Inject<GameDanceStudioData> studioData_{this};

  Ref<SceneObject> skillIconParent_;
  float trayHeight_ = 0;  // at rest
  std::vector<Ref<GameDanceStudioSkillIconButton>> skillIconButtons_;
  Ref<SceneObject> roundTip_;
  Ref<Label> roundTxt_;
  Ref<SceneObject> teacherTalkObj_;
  Ref<Label> talkText_;
  float talkWidth_ = 0;  // at most
  Ref<StoryHand> hand_;
  Ref<Image> danceStudioStar_;
  std::vector<Ref<SceneObject>> starTrans_;
  // The count-down, its present number, all numbers in their order, and the sign at its end.
  Ref<SceneObject> countDown_;
  Ref<Image> num_;
  std::vector<std::shared_ptr<Sprite>> numbers_;
  Ref<SceneObject> start_;
  int starTween_ = 0;
};

}  // namespace Game
