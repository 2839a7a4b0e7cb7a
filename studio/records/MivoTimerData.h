// A countdown that can be stored: when the present run ends, how long one lasts, and how many were finished.
// It goes by the device's clock, and nothing ticks: who wants to know asks.
#pragma once

#include <optional>
#include <string>

#include "engine/core/Members.h"
#include "engine/core/Record.h"
#include "studio/Studio.h"

namespace Tamsel {

class IMivoTimerData {
 public:
  virtual ~IMivoTimerData() = default;
  virtual bool IsTiming() const = 0;
  virtual DateTime TargetTime() const = 0;
  virtual TimeSpan IntervalTime() const = 0;
  virtual bool IsTargetReached() const = 0;
  virtual int FinishCount() const = 0;
  virtual void ChangeInterval(TimeSpan interval, bool isChangeTargetTime) = 0;
  virtual void ChangeNotificationText(std::string notificationText) = 0;
};

class MivoTimerData : public IMivoTimerData {
 public:
  MivoTimerData() = default;
  MivoTimerData(TimeSpan interval, std::string notificationText)
      : intervalTime_(interval), notificationText_(std::move(notificationText)) {}

  // A run is under way.
  bool IsTiming() const override { return isTiming_; }
  DateTime TargetTime() const override { return targetTime_; }
  TimeSpan IntervalTime() const override { return intervalTime_; }
  // Also while no run is under way.
  bool IsTargetReached() const override { return !isTiming_ || DateTime::Now() >= targetTime_; }
  int FinishCount() const override { return finishCount_; }
  const std::optional<std::string>& NotificationText() const { return notificationText_; }
  // A text that is no time span changes nothing.
  std::string IntervalString() const { return intervalTime_.Text(); }
  void SetIntervalString(const std::string& text) {
    intervalTime_ = TimeSpan::Parse(text).value_or(intervalTime_);
  }

  // A run that is under way begins anew.
  bool StartTimer() {
    isTiming_ = true;
    targetTime_ = DateTime::Now() + intervalTime_;
    return true;
  }
  void FinishTimer() {
    isTiming_ = false;
    targetTime_ = DateTime::Now();
    ++finishCount_;
  }
  void ReachTargetNow() { targetTime_ = DateTime::Now(); }
  void ChangeTarget(DateTime target) { targetTime_ = target; }
  void ChangeTarget(TimeSpan later) { targetTime_ += later; }
  // The present run keeps its end unless that is to change, too.
  void ChangeInterval(TimeSpan interval, bool isChangeTargetTime) override {
    if (isChangeTargetTime && isTiming_) targetTime_ += interval - intervalTime_;
    intervalTime_ = interval;
  }
  void ChangeNotificationText(std::string notificationText) override {
    notificationText_ = std::move(notificationText);
  }
  void ResetFinishCount() { finishCount_ = 0; }

  // Of the run alone: without text, and nothing finished.
  MivoTimerData Clone() const {
    MivoTimerData copy;
    copy.isTiming_ = isTiming_;
    copy.intervalTime_ = intervalTime_;
    copy.targetTime_ = targetTime_;
    return copy;
  }

  virtual void Members(MemberList& list) {
    list("IsTiming", isTiming_);
    list("TargetTime", targetTime_);
    list("FinishCount", finishCount_);
    list("NotificationText", notificationText_);
    list.Property("IntervalString", &MivoTimerData::IntervalString, &MivoTimerData::SetIntervalString);
  }

 private:
  bool isTiming_ = false;
  InvariantDate targetTime_;
  TimeSpan intervalTime_;
  int finishCount_ = 0;
  std::optional<std::string> notificationText_;
};

}  // namespace Tamsel
