// Reports what happens in the game.
#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/OrderedMap.h"
#include "foundation/Foundation.h"
#include "kernel/ITovoAnalyticsProvider.h"

namespace Orvane {

// Declared only, which is enough for the alias and the references below. Code that builds or reads
// the parameters needs the full type.
class DataElement;

// Who gets an event: the sum of some of these.
struct AnalyticsTargets {
  // Each single target has a bit of its own, so a sum stays unambiguous: 5 can only be 1 and 4.
  static constexpr std::int64_t ANALYTICS_TARGET_FLURRY = 1;
  static constexpr std::int64_t ANALYTICS_TARGET_QV_ANALYTICS = 2;
  static constexpr std::int64_t ANALYTICS_TARGET_DELTA_DNA = 4;
  // The sum of 1 and 2; the target with the value 4 is left out.
  static constexpr std::int64_t ANALYTICS_HALVO_INTERNAL_TARGETS = 3;
};

class IAnalyticsService : public ITovoAnalyticsProvider {
 public:
  using EventParams = TextMap<DataElement>;

  // For events that name no targets.
  virtual std::int64_t Targets() const = 0;
  virtual void SetTargets(std::int64_t targets) = 0;
  // A timed event lasts until EndLogEvent.
  virtual void LogEvent(const std::string& eventName, const EventParams& eventParams, bool timed) = 0;
  // Names the receivers for this one event, in place of the standing Targets().
  virtual void LogEvent(std::int64_t targets, const std::string& eventName, const EventParams& eventParams,
                        bool timed) = 0;
  // No handle is given out when a timed event starts, so the name has to be the one it was started
  // with.
  virtual void EndLogEvent(const std::string& eventName, const EventParams& eventParams) = 0;
};

// Only notes what it was told.
class NullAnalyticsProvider : public Object, public IAnalyticsService {
 public:
  std::int64_t Targets() const override { return targets_; }
  void SetTargets(std::int64_t targets) override { targets_ = targets; }
  void LogEvent(const std::string& eventName, const EventParams&, bool) override {
    Note("LogEvent", eventName);
  }
  // The targets are dropped like the parameters, so both forms leave the same log line.
  void LogEvent(std::int64_t, const std::string& eventName, const EventParams&, bool) override {
    Note("LogEvent", eventName);
  }
  void EndLogEvent(const std::string& eventName, const EventParams&) override {
    Note("EndLogEvent", eventName);
  }
  void ReviveReport(const std::string& levelConfigId, bool, bool, bool, bool, int, int) override {
    Note("ReviveReport", levelConfigId);
  }
  void LevelReport(const std::optional<std::string>& levelConfigId, bool, bool, bool, int) override {
    // A level without an id is logged just like one whose id is empty.
    Note("LevelReport", levelConfigId.value_or(""));
  }
  void CinemaReport(const std::string& seriesId, const std::string& episodeId, const std::string&, int,
                    const std::string&) override {
    Note("CinemaReport", seriesId + "," + episodeId);
  }
  void CustomReport(const std::string& endPoint, const std::string& data) override {
    Note("CustomReport", endPoint + "," + data);
  }

 private:
  // A cinema report for series s1 and episode e2 reads "NullAnalyticsProvider - CinemaReport :
  // s1,e2".
  static void Note(const std::string& call, const std::string& what) {
    Log::Info("NullAnalyticsProvider - " + call + " : " + what);
  }

  // Starts with no target. It is kept only to be handed back by Targets(); no event here is
  // filtered by it.
  std::int64_t targets_ = 0;
};

}  // namespace Orvane
