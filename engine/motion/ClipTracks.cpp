/*
 * Packs a clip's recorded keys into a few flat lists and samples them at a time. The constructor
 * lays the times, vectors and turns of all tracks end to end, and each track remembers where its
 * own part begins. Vector and Turn both ask Find for the key at or before the time, then blend it
 * with the one after.
 */
#include "engine/motion/ClipTracks.h"

#include <algorithm>
#include <glm/common.hpp>

namespace engine {
namespace {

constexpr float kOne = 32767;

Quaternion Unpack(const glm::i16vec4& turn) {
  return Quaternion(static_cast<float>(turn.w), static_cast<float>(turn.x), static_cast<float>(turn.y),
                    static_cast<float>(turn.z)) *
         (1 / kOne);
}

}  // namespace

ClipTracks::ClipTracks(const ModelFile::Animation& source) : length(source.length) {
  for (const ModelFile::Track& track : source.tracks) names.push_back(track.node);
  std::sort(names.begin(), names.end());
  names.erase(std::unique(names.begin(), names.end()), names.end());
  for (const ModelFile::Track& from : source.tracks) {
    const bool isTurn = from.path == ModelFile::Path::Rotation;
    const auto name = std::lower_bound(names.begin(), names.end(), from.node) - names.begin();
    tracks.push_back({from.path, from.hasSteps, static_cast<std::uint16_t>(name),
                      static_cast<std::uint32_t>(times.size()), static_cast<std::uint32_t>(from.times.size()),
                      static_cast<std::uint32_t>(isTurn ? turns.size() : vectors.size())});
    times.insert(times.end(), from.times.begin(), from.times.end());
    for (const Vector4& value : from.values) {
      if (isTurn) {
        // Clamped first, as a part above 1 would not fit 16 bits, and rounded, as the conversion
        // alone cuts towards zero: 0.5 becomes 16384, not 16383.
        turns.emplace_back(glm::round(glm::clamp(value, -1.0f, 1.0f) * kOne));
      } else {
        vectors.emplace_back(value);
      }
    }
  }
}

ClipTracks::Place ClipTracks::Find(const Track& track, float time) const {
  const float* keys = &times[track.first];
  const float* next = std::upper_bound(keys, keys + track.count, time);
  if (next == keys) return {0, 0};
  const auto key = static_cast<std::uint32_t>(next - keys - 1);
  if (track.hasSteps || key + 1 == track.count) return {key, 0};
  // With keys at 0, 0.5 and 1, time 0.6 gives key 1 and part 0.2. The divisor is above zero, since
  // upper_bound puts the time before next[0] but not before next[-1].
  return {key, (time - next[-1]) / (next[0] - next[-1])};
}

Vector3 ClipTracks::Vector(const Track& track, float time) const {
  const Place place = Find(track, time);
  const Vector3* value = &vectors[track.value + place.key];
  return place.part == 0 ? value[0] : glm::mix(value[0], value[1], place.part);
}

Quaternion ClipTracks::Turn(const Track& track, float time) const {
  const Place place = Find(track, time);
  const glm::i16vec4* value = &turns[track.value + place.key];
  const Quaternion turn = Unpack(value[0]);
  return glm::normalize(place.part == 0 ? turn : glm::slerp(turn, Unpack(value[1]), place.part));
}

}  // namespace engine
