// Countdowns and stopwatches by name. A countdown moves on once a second, by the game's clock while there is
// internet, and by the phone's otherwise. Each time it reaches zero, a TimerLoopCompleteSignal carries its
// name.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/injection/Inject.h"
#include "engine/scene/Routine.h"
#include "foundation/Foundation.h"

namespace Orvane {

class EventConfigModel;
class IRoutineRunner;
class NetworkCheck;
class RewardStateModel;
class ServerTime;
struct TimerLoopCompleteSignal;

class TickerService : public Injectable {
 public:
  static constexpr char EnergyTimerID[] = "energyTimer";
  static constexpr char RewardTimerID[] = "rewardTimer";
  static constexpr char Any[] = "any";  // asks whether anything runs

  void OnInjected() override { Init(); }
  void Init() { StartRewardTimer(); }

  // ---- Countdowns. One that starts under a name in use takes the other's place.

  // "from" is in seconds. A looping one begins again at zero.
  void StartTimer(float from, const std::string& id, bool looping);
  // To the next gift, to the end of an event; none when the time has come already.
  void StartRewardTimer();
  void StartEventTimer(const std::string& eventId);
  void StopTimer(const std::string& id);
  void StopAllTimers() { tickers_.clear(); }
  bool IsTimerRunning(const std::string& id) const;

  // "4:05". Without a countdown these texts are what stands in its place on the screen.
  std::string TimerCounter(const std::string& id) const;
  std::string TimerCounterInSeconds(const std::string& id) const;
  // "2D left" from a day on.
  std::string TimeInDays(const std::string& id) const;

  // ---- Stopwatches

  void StartStopwatch(const std::string& id);
  // In seconds: "1.5". "-" without one.
  std::string StopwatchCounter(const std::string& id) const;
  void StopStopwatch(const std::string& id) { stopwatches_.erase(id); }
  bool IsStopwatchRunning(const std::string& id) const;

  // ---- What is left, in seconds; 0 when the time has come

  float RewardTimerCooldown() const;
  bool RewardTimerExpired() const { return RewardTimerCooldown() <= 0; }
  float GetRewardDelayInSeconds() const;
  float EventTimerCooldown(const std::string& eventId) const;

  static float GetFloat(const std::string& text);

 private:
  struct TickerObject {
    std::optional<DateTime> lastSystemTime;  // of the step before
    double timeLeft = 0;                     // a float would not notice a second of half a year
    std::string timerCounter;
  };

  static Routine Count(Ref<TickerService> self, std::shared_ptr<TickerObject> ticker, float from,
                       std::string id, bool isLooping);
  bool IsCurrent(const std::string& id, const std::shared_ptr<TickerObject>& ticker) const;
  void Advance(TickerObject& ticker) const;

  Inject<ServerTime> serverTime_{this};
  Inject<NetworkCheck> networkCheck_{this};
  Inject<IRoutineRunner> routineRunner_{this};
  Inject<TimerLoopCompleteSignal> onTimerLoopCompleteSignal_{this};
  Inject<RewardStateModel> rewardStateModel_{this};
  Inject<EventConfigModel> eventConfigModel_{this};

  std::map<std::string, std::shared_ptr<TickerObject>> tickers_;
  std::map<std::string, double> stopwatches_;  // when each was started
};

}  // namespace Orvane
