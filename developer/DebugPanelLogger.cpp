#include "developer/DebugPanelLogger.h"

namespace Orvane {
namespace {

constexpr std::size_t kMostWaiting = 5000;  // when nobody fetches them

}  // namespace

std::shared_ptr<DebugPanelLogger> DebugPanelLogger::Install(bool hasTraces) {
  const auto logger = std::make_shared<DebugPanelLogger>();
  logger->hasTraces_ = hasTraces;
  // Other threads may log while this is being set up.
  logger->defaultLogHandler_ = Log::SetHandler(nullptr);
  Log::SetHandler([logger](const LogLine& line) { logger->LogFormat(line); });
  return logger;
}

void DebugPanelLogger::SetOn(bool isOn) {
  const std::scoped_lock lock(mutex_);
  isOn_ = isOn;
  waiting_.clear();
}

void DebugPanelLogger::Deliver() {
  std::vector<Line> lines;
  {
    const std::scoped_lock lock(mutex_);
    lines.swap(waiting_);
  }
  for (const Line& line : lines) onLogEvent_.Raise(line);
}

void DebugPanelLogger::LogFormat(const LogLine& line) {
  defaultLogHandler_(line);
  const std::scoped_lock lock(mutex_);
  if (!isOn_ || waiting_.size() >= kMostWaiting) return;
  std::string text = line.tag.empty() ? "" : std::string(line.tag) + ": ";
  const bool isFault = line.kind == LogKind::Error || line.kind == LogKind::Exception;
  waiting_.push_back({line.kind, text.append(line.text), hasTraces_ && isFault ? line.CallStack() : ""});
}

}  // namespace Orvane
