#pragma once

#include <string>

#include "engine/core/Log.h"
#include "engine/core/Record.h"

namespace Orvane {

// What the phone tells is JSON. A text that cannot be read counts as empty, so it says nothing good.
template <class Message>
Message ReadPhoneMessage(const std::string& text) {
  const auto parsed = FromJson<Message>(text);
  if (!parsed) Log::Info("Didn't manage to convert from json string " + text);
  return parsed ? *parsed.record : Message();
}

}  // namespace Orvane
