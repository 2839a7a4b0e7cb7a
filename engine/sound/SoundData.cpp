#include "engine/sound/SoundData.h"

#include <SDL.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstring>
#include <optional>
#include <utility>

namespace engine {
namespace {

// Lets the decoder read a file that lies in memory.
struct MemoryFile {
  std::span<const std::byte> bytes;
  std::size_t place = 0;

  static std::size_t Read(void* into, std::size_t size, std::size_t count, void* source) {
    auto& file = *static_cast<MemoryFile*>(source);
    const std::size_t length = std::min(size * count, file.bytes.size() - file.place);
    if (length > 0) std::memcpy(into, &file.bytes[file.place], length);
    file.place += length;
    return size > 0 ? length / size : 0;
  }
  static int Seek(void* source, ogg_int64_t offset, int from) {
    auto& file = *static_cast<MemoryFile*>(source);
    const auto size = static_cast<ogg_int64_t>(file.bytes.size());
    const ogg_int64_t start = from == SEEK_SET   ? 0
                              : from == SEEK_CUR ? static_cast<ogg_int64_t>(file.place)
                                                 : size;
    if (start + offset < 0 || start + offset > size) return -1;
    file.place = static_cast<std::size_t>(start + offset);
    return 0;
  }
  static long Tell(void* source) { return static_cast<long>(static_cast<MemoryFile*>(source)->place); }
};

class VorbisFile {
 public:
  explicit VorbisFile(std::span<const std::byte> bytes) : source_{bytes} {
    isOpen_ = ov_open_callbacks(&source_, &file_, nullptr, 0,
                                {MemoryFile::Read, MemoryFile::Seek, nullptr, MemoryFile::Tell}) == 0;
  }
  ~VorbisFile() {
    if (isOpen_) ov_clear(&file_);
  }
  VorbisFile(const VorbisFile&) = delete;

  bool IsOpen() const { return isOpen_; }
  OggVorbis_File* operator&() { return &file_; }

 private:
  MemoryFile source_;
  OggVorbis_File file_{};
  bool isOpen_ = false;
};

// With a lower rate, a few samples would fill the memory as soon as they are brought to that of the output.
bool IsRate(long rate) {
  return rate >= 1000 && rate <= 400000;
}

}  // namespace

std::shared_ptr<const SoundData> SoundData::Read(std::vector<std::byte> file) {
  auto data = std::make_shared<SoundData>();
  if (VorbisFile vorbis(file); vorbis.IsOpen()) {
    const vorbis_info* info = ov_info(&vorbis, -1);
    const ogg_int64_t frames = ov_pcm_total(&vorbis, -1);
    // A file that changes its kind on the way is none of ours.
    if (!info || frames <= 0 || ov_streams(&vorbis) != 1 || !IsRate(info->rate)) return nullptr;
    data->isPacked = true;
    data->format = AUDIO_S16SYS;
    data->channels = info->channels;
    data->rate = static_cast<int>(info->rate);
    data->length = static_cast<double>(frames) / data->rate;
    data->bytes = std::move(file);
    return data;
  }
  SDL_AudioSpec kind{};
  Uint8* samples = nullptr;
  Uint32 size = 0;
  SDL_RWops* source = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
  if (!source || !SDL_LoadWAV_RW(source, 1, &kind, &samples, &size)) return nullptr;
  const auto* start = reinterpret_cast<const std::byte*>(samples);
  data->bytes.assign(start, start + size);
  SDL_FreeWAV(samples);
  if (size == 0 || !IsRate(kind.freq)) return nullptr;
  data->format = kind.format;
  data->channels = kind.channels;
  data->rate = kind.freq;
  data->length = static_cast<double>(size / data->Step()) / kind.freq;
  return data;
}

std::size_t SoundData::Step() const {
  return static_cast<std::size_t>(SDL_AUDIO_BITSIZE(format) / 8 * channels);
}

struct SoundStream::Decoder {
  explicit Decoder(std::shared_ptr<const SoundData> sound) : data(std::move(sound)) {
    if (data->isPacked) vorbis.emplace(data->bytes);
    OpenConverter();
  }
  ~Decoder() { SDL_FreeAudioStream(converter); }

  void OpenConverter() {
    converter = SDL_NewAudioStream(data->format, static_cast<Uint8>(data->channels), data->rate, AUDIO_F32SYS,
                                   2, kRate);
  }

  // The next samples as they are stored; none at the end.
  std::span<const std::byte> Next() {
    if (!vorbis) {
      // The converter refuses parts of a moment.
      const std::size_t whole = sizeof piece / data->Step() * data->Step();
      const std::size_t count = std::min(whole, data->bytes.size() - place);
      place += count;
      return {data->bytes.data() + place - count, count};
    }
    long count = OV_HOLE;
    int stream = 0;
    // A gap in the data is skipped.
    while (count == OV_HOLE) {
      count = ov_read(&*vorbis, piece, sizeof piece, SDL_BYTEORDER == SDL_BIG_ENDIAN, 2, 1, &stream);
    }
    return {reinterpret_cast<const std::byte*>(piece), static_cast<std::size_t>(std::max(count, 0L))};
  }

  void Rewind() {
    place = 0;
    if (vorbis) ov_pcm_seek(&*vorbis, 0);
  }

  std::shared_ptr<const SoundData> data;
  std::optional<VorbisFile> vorbis;
  SDL_AudioStream* converter;
  std::size_t place = 0;
  bool hasEnded = false;
  char piece[4096];
};

SoundStream::SoundStream(std::shared_ptr<const SoundData> data)
    : decoder_(std::make_unique<Decoder>(std::move(data))) {}
SoundStream::~SoundStream() = default;

void SoundStream::Release() {
  SDL_FreeAudioStream(std::exchange(decoder_->converter, nullptr));
}

std::size_t SoundStream::Read(std::span<float> into, bool loops) {
  Decoder& decoder = *decoder_;
  if (!decoder.converter) decoder.OpenConverter();
  const int wanted = static_cast<int>(into.size_bytes());
  while (!decoder.hasEnded && SDL_AudioStreamAvailable(decoder.converter) < wanted) {
    auto samples = decoder.Next();
    if (samples.empty() && loops) {
      decoder.Rewind();
      samples = decoder.Next();
    }
    // What cannot be converted ends too, or a loop would never get enough.
    const bool isTaken = !samples.empty() && SDL_AudioStreamPut(decoder.converter, samples.data(),
                                                                static_cast<int>(samples.size())) == 0;
    if (!isTaken) {
      decoder.hasEnded = true;
      SDL_AudioStreamFlush(decoder.converter);
    }
  }
  const int got = SDL_AudioStreamGet(decoder.converter, into.data(), wanted);
  return static_cast<std::size_t>(std::max(got, 0)) / sizeof(float);
}

}  // namespace engine
