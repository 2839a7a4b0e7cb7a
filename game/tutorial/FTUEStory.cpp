#include "game/tutorial/FTUEStory.h"

#include <algorithm>

#include "game/progress/GameGlobalData.h"
#include "game/tutorial/FTUEStepCondition.h"
#include "studio/modules/MivoRoot.h"

namespace Game {

// ---- FTUEStep

FTUEStep::FTUEStep(std::vector<FTUEEventGroup> events,
                   std::vector<std::shared_ptr<FTUEStepCondition>> conditions, FTUEStepPlace place)
    : ftueEvents_(std::make_move_iterator(events.begin()), std::make_move_iterator(events.end())),
      conditionList_(std::move(conditions)),
      place_(place) {}

bool FTUEStep::CheckStoryCondition(const std::shared_ptr<GameGlobalData>& globalData) const {
  return std::ranges::all_of(conditionList_,
                             [&](const auto& condition) { return condition->CheckCondition(globalData); });
}

void FTUEStep::DoNextStep(const Ref<Component>& mono) {
  if (ftueEvents_.empty() || !mono) return;
  mono_ = mono;
  const FTUEEventGroup group = std::move(ftueEvents_.front());
  ftueEvents_.pop_front();
  curEventCount_ = 0;
  totalCount_ = group.size();
  for (const auto& event : group) {
    // It counts, but never reports: the story stops here.
    if (!event) continue;
    event->EventEndAction = {shared_from_this(), &FTUEStep::EventEndAction};
    mono->Run(Play(shared_from_this(), event));
  }
  StepStartAction(place_.id);
}

void FTUEStep::GotoTargetStep(int eventCount) {
  const int count = std::clamp(eventCount, 0, static_cast<int>(ftueEvents_.size()));
  ftueEvents_.erase(ftueEvents_.begin(), ftueEvents_.begin() + count);
}

// Nobody else keeps the story and its events while they run.
Routine FTUEStep::Play(std::shared_ptr<FTUEStep> /*self*/, std::shared_ptr<FTUEEvent> event) {
  co_await event->DoEvent();
}

void FTUEStep::EventEndAction() {
  if (++curEventCount_ == totalCount_) DoNextStep(mono_);
}

// ---- FTUEStory

bool FTUEStory::DoNextStep(const Ref<Component>& mono, const std::shared_ptr<GameGlobalData>& globalData) {
  const auto record = MivoRoot::GetInstance<GameRecordStateModel>();
  if (record->SkipFTUE() && id_ != 1) return false;
  if (stepQueue_.empty()) return false;
  const std::shared_ptr<FTUEStep> step = stepQueue_.front();
  if (!step || !step->CheckStoryCondition(globalData)) return false;
  stepQueue_.pop_front();
  curStep_ = step;
  step->DoNextStep(mono);
  return true;
}

std::vector<std::shared_ptr<FTUEStep>> FTUEStory::JumpToStep(int stepID) {
  const auto next =
      std::ranges::find_if(stepQueue_, [stepID](const auto& step) { return step->Place().id >= stepID; });
  const std::vector<std::shared_ptr<FTUEStep>> skipped(stepQueue_.begin(), next);
  stepQueue_.erase(stepQueue_.begin(), next);
  return skipped;
}

}  // namespace Game
