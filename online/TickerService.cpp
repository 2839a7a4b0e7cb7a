/*
 * Runs countdowns and stopwatches by name. StartTimer puts a ticker into tickers_ and starts the
 * routine Count, which about once a second takes off the time passed, renews the text and signals
 * at zero. The map decides which countdown is valid: stopping erases the entry, restarting
 * replaces it, and the old routine notices at its next step and ends. Stopwatches need no routine,
 * as they keep their start time and work out the rest when asked.
 */
#include "online/TickerService.h"

#include <algorithm>
#include <cmath>

#include "data/EventConfigModel.h"
#include "data/RewardStateModel.h"
#include "data/ServerTime.h"
#include "data/TovoSettingsData.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/scene/Time.h"
#include "kernel/IRoutineRunner.h"
#include "network/NetworkCheck.h"

namespace Orvane {
namespace {

constexpr char kTickerTag[] = "TickerService";
constexpr char kGifts[] = "gifts";

// What stands in the place of a countdown that does not run.
std::string TextWithout(const std::string& id, const char* otherwise) {
  // These two names have texts of their own; for the others the caller's text is used.
  if (id == TickerService::RewardTimerID) return " ";
  if (id == TickerService::EnergyTimerID) return "Full";
  return otherwise;
}

template <class Map>
bool Runs(const Map& running, const std::string& id) {
  // A template because the two maps hold different values. Any is caught first, so an entry of
  // that very name cannot be asked for alone.
  return id == TickerService::Any ? !running.empty() : running.contains(id);
}

}  // namespace

// ---- Countdowns

void TickerService::StartTimer(float from, const std::string& id, bool looping) {
  const auto ticker = std::make_shared<TickerObject>();
  ticker->timeLeft = from;
  // The entry must be in the map before the routine starts, whose first step checks for it.
  // Replacing the pointer is also what ends an older countdown of this name.
  tickers_[id] = ticker;
  routineRunner_->StartRoutine(Count(this, ticker, from, id, looping));
}

// The parameters are copies because the routine goes on after StartTimer has returned, when
// references to its arguments could be dead. The Ref lets it notice that the service is gone.
Routine TickerService::Count(Ref<TickerService> self, std::shared_ptr<TickerObject> ticker, float from,
                             std::string id, bool isLooping) {
  // The wait comes after each pass, the last included, so a finished countdown stays in the map at
  // "0:00" for about a second after its signal.
  for (bool isOver = false; !isOver; co_await Seconds(1)) {
    if (!self || !self->IsCurrent(id, ticker)) co_return;
    self->Advance(*ticker);
    const bool isAtZero = ticker->timeLeft <= 0;
    // Starts again from the full length and drops any overshoot: a loop of 60 that reaches -0.4
    // goes on from 60, not 59.6. A long gap between two steps therefore gives one signal, however
    // many rounds it would have held.
    if (isAtZero && isLooping) ticker->timeLeft = from;
    isOver = isAtZero && !isLooping;
    // Rounded up: the last second is a whole one. An event that never ends has more than an int holds.
    const auto seconds = static_cast<std::int64_t>(std::ceil(std::max(ticker->timeLeft, 0.0)));
    // 244.2 seconds left are rounded up to 245 and give "4:05". Minutes are not split into hours,
    // so two hours read "120:00"; TimeInDays relies on this.
    ticker->timerCounter = Format("{0:0}:{1:00}", seconds / 60, seconds % 60);
    if (isAtZero) self->onTimerLoopCompleteSignal_->Dispatch(id);
  }
  // A new one may have started under this name.
  if (self && self->IsCurrent(id, ticker)) self->tickers_.erase(id);
}

void TickerService::Advance(TickerObject& ticker) const {
  const DateTime now = networkCheck_->HasInternetConnection()
                           ? serverTime_->GetLocalTime()
                           : ServerTime::TruncateMillisecs(DateTime::Now());
  // The first step has nothing to compare with and just notes the time, so the countdown begins at
  // its full length. Later steps take off the time that really passed, so a late step loses
  // nothing.
  if (ticker.lastSystemTime) ticker.timeLeft -= (now - *ticker.lastSystemTime).TotalSeconds();
  ticker.lastSystemTime = now;
}

bool TickerService::IsCurrent(const std::string& id, const std::shared_ptr<TickerObject>& ticker) const {
  const auto found = tickers_.find(id);
  // Compares the ticker itself, as a restarted countdown has the same name.
  return found != tickers_.end() && found->second == ticker;
}

void TickerService::StopTimer(const std::string& id) {
  tickers_.erase(id);
}

bool TickerService::IsTimerRunning(const std::string& id) const {
  return Runs(tickers_, id);
}

std::string TickerService::TimerCounter(const std::string& id) const {
  const auto found = tickers_.find(id);
  return found == tickers_.end() ? TextWithout(id, "00:00") : found->second->timerCounter;
}

std::string TickerService::TimerCounterInSeconds(const std::string& id) const {
  const auto found = tickers_.find(id);
  if (found == tickers_.end()) return TextWithout(id, "0");
  // Cuts the fraction off where TimerCounter rounds up: with 4.6 seconds left this gives "4" and
  // the other "0:05".
  return std::to_string(static_cast<std::int64_t>(std::max(found->second->timeLeft, 0.0)));
}

std::string TickerService::TimeInDays(const std::string& id) const {
  const std::string text = TimerCounter(id);
  // The part before the colon is minutes: "3000:00" is 50 hours and gives "2D left". Texts without
  // a number, such as "Full", count as 0 hours and come back unchanged.
  const std::int64_t hours = ParseInt64(text.substr(0, text.find(':'))).value_or(0) / 60;
  return hours < 24 ? text : Format("{0}D left", hours / 24);
}

// ---- Gifts and events

void TickerService::StartRewardTimer() {
  if (!TovoSettingsData::Instance()->IsRewardSystemEnabled()) return;
  // With nothing left no countdown starts, and one already running under this name is not touched.
  if (const float left = RewardTimerCooldown(); left > 0) StartTimer(left, RewardTimerID, false);
}

void TickerService::StartEventTimer(const std::string& eventId) {
  if (const float left = EventTimerCooldown(eventId); left > 0) StartTimer(left, eventId, false);
}

float TickerService::RewardTimerCooldown() const {
  const std::string last = rewardStateModel_->GetLastRewardedDate(kGifts);
  const TimeSpan passed = serverTime_->GetLocalTime() - serverTime_->ToLocal(last);
  const float delay = GetRewardDelayInSeconds();
  const float seconds = static_cast<float>(passed.TotalSeconds());
  Log::Info(kTickerTag, Format("last reward: {0} delay: {1} passed: {2}", last, delay, seconds));
  // A last reward in the future counts as expired as well. With a delay of 300 seconds, 100 passed
  // leave 200, and 300 passed leave 0.
  if (seconds < 0 || seconds >= delay) {
    Log::Info(kTickerTag, "The reward timer has expired");
    return 0;
  }
  Log::Info(kTickerTag, Format("new reward time: {0}", delay - seconds));
  return delay - seconds;
}

float TickerService::GetRewardDelayInSeconds() const {
  return static_cast<float>(rewardStateModel_->NextWait(kGifts).TotalSeconds());
}

float TickerService::EventTimerCooldown(const std::string& eventId) const {
  const TimeSpan left = eventConfigModel_->GetEventEndDate(eventId) - serverTime_->GetLocalTime();
  if (left > TimeSpan()) {
    Log::Info(kTickerTag, Format("Event {0} ends in {1}", eventId, left));
    return static_cast<float>(left.TotalSeconds());
  }
  Log::Info(kTickerTag, Format("Event {0} expired!", eventId));
  return 0;
}

float TickerService::GetFloat(const std::string& text) {
  return ParseFloat(text).value_or(0);
}

// ---- Stopwatches

void TickerService::StartStopwatch(const std::string& id) {
  // Starting again under the same name overwrites the start, so the count begins anew.
  stopwatches_[id] = Time::Real();
}

std::string TickerService::StopwatchCounter(const std::string& id) const {
  const auto found = stopwatches_.find(id);
  return found == stopwatches_.end() ? "-" : FixedText(Time::Real() - found->second, 1);
}

bool TickerService::IsStopwatchRunning(const std::string& id) const {
  return Runs(stopwatches_, id);
}

}  // namespace Orvane
