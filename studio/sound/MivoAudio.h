// All sounds of the game are played here: music and effects by name or by number, and sounds that come from a
// scene object and end with it. Switched off, everything is silent; it is switched on at each start.
#pragma once

#include <string>

#include "studio/sound/MivoAudioID.h"
#include "studio/Studio.h"

namespace engine {
class SceneObject;
template <class T>
class Ref;
}  // namespace engine

namespace Orvane {
enum class SoundLayer;
}

namespace Tamsel {

class MivoAudio {
 public:
  static bool IsOn();
  static void SetIsOn(bool isOn) { SetSoundSwitch(isOn); }
  static void SetSoundSwitch(bool isOn);
  // A layer sounds while its own switch and the one above are on.
  static void SetLayerEnable(SoundLayer layer, bool isOn);
  static bool GetLayerEnable(SoundLayer layer);

  // In place of the music that plays, and without end.
  static void PlayBgMusic(const std::string& musicName);
  static void PlayBgMusic(MivoAudioID audioId);
  static void PlaySound(const std::string& soundName, bool loop = false);
  static void PlaySound(MivoAudioID audioId, bool loop = false);

  static void StopSound(const std::string& soundName);
  static void StopSound(MivoAudioID audioId);
  static void StopSound();  // all effects
  static void StopBgMusic();
  static void PauseBgMusic(bool pause);
  static void PauseSound(bool pause);

  // Music, effects and objects.
  static void StopAll();
  static void PauseAll(bool pause);
  // Whatever the switches say. The way back leaves off what the player has switched off.
  static void MuteAll(bool mute);

  // ---- On a scene object, with a sound source of its own. While effects are muted none begins.

  // The clip "Sounds/" + soundName.
  static void PlayOnTarget(const Ref<SceneObject>& target, const std::string& soundName, bool loop = false);
  static void PlayOnTarget(const Ref<SceneObject>& target, MivoAudioID audioID, bool loop = false);
  static void StopOnTarget(const Ref<SceneObject>& target);
  static void PauseOnTarget(const Ref<SceneObject>& target, bool pause);
  static void MuteOnTarget(const Ref<SceneObject>& target, bool mute);
  // The clip that the object's source has already.
  static void PlayTargetSound(const Ref<SceneObject>& target, bool isLoop);
  static void StopTargetSound(const Ref<SceneObject>& target);

  // All objects on which something was played.
  static void StopOnAllTargets();
  static void PauseOnAllTargets(bool pause);
  static void MuteOnAllTargets(bool mute);

  // For the main controller: as at the start of the program.
  static void Forget();
};

}  // namespace Tamsel
