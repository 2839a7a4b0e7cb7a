// How a start that cannot go on ends, whatever failed: the log says so, the program quits, and the player
// reads why.
//
//   context.Commands().Bind<StartSignal>().To<InitCommand>().InSequence().OnFailure(&StartFailure::ReportCaught);
#pragma once

#include <string>
#include <string_view>

#include "foundation/Foundation.h"

namespace Orvane {

class StartFailure {
 public:
  // "reason" is a sentence for the player, and the key of its translations in the table of texts. Only the
  // first one counts: the others follow from it.
  static void Report(std::string_view reason);
  // Takes the reason from the exception that is being handled.
  static void ReportCaught();
  // Something that ships with the game is not there, or cannot be read.
  static void ReportMissingFiles();

  // Why the program quits; empty for as long as nothing has failed.
  static const std::string& Reason();
};

}  // namespace Orvane
