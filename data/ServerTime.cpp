#include "data/ServerTime.h"

#include <stdexcept>

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Time.h"
#include "foundation/QvPlayerPrefs.h"

namespace Orvane {
namespace {

constexpr char kTag[] = "ServerTime";
constexpr char kTimeDiffKey[] = "ServerTime_TimeDiff";
constexpr int kNewDayHour = 6;

DateTime Read(std::string_view serverTime) {
  if (const auto time = DateTime::Parse(serverTime)) return *time;
  throw std::invalid_argument("not a time: " + std::string(serverTime));
}

std::string ToServerText(DateTime local) {
  return Replace(local.ToUtc().Text("yyyy-MM-ddTHH:mm:ss.fffffff") + "Z", ".0000000", "");
}

}  // namespace

void ServerTime::Init() {
  serverTime_ = GetPersistedServerTime();
  timeDiff_ = TimeSpan::FromSeconds(QvPlayerPrefs::GetValue(kTimeDiffKey, 0));
  Log::Info(kTag, Format("Init - Set server time to: {0} Set time diff to: {1}", serverTime_.Text(),
                         timeDiff_.TotalSeconds()));
  RestartCounting();
  gamePausedSignal_->AddListener(this, &ServerTime::OnGamePausedOrQuit);
  gameQuitSignal_->AddListener(this, &ServerTime::OnGamePausedOrQuit);
}

void ServerTime::Set(const std::string& serverTimeStr) {
  serverTime_ = Read(serverTimeStr);
  // What was counted so far is part of the new time.
  timeDiff_ = TimeSpan();
  RestartCounting();
  Log::Info(Format("ServerTime.Set: serverTime={0} timeDiff={1}", serverTime_.Text(), timeDiff_.Text()));
}

void ServerTime::RestartCounting() {
  if (!loopRoutine_.Ended()) routineRunner_->StopRoutine(loopRoutine_);
  loopRoutine_ = routineRunner_->StartRoutine(Count(this));
}

Routine ServerTime::Count(Ref<ServerTime> clock) {
  for (double counted = Time::Clock();;) {
    co_await Seconds(1);
    if (!clock) co_return;
    // A wait ends some milliseconds late, which would make a minute in an hour.
    for (; Time::Reached(Time::Clock(), counted + 1); ++counted)
      clock->timeDiff_ += TimeSpan(TimeSpan::kSecond);
  }
}

void ServerTime::OnGamePausedOrQuit() {
  const int seconds = static_cast<int>(timeDiff_.TotalSeconds());
  Log::Info(kTag, Format("OnGamePaused - Saving Server Time {0} ,time difference: {1}", serverTime_.Text(),
                         seconds));
  QvPlayerPrefs::SetValue(kTag, DateOffset(serverTime_).Text("yyyy-MM-ddTHH:mm:ss.FFFFFFFzzz"));
  QvPlayerPrefs::SetValue(kTimeDiffKey, seconds);
  QvPlayerPrefs::Save();
}

DateTime ServerTime::GetPersistedServerTime() const {
  const auto saved = DateOffset::Parse(QvPlayerPrefs::GetValue(kTag, ""));
  // East of UTC no earlier time comes back from the server's form as it was.
  if (!saved || saved->Time() == DateTime::Earliest()) return DateTime::Earliest().ToLocal();
  const bool isFromHere = DateOffset(saved->Time()).Offset() == saved->Offset();
  return isFromHere ? saved->Time() : saved->Local();
}

DateTime ServerTime::GetLocalTime() const {
  return TruncateMillisecs(serverTime_ + timeDiff_ + skipTimeForDebug_);
}

std::string ServerTime::GetAsServerString() const {
  return ToServerText(GetLocalTime());
}

std::string ServerTime::ToServerString(DateTime localTime) const {
  return ToServerText(localTime - timeDiff_);
}

DateTime ServerTime::ToLocal(std::string_view serverTime) const {
  return TruncateMillisecs(Read(serverTime));
}

DateTime ServerTime::GetDateStart(DateTime date) const {
  return date.Date() + TimeSpan(kNewDayHour, 0, 0);
}

std::string ServerTime::GetTodayStart() const {
  return ToServerText(GetDateStart(GetLocalTime()));
}

bool ServerTime::IsNewDay(std::string_view lastStoredDay) const {
  const DateTime now = GetLocalTime();
  const int days = (GetDateStart(now) - Read(lastStoredDay)).Days();
  return days > 1 || (days == 1 && now.Hour() > kNewDayHour);
}

DateTime ServerTime::TruncateMillisecs(DateTime time) {
  return DateTime(time.Ticks() - time.Ticks() % TimeSpan::kSecond);
}

DateTime ServerTime::TruncateTime(DateTime time) {
  return time.Date() + TimeSpan(12, 0, 0);
}

}  // namespace Orvane
