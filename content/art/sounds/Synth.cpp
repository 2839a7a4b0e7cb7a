#include "content/art/sounds/Synth.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <optional>

namespace art {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;
constexpr int kBlock = 32;  // samples between two looks at the envelopes

float Frequency(float pitch) {
  return 440 * std::exp2((pitch - 69) / 12);
}

// The sine of a phase from 0 to 1. Most of all samples come from here, and the library's takes thrice the
// time.
float Sine(float phase) {
  float x = 0.5f - phase;
  if (std::abs(x) > 0.25f) x = std::copysign(0.5f, x) - x;
  x *= 2 * kPi;
  const float square = x * x;
  return x * (1 + square * (-1 / 6.0f + square * (1 / 120.0f + square * (-1 / 5040.0f + square / 362880))));
}

float Wrap(float phase) {
  phase -= static_cast<float>(static_cast<int>(phase));
  return phase < 0 ? phase + 1 : phase;
}

class Noise {
 public:
  explicit Noise(std::uint32_t seed) : state_(seed * 2654435761u | 1) {}

  float Next() {  // from -1 to 1
    state_ ^= state_ << 13, state_ ^= state_ >> 17, state_ ^= state_ << 5;
    return static_cast<float>(static_cast<std::int32_t>(state_)) * 0x1p-31f;
  }

 private:
  std::uint32_t state_;
};

// Rounds off the corner of a saw or pulse near its jump: a sharp one would ring with false tones.
float Corner(float phase, float step) {
  if (phase < step) {
    const float x = phase / step;
    return x + x - x * x - 1;
  }
  if (phase > 1 - step) {
    const float x = (phase - 1) / step;
    return x * x + x + x + 1;
  }
  return 0;
}

// A filter with two states that stays stable while its frequency moves.
class Filter {
 public:
  void Tune(float frequency, float resonance) {
    const float g = std::tan(kPi * std::clamp(frequency, 20.0f, 0.45f * kSampleRate) / kSampleRate);
    damping_ = 1 / resonance;
    a1_ = 1 / (1 + g * (g + damping_));
    a2_ = g * a1_;
    a3_ = g * a2_;
  }

  float Low(float in) { return Step(in), low_; }
  float Band(float in) { return Step(in), band_ * damping_; }

 private:
  void Step(float in) {
    const float v3 = in - s2_;
    band_ = a1_ * s1_ + a2_ * v3;
    low_ = s2_ + a2_ * s1_ + a3_ * v3;
    s1_ = 2 * band_ - s1_;
    s2_ = 2 * low_ - s2_;
  }

  float damping_ = 1, a1_ = 0, a2_ = 0, a3_ = 0, s1_ = 0, s2_ = 0, band_ = 0, low_ = 0;
};

// A child's mouth lets three bands of a voice through. It opens within the first moments of a call.
class Mouth {
 public:
  void Open(float how, float smile) {
    bands_[0].Tune(440 + 560 * how, 4);
    bands_[1].Tune(1100 + 420 * how + smile * (1900 - 1100 * how), 5);
    bands_[2].Tune(3300 + 300 * smile, 5);
  }
  float Next(float in) {
    return 1.6f * bands_[0].Band(in) + 1.1f * bands_[1].Band(in) + 0.7f * bands_[2].Band(in);
  }

 private:
  Filter bands_[3];
};

// A plucked string: a wave runs round a loop of one period and loses its overtones first.
class String {
 public:
  String(float frequency, const Voice& voice, float touch, Noise& noise) {
    const float period = kSampleRate / frequency - 0.5f;
    const int whole = static_cast<int>(period - 0.1f);
    const float rest = period - static_cast<float>(whole);
    allpass_ = (1 - rest) / (1 + rest);
    loss_ = std::exp(-1 / (frequency * voice.decay));
    loop_.resize(static_cast<std::size_t>(whole));
    // Mere noise would give every note another colour. A finger that leaves the string at a fifth of its
    // length brings out the same overtones each time.
    const float bright = (voice.bright > 0 ? voice.bright : 20) * touch;
    const int highest = std::min(whole / 2, static_cast<int>(4 * bright) + 1);
    for (int i = 1; i < highest; ++i) {
      const float tone = static_cast<float>(i), dull = 1 + tone * tone / (bright * bright);
      const float level = std::abs(std::sin(kPi * 0.19f * tone)) / (std::sqrt(tone) * dull);
      const float step = tone / static_cast<float>(whole);
      float phase = 0.5f + 0.5f * noise.Next();
      for (float& x : loop_) x += level * Sine(phase), phase = Wrap(phase + step);
    }
    float power = 0;
    for (const float x : loop_) power += x * x / static_cast<float>(whole);
    for (float& x : loop_) x *= 0.5f / std::sqrt(power);
  }

  float Next() {
    const float out = loop_[at_];
    const float damped = loss_ * 0.5f * (out + last_);
    last_ = out;
    const float turned = allpass_ * (damped - turnedLast_) + dampedLast_;
    dampedLast_ = damped, turnedLast_ = turned;
    loop_[at_] = turned;
    if (++at_ == loop_.size()) at_ = 0;
    return out;
  }

 private:
  std::vector<float> loop_;
  std::size_t at_ = 0;
  float allpass_ = 0, loss_ = 1, last_ = 0, dampedLast_ = 0, turnedLast_ = 0;
};

float Envelope(const Voice& voice, float time, float length) {
  const float rise = time < voice.attack ? std::sin(kPi / 2 * time / voice.attack) : 1;
  const float held = voice.sustain + (1 - voice.sustain) * std::exp(-time / voice.decay);
  const float fade = std::clamp((time - length) / voice.release, 0.0f, 1.0f);
  return rise * held * std::cos(kPi / 2 * fade);
}

void Play(Sound& sound, const Voice& voice, const Note& note, int player) {
  const std::uint32_t seed = std::bit_cast<std::uint32_t>(note.time + 1) ^
                             std::bit_cast<std::uint32_t>(note.pitch + voice.interval) * 31 ^
                             static_cast<std::uint32_t>(player) * 77;
  Noise noise(seed);
  for (int i = 0; i < 4; ++i) noise.Next();

  const float place = voice.players > 1 ? 2.0f * player / (voice.players - 1) - 1 : 0;  // -1 to 1
  const float start = note.time + voice.delay, pitch = note.pitch + voice.interval + place * voice.detune;
  const float angle = kPi / 4 * (1 + std::clamp(note.pan + place * 0.7f, -1.0f, 1.0f));
  const float level = note.level * voice.level / std::sqrt(static_cast<float>(voice.players));
  const glm::vec2 sides(level * std::cos(angle), level * std::sin(angle));

  const float touch = std::exp2(1.5f * (note.force - 1));
  const auto first = static_cast<std::size_t>(std::lround(start * kSampleRate));
  const int count = static_cast<int>((note.length + voice.release) * kSampleRate);
  Filter filter;
  Mouth mouth;
  std::optional<String> string;
  if (voice.shape == Shape::Pluck) string.emplace(Frequency(pitch), voice, touch, noise);
  float phase = voice.players > 1 ? 0.5f + 0.5f * noise.Next() : 0, shakePhase = 0, volume = 0;
  if (sound.size() < first + static_cast<std::size_t>(count)) {
    sound.resize(first + static_cast<std::size_t>(count));
  }

  const bool noisy = voice.shape == Shape::Noise;
  const bool muffled = voice.bright > 0 && !noisy && voice.shape != Shape::Pluck;
  for (int done = 0; done < count; done += kBlock) {
    const float time = static_cast<float>(done) / kSampleRate;
    const float bend = voice.bend * std::exp(-time / voice.bendTime);
    const float sway = voice.vibrato * std::min(1.0f, time * 3) * std::sin(2 * kPi * 5.4f * time);
    const float slide = note.slide * std::min(1.0f, time / note.length);
    const float frequency = std::min(Frequency(pitch + bend + sway + slide), 0.45f * kSampleRate);
    const float step = frequency / kSampleRate;
    const float open = std::exp2(voice.flash * std::exp(-time / voice.flashTime));
    const float metal = voice.metal / (2 * kPi) * std::exp(-time / voice.metalTime);
    if (noisy) filter.Tune(frequency * open, voice.resonance);
    if (muffled) filter.Tune(frequency * voice.bright * open * touch, 0.7f);
    if (voice.mouth > 0) {
      const float turn = std::exp(-time / 0.12f);
      mouth.Open(voice.mouth * (voice.closes ? turn : 1 - turn), voice.smile);
    }

    const float next = Envelope(voice, time + static_cast<float>(kBlock) / kSampleRate, note.length);
    const int size = std::min(kBlock, count - done);
    for (int i = 0; i < size; ++i) {
      float x = 0;
      switch (voice.shape) {
        case Shape::Sine:
          x = Sine(metal > 0.001f ? Wrap(phase + metal * Sine(shakePhase)) : phase);
          break;
        case Shape::Triangle:
          x = 4 * std::abs(phase - 0.5f) - 1;
          break;
        case Shape::Saw:
          x = 1 - 2 * phase + Corner(phase, step);
          break;
        case Shape::Pulse: {
          const float second = phase < voice.width ? phase + 1 - voice.width : phase - voice.width;
          x = (phase < voice.width ? 1 : -1) + Corner(phase, step) - Corner(second, step) + 1 -
              2 * voice.width;
          break;
        }
        case Shape::Noise:
          x = 2 * filter.Band(noise.Next());
          break;
        case Shape::Pluck:
          x = string->Next();
          break;
      }
      if (muffled) x = filter.Low(x);
      if (voice.mouth > 0) x = mouth.Next(x);
      phase = Wrap(phase + step);
      shakePhase = Wrap(shakePhase + step * voice.ratio);
      const float now = volume + (next - volume) * static_cast<float>(i) / kBlock;
      sound[first + static_cast<std::size_t>(done + i)] += sides * (x * now);
    }
    volume = next;
    if (time > voice.attack && volume < 1e-4f) return;
  }
}

}  // namespace

void Play(Sound& sound, const Instrument& instrument, const Note& note) {
  for (const Voice& voice : instrument) {
    for (int player = 0; player < voice.players; ++player) Play(sound, voice, note, player);
  }
}

}  // namespace art
