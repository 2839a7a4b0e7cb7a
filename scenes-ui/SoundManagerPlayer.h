// Plays the sounds of the sound manager. Each layer has as many sources as it ever needed at once; a sound
// that finds all of them busy, but is playing already, starts anew in place of a second copy.
#pragma once

#include <array>
#include <deque>
#include <memory>
#include <string>

#include "engine/core/OrderedMap.h"
#include "engine/sound/SoundSource.h"
#include "scenes-ui/SoundManager.h"

namespace Orvane {

class SoundManagerPlayer : public Component {
 public:
  // A place for one sound of a layer.
  class SoundManagerClip {
   public:
    // A path without a sound leaves the source empty.
    void LoadSoundClip();
    void PauseClip();
    // Plays what was stopped while it was paused, too.
    void UnPauseClip();
    void MuteClip() { audioSource->SetMute(true); }
    void UnmuteClip() { audioSource->SetMute(false); }

    std::string audioClipPath;  // "Sounds/" and the name of what it played last
    Ref<SoundSource> audioSource;
    bool isPaused = false;
    float playUntil = 0;  // in game time, for a timed sound
  };

  // All names are full paths here.
  SoundManagerClip& PlaySound(const std::string& clipName, SoundLayer layer, bool isLooping);
  SoundManagerClip& PlayTimedSound(const std::string& clipName, SoundLayer layer, float timeToPlay);
  bool IsPlaying(const std::string& clipName, SoundLayer layer) const;
  void StopSound(const std::string& clipName, SoundLayer layer);
  void StopAllSoundsOnLayer(SoundLayer layer);
  void StartAllSoundsOnLayer(SoundLayer layer);
  void MuteLayer(SoundLayer layer);
  void UnmuteLayer(SoundLayer layer);
  void PauseSoundsOnLayer(SoundLayer layer);
  void UnPauseSoundsOnLayer(SoundLayer layer);
  // The mixer's group of the layer; none without a mixer.
  std::shared_ptr<MixerGroup> SetAudioGroup(SoundLayer layer) const;

  void OnCreated() override;
  void OnFrame() override;

 private:
  using Layer = std::deque<SoundManagerClip>;  // what lies in it never moves

  Layer& Of(SoundLayer layer) { return layers_[static_cast<std::size_t>(layer)]; }
  const Layer& Of(SoundLayer layer) const { return layers_[static_cast<std::size_t>(layer)]; }
  SoundManagerClip& FindFreeAudioSource(SoundLayer layer, const std::string& clipName);
  void Start(SoundManagerClip& clip, const std::string& clipName, bool isLooping);
  void RemoveExpiredContinuosClips();

  std::array<Layer, 2> layers_;
  TextMap<SoundManagerClip*> continuosLooping_;  // timed sounds, by path
  std::shared_ptr<Mixer> masterMixer_;
};

}  // namespace Orvane
