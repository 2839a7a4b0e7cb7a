#include "studio/sound/MivoAudioMuteCommand.h"

#include "studio/sound/MivoAudio.h"

namespace Tamsel {

void MivoAudioMuteCommand::Execute() {
  MivoAudio::MuteAll(*mute_);
}

}  // namespace Tamsel
