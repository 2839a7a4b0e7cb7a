#include "engine/motion/Clip.h"

#include "engine/motion/ClipTracks.h"

namespace engine {

Clip::Clip(std::string name, std::shared_ptr<const ClipTracks> tracks)
    : name_(std::move(name)), tracks_(std::move(tracks)) {}

float Clip::Length() const {
  return tracks_ ? tracks_->length : 0;
}

std::shared_ptr<Clip> Clip::Copy() const {
  auto copy = std::make_shared<Clip>(name_, tracks_);
  copy->SetLoops(loops_);
  return copy;
}

}  // namespace engine
