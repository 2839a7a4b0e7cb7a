// The recorded values of a clip, packed: a dancer has some fifty tracks, and a game has hundreds of clips.
#pragma once

#include <cstdint>
#include <glm/ext/vector_int4_sized.hpp>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/view/ModelFile.h"

namespace engine {

struct ClipTracks {
  explicit ClipTracks(const ModelFile::Animation& source);

  struct Track {
    ModelFile::Path path;
    bool hasSteps;
    std::uint16_t name;          // of the object that it moves
    std::uint32_t first, count;  // keys
    std::uint32_t value;         // the first of its values, in the list that its kind has
  };

  // The value of a track at a time; before its first key and after its last one it stands still.
  Vector3 Vector(const Track& track, float time) const;
  Quaternion Turn(const Track& track, float time) const;

  float length = 0;
  std::vector<std::string> names;  // sorted
  std::vector<Track> tracks;
  std::vector<float> times;
  std::vector<Vector3> vectors;     // positions and scales
  std::vector<glm::i16vec4> turns;  // parts from -1 to 1 as -32767 to 32767, finer than any eye can see

 private:
  struct Place {
    std::uint32_t key;
    float part;  // of the way to the next key
  };
  Place Find(const Track& track, float time) const;
};

}  // namespace engine
