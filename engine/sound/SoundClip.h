// SoundClip: a recorded sound, from an OGG Vorbis or WAV file. Any number of sources may play it at once.
#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"

namespace engine {

struct SoundData;

class SoundClip : public Asset {
 public:
  SoundClip(std::string name, std::shared_ptr<const SoundData> data);

  // From the bytes of a file; none when it is no such sound.
  static std::shared_ptr<SoundClip> Decode(std::string name, std::vector<std::byte> file);

  const std::string& Name() const { return name_; }
  // In seconds.
  float Length() const;

  const std::shared_ptr<const SoundData>& Data() const { return data_; }

 private:
  std::string name_;
  std::shared_ptr<const SoundData> data_;
};

}  // namespace engine
