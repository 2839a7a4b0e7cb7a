// SoundSource: plays one sound at a time. Sounds are heard alike from everywhere, and go on while game time
// stands still.
//
// A source runs by the real clock, whether or not there is a device to be heard on. Switched off, it is
// silent: what it played does not come back by itself.
#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundClip.h"

namespace engine {

struct Voice;

class SoundSource : public Component {
 public:
  // Another clip ends the present one.
  const std::shared_ptr<SoundClip>& Clip() const { return clip_; }
  void SetClip(std::shared_ptr<SoundClip> clip);
  bool Loop() const { return loops_; }
  void SetLoop(bool loop);
  bool PlayOnActivation() const { return playsOnActivation_; }
  void SetPlayOnActivation(bool plays) { playsOnActivation_ = plays; }
  // A muted source goes on unheard.
  bool Mute() const { return isMuted_; }
  void SetMute(bool mute);
  // From 0 to 1.
  float Volume() const { return volume_; }
  void SetVolume(float volume);
  const std::shared_ptr<MixerGroup>& Group() const { return group_; }
  void SetGroup(std::shared_ptr<MixerGroup> group) { group_ = std::move(group); }

  // A paused source goes on; a stopped or playing one starts from the beginning.
  void Play();
  void Stop();
  void Pause();
  // Goes on only if it was paused.
  void Resume();
  // A paused source is not playing.
  bool Playing() const;

  void OnActivated() override;
  void OnDeactivated() override;
  void OnPause(bool isPaused) override;
  void Members(MemberList& list) override;

 private:
  double Position() const;
  void UpdateVoice();

  std::shared_ptr<SoundClip> clip_;
  std::shared_ptr<MixerGroup> group_;
  float volume_ = 1;
  bool loops_ = false, playsOnActivation_ = false, isMuted_ = false;

  enum class State { Stopped, Playing, Paused };
  State state_ = State::Stopped;
  double begun_ = 0;     // by the real clock, as if it had never paused
  double position_ = 0;  // while it is paused
  bool isHeld_ = false;  // paused with the application
  std::shared_ptr<Voice> voice_;
};

// Marks the objects of cameras. Sounds are heard with or without it.
class SoundListener : public Component {};

}  // namespace engine
