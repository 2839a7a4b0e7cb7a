// What the phone keeps from one start of the game to the next.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Members.h"

namespace engine {

struct PhoneMemory {
  std::int64_t sessions = 0;         // starts in which the game asked for their number
  std::vector<std::string> refused;  // permissions; all others are granted
  std::string consent = "ne";
  bool knowsAge = false;

  void Members(MemberList& list) {
    list("sessions", sessions);
    list("refused", refused);
    list("consent", consent);
    list("knowsAge", knowsAge);
  }

  bool IsAllowed(std::string_view permission) const;
  void Allow(const std::string& permission, bool isAllowed);

  // A missing or damaged file is a new phone.
  static PhoneMemory Load();
  void Save() const;
};

}  // namespace engine
