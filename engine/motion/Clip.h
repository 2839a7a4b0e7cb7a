// Clip: a recorded movement. Each of its tracks moves the transform of one name, at or below whatever plays
// the clip.
#pragma once

#include <memory>
#include <string>

#include "engine/core/Asset.h"

namespace engine {

struct ClipTracks;

class Clip : public Asset {
 public:
  // Without tracks it moves nothing and has no length.
  explicit Clip(std::string name = "", std::shared_ptr<const ClipTracks> tracks = nullptr);

  const std::string& Name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  // In seconds.
  float Length() const;
  bool Loops() const { return loops_; }
  void SetLoops(bool loops) { loops_ = loops; }

  // Has a name and a flag of its own; the recorded tracks never change and are shared.
  std::shared_ptr<Clip> Copy() const;

  const std::shared_ptr<const ClipTracks>& Tracks() const { return tracks_; }

 private:
  std::string name_;
  std::shared_ptr<const ClipTracks> tracks_;
  bool loops_ = false;
};

}  // namespace engine
