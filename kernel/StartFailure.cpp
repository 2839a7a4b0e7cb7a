#include "kernel/StartFailure.h"

#include "engine/device/Application.h"
#include "engine/scene/FrameLoop.h"
#include "foundation/CaughtError.h"
#include "foundation/CoreLogger.h"

namespace Orvane {
namespace {

std::string firstReason;

}  // namespace

void StartFailure::Report(std::string_view reason) {
  CoreLogger::LogError("Init", reason);
  // A program that already quits needs no further reason.
  if (FrameLoop::Quitting()) return;
  CoreLogger::LogError("Init", "failed to start the application");
  firstReason = reason;
  Application::Quit();
}

void StartFailure::ReportCaught() {
  Report(CaughtError::Now().message);
}

void StartFailure::ReportMissingFiles() {
  Report("Files of the game are missing or damaged. Please install it again.");
}

const std::string& StartFailure::Reason() {
  return firstReason;
}

}  // namespace Orvane
