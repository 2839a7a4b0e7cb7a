#pragma once

#include "publishing/IAnalyticsService.h"

namespace Orvane {

// The publisher's own analytics, which carries events to those who want them.
class IHalvoAnalytics {
 public:
  using EventParams = IAnalyticsService::EventParams;

  virtual ~IHalvoAnalytics() = default;
  virtual void LogEvent(std::int64_t targets, const std::string& eventName, const EventParams& eventParams,
                        bool timed) = 0;
  virtual void EndLogEvent(const std::string& eventName, const EventParams& eventParams) = 0;
};

// For a build without the publisher's side: events go nowhere.
class NullHalvoAnalytics : public Object, public IHalvoAnalytics {
 public:
  void LogEvent(std::int64_t, const std::string&, const EventParams&, bool) override {}
  void EndLogEvent(const std::string&, const EventParams&) override {}
};

}  // namespace Orvane
