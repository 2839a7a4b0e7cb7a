#pragma once

#include "kernel/GameCommand.h"
#include "studio/Studio.h"

namespace Tamsel {

// Silences the game while something else plays music.
class MivoAudioMuteCommand : public GameCommand {
 public:
  void Execute() override;

 private:
  Inject<bool> mute_{this};
};

}  // namespace Tamsel
