// The samples of a sound, and the way to read them one after the other. Both may be used on any thread.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace engine {

struct SoundData {
  // None when the file is no OGG Vorbis or WAV sound.
  static std::shared_ptr<const SoundData> Read(std::vector<std::byte> file);

  // Music stays packed in memory: a minute of it takes ten megabytes of samples.
  bool isPacked = false;
  std::vector<std::byte> bytes;  // the packed file, or its samples
  std::uint16_t format = 0;      // of the samples
  int channels = 0, rate = 0;
  double length = 0;  // in seconds

  // Bytes that one moment takes, in all channels.
  std::size_t Step() const;
};

// Pairs of samples for left and right, at the rate of the output.
class SoundStream {
 public:
  static constexpr int kRate = 44100;

  explicit SoundStream(std::shared_ptr<const SoundData> data);
  ~SoundStream();
  SoundStream(const SoundStream&) = delete;

  // Fills the list and returns how many numbers it got: fewer only at the end. A loop has no end and no gap.
  std::size_t Read(std::span<float> into, bool loops);
  // Gives back what SDL converts with, at the end or before SDL's sound is closed: SDL 3 would take it away.
  // Reading goes on all the same, a moment later in the sound.
  void Release();

 private:
  struct Decoder;
  std::unique_ptr<Decoder> decoder_;
};

}  // namespace engine
