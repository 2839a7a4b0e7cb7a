// Ways to celebrate a result: three judges with their marks, a medal that is dragged to its place, bars that
// fill, and popups that go by themselves. Each works wherever a template places it.
#pragma once

#include <array>
#include <boost/describe/enum.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "engine/view/Particles.h"
#include "game/Game.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Tamsel {
class KvCharacterAnimation;
}

namespace Game {

// What one judge says of one thing.
class ScoreProgress : public Component {
 public:
  enum class ScoreType { Style, Fiteness, Floor };
  BOOST_DESCRIBE_NESTED_ENUM(ScoreType, Style, Fiteness, Floor)

  ScoreType Type() const { return type_; }
  // Of 100. Counts up to it, or shows it at once.
  void ShowScore(int score, bool anim);

  void OnCreated() override { Show(0); }
  void Members(MemberList& list) override;

 private:
  void Show(float score);

  ScoreType type_ = ScoreType::Style;
  Ref<Label> text_;
  Ref<Image> bar_;
};

// A judge's mark from 0 to 10, which pops up.
class ShowNpcMedal : public Component {
 public:
  void ShowMedal(float score);

  void OnCreated() override;
  void Members(MemberList& list) override;

 private:
  Ref<Label> scoreText_;
  Ref<SceneObject> perfectTip_;
};

// Three judges with a bar and a mark each, and the fans that come of it. A tap, or the back key, skips the
// show; then it can be closed.
class FinalScorePopup : public MivoGenericPopupBase {
 public:
  // Each from 0 to 100. Without fans some come by chance.
  void SetScore(std::array<int, 3> scores, int fans = 0);

  void Members(MemberList& list) override;

 protected:
  void Init() override;
  void OnShowFinished() override;
  void OnButtonClickWithButtonName(const std::string& buttonName) override;
  bool OnBackButtonPress() override;

 private:
  float JudgeScore() const;
  Routine ShowAll();
  void Finish();
  void ShowFans(float fans);

  std::array<int, 3> scores_{};
  std::vector<float> marks_;
  int fans_ = 0;
  bool isFinished_ = false;
  std::vector<Ref<ScoreProgress>> bars_;
  std::vector<Ref<ShowNpcMedal>> medals_;
  Ref<Label> fansText_;
  Ref<Particles> fireworks_;
  Ref<SceneObject> closeButton_;
};

// Goes by itself.
class ResultPopup : public MivoGenericPopupBase {
 public:
  void Members(MemberList& list) override;

 protected:
  void OnShowFinished() override;

 private:
  Ref<SceneObject> maskButton_;
  float delay_ = 3;
};

// The same, with fireworks.
class TournamentWinPopup : public MivoGenericPopupBase {
 public:
  void Members(MemberList& list) override;

 protected:
  void OnShowFinished() override;
  void ClosePopup() override;

 private:
  std::vector<Ref<Particles>> winParticles_;
};

// A medal that the player drags to where it belongs. A hand shows how until it is touched.
class ShowDragMedalUIView : public Component,
                            public PointerDownHandler,
                            public BeginDragHandler,
                            public DragHandler,
                            public EndDragHandler {
 public:
  Callback<> onPlaced;

  // It may be dragged from now on.
  void Begin(const Ref<Transform>& target);

  void OnPointerDown(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override { OnDrag(event); }
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void Members(MemberList& list) override;

 private:
  Routine ShowHand();

  Ref<SceneObject> hand_;
  Ref<Transform> target_;
  Vector3 home_{0};
  bool isReady_ = false, isTouched_ = false;
};

class PrizePanelControl : public Component {
 public:
  // The action runs once the medal is in its place.
  void ShowMedal(Callback<> action);

  void Members(MemberList& list) override;

 private:
  void OnPlaced();

  Ref<ShowDragMedalUIView> medal_;
  Ref<Transform> panel_, target_;
  Ref<Particles> effect_;
  Callback<> action_;
};

// A bar with its number, which sends its icon to a place once it is full.
class ScoreProgressControl : public Component {
 public:
  // Of 100.
  void SetProgress(float score);
  Routine PlayProgress(int score);

  void Members(MemberList& list) override;

 private:
  Ref<Image> bar_;
  Ref<Label> text_;
  Ref<SceneObject> icon_;
  Ref<Transform> target_;
  Ref<Particles> burst_;
};

class SkillPanelControl : public Component {
 public:
  const std::vector<Ref<ScoreProgressControl>>& ProgressArray() const { return progressArray_; }
  void Members(MemberList& list) override;

 private:
  std::vector<Ref<ScoreProgressControl>> progressArray_;
};

// Lets the winner stand, pose and cheer with the prize, in turn as it comes.
class WinnerAnimControl : public Component {
 public:
  void OnActivated() override { Run(Play()); }
  void Members(MemberList& list) override;

 private:
  Routine Play();

  Ref<KvCharacterAnimation> character_;
  Ref<Animator> prize_;
};

}  // namespace Game
