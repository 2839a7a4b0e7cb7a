// Notifications on the phone's screen, now or later.
#pragma once

#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/OrderedMap.h"
#include "kernel/Service.h"

namespace Orvane {

struct NotificationData {
  std::string title;
  std::string text;
  int id = 0;                     // under which it was posted or scheduled
  TextMap<std::string> userData;  // whatever else belongs to it
};

class INotificationService {
 public:
  virtual ~INotificationService() = default;
  virtual bool IsInitialised() const = 0;
  virtual bool Initialize() = 0;
  virtual void PostNotification(const std::string& title, const std::string& text, int id,
                                const std::string& notificationProfile) = 0;
  virtual void ScheduleNotification(DateTime triggerDateTime, const std::string& title,
                                    const std::string& text, int id,
                                    const std::string& notificationProfile) = 0;
  virtual void ScheduleNotificationRepeating(DateTime firstTriggerDateTime, int intervalSeconds,
                                             const std::string& title, const std::string& text, int id,
                                             const std::string& notificationProfile) = 0;
  virtual bool NotificationsEnabled() const = 0;
  virtual void SetNotificationsEnabled(bool enabled) = 0;
  // One that is still to come.
  virtual void CancelNotification(int id) = 0;
  // One that is on the screen.
  virtual void HideNotification(int id) = 0;
  virtual void CancelAllNotifications() = 0;
  virtual void HideAllNotifications() = 0;
  // The number on the game's icon.
  virtual int GetBadge() const = 0;
  virtual void SetBadge(int badgeNumber) = 0;
};

// None ever appears.
class NullNotificationService : public NullService, public INotificationService {
 public:
  bool IsInitialised() const override { return true; }
  bool Initialize() override {
    Log::Info("Init Notification Service");
    return true;
  }
  void PostNotification(const std::string&, const std::string&, int, const std::string&) override {
    Log::Info("post Notification");
  }
  void ScheduleNotification(DateTime, const std::string&, const std::string&, int,
                            const std::string&) override {
    Log::Info("schedule Notification");
  }
  void ScheduleNotificationRepeating(DateTime, int, const std::string&, const std::string&, int,
                                     const std::string&) override {
    Log::Info("schedule repeating Notification");
  }
  bool NotificationsEnabled() const override { return notificationsEnabled_; }
  void SetNotificationsEnabled(bool enabled) override { notificationsEnabled_ = enabled; }
  void CancelNotification(int id) override { Log::Info("cancel Notification id: " + std::to_string(id)); }
  void HideNotification(int id) override { Log::Info("hide Notification id: " + std::to_string(id)); }
  void CancelAllNotifications() override { Log::Info("cancel all Notifications"); }
  void HideAllNotifications() override { Log::Info("hide all Notifications"); }
  int GetBadge() const override { return 0; }
  void SetBadge(int /*badgeNumber*/) override {}

 private:
  bool notificationsEnabled_ = true;
};

}  // namespace Orvane
