// Clip: a recorded movement. Each of its tracks moves the transform of one name, at or below whatever plays
// the clip.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/Asset.h"

namespace engine {

struct ClipTracks;

class Clip : public Asset {
 public:
  // Without tracks it moves nothing and has no length.
  explicit Clip(std::string name = "", std::shared_ptr<const ClipTracks> tracks = nullptr);
  // Reads its tracks when they are first needed: a dancer knows some 150 clips, and plays a few of them.
  using TrackSource = std::function<std::shared_ptr<const ClipTracks>()>;
  Clip(std::string name, TrackSource source);

  const std::string& Name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  // In seconds.
  float Length() const;
  bool Loops() const { return loops_; }
  void SetLoops(bool loops) { loops_ = loops; }

  // Has a name and a flag of its own; the recorded tracks never change and are shared.
  std::shared_ptr<Clip> Copy() const;

  const std::shared_ptr<const ClipTracks>& Tracks() const;

 private:
  struct Movement {
    std::shared_ptr<const ClipTracks> tracks;
    TrackSource source;  // none once they are read
  };

  std::string name_;
  std::shared_ptr<Movement> movement_;  // all copies have one
  bool loops_ = false;
};

}  // namespace engine
