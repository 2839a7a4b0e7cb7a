#include "engine/view/PictureFile.h"

#include <png.h>
#include <SDL_image.h>
#include <webp/decode.h>

#include <cstdint>
#include <cstring>
#include <tuple>

namespace engine {
namespace {

constexpr int kLongestSide = 4096;

std::uint8_t Byte(std::byte byte) {
  return std::to_integer<std::uint8_t>(byte);
}

// The content of the first part of a JPEG that fits; empty without one.
std::span<const std::byte> JpegPart(std::span<const std::byte> file,
                                    bool (*fits)(int marker, std::span<const std::byte> content)) {
  for (std::size_t at = 2; at + 4 <= file.size();) {
    if (Byte(file[at]) != 0xFF) break;
    const int marker = Byte(file[at + 1]);
    if (marker == 0xFF) {
      ++at;
      continue;
    }
    // These have no length. Whoever read one would find other parts behind it than the decoder does.
    if (marker < 0xC0 || (marker >= 0xD0 && marker <= 0xD9)) break;
    const auto length = static_cast<std::size_t>(Byte(file[at + 2]) * 256 + Byte(file[at + 3]));
    if (length < 2 || at + 2 + length > file.size()) break;
    const auto content = file.subspan(at + 4, length - 2);
    if (fits(marker, content)) return content;
    at += 2 + length;
  }
  return {};
}

// Width and height of a JPEG, read before memory is given to it. 0 when they cannot be found.
std::pair<int, int> JpegSize(std::span<const std::byte> file) {
  const auto frame = JpegPart(file, [](int marker, std::span<const std::byte> content) {
    return marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC &&
           content.size() >= 5;
  });
  if (frame.empty()) return {0, 0};
  return {Byte(frame[3]) * 256 + Byte(frame[4]), Byte(frame[1]) * 256 + Byte(frame[2])};
}

// How the camera was held, which phones only note down: 1 is upright, 2 to 8 are the other ways to turn and
// to mirror a picture.
int JpegOrientation(std::span<const std::byte> file) {
  constexpr std::size_t kTag = 0x0112, kEntry = 12;
  const auto notes = JpegPart(file, [](int marker, std::span<const std::byte> content) {
    return marker == 0xE1 && content.size() > 14 && std::memcmp(content.data(), "Exif\0", 6) == 0;
  });
  if (notes.empty()) return 1;
  const auto table = notes.subspan(6);
  const bool isLowFirst = Byte(table[0]) == 'I';
  const auto number = [&](std::size_t place, std::size_t size) {
    std::size_t value = 0;
    for (std::size_t i = 0; i < size; ++i) {
      const std::size_t at = place + (isLowFirst ? size - 1 - i : i);
      value = value * 256 + (at < table.size() ? Byte(table[at]) : 0);
    }
    return value;
  };
  const std::size_t first = number(4, 4) + 2;
  for (std::size_t i = 0; i < number(first - 2, 2); ++i) {
    const std::size_t entry = first + kEntry * i;
    if (number(entry, 2) == kTag) return static_cast<int>(number(entry + 8, 2));
  }
  return 1;
}

bool IsJpeg(std::span<const std::byte> file) {
  return file.size() >= 2 && Byte(file[0]) == 0xFF && Byte(file[1]) == 0xD8;
}

// A picture that shows early comes in about ten passes over all of it. Each can be as short as 16 bytes: a
// small file with thousands of them would keep the game busy for hours.
bool HasFewPasses(std::span<const std::byte> file) {
  constexpr int kMostPasses = 50;
  int count = 0;
  for (std::size_t at = 2; at + 4 <= file.size() && count <= kMostPasses;) {
    const int marker = Byte(file[at]) == 0xFF ? Byte(file[at + 1]) : 0;
    // What follows the end is none of the picture's: phones hang short films there.
    if (marker == 0xD9) break;
    if (marker < 0xC0 || marker == 0xFF || (marker >= 0xD0 && marker <= 0xD8)) {
      ++at;
      continue;
    }
    count += marker == 0xDA;
    at += 2 + static_cast<std::size_t>(Byte(file[at + 2]) * 256 + Byte(file[at + 3]));
  }
  return count <= kMostPasses;
}

// The header alone. 0 when it cannot be read.
std::pair<int, int> PngSize(std::span<const std::byte> file) {
  png_image image = {};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return {0, 0};
  const std::pair size(static_cast<int>(image.width), static_cast<int>(image.height));
  png_image_free(&image);
  return size;
}

bool DecodePng(std::span<const std::byte> file, Picture& picture) {
  png_image image = {};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return false;
  if (!IsPictureSize(image.width, image.height)) {
    png_image_free(&image);
    return false;
  }
  image.format = PNG_FORMAT_RGBA;
  picture.width = static_cast<int>(image.width);
  picture.height = static_cast<int>(image.height);
  // What a damaged file leaves out stays transparent.
  picture.pixels.assign(CountPixels(picture.width, picture.height), Colour32{0, 0, 0, 0});
  // A negative step stores the last row of the file first.
  return png_image_finish_read(&image, nullptr, picture.pixels.data(), -picture.width * 4, nullptr) != 0;
}

const std::uint8_t* Data(std::span<const std::byte> file) {
  return reinterpret_cast<const std::uint8_t*>(file.data());
}

// 0 for any other file.
std::pair<int, int> WebpSize(std::span<const std::byte> file) {
  std::pair<int, int> size;
  return WebPGetInfo(Data(file), file.size(), &size.first, &size.second) ? size : std::pair(0, 0);
}

bool DecodeWebp(std::span<const std::byte> file, Picture& picture) {
  std::tie(picture.width, picture.height) = WebpSize(file);
  if (!IsPictureSize(picture.width, picture.height)) return false;
  picture.pixels.assign(CountPixels(picture.width, picture.height), Colour32{0, 0, 0, 0});
  WebPDecoderConfig config;
  if (!WebPInitDecoderConfig(&config)) return false;
  config.options.flip = 1;
  config.output.colorspace = MODE_RGBA;
  config.output.is_external_memory = 1;
  config.output.u.RGBA = {reinterpret_cast<std::uint8_t*>(picture.pixels.data()), picture.width * 4,
                          picture.pixels.size() * sizeof(Colour32)};
  return WebPDecode(Data(file), file.size(), &config) == VP8_STATUS_OK;
}

}  // namespace

std::size_t CountPixels(int width, int height) {
  return static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
}

bool IsPictureSize(long width, long height) {
  return width > 0 && height > 0 && width <= kLongestSide && height <= kLongestSide;
}

bool IsPng(std::span<const std::byte> file) {
  return file.size() >= 8 && png_sig_cmp(reinterpret_cast<png_const_bytep>(file.data()), 0, 8) == 0;
}

std::pair<int, int> PictureSize(std::span<const std::byte> file) {
  return IsPng(file) ? PngSize(file) : WebpSize(file);
}

bool DecodePicture(std::span<const std::byte> file, Picture& picture) {
  return IsPng(file) ? DecodePng(file, picture) : DecodeWebp(file, picture);
}

bool DecodePhoto(std::span<const std::byte> file, Picture& picture) {
  if (!IsJpeg(file) || !HasFewPasses(file)) return false;
  const auto [width, height] = JpegSize(file);
  if (!IsPictureSize(width, height)) return false;
  SDL_RWops* source = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
  if (!source) return false;
  // Asked for a type, the library still lets its other decoders look for a picture in the file.
  SDL_Surface* read = IMG_isJPG(source) ? IMG_LoadJPG_RW(source) : nullptr;
  SDL_RWclose(source);
  if (!read) return false;
  SDL_Surface* surface = SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0);
  SDL_FreeSurface(read);
  if (!surface) return false;
  const int held = JpegOrientation(file);
  const bool isOnSide = held >= 5 && held <= 8,
             isFromRight = held == 2 || held == 3 || held == 7 || held == 8,
             isFromBelow = held == 3 || held == 4 || held == 6 || held == 7;
  picture.width = isOnSide ? surface->h : surface->w;
  picture.height = isOnSide ? surface->w : surface->h;
  picture.pixels.resize(CountPixels(picture.width, picture.height));
  for (int y = 0; y < picture.height; ++y) {
    Colour32* const row = &picture.pixels[CountPixels(picture.width, picture.height - 1 - y)];
    for (int x = 0; x < picture.width; ++x) {
      const int right = isOnSide ? y : x, down = isOnSide ? x : y;
      const int column = isFromRight ? surface->w - 1 - right : right,
                line = isFromBelow ? surface->h - 1 - down : down;
      std::memcpy(&row[x],
                  static_cast<const char*>(surface->pixels) +
                      static_cast<std::ptrdiff_t>(line) * surface->pitch +
                      static_cast<std::ptrdiff_t>(column) * 4,
                  4);
    }
  }
  SDL_FreeSurface(surface);
  return true;
}

std::vector<std::byte> EncodePng(const Picture& picture, bool hasAlpha) {
  const std::size_t channels = hasAlpha ? 4 : 3;
  std::vector<std::uint8_t> bytes(picture.pixels.size() * channels);
  for (std::size_t i = 0; i < picture.pixels.size(); ++i)
    std::memcpy(&bytes[i * channels], &picture.pixels[i], channels);

  png_image image = {};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(picture.width);
  image.height = static_cast<png_uint_32>(picture.height);
  image.format = hasAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
  image.flags = PNG_IMAGE_FLAG_FAST;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::vector<std::byte> file(size);
  const int step = -picture.width * static_cast<int>(channels);
  if (!png_image_write_to_memory(&image, file.data(), &size, 0, bytes.data(), step, nullptr)) return {};
  file.resize(size);
  return file;
}

}  // namespace engine
