// Reminders for the player. They are only kept in a list: none reaches the phone.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "kernel/Service.h"

namespace Orvane {

class ILocalGameNotifiation {
 public:
  virtual ~ILocalGameNotifiation() = default;
  virtual const std::string& Title() const = 0;
  virtual const std::string& Body() const = 0;
  virtual const std::string& Image() const = 0;
  virtual DateTime Time() const = 0;
};

class LocalGameNotification : public ILocalGameNotifiation {
 public:
  LocalGameNotification(std::string title, std::string body, std::string image, DateTime time)
      : title_(std::move(title)), body_(std::move(body)), image_(std::move(image)), time_(time) {}

  const std::string& Title() const override { return title_; }
  const std::string& Body() const override { return body_; }
  const std::string& Image() const override { return image_; }
  DateTime Time() const override { return time_; }

 private:
  std::string title_, body_, image_;
  DateTime time_;
};

class ILocalNotificationServices : public virtual IService {
 public:
  using Notifications = std::vector<std::shared_ptr<ILocalGameNotifiation>>;

  virtual std::shared_ptr<ILocalGameNotifiation> Schedule(std::string title, std::string body,
                                                          std::string image, DateTime time) = 0;
  // In the order of scheduling.
  virtual const Notifications& Pending() const = 0;
};

class NullNotifications : public NullService, public ILocalNotificationServices {
 public:
  std::shared_ptr<ILocalGameNotifiation> Schedule(std::string title, std::string body, std::string image,
                                                  DateTime time) override {
    pending_.push_back(
        std::make_shared<LocalGameNotification>(std::move(title), std::move(body), std::move(image), time));
    return pending_.back();
  }
  const Notifications& Pending() const override { return pending_; }

 private:
  Notifications pending_;
};

}  // namespace Orvane
