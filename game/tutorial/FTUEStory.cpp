#include "game/tutorial/FTUEStory.h"

#include <algorithm>

#include "game/progress/GameGlobalData.h"
#include "game/tutorial/FTUEStepCondition.h"
#include "studio/MivoRoot.h"

namespace Game {

// ---- FTUEStep

FTUEStep::FTUEStep(std::vector<FTUEEventGroup> events,
                   std::vector<std::shared_ptr<FTUEStepCondition>> conditions, FTUEStepPlace place)
    : m_ftueEvents(std::make_move_iterator(events.begin()), std::make_move_iterator(events.end())),
      m_conditionList(std::move(conditions)),
      m_place(place) {}

bool FTUEStep::CheckStoryCondition(const std::shared_ptr<GameGlobalData>& globalData) const {
  return std::ranges::all_of(m_conditionList,
                             [&](const auto& condition) { return condition->CheckCondition(globalData); });
}

void FTUEStep::DoNextStep(const Ref<Component>& mono) {
  if (m_ftueEvents.empty() || !mono) return;
  m_mono = mono;
  const FTUEEventGroup group = std::move(m_ftueEvents.front());
  m_ftueEvents.pop_front();
  m_curEventCount = 0;
  m_totalCount = group.size();
  for (const auto& event : group) {
    // It counts, but never reports: the story stops here.
    if (!event) continue;
    event->EventEndAction = {shared_from_this(), &FTUEStep::EventEndAction};
    mono->Run(Play(shared_from_this(), event));
  }
  StepStartAction(m_place.id);
}

void FTUEStep::GotoTargetStep(int eventCount) {
  const int count = std::clamp(eventCount, 0, static_cast<int>(m_ftueEvents.size()));
  m_ftueEvents.erase(m_ftueEvents.begin(), m_ftueEvents.begin() + count);
}

// Nobody else keeps the story and its events while they run.
Routine FTUEStep::Play(std::shared_ptr<FTUEStep> /*self*/, std::shared_ptr<FTUEEvent> event) {
  co_await event->DoEvent();
}

void FTUEStep::EventEndAction() {
  if (++m_curEventCount == m_totalCount) DoNextStep(m_mono);
}

// ---- FTUEStory

bool FTUEStory::DoNextStep(const Ref<Component>& mono, const std::shared_ptr<GameGlobalData>& globalData) {
  const auto record = MivoRoot::GetInstance<GameRecordStateModel>();
  if (record->SkipFTUE() && m_id != 1) return false;
  if (m_stepQueue.empty()) return false;
  const std::shared_ptr<FTUEStep> step = m_stepQueue.front();
  if (!step || !step->CheckStoryCondition(globalData)) return false;
  m_stepQueue.pop_front();
  m_curStep = step;
  step->DoNextStep(mono);
  return true;
}

std::vector<std::shared_ptr<FTUEStep>> FTUEStory::JumpToStep(int stepID) {
  const auto next =
      std::ranges::find_if(m_stepQueue, [stepID](const auto& step) { return step->Place().id >= stepID; });
  const std::vector<std::shared_ptr<FTUEStep>> skipped(m_stepQueue.begin(), next);
  m_stepQueue.erase(m_stepQueue.begin(), next);
  return skipped;
}

}  // namespace Game
