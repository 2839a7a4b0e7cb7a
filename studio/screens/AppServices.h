// Small services between the game and the device or the publisher.
#pragma once

#include <filesystem>
#include <string>

#include "engine/core/Event.h"
#include "engine/injection/Command.h"
#include "engine/injection/Signal.h"
#include "engine/scene/Routine.h"
#include "startup/SessionCommands.h"
#include "studio/Studio.h"

namespace Tamsel {

// Moves a picture file into the player's photos. The action gets whether it is there; it may be none.
struct SaveImageSignal : Signal<std::string, Callback<bool>> {};

// Asks for the permission, tells the player how it went, and deletes the file in any case.
class SaveImageCommand : public Command {
 public:
  void Execute() override;

  // The same, but the file stays.
  static Routine CopyToPhotos(std::filesystem::path file, Callback<bool> endAction);

 private:
  static Routine Save(std::shared_ptr<SaveImageCommand> self);

  Inject<std::string> imagePath_{this};
  Inject<Callback<bool>> endAction_{this};
};

// The game goes to the background or ends: the time to plan its reminders.
struct RequestGeneralLocalNotificationSignal : Signal<> {};

// The game derives its own from this.
class RequestGeneralLocalNotificationCommand : public Command {
 public:
  bool IsTestMode = false;

  void Execute() override {}
};

// Reports to the publisher's analytics.
class MivoFlurry {
 public:
  static void LogEventDeltaDNA(const std::string& eventName,
                               const IAnalyticsService::EventParams& eventParams = {});
};

}  // namespace Tamsel

// Shows the publisher's greeting only once the player has begun to play.
class MivoSessionStartCommand : public Orvane::ShowSessionStartCommand {
 public:
  void Execute() override;
};

struct MivoSignals {
  // All talks of the story are to end.
  static Signal<>& MivoCloseAllStoryDialog();
};
