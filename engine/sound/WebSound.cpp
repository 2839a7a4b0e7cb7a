#include "engine/assets/WebRequest.h"
#include "engine/sound/SoundClip.h"

namespace engine {

std::shared_ptr<SoundClip> WebRequest::Sound() const {
  const std::span<const std::byte> bytes = Bytes();
  return SoundClip::Decode("", {bytes.begin(), bytes.end()});
}

}  // namespace engine
