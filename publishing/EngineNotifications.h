#pragma once

#include "kernel/LocalNotifications.h"

namespace Orvane {

// The same list as a component: an application that carries it uses it in place of its own.
class EngineNotifications : public BehaviourService, public ILocalNotificationServices {
 public:
  std::shared_ptr<ILocalGameNotifiation> Schedule(std::string title, std::string body, std::string image,
                                                  DateTime time) override {
    return notifications_.Schedule(std::move(title), std::move(body), std::move(image), time);
  }
  const Notifications& Pending() const override { return notifications_.Pending(); }

 private:
  NullNotifications notifications_;
};

}  // namespace Orvane
