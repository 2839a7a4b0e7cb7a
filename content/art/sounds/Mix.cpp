#include "content/art/sounds/Mix.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <numbers>
#include <span>

namespace art {
namespace {

// One section of a filter over both channels.
class StereoFilter {
 public:
  StereoFilter(double b0, double b1, double b2, double a1, double a2)
      : b0_(b0), b1_(b1), b2_(b2), a1_(a1), a2_(a2) {}

  glm::dvec2 Next(glm::dvec2 in) {
    const glm::dvec2 out = b0_ * in + s1_;
    s1_ = b1_ * in - a1_ * out + s2_;
    s2_ = b2_ * in - a2_ * out;
    return out;
  }

 private:
  double b0_, b1_, b2_, a1_, a2_;
  glm::dvec2 s1_{0}, s2_{0};
};

// The ear (and the head around it) takes treble as louder and deep bass as softer than they measure.
StereoFilter Treble() {
  const double k = std::tan(std::numbers::pi * 1681.97 / kSampleRate), high = std::pow(10, 4.0 / 20),
               mid = std::sqrt(high);
  const double q = 0.7072, norm = 1 + k / q + k * k;
  return {(high + mid * k / q + k * k) / norm, 2 * (k * k - high) / norm, (high - mid * k / q + k * k) / norm,
          2 * (k * k - 1) / norm, (1 - k / q + k * k) / norm};
}

StereoFilter Bass() {
  const double k = std::tan(std::numbers::pi * 38.135 / kSampleRate), q = 0.5, norm = 1 + k / q + k * k;
  return {1, -2, 1, 2 * (k * k - 1) / norm, (1 - k / q + k * k) / norm};
}

}  // namespace

Sound Echo(const Sound& sound, float seconds) {
  // Eight ways through the room. Their lengths share no factor, or the echoes would pile up to a tone.
  constexpr std::array<std::size_t, 8> kLengths = {1033, 1187, 1319, 1451, 1601, 1753, 1913, 2069};
  std::array<std::vector<float>, 8> ways;
  std::array<float, 8> losses, dull = {};
  for (std::size_t i = 0; i < 8; ++i) {
    ways[i].resize(kLengths[i]);
    losses[i] = std::pow(10.0f, -3 * static_cast<float>(kLengths[i]) / (seconds * kSampleRate));
  }
  std::array<std::size_t, 8> at = {};
  Sound echo(sound.size() + static_cast<std::size_t>(seconds * kSampleRate));
  for (std::size_t t = 0; t < echo.size(); ++t) {
    const glm::vec2 in = t < sound.size() ? sound[t] * 0.35f : glm::vec2(0);
    std::array<float, 8> out;
    float sum = 0;
    for (std::size_t i = 0; i < 8; ++i) {
      dull[i] += 0.55f * (ways[i][at[i]] - dull[i]);  // walls swallow treble
      out[i] = dull[i] * losses[i];
      sum += out[i];
    }
    for (std::size_t i = 0; i < 8; ++i) {
      ways[i][at[i]] = (i % 2 == 0 ? in.x : in.y) + out[i] - sum / 4;
      if (++at[i] == kLengths[i]) at[i] = 0;
    }
    echo[t] = {out[0] - out[2] + out[4] - out[6], out[1] - out[3] + out[5] - out[7]};
  }
  return echo;
}

void Amplify(Sound& sound, float drive) {
  // Its speaker gives neither the lowest nor the highest tones. Bass that went through the bend would turn
  // all else to mud, so it stays out from the start.
  constexpr float kDeep = 0.015f, kBright = 0.4f;
  glm::vec2 deep(0), first(0), second(0);
  for (glm::vec2& frame : sound) {
    deep += kDeep * (frame - deep);
    const glm::vec2 loud = drive * (frame - deep);
    first += kBright * (glm::vec2(std::tanh(loud.x), std::tanh(loud.y)) - first);
    second += kBright * (first - second);
    frame = second;
  }
}

void Loop(Sound& sound, float seconds) {
  const auto size = static_cast<std::size_t>(std::lround(seconds * kSampleRate));
  for (std::size_t i = size; i < sound.size(); ++i) sound[i % size] += sound[i];
  sound.resize(size);
}

void TrimEnd(Sound& sound) {
  float highest = 0;
  for (const glm::vec2& frame : sound) highest = std::max({highest, std::abs(frame.x), std::abs(frame.y)});
  const float silence = highest / 1000;
  while (!sound.empty() && std::abs(sound.back().x) < silence && std::abs(sound.back().y) < silence)
    sound.pop_back();
}

float Loudness(const Sound& sound) {
  constexpr std::size_t kBlock = kSampleRate / 10;
  StereoFilter treble = Treble(), bass = Bass();
  std::vector<double> blocks(sound.size() / kBlock + 1);
  for (std::size_t i = 0; i < sound.size(); ++i) {
    const glm::dvec2 heard = bass.Next(treble.Next(sound[i]));
    blocks[i / kBlock] += (heard.x * heard.x + heard.y * heard.y) / kBlock;
  }
  const double loudest = *std::max_element(blocks.begin(), blocks.end());
  double sum = 0;
  int count = 0;
  for (const double block : blocks) {
    if (block > loudest / 10) sum += block, ++count;
  }
  return static_cast<float>(10 * std::log10(sum / count + 1e-12) - 0.7);
}

void Level(Sound& sound, float loudness) {
  constexpr float kFree = 0.5f, kHighest = 0.8f;
  const float gain = std::pow(10.0f, (loudness - Loudness(sound)) / 20);
  auto bend = [&](float x) {
    const float over = std::abs(x) - kFree, room = kHighest - kFree;
    return over <= 0 ? x : std::copysign(kFree + room * std::tanh(over / room), x);
  };
  for (glm::vec2& frame : sound) frame = {bend(frame.x * gain), bend(frame.y * gain)};
}

std::vector<std::byte> EncodeOgg(const Sound& sound, float quality) {
  vorbis_info info;
  vorbis_info_init(&info);
  if (vorbis_encode_init_vbr(&info, 2, kSampleRate, quality) != 0) {
    std::fprintf(stderr, "cannot encode a sound at quality %g\n", static_cast<double>(quality));
    std::exit(1);
  }
  vorbis_comment comment;
  vorbis_comment_init(&comment);
  vorbis_dsp_state state;
  vorbis_analysis_init(&state, &info);
  vorbis_block block;
  vorbis_block_init(&state, &block);
  ogg_stream_state stream;
  ogg_stream_init(&stream, 1);  // usually drawn at random, but equal sounds must give equal files

  std::vector<std::byte> file;
  auto append = [&](const unsigned char* data, long size) {
    const auto bytes = std::as_bytes(std::span(data, static_cast<std::size_t>(size)));
    file.insert(file.end(), bytes.begin(), bytes.end());
  };
  ogg_page page;
  auto write = [&] { append(page.header, page.header_len), append(page.body, page.body_len); };
  ogg_packet packet, remarks, books;
  vorbis_analysis_headerout(&state, &comment, &packet, &remarks, &books);
  for (ogg_packet* header : {&packet, &remarks, &books}) ogg_stream_packetin(&stream, header);
  while (ogg_stream_flush(&stream, &page) != 0) write();

  constexpr std::size_t kStep = 4096;
  for (std::size_t at = 0; at <= sound.size(); at += kStep) {
    const std::size_t size = std::min(kStep, sound.size() - at);
    float** channels = vorbis_analysis_buffer(&state, kStep);
    for (std::size_t i = 0; i < size; ++i) channels[0][i] = sound[at + i].x, channels[1][i] = sound[at + i].y;
    if (size > 0) vorbis_analysis_wrote(&state, static_cast<int>(size));
    if (size < kStep) vorbis_analysis_wrote(&state, 0);  // the end
    while (vorbis_analysis_blockout(&state, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      while (vorbis_bitrate_flushpacket(&state, &packet) != 0) {
        ogg_stream_packetin(&stream, &packet);
        while (ogg_stream_pageout(&stream, &page) != 0) write();
      }
    }
  }
  while (ogg_stream_flush(&stream, &page) != 0) write();

  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&state);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  return file;
}

}  // namespace art
