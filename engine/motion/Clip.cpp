#include "engine/motion/Clip.h"

#include <utility>

#include "engine/motion/ClipTracks.h"

namespace engine {

Clip::Clip(std::string name, std::shared_ptr<const ClipTracks> tracks)
    : name_(std::move(name)), movement_(std::make_shared<Movement>(std::move(tracks))) {}

Clip::Clip(std::string name, TrackSource source)
    : name_(std::move(name)), movement_(std::make_shared<Movement>(nullptr, std::move(source))) {}

const std::shared_ptr<const ClipTracks>& Clip::Tracks() const {
  if (movement_->source) movement_->tracks = std::exchange(movement_->source, nullptr)();
  return movement_->tracks;
}

float Clip::Length() const {
  return Tracks() ? Tracks()->length : 0;
}

std::shared_ptr<Clip> Clip::Copy() const {
  auto copy = std::make_shared<Clip>(*this);
  copy->SetAssetPath("");
  return copy;
}

}  // namespace engine
