// The base of the framework's commands. Their log lines carry the command's class as the tag.
#pragma once

#include <string>

#include "engine/core/Log.h"
#include "engine/injection/Command.h"
#include "foundation/Foundation.h"

namespace Orvane {

class GameCommand : public Command {
 public:
  void Made() override {
    Command::Made();
    SetTag();
  }

 protected:
  void SetTag() { tag_ = ClassName(*this); }

  Inject<Logger> logger_{this};
  std::string tag_;
};

}  // namespace Orvane
