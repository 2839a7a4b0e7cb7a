#include "engine/sound/SoundClip.h"

#include "engine/sound/SoundData.h"

namespace engine {

SoundClip::SoundClip(std::string name, std::shared_ptr<const SoundData> data)
    : name_(std::move(name)), data_(std::move(data)) {}

std::shared_ptr<SoundClip> SoundClip::Decode(std::string name, std::vector<std::byte> file) {
  auto data = SoundData::Read(std::move(file));
  return data ? std::make_shared<SoundClip>(std::move(name), std::move(data)) : nullptr;
}

float SoundClip::Length() const {
  return static_cast<float>(data_->length);
}

}  // namespace engine
