#include "data/EventStateModel.h"

namespace Orvane {

void EventStateData::Members(MemberList& list) {
  list("id", id);
  list("score", score);
  list("progressionIndex", progressionIndex);
  list("playerName", playerName);
  list("bucket", bucket);
  list("isConcluded", isConcluded);
}

std::string EventStateData::ToLogString() const {
  return Format(
      "[EventSharedData: Id={0}, Score={1}, ProgressionIndex={2}, PlayerName={3}, Bucket={4}, "
      "IsConcluded={5}",
      id, score, progressionIndex, playerName, bucket, isConcluded);
}

void EventStateModel::Init() {
  SharedStateModel::Init();
  Refresh();
}

void EventStateModel::Refresh() {
  unconcluded_ = AllWhere(items_, [](const EventStateData& event) { return !event.isConcluded; });
}

bool EventStateModel::ValidateAfterSync() {
  SharedStateModel::ValidateAfterSync();
  Refresh();
  return true;
}

bool EventStateModel::IsConcluded(const std::string& eventId) const {
  const auto event = Find(eventId);
  return !event || event->isConcluded;
}

int EventStateModel::GetEventScore(const std::string& eventId) const {
  const auto event = Find(eventId);
  return event ? event->score : 0;
}

int EventStateModel::GetPlayerBucket(const std::string& eventId) const {
  const auto event = Find(eventId);
  return event ? event->bucket : 0;
}

void EventStateModel::SetConcluded(const std::string& eventId) {
  const auto event = Find(eventId);
  if (!event) return Log::Error(Tag(), "Cannot find an event with the specified id : " + eventId);
  if (event->isConcluded) return Log::Error(Tag(), "Event is already concluded : " + eventId);
  event->isConcluded = true;
  SaveEvent(*event);
  eventConcludedSignal_->Dispatch(eventId);
}

void EventStateModel::SaveEvent(const EventStateData& event) {
  Save(event);
  Refresh();
}

}  // namespace Orvane
