// The timed events that the player takes part in.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "data/SharedStateModel.h"

namespace Orvane {

class EventStateData : public Stored<EventStateData, ISharedData> {
 public:
  std::string id;
  int score = 0;
  int progressionIndex = 0;
  std::optional<std::string> playerName;
  int bucket = 0;  // the leaderboard that the server has put the player into
  bool isConcluded = false;

  void Members(MemberList& list) override;
  std::string GetTableName() const override { return "event_state"; }
  std::string GetId() const override { return id; }
  std::string ToLogString() const override;
};

// Records are the model's own.
class EventStateModel : public SharedStateModel<EventStateData> {
 public:
  void Init() override;

  // An event that the player is not in counts as concluded.
  bool IsConcluded(const std::string& eventId) const;
  std::shared_ptr<EventStateData> GetEvent(const std::string& eventId) const { return Find(eventId); }
  ListOf<EventStateData> GetUnConcludedEvents() const { return unconcluded_; }
  // 0 for an event that the player is not in.
  int GetEventScore(const std::string& eventId) const;
  int GetPlayerBucket(const std::string& eventId) const;

  void SetConcluded(const std::string& eventId);
  void SaveEvent(const EventStateData& event);

 protected:
  bool ValidateAfterSync() override;

 private:
  void Refresh();

  Inject<EventConcludedSignal> eventConcludedSignal_{this};
  ListOf<EventStateData> unconcluded_;
};

}  // namespace Orvane
