#include "engine/sound/SoundOutput.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Log.h"
#include "engine/scene/Time.h"

namespace engine {
namespace {

struct Output {
  std::mutex mutex;
  std::vector<std::shared_ptr<Voice>> voices;
  std::vector<float> samples;  // of one voice
  bool isOpen = false;
  SDL_AudioDeviceID device = 0;
  std::string driver;  // through which the device comes; empty without one
};

// Never destroyed: the device may still ask for a buffer while the program ends.
Output& Get() {
  static Output& output = *new Output();
  return output;
}

void Fill(void*, Uint8* bytes, int size) {
  SoundOutput::Mix({reinterpret_cast<float*>(bytes), static_cast<std::size_t>(size) / sizeof(float)});
}

SDL_AudioDeviceID OpenDevice() {
  SDL_AudioSpec wanted{};
  wanted.freq = SoundStream::kRate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;
  wanted.callback = Fill;
  return SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
}

void Close(Output& output) {
  SDL_CloseAudioDevice(std::exchange(output.device, 0));
  for (const auto& voice : output.voices) voice->stream.Release();
  SDL_AudioQuit();
}

// Adds the voice's next samples; false when it has ended.
bool MixOne(Voice& voice, std::span<float> into, std::vector<float>& samples) {
  const bool isStopped = voice.isStopped;
  if (isStopped && voice.lastVolume < 0) return false;
  if (voice.isPaused) {
    // It goes on from here, so nothing more is read: what was heard last fades in its place.
    const float step = 2 / static_cast<float>(into.size());
    for (std::size_t i = 0; i < into.size(); ++i)
      into[i] += voice.lastHeard[i % 2] * (1 - step * static_cast<float>(i / 2));
    voice.lastHeard = {};
    voice.lastVolume = std::min(voice.lastVolume, 0.0f);
    return !isStopped;
  }
  samples.resize(into.size());
  const std::size_t count = voice.stream.Read(samples, voice.loops);
  // The volume moves within one buffer, and to nothing when the sound is stopped: every jump would click.
  const float volume = isStopped ? 0 : voice.volume.load();
  const float start = voice.lastVolume < 0 ? volume : voice.lastVolume;
  const float step = 2 * (volume - start) / static_cast<float>(into.size());
  for (std::size_t i = 0; i < count; ++i) {
    voice.lastHeard[i % 2] = samples[i] * (start + step * static_cast<float>(i / 2));
    into[i] += voice.lastHeard[i % 2];
  }
  voice.lastVolume = volume;
  return count == into.size() && !isStopped;
}

// Loud moments bend towards the top in place of being cut off there, which would crackle.
float Limited(float sample) {
  constexpr float kBend = 0.7f, kRoom = 1 - kBend;
  const float size = std::abs(sample);
  if (size <= kBend) return sample;
  return std::copysign(kBend + kRoom * std::tanh((size - kBend) / kRoom), sample);
}

}  // namespace

void SoundOutput::Open() {
  Output& output = Get();
  if (output.isOpen || Time::Simulated()) return;
  // The system's sound libraries write a dozen lines about every device that cannot be opened.
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && SDL_GetNumAudioDevices(0) != 0) output.device = OpenDevice();
  if (output.device == 0) return Log::Info("No sound device: the game runs in silence.");
  output.isOpen = true;
  output.driver = SDL_GetCurrentAudioDriver();
  SDL_PauseAudioDevice(output.device, 0);
}

void SoundOutput::KeepOpen() {
  constexpr Uint32 kPause = 1000;  // milliseconds between looks
  static Uint32 last = 0;
  Output& output = Get();
  if (output.driver.empty() || SDL_GetTicks() - last < kPause) return;
  last = SDL_GetTicks();
  // SDL 3 lets a device that is gone play on into nothing: there, only the list of devices tells.
  const bool isThere = output.device != 0 && SDL_GetAudioDeviceStatus(output.device) != SDL_AUDIO_STOPPED &&
                       SDL_GetNumAudioDevices(0) != 0;
  if (isThere) return;
  // A sound server that was started anew takes nothing over the old connection.
  Close(output);
  if (SDL_AudioInit(output.driver.c_str()) == 0) output.device = OpenDevice();
  if (output.device != 0) return SDL_PauseAudioDevice(output.device, 0);
  // Nobody asks for buffers now. Sounds pass all the same, or later they would all be heard at once.
  std::vector<float> unheard(2 * SoundStream::kRate * kPause / 1000);
  Mix(unheard);
}

bool SoundOutput::IsOpen() {
  return Get().isOpen;
}

void SoundOutput::OpenWithoutDevice(bool isOpen) {
  Output& output = Get();
  if (!output.driver.empty()) Close(output);
  output.driver.clear();
  output.isOpen = isOpen;
  output.voices.clear();
}

void SoundOutput::Add(std::shared_ptr<Voice> voice) {
  const std::lock_guard lock(Get().mutex);
  Get().voices.push_back(std::move(voice));
}

void SoundOutput::Mix(std::span<float> into) {
  std::fill(into.begin(), into.end(), 0.0f);
  Output& output = Get();
  const std::lock_guard lock(output.mutex);
  std::erase_if(output.voices, [&](const auto& voice) {
    if (MixOne(*voice, into, output.samples)) return false;
    voice->stream.Release();
    return true;
  });
  for (float& sample : into) sample = Limited(sample);
}

}  // namespace engine
