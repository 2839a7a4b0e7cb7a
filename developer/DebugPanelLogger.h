// Stands in front of the log's handler and tells listeners what was logged, on the main thread. Every line
// reaches the old handler first.
#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "foundation/Foundation.h"

namespace Orvane {

class DebugPanelLogger {
 public:
  struct Line {
    LogKind kind;
    std::string text;   // with its tag
    std::string trace;  // the calls that led to an error, for those who asked
  };

  // It stays there for good, since others may come in front of it, and is silent until it is switched on.
  static std::shared_ptr<DebugPanelLogger> Install(bool hasTraces = false);

  void SetOn(bool isOn);
  // Raised by Deliver for each line that came since the last call.
  Event<Line>& OnLogEvent() { return onLogEvent_; }
  void Deliver();

 private:
  void LogFormat(const LogLine& line);

  Log::Handler defaultLogHandler_;
  Event<Line> onLogEvent_;
  bool hasTraces_ = false;

  std::mutex mutex_;  // any thread may log
  bool isOn_ = false;
  std::vector<Line> waiting_;
};

}  // namespace Orvane
