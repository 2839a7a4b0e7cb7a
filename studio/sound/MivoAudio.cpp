#include "studio/sound/MivoAudio.h"

#include <algorithm>
#include <array>
#include <vector>

#include "engine/assets/Resources.h"
#include "engine/sound/SoundSource.h"
#include "publishing/IHalvoEventSystem.h"
#include "scenes-ui/SoundManager.h"
#include "studio/modules/MivoRoot.h"
#include "studio/resources/MivoLoad.h"
#include "studio/sound/MivoAudioData.h"

namespace Tamsel {
namespace {

struct LayerSwitch {
  SoundLayer layer;
  bool isOn = true;
};

struct State {
  bool isOn = false;
  std::array<LayerSwitch, 2> layers{{{SoundLayer::Main}, {SoundLayer::Music}}};
  // On which something was played, and which may still sound.
  std::vector<Ref<SceneObject>> targets;
} state;

// None without the application, and once that has ended.
Provided<SoundManager> Manager() {
  return MivoRoot::GetInstance<SoundManager>();
}

void Apply(const LayerSwitch& layer) {
  const bool isMuted = !layer.isOn || !state.isOn;
  // What sounds on objects belongs to the effects.
  if (layer.layer == SoundLayer::Main) MivoAudio::MuteOnAllTargets(isMuted);
  const auto manager = Manager();
  if (!manager) return;
  if (manager->IsLayerMuted(layer.layer) == isMuted) return;
  if (isMuted) {
    manager->MuteSoundLayer(layer.layer);
  } else {
    manager->UnMuteSoundLayer(layer.layer);
  }
}

LayerSwitch* Find(SoundLayer layer) {
  const auto found = std::ranges::find(state.layers, layer, &LayerSwitch::layer);
  return found == state.layers.end() ? nullptr : &*found;
}

void Play(const std::string& name, SoundLayer layer, bool loop) {
  if (name.empty()) return;
  if (const auto manager = Manager()) manager->PlaySound({name}, layer, loop);
}

void Pause(SoundLayer layer, bool pause) {
  const auto manager = Manager();
  if (!manager) return;
  if (pause) {
    manager->PauseSoundLayer(layer);
  } else {
    manager->UnPauseSoundLayer(layer);
  }
}

void Stop(SoundLayer layer) {
  if (const auto manager = Manager()) manager->StopSoundLayer(layer);
}

bool AreEffectsMuted() {
  const auto manager = Manager();
  return manager && manager->IsLayerMuted(SoundLayer::Main);
}

Ref<SoundSource> SourceOf(const Ref<SceneObject>& target) {
  return target ? target->Get<SoundSource>() : nullptr;
}

void Forget(const Ref<SceneObject>& target) {
  std::erase_if(state.targets, [&](const auto& known) { return !known || known == target; });
}

void Remember(const Ref<SceneObject>& target) {
  Forget(target);
  state.targets.push_back(target);
}

void Start(const Ref<SceneObject>& target, SoundSource& source, bool loop) {
  source.SetMute(false);  // it may have been stopped while all were muted
  source.SetLoop(loop);
  source.Play();
  Remember(target);
}

// Over a copy: what is done to a target may change the list.
template <class Action>
void ForEachTarget(Action action) {
  for (const auto& target : std::vector(state.targets)) action(target);
}

}  // namespace

// ---- Switches

bool MivoAudio::IsOn() {
  return state.isOn;
}

void MivoAudio::SetSoundSwitch(bool isOn) {
  if (isOn == state.isOn) return;
  state.isOn = isOn;
  if (const auto events = MivoRoot::GetInstance<IHalvoEventSystem>()) {
    events->PauseGameMusicEventNotification(IHalvoEventSystem::kPlaysMusic, !isOn, "inGameplay");
  }
  for (const LayerSwitch& layer : state.layers) Apply(layer);
}

void MivoAudio::SetLayerEnable(SoundLayer layer, bool isOn) {
  LayerSwitch* found = Find(layer);
  if (!found) return;
  found->isOn = isOn;
  Apply(*found);
}

bool MivoAudio::GetLayerEnable(SoundLayer layer) {
  const LayerSwitch* found = Find(layer);
  return !found || found->isOn;
}

void MivoAudio::Forget() {
  state = State();
}

// ---- Music and effects

void MivoAudio::PlayBgMusic(const std::string& musicName) {
  StopBgMusic();
  Play(musicName, SoundLayer::Music, true);
}

void MivoAudio::PlayBgMusic(MivoAudioID audioId) {
  PlayBgMusic(NameOf(audioId));
}

void MivoAudio::PlaySound(const std::string& soundName, bool loop) {
  Play(soundName, SoundLayer::Main, loop);
}

void MivoAudio::PlaySound(MivoAudioID audioId, bool loop) {
  PlaySound(NameOf(audioId), loop);
}

void MivoAudio::StopSound(const std::string& soundName) {
  if (const auto manager = Manager()) manager->StopSound({soundName}, SoundLayer::Main);
}

// Nobody knows which of its variants plays.
void MivoAudio::StopSound(MivoAudioID audioId) {
  const auto data = MivoRoot::GetInstance<IMivoAudioData>();
  const auto manager = Manager();
  if (data && manager) manager->StopSound(data->GetAudioNames(audioId), SoundLayer::Main);
}

void MivoAudio::StopSound() {
  Stop(SoundLayer::Main);
}

void MivoAudio::StopBgMusic() {
  Stop(SoundLayer::Music);
}

void MivoAudio::PauseBgMusic(bool pause) {
  Pause(SoundLayer::Music, pause);
}

void MivoAudio::PauseSound(bool pause) {
  Pause(SoundLayer::Main, pause);
}

void MivoAudio::StopAll() {
  StopBgMusic();
  StopSound();
  StopOnAllTargets();
}

void MivoAudio::PauseAll(bool pause) {
  PauseBgMusic(pause);
  PauseSound(pause);
  PauseOnAllTargets(pause);
}

void MivoAudio::MuteAll(bool mute) {
  if (!mute) {
    for (const LayerSwitch& layer : state.layers) Apply(layer);
    return;
  }
  if (const auto manager = Manager()) manager->MuteAllLayers();
  MuteOnAllTargets(true);
}

// ---- Scene objects

void MivoAudio::PlayOnTarget(const Ref<SceneObject>& target, const std::string& soundName, bool loop) {
  if (!target || soundName.empty() || AreEffectsMuted()) return;
  const auto clip = Resources::Load<SoundClip>("Sounds/" + soundName);
  if (!clip) return;
  const auto source = MivoLoad::GetOrAddComponent<SoundSource>(*target);
  source->SetPlayOnActivation(false);
  if (const auto old = source->Clip(); old != clip) {
    source->SetClip(clip);
    if (old) Resources::Release(old);
  }
  Start(target, *source, loop);
}

void MivoAudio::PlayOnTarget(const Ref<SceneObject>& target, MivoAudioID audioID, bool loop) {
  PlayOnTarget(target, NameOf(audioID), loop);
}

// Also while effects are muted: a sound that goes on unheard would come back with them.
void MivoAudio::StopOnTarget(const Ref<SceneObject>& target) {
  if (const auto source = SourceOf(target)) {
    source->Stop();
    source->SetClip(nullptr);
  }
  Tamsel::Forget(target);
}

void MivoAudio::PauseOnTarget(const Ref<SceneObject>& target, bool pause) {
  const auto source = SourceOf(target);
  if (!source) return;
  if (pause) {
    source->Pause();
  } else {
    source->Resume();
  }
}

void MivoAudio::MuteOnTarget(const Ref<SceneObject>& target, bool mute) {
  if (const auto source = SourceOf(target)) source->SetMute(mute);
}

void MivoAudio::PlayTargetSound(const Ref<SceneObject>& target, bool isLoop) {
  const auto source = SourceOf(target);
  if (!source || AreEffectsMuted()) return;
  Start(target, *source, isLoop);
}

void MivoAudio::StopTargetSound(const Ref<SceneObject>& target) {
  if (const auto source = SourceOf(target)) source->Stop();
  Tamsel::Forget(target);
}

void MivoAudio::StopOnAllTargets() {
  ForEachTarget([](const auto& target) { StopOnTarget(target); });
}

void MivoAudio::PauseOnAllTargets(bool pause) {
  ForEachTarget([&](const auto& target) { PauseOnTarget(target, pause); });
}

void MivoAudio::MuteOnAllTargets(bool mute) {
  ForEachTarget([&](const auto& target) { MuteOnTarget(target, mute); });
}

}  // namespace Tamsel
