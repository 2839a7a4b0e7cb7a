#include "scenes-ui/SoundManager.h"

#include "engine/core/Enum.h"
#include "foundation/QvPlayerPrefs.h"
#include "foundation/TransformExtensions.h"
#include "kernel/LifeSignals.h"
#include "scenes-ui/SoundManagerPlayer.h"
#include "scenes-ui/SoundMapping.h"

namespace Orvane {
namespace {

constexpr SoundLayer kLayers[] = {SoundLayer::Music, SoundLayer::Main};

std::string MuteKey(SoundLayer layer) {
  return "soundMute/" + std::string(EnumName(layer));
}

}  // namespace

void SoundManager::Init() {
  for (const SoundLayer layer : kLayers)
    StateOf(layer).isMuted = QvPlayerPrefs::GetValue(MuteKey(layer), false);

  constexpr const char* kName = "SoundManagerPlayer";
  Ref<SceneObject> object = Scenes::Find(kName);
  if (!object) object = KeepAcrossSceneLoads(SceneObject::Create(kName));
  player_ = AddMissingComponent<SoundManagerPlayer>(object);
  soundManagerReadySignal_->Dispatch();
}

bool SoundManager::IsClipPlaying(const std::string& clipName, SoundLayer layer) const {
  return player_->IsPlaying(clipName, layer);
}

void SoundManager::PlaySound(const SoundList& soundList, SoundLayer layer, bool isLooping) {
  if (soundList.empty()) return;
  ObeyLayer(player_->PlaySound(SoundMapping::GetSoundClipPathForEventType(soundList), layer, isLooping),
            layer);
}

void SoundManager::PlayTimedSound(const SoundList& type, SoundLayer layer, float timeToPlay) {
  if (type.empty()) return;
  ObeyLayer(player_->PlayTimedSound(SoundMapping::GetSoundClipPathForEventType(type), layer, timeToPlay),
            layer);
}

template <class Clip>
void SoundManager::ObeyLayer(Clip& clip, SoundLayer layer) {
  if (StateOf(layer).isMuted) clip.MuteClip();
  if (StateOf(layer).isPaused) clip.PauseClip();
}

void SoundManager::StopSound(const SoundList& soundList, SoundLayer layer) {
  for (const std::string& name : soundList) {
    player_->StopSound(SoundMapping::GetSoundClipPathForEventType(name), layer);
  }
}

void SoundManager::StopSoundLayer(SoundLayer layer) {
  player_->StopAllSoundsOnLayer(layer);
}

void SoundManager::StartSoundLayer(SoundLayer layer) {
  player_->StartAllSoundsOnLayer(layer);
}

void SoundManager::MuteSoundLayer(SoundLayer layer) {
  player_->MuteLayer(layer);
  KeepMuted(layer, true);
}

void SoundManager::UnMuteSoundLayer(SoundLayer layer) {
  player_->UnmuteLayer(layer);
  KeepMuted(layer, false);
}

void SoundManager::KeepMuted(SoundLayer layer, bool isMuted) {
  StateOf(layer).isMuted = isMuted;
  QvPlayerPrefs::SetValue(MuteKey(layer), isMuted);
  QvPlayerPrefs::Save();
}

void SoundManager::MuteAllLayers() {
  for (const SoundLayer layer : kLayers) MuteSoundLayer(layer);
}

void SoundManager::UnMuteAllLayers(bool /*alsoPlayTheSoundsOnLayer*/) {
  for (const SoundLayer layer : kLayers) UnMuteSoundLayer(layer);
}

void SoundManager::PauseSoundLayer(SoundLayer layer) {
  StateOf(layer).isPaused = true;
  player_->PauseSoundsOnLayer(layer);
}

void SoundManager::UnPauseSoundLayer(SoundLayer layer) {
  StateOf(layer).isPaused = false;
  player_->UnPauseSoundsOnLayer(layer);
}

void SoundManager::PauseAllLayers() {
  for (const SoundLayer layer : kLayers) PauseSoundLayer(layer);
}

void SoundManager::UnPauseAllLayers() {
  for (const SoundLayer layer : kLayers) UnPauseSoundLayer(layer);
}

}  // namespace Orvane
