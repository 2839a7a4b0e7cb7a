#include "tests/support/Ear.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/sound/SoundOutput.h"
#include "engine/sound/SoundSource.h"

namespace engine {
namespace {

constexpr std::size_t kMoments = 10;  // in a second

double AngleOf(double hertz) {
  return std::tan(std::numbers::pi * hertz / SoundStream::kRate);
}

}  // namespace

class Ear::Drum : public Component {
 public:
  Ear* ear = nullptr;
  void OnFrame() override { ear->Hear(Time::UnscaledDelta()); }
};

double Ear::Filter::Pass(double sample, std::size_t side) {
  auto& [in1, in2, out1, out2] = memory[side];
  const double result = in[0] * sample + in[1] * in1 + in[2] * in2 - out[0] * out1 - out[1] * out2;
  in2 = in1, in1 = sample, out2 = out1, out1 = result;
  return result;
}

Ear::Ear() {
  // ITU-R BS.1770: ears take treble for louder, and hardly hear the lowest bass.
  const double shelf = AngleOf(1681.97), square = shelf * shelf, width = shelf / 0.707175;
  constexpr double kGain = 1.58486, kBend = 1.25872;
  const double sum = 1 + width + square;
  shelf_.in = {(kGain + kBend * width + square) / sum, 2 * (square - kGain) / sum,
               (kGain - kBend * width + square) / sum};
  shelf_.out = {2 * (square - 1) / sum, (1 - width + square) / sum};
  const double pass = AngleOf(38.1355), passWidth = pass / 0.500327, all = 1 + passWidth + pass * pass;
  highPass_.in = {1, -2, 1};
  highPass_.out = {2 * (pass * pass - 1) / all, (1 - passWidth + pass * pass) / all};

  SoundOutput::OpenWithoutDevice(true);
  object_ = SceneObject::Create("Ear");
  object_->Add<Drum>()->ear = this;
  Scenes::KeepAlive(object_);
}

Ear::~Ear() {
  Stop();
}

void Ear::Stop() {
  if (!object_) return;
  DestroyNow(object_);
  SoundOutput::OpenWithoutDevice(false);
}

void Ear::Hear(double seconds) {
  constexpr std::size_t kMoment = SoundStream::kRate / kMoments;
  due_ += seconds * SoundStream::kRate;
  const auto count = static_cast<std::size_t>(due_);
  due_ -= static_cast<double>(count);
  samples_.resize(2 * count);
  constexpr float kShortest = 20;  // of all songs, in seconds
  const auto songs = std::ranges::count_if(Scenes::FindComponents<SoundSource>(), [](const auto& source) {
    return source->Playing() && source->Clip()->Length() > kShortest;
  });
  SoundOutput::Mix(samples_);
  for (std::size_t i = 0; i < samples_.size(); ++i) {
    const std::size_t side = i % 2;
    if (side == 0 && heard_++ % kMoment == 0) moments_.push_back({Scenes::Name()});
    Moment& moment = moments_.back();
    const double weighed = highPass_.Pass(shelf_.Pass(samples_[i], side), side);
    moment.energy += weighed * weighed / kMoment;
    moment.peak = std::max(moment.peak, std::abs(samples_[i]));
    moment.songs = songs;
  }
}

void Ear::ExpectPleasant() const {
  // Aimed at is -20 to -12. What sounds at once is left to chance in places.
  constexpr double kSoftest = -21, kLoudest = -11;
  constexpr std::size_t kWindow = 3 * kMoments;
  ASSERT_GT(moments_.size(), kWindow);
  for (std::size_t i = 0; i + kWindow <= moments_.size(); i += kMoments) {
    double energy = 0;
    for (std::size_t k = i; k < i + kWindow; ++k) energy += moments_[k].energy / kWindow;
    const double loudness = 10 * std::log10(std::max(energy, 1e-10)) - 0.691;
    EXPECT_TRUE(kSoftest < loudness && loudness < kLoudest)
        << loudness << " LUFS in " << moments_[i].scene << " after " << i / kMoments << " s";
  }

  constexpr float kFullScale = 0.999f, kSilence = 0.001f;
  std::size_t silent = 0;
  for (std::size_t i = 0; i < moments_.size(); ++i) {
    EXPECT_LT(moments_[i].peak, kFullScale) << moments_[i].scene << " after " << i / kMoments << " s";
    EXPECT_LT(moments_[i].songs, 2) << moments_[i].scene << " after " << i / kMoments << " s";
    silent = moments_[i].peak < kSilence ? silent + 1 : 0;
    EXPECT_NE(silent, kMoments / 2 + 1)
        << "silence in " << moments_[i].scene << " after " << i / kMoments << " s";
  }
}

}  // namespace engine
