// The panel from which the player sets off effects: four kinds, each with its own buttons, which leave again
// when nobody touches them for a while.
#pragma once

#include <vector>

#include "game/contest/ContestData.h"
#include "game/contest/ShownEffects.h"
#include "scenes-ui/GameView.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {

class ContestCategoryButton;

class ContestEffectButton : public MivoUINormalButton {
 public:
  Callback<ContestCategory, int> onEffectClick;

  void OnClick() override;
  void Members(MemberList& list) override;

 private:
  ContestCategory category_ = ContestCategory::None;
  int index_ = 1;
};

class ContestEffectControl : public GameView {
 public:
  Ref<Transform> effectParent;  // below which they appear
  int time = 0;                 // of the dance, by its EffectClock
  // One was set off. Whoever keeps it for the replay is there while the player's crew dances, and only then
  // do the buttons answer.
  Callback<ContestCategory, int> OnSelectEffect;

  // The buttons of a kind of effects; none for other kinds.
  Ref<SceneObject> GetLayer(ContestCategory category) const;

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void OnUnRegister() override;

 private:
  void OnCategoryClick(Ref<ContestCategoryButton> button);
  void OnItemClick(ContestCategory category, int index);
  void SetLayer(const Ref<SceneObject>& layer);
  void SlideIn(const Ref<SceneObject>& layer);
  // The layer leaves, and then this happens.
  void SlideOut(float wayInTime, Callback<> then);
  void Slide(float x, float time, Callback<> then = nullptr);
  void RestartHiding();
  Routine HideLater();
  void ShowHandGuide(const Ref<SceneObject>& target, Vector3 fingertip);

  Inject<Game::ContestData> contestData_{this};

  Ref<SceneObject> bodyEffect_, sceneEffect_, sceneLight_, interactive_;  // the buttons of each kind
  Ref<SceneObject> categoryRoot_, guideHand_;
  float hidePosX_ = 211;
  Ref<SceneObject> selectedLayer_;
  Ref<ContestCategoryButton> selectedCategoryButton_;
  ShownEffects shownEffects_;
  RoutineHandle hiding_;
};

}  // namespace Game
