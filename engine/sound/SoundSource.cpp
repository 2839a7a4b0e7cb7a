#include "engine/sound/SoundSource.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/scene/Time.h"
#include "engine/sound/SoundOutput.h"

namespace engine {

void SoundSource::Members(MemberList& list) {
  Component::Members(list);
  list("clip", clip_);
  list("loop", loops_);
  list("playOnActivation", playsOnActivation_);
  list("mute", isMuted_);
  list.Property("volume", &SoundSource::Volume, &SoundSource::SetVolume);
  list("group", group_);
}

double SoundSource::Position() const {
  if (state_ == State::Paused) return position_;
  const double length = clip_->Data()->length, passed = Time::Real() - begun_;
  return loops_ ? std::fmod(passed, length) : std::min(passed, length);
}

bool SoundSource::Playing() const {
  return state_ == State::Playing && (loops_ || !Time::Reached(Time::Real(), begun_ + clip_->Data()->length));
}

void SoundSource::SetClip(std::shared_ptr<SoundClip> clip) {
  if (clip == clip_) return;
  Stop();
  clip_ = std::move(clip);
}

void SoundSource::SetLoop(bool loop) {
  if (loop == loops_) return;
  const bool isPlaying = Playing();
  if (isPlaying) begun_ = Time::Real() - Position();
  if (state_ == State::Playing && !isPlaying) Stop();
  loops_ = loop;
  UpdateVoice();
}

void SoundSource::SetMute(bool mute) {
  isMuted_ = mute;
  UpdateVoice();
}

void SoundSource::SetVolume(float volume) {
  volume_ = std::clamp(volume, 0.0f, 1.0f);
  UpdateVoice();
}

void SoundSource::UpdateVoice() {
  if (!voice_) return;
  voice_->volume = isMuted_ ? 0 : volume_;
  voice_->loops = loops_;
  voice_->isPaused = state_ == State::Paused;
}

void SoundSource::Play() {
  if (!clip_ || !TakesEvents()) return;
  if (state_ == State::Paused) return Resume();
  Stop();
  state_ = State::Playing;
  begun_ = Time::Real();
  if (!SoundOutput::IsOpen()) return;
  voice_ = std::make_shared<Voice>(clip_->Data());
  UpdateVoice();
  SoundOutput::Add(voice_);
}

void SoundSource::Stop() {
  // What has ended by the clock is heard for a moment longer, and its end must not be cut.
  if (voice_ && (Playing() || state_ == State::Paused)) voice_->isStopped = true;
  state_ = State::Stopped;
  isHeld_ = false;
  voice_ = nullptr;
}

void SoundSource::Pause() {
  if (!Playing()) return;
  position_ = Position();
  state_ = State::Paused;
  UpdateVoice();
}

void SoundSource::Resume() {
  if (state_ != State::Paused) return;
  state_ = State::Playing;
  isHeld_ = false;
  begun_ = Time::Real() - position_;
  UpdateVoice();
}

void SoundSource::OnActivated() {
  if (playsOnActivation_) Play();
}

void SoundSource::OnDeactivated() {
  Stop();
}

// A phone in a pocket is silent.
void SoundSource::OnPause(bool isPaused) {
  if (isPaused) {
    isHeld_ = Playing();
    Pause();
  } else if (isHeld_) {
    Resume();
  }
}

}  // namespace engine
