// The game's clock, which nobody can move by setting the phone's clock. It goes on from the last time that
// the game server has told, and only while the game runs; between two runs it stands still.
#pragma once

#include <string>
#include <string_view>

#include "engine/core/DateTime.h"
#include "engine/injection/Inject.h"
#include "engine/scene/Routine.h"
#include "foundation/Foundation.h"
#include "kernel/IRoutineRunner.h"
#include "kernel/ISyncService.h"
#include "kernel/ModelSignals.h"

namespace Orvane {

// Times are local; the server's texts are UTC: "2015-01-01T00:00:00Z", with seven digits of a second's
// fraction unless it is 0.
class ServerTime : public Injectable {
 public:
  void OnInjected() override { Init(); }
  void Init();

  // Takes a new time from the server. Throws std::invalid_argument when the text is no time; so do all
  // functions that read one.
  void Set(const std::string& serverTimeStr);
  // Asks the server for its time.
  void Refresh() { syncService_->GetServerTime(); }

  // To the second.
  DateTime GetLocalTime() const;
  std::string GetAsServerString() const;
  // Without what was counted since the server's last time.
  std::string ToServerString(DateTime localTime) const;
  DateTime ToLocal(std::string_view serverTime) const;
  DateTime ToLocal(DateTime serverTime) const { return TruncateMillisecs(serverTime); }

  // A day of the game begins at six o'clock. Before that the result lies ahead: it is on the same date.
  DateTime GetDateStart(DateTime date) const;
  std::string GetTodayStart() const;
  // Whether another day has begun since that of the text.
  bool IsNewDay(std::string_view lastStoredDay) const;

  static DateTime TruncateMillisecs(DateTime time);
  // Noon of that day.
  static DateTime TruncateTime(DateTime time);

  // The server's time as the last run has left it. Without one, the earliest that has a UTC time, too.
  DateTime GetPersistedServerTime() const;

  // Moves the clock on, for tests.
  TimeSpan SkipTimeForDebug() const { return skipTimeForDebug_; }
  void SetSkipTimeForDebug(TimeSpan skip) { skipTimeForDebug_ = skip; }

 private:
  void RestartCounting();
  static Routine Count(Ref<ServerTime> clock);
  void OnGamePausedOrQuit();

  Inject<IRoutineRunner> routineRunner_{this};
  Inject<ISyncService> syncService_{this};
  Inject<GamePausedSignal> gamePausedSignal_{this};
  Inject<GameQuitSignal> gameQuitSignal_{this};

  DateTime serverTime_;
  TimeSpan timeDiff_;  // counted since then
  TimeSpan skipTimeForDebug_;
  RoutineHandle loopRoutine_;
};

}  // namespace Orvane
