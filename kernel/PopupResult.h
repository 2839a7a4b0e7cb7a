// How a popup of the publishing side ended, and who is told.
#pragma once

#include <any>
#include <boost/describe/enum.hpp>
#include <memory>

#include "engine/core/Event.h"
#include "foundation/Foundation.h"

namespace Orvane {

class IModalHandle;

enum class PopupEndResult { Unknown, Fail, ContentConsumed, Close, NoContent };
BOOST_DESCRIBE_ENUM(PopupEndResult, Unknown, Fail, ContentConsumed, Close, NoContent)

struct PopupResult {
  PopupResult(PopupEndResult result, std::any payload = {}) : Result(result), Payload(std::move(payload)) {}

  PopupEndResult Result;
  std::any Payload;
};

// Gets the handle of a popup that has opened.
using PopupHandleReceiver = Callback<std::shared_ptr<IModalHandle>>;
using PopupResultHandler = Callback<std::shared_ptr<IModalHandle>, PopupResult>;

}  // namespace Orvane
