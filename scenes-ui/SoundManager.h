// The sounds of the game: short effects on one layer, music on the other. A layer can be muted, which the
// player's preferences keep, and paused.
//
// Sounds are named as they lie in the folder "Sounds". Where a list of them is taken, one is played by
// chance.
#pragma once

#include <array>
#include <boost/describe/enum.hpp>
#include <cstddef>
#include <string>
#include <vector>

#include "engine/injection/Inject.h"
#include "foundation/Foundation.h"

namespace Orvane {

class SoundManagerPlayer;
struct SoundManagerReadySignal;

// Main has the effects and clicks.
enum class SoundLayer { Music, Main };
BOOST_DESCRIBE_ENUM(SoundLayer, Music, Main)

class SoundManager : public Injectable {
 public:
  using SoundList = std::vector<std::string>;

  // Wants the full path, "Sounds/" included.
  bool IsClipPlaying(const std::string& clipName, SoundLayer layer) const;

  // An empty list does nothing, here and below.
  void PlaySound(const SoundList& soundList, SoundLayer layer, bool isLooping);
  // Repeats one sound for so many seconds of game time. Asked for again while it plays, the time starts anew.
  void PlayTimedSound(const SoundList& type, SoundLayer layer, float timeToPlay);
  // All sounds of the list.
  void StopSound(const SoundList& soundList, SoundLayer layer);

  void StopSoundLayer(SoundLayer layer);
  // Plays again what the layer played last.
  void StartSoundLayer(SoundLayer layer);

  // A sound that starts on a muted layer is heard once the layer is unmuted.
  void MuteSoundLayer(SoundLayer layer);
  void UnMuteSoundLayer(SoundLayer layer);
  void MuteAllLayers();
  // Layers keep playing while they are muted, so the flag changes nothing.
  void UnMuteAllLayers(bool alsoPlayTheSoundsOnLayer);
  bool IsLayerMuted(SoundLayer layer) const { return layers_[static_cast<std::size_t>(layer)].isMuted; }

  // A sound that starts on a paused layer waits.
  void PauseSoundLayer(SoundLayer layer);
  void UnPauseSoundLayer(SoundLayer layer);
  void PauseAllLayers();
  void UnPauseAllLayers();

  void OnInjected() override { Init(); }

 private:
  struct LayerState {
    bool isMuted = false, isPaused = false;
  };

  void Init();
  LayerState& StateOf(SoundLayer layer) { return layers_[static_cast<std::size_t>(layer)]; }
  template <class Clip>
  void ObeyLayer(Clip& clip, SoundLayer layer);
  void KeepMuted(SoundLayer layer, bool isMuted);

  Inject<SoundManagerReadySignal> soundManagerReadySignal_{this};
  Ref<SoundManagerPlayer> player_;
  std::array<LayerState, 2> layers_;
};

}  // namespace Orvane
