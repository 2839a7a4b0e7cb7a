// The first steps of a new player are told in stories: somebody speaks, a hand points at a button, the panel
// with the next tasks opens. FTUEStoryFactory makes them; a scene starts one with
//
//   FTUEStoryFactory::GetMapSceneFTUE()->DoNextStep(this, gameGlobalData);
//
// and keeps nothing of it. The story runs on the component that started it and ends with that one. What comes
// next is kept in the progress record: see GameRecordStateModel::MissionID.
#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/Game.h"
#include "studio/screens/MivoSceneID.h"

namespace Game {

class FTUEStepCondition;
class GameGlobalData;

// One thing that happens in a story. It does its work in a routine, and reports once when it is done.
class FTUEEvent : public Object {
 public:
  Callback<> EventEndAction;

  virtual Routine DoEvent() = 0;
  // It shows something that the player has not closed yet.
  virtual bool IsRunning() const { return false; }

 protected:
  // May start the next events inside the call.
  void DoEndAction() const { EventEndAction(); }
};

// These begin in the same frame, in their order. The next group follows when each has reported.
using FTUEEventGroup = std::vector<std::shared_ptr<FTUEEvent>>;

// Where a step stands, for a story of several that goes on after a new start: see FTUEControl.
struct FTUEStepPlace {
  int id = 0;
  MivoSceneID sceneId = MivoSceneID::None;
  bool nextStep = false;  // whoever skips it has completed its scene
  int completeTime = 0;   // as often, for a star
};

class FTUEStep : public Object, public std::enable_shared_from_this<FTUEStep> {
 public:
  // Gets the id whenever a group starts.
  static inline Callback<int> StepStartAction;

  explicit FTUEStep(std::vector<FTUEEventGroup> events,
                    std::vector<std::shared_ptr<FTUEStepCondition>> conditions = {},
                    FTUEStepPlace place = {});

  bool CheckStoryCondition(const std::shared_ptr<GameGlobalData>& globalData) const;
  // Starts the next group. Nothing happens without one, and when the component is gone.
  void DoNextStep(const Ref<Component>& mono);

  const FTUEStepPlace& Place() const { return place_; }
  bool CheckStepEnd() const { return ftueEvents_.empty(); }
  // Leaves so many groups out.
  void GotoTargetStep(int eventCount);

 private:
  void EventEndAction();
  static Routine Play(std::shared_ptr<FTUEStep> self, std::shared_ptr<FTUEEvent> event);

  std::deque<FTUEEventGroup> ftueEvents_;
  std::vector<std::shared_ptr<FTUEStepCondition>> conditionList_;
  FTUEStepPlace place_;
  Ref<Component> mono_;
  std::size_t curEventCount_ = 0, totalCount_ = 0;  // of the group that runs: reported, and all
};

class FTUEStory : public Object {
 public:
  // Gets the ids of a story that is over and of the one that follows it.
  static inline Callback<int, int> StoryEndAction;

  FTUEStory(int id, const std::vector<std::shared_ptr<FTUEStep>>& list)
      : id_(id), stepQueue_(list.begin(), list.end()) {}

  int ID() const { return id_; }

  // Starts the next step. False when there is none, when its conditions do not hold yet, and when the player
  // skips the tutorial, which leaves only the first story.
  bool DoNextStep(const Ref<Component>& mono, const std::shared_ptr<GameGlobalData>& globalData);

  // The one that was started last.
  const std::shared_ptr<FTUEStep>& CurStep() const { return curStep_; }
  bool CheckDoNextStep() const { return !stepQueue_.empty(); }
  // None after the last one.
  std::shared_ptr<FTUEStep> GetNextStep() const { return stepQueue_.empty() ? nullptr : stepQueue_.front(); }
  // Takes out the steps before this one.
  std::vector<std::shared_ptr<FTUEStep>> JumpToStep(int stepID);

 private:
  int id_;
  std::shared_ptr<FTUEStep> curStep_;
  std::deque<std::shared_ptr<FTUEStep>> stepQueue_;
};

}  // namespace Game
