#include "studio/MivoAudioMuteCommand.h"

#include "studio/MivoAudio.h"

namespace Tamsel {

void MivoAudioMuteCommand::Execute() {
  MivoAudio::MuteAll(*mute_);
}

}  // namespace Tamsel
