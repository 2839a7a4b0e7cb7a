#include "scenes-ui/SoundManagerPlayer.h"

#include <vector>

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "kernel/GameApplication.h"

namespace Orvane {

void SoundManagerPlayer::SoundManagerClip::LoadSoundClip() {
  audioSource->SetClip(Resources::Load<SoundClip>(audioClipPath));
}

void SoundManagerPlayer::SoundManagerClip::PauseClip() {
  isPaused = true;
  audioSource->Pause();
}

void SoundManagerPlayer::SoundManagerClip::UnPauseClip() {
  isPaused = false;
  // The whole layer may have been started meanwhile.
  if (!audioSource->Playing()) audioSource->Play();
}

void SoundManagerPlayer::OnCreated() {
  constexpr const char* kMixer = "QvMasterMixer";
  masterMixer_ = GameApplication::LoadFrameworkResource<Mixer>(kMixer);
  if (!masterMixer_) masterMixer_ = Resources::Load<Mixer>(kMixer);
}

std::shared_ptr<MixerGroup> SoundManagerPlayer::SetAudioGroup(SoundLayer layer) const {
  const auto groups =
      masterMixer_ ? masterMixer_->Find(layer == SoundLayer::Main ? "Main" : "Music") : Mixer::GroupList();
  if (groups.empty()) return nullptr;
  Log::Info("SetAudioGroup to: " + groups.front()->Name());
  return groups.front();
}

SoundManagerPlayer::SoundManagerClip& SoundManagerPlayer::FindFreeAudioSource(SoundLayer layer,
                                                                              const std::string& clipName) {
  SoundManagerClip* same = nullptr;
  for (SoundManagerClip& clip : Of(layer)) {
    if (!clip.audioSource->Playing() && !clip.isPaused) return clip;
    if (clip.audioClipPath == clipName) same = &clip;
  }
  if (same) return *same;
  SoundManagerClip& clip = Of(layer).emplace_back();
  clip.audioSource = Host().Add<SoundSource>();
  clip.audioSource->SetGroup(SetAudioGroup(layer));
  return clip;
}

void SoundManagerPlayer::Start(SoundManagerClip& clip, const std::string& clipName, bool isLooping) {
  // The time of a sound that played there means nothing to this one.
  const auto* timed = continuosLooping_.Find(clip.audioClipPath);
  if (timed && *timed == &clip) continuosLooping_.Remove(clip.audioClipPath);
  clip.audioClipPath = clipName;
  clip.isPaused = false;
  clip.LoadSoundClip();
  clip.audioSource->SetLoop(isLooping);
  clip.audioSource->Play();
}

SoundManagerPlayer::SoundManagerClip& SoundManagerPlayer::PlaySound(const std::string& clipName,
                                                                    SoundLayer layer, bool isLooping) {
  SoundManagerClip& clip = FindFreeAudioSource(layer, clipName);
  Start(clip, clipName, isLooping);
  return clip;
}

SoundManagerPlayer::SoundManagerClip& SoundManagerPlayer::PlayTimedSound(const std::string& clipName,
                                                                         SoundLayer layer, float timeToPlay) {
  SoundManagerClip** running = continuosLooping_.Find(clipName);
  SoundManagerClip& clip = running ? **running : FindFreeAudioSource(layer, clipName);
  clip.playUntil = Time::Now() + timeToPlay;
  if (running) return clip;
  Start(clip, clipName, true);
  continuosLooping_[clipName] = &clip;
  return clip;
}

void SoundManagerPlayer::OnFrame() {
  if (!continuosLooping_.Empty()) RemoveExpiredContinuosClips();
}

void SoundManagerPlayer::RemoveExpiredContinuosClips() {
  std::vector<std::string> expired;
  for (const auto& [path, clip] : continuosLooping_) {
    // Forgotten while it is paused, it would repeat for ever afterwards.
    const bool goesOn = clip->audioSource->Playing() || clip->isPaused;
    if (clip->playUntil >= Time::Now() && goesOn) continue;
    clip->audioSource->Stop();
    clip->isPaused = false;
    expired.push_back(path);
  }
  for (const std::string& path : expired) continuosLooping_.Remove(path);
}

bool SoundManagerPlayer::IsPlaying(const std::string& clipName, SoundLayer layer) const {
  for (const SoundManagerClip& clip : Of(layer)) {
    if (clip.audioClipPath == clipName && clip.audioSource->Clip() && clip.audioSource->Playing())
      return true;
  }
  return false;
}

void SoundManagerPlayer::StopSound(const std::string& clipName, SoundLayer layer) {
  for (const SoundManagerClip& clip : Of(layer)) {
    if (clip.audioClipPath == clipName) clip.audioSource->Stop();
  }
}

void SoundManagerPlayer::StopAllSoundsOnLayer(SoundLayer layer) {
  for (const SoundManagerClip& clip : Of(layer)) clip.audioSource->Stop();
}

void SoundManagerPlayer::StartAllSoundsOnLayer(SoundLayer layer) {
  for (const SoundManagerClip& clip : Of(layer)) clip.audioSource->Play();
}

void SoundManagerPlayer::MuteLayer(SoundLayer layer) {
  for (SoundManagerClip& clip : Of(layer)) clip.MuteClip();
}

void SoundManagerPlayer::UnmuteLayer(SoundLayer layer) {
  for (SoundManagerClip& clip : Of(layer)) clip.UnmuteClip();
}

void SoundManagerPlayer::PauseSoundsOnLayer(SoundLayer layer) {
  for (SoundManagerClip& clip : Of(layer)) {
    if (clip.audioSource->Playing()) clip.PauseClip();
  }
}

void SoundManagerPlayer::UnPauseSoundsOnLayer(SoundLayer layer) {
  for (SoundManagerClip& clip : Of(layer)) {
    if (clip.isPaused) clip.UnPauseClip();
  }
}

}  // namespace Orvane
