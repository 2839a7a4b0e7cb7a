#include "engine/view/Texture.h"

#include <GLES3/gl3.h>
#include <png.h>
#include <SDL_image.h>
#include <webp/decode.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <tuple>
#include <unordered_set>
#include <utility>

#include "engine/core/Log.h"
#include "engine/scene/Time.h"
#include "engine/view/Graphics.h"
#include "engine/view/Painter.h"
#include "engine/view/RenderTarget.h"
#include "engine/view/Screen.h"

namespace engine {
namespace {

constexpr int kLargestPicture = 4096;
constexpr double kMostIdleTime = 5;

// Those on the graphics device that may leave it.
std::unordered_set<Texture*> spare;
// Those whose pixels somebody has asked for in advance. It outlives every texture.
std::unordered_set<Texture*>& Prepared() {
  static auto* const prepared = new std::unordered_set<Texture*>;
  return *prepared;
}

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

std::size_t Count(int width, int height) {
  return static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
}

struct Picture {
  int width = 0, height = 0;
  std::vector<Colour32> pixels;
};

bool Fits(long width, long height) {
  return width > 0 && height > 0 && width <= kLargestPicture && height <= kLargestPicture;
}

bool IsPng(std::span<const std::byte> file) {
  return file.size() >= 8 && png_sig_cmp(reinterpret_cast<png_const_bytep>(file.data()), 0, 8) == 0;
}

bool IsJpeg(std::span<const std::byte> file) {
  return file.size() >= 2 && Byte(file[0]) == 0xFF && Byte(file[1]) == 0xD8;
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
  if (!Fits(image.width, image.height)) {
    png_image_free(&image);
    return false;
  }
  image.format = PNG_FORMAT_RGBA;
  picture.width = static_cast<int>(image.width);
  picture.height = static_cast<int>(image.height);
  // What a damaged file leaves out stays transparent.
  picture.pixels.assign(Count(picture.width, picture.height), Colour32{0, 0, 0, 0});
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
  if (!Fits(picture.width, picture.height)) return false;
  picture.pixels.assign(Count(picture.width, picture.height), Colour32{0, 0, 0, 0});
  WebPDecoderConfig config;
  if (!WebPInitDecoderConfig(&config)) return false;
  config.options.flip = 1;
  config.output.colorspace = MODE_RGBA;
  config.output.is_external_memory = 1;
  config.output.u.RGBA = {reinterpret_cast<std::uint8_t*>(picture.pixels.data()), picture.width * 4,
                          picture.pixels.size() * sizeof(Colour32)};
  return WebPDecode(Data(file), file.size(), &config) == VP8_STATUS_OK;
}

bool DecodeJpeg(std::span<const std::byte> file, Picture& picture) {
  const auto [width, height] = JpegSize(file);
  if (!Fits(width, height)) return false;
  SDL_Surface* read =
      IMG_LoadTyped_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1, "JPG");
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
  picture.pixels.resize(Count(picture.width, picture.height));
  for (int y = 0; y < picture.height; ++y) {
    Colour32* const row = &picture.pixels[Count(picture.width, picture.height - 1 - y)];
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

// Gives a colour that was multiplied by its alpha its strength again.
void Divide(Colour32& pixel) {
  if (pixel.a == 0 || pixel.a == 255) return;
  for (std::uint8_t* part : {&pixel.r, &pixel.g, &pixel.b}) {
    *part = static_cast<std::uint8_t>(std::min((*part * 255 + pixel.a / 2) / pixel.a, 255));
  }
}

// Half as large in both directions; width and height are changed along. It is made here since a driver
// without a graphics card takes much longer.
std::vector<Colour32> Halved(std::span<const Colour32> pixels, int& width, int& height) {
  const int newWidth = std::max(width / 2, 1), newHeight = std::max(height / 2, 1);
  std::vector<Colour32> halved(Count(newWidth, newHeight));
  const std::size_t right = width > 1 ? 1 : 0, up = height > 1 ? static_cast<std::size_t>(width) : 0;
  for (int y = 0; y < newHeight; ++y) {
    const Colour32* from = &pixels[Count(width, std::min(2 * y, height - 1))];
    Colour32* to = &halved[Count(newWidth, y)];
    for (int x = 0; x < newWidth; ++x, from += 2, ++to) {
      const Colour32 four[] = {from[0], from[right], from[up], from[up + right]};
      // What is transparent lends no colour to its neighbours.
      int r = 0, g = 0, b = 0, a = 0;
      for (const Colour32& pixel : four) {
        r += pixel.r * pixel.a;
        g += pixel.g * pixel.a;
        b += pixel.b * pixel.a;
        a += pixel.a;
      }
      if (a == 4 * 255) {
        const auto quarter = [](int sum) { return static_cast<std::uint8_t>((sum / 255 + 2) / 4); };
        *to = {quarter(r), quarter(g), quarter(b), 255};
      } else if (a == 0) {
        *to = {four[0].r, four[0].g, four[0].b, 0};
      } else {
        const auto share = [half = a / 2, a](int sum) { return static_cast<std::uint8_t>((sum + half) / a); };
        *to = {share(r), share(g), share(b), static_cast<std::uint8_t>((a + 2) / 4)};
      }
    }
  }
  width = newWidth;
  height = newHeight;
  return halved;
}

}  // namespace

Texture::Texture(int width, int height, TextureFormat format) : Texture(width, height, format, NoPixels()) {
  SetSize(width, height);
}

Texture::Texture(int width, int height, TextureFormat format, NoPixels)
    : width_(std::max(width, 1)), height_(std::max(height, 1)), format_(format) {}

void Texture::SetSize(int width, int height) {
  Graphics::DeleteTexture(name_);
  name_ = 0;
  width_ = std::max(width, 1);
  height_ = std::max(height, 1);
  source_.reset();
  DropBytes();
  if (IsFloat()) {
    floats_.assign(Count(width_, height_), Vector4(0));
  } else {
    const std::uint8_t alpha = format_ == TextureFormat::Rgb24 ? 255 : 0;
    const std::uint8_t shade = format_ == TextureFormat::Alpha8 ? 255 : 0;
    bytes_.assign(Count(width_, height_), Colour32{shade, shade, shade, alpha});
  }
  Upload();
}

Texture::~Texture() {
  Prepared().erase(this);
  if (isSpare_ && Graphics::IsRunning()) spare.erase(this);
  Graphics::DeleteTexture(name_);
}

const std::shared_ptr<Texture>& Texture::White() {
  static const std::shared_ptr<Texture> white = [] {
    auto texture = std::make_shared<Texture>(1, 1, TextureFormat::Rgb24);
    texture->SetPixel(0, 0, Colour());
    return texture;
  }();
  return white;
}

Colour Texture::Pixel(int x, int y) const {
  if (x < 0 || y < 0 || x >= width_ || y >= height_) return {0, 0, 0, 0};
  const std::size_t index = Count(width_, y) + static_cast<std::size_t>(x);
  if (index < Bytes().size()) return Bytes()[index];
  if (index < floats_.size()) return {floats_[index].r, floats_[index].g, floats_[index].b, floats_[index].a};
  return {0, 0, 0, 0};
}

void Texture::SetPixel(int x, int y, const Colour& colour) {
  if (x < 0 || y < 0 || x >= width_ || y >= height_) return;
  const std::size_t index = Count(width_, y) + static_cast<std::size_t>(x);
  if (index < floats_.size()) {
    floats_[index] = {colour.r, colour.g, colour.b, colour.a};
    Touch(y, 1);
  } else {
    const Colour32 bytes = colour.Bytes();
    SetPixels(x, y, 1, 1, {&bytes, 1});
  }
}

std::vector<Colour32> Texture::Pixels() const {
  // Whoever takes all of them at once rarely asks again.
  if (source_ && bytes_.empty()) return ReadSource();
  if (!IsFloat()) return Bytes();
  std::vector<Colour32> pixels;
  pixels.reserve(floats_.size());
  for (const Vector4& c : floats_) pixels.push_back(Colour(c.r, c.g, c.b, c.a).Bytes());
  return pixels;
}

void Texture::SetPixels(std::span<const Colour32> pixels) {
  SetPixels(0, 0, width_, height_, pixels);
}

void Texture::SetPixels(int x, int y, int width, int height, std::span<const Colour32> pixels) {
  if (x < 0 || y < 0 || width <= 0 || height <= 0 || x + width > width_ || y + height > height_) return;
  if (pixels.size() < Count(width, height) || (Bytes().empty() && floats_.empty())) return;
  for (int row = 0; row < height; ++row) {
    const Colour32* from = &pixels[Count(width, row)];
    const std::size_t start = Count(width_, y + row) + static_cast<std::size_t>(x);
    if (IsFloat()) {
      for (int i = 0; i < width; ++i) {
        const Colour colour(from[i]);
        floats_[start + static_cast<std::size_t>(i)] = {colour.r, colour.g, colour.b, colour.a};
      }
    } else {
      Colour32* to = &Bytes()[start];
      const std::size_t size = Count(width, 1) * sizeof(Colour32);
      // Whoever paints hands over the whole picture after each stroke: only rows that differ need a transfer.
      if (std::memcmp(to, from, size) == 0) continue;
      std::memcpy(to, from, size);
      if (format_ == TextureFormat::Rgb24) {
        for (int i = 0; i < width; ++i) to[i].a = 255;
      } else if (format_ == TextureFormat::Alpha8) {
        for (int i = 0; i < width; ++i) to[i].r = to[i].g = to[i].b = 255;
      }
    }
    Touch(y + row, 1);
  }
}

Colour Texture::Sample(float u, float v) const {
  const float x = u * static_cast<float>(width_) - 0.5f, y = v * static_cast<float>(height_) - 0.5f;
  const float left = std::floor(x), low = std::floor(y);
  const auto at = [&](float column, float row) {
    const int i = static_cast<int>(column), j = static_cast<int>(row);
    if (repeats_) return Pixel(((i % width_) + width_) % width_, ((j % height_) + height_) % height_);
    return Pixel(std::clamp(i, 0, width_ - 1), std::clamp(j, 0, height_ - 1));
  };
  const float right = x - left, up = y - low;
  const Colour below = at(left, low) * (1 - right) + at(left + 1, low) * right;
  const Colour above = at(left, low + 1) * (1 - right) + at(left + 1, low + 1) * right;
  return below * (1 - up) + above * up;
}

void Texture::Touch(int y, int rows) {
  source_.reset();
  if (changedLow_ == changedHigh_) {
    changedLow_ = y;
    changedHigh_ = y + rows;
  } else {
    changedLow_ = std::min(changedLow_, y);
    changedHigh_ = std::max(changedHigh_, y + rows);
  }
}

void Texture::DropPixels() {
  Upload();
  DeviceName();
  source_.reset();
  DropBytes();
}

void Texture::DropBytes() {
  // Assigned an empty list, they would keep their memory.
  bytes_ = std::vector<Colour32>();
  floats_ = std::vector<Vector4>();
  coming_ = {};
}

void Texture::Free() {
  Graphics::DeleteTexture(name_);
  name_ = 0;
  source_.reset();
  DropBytes();
  isFreed_ = true;
}

unsigned Texture::DeviceName() {
  if (isUploadDue_ && !isFreed_) Transfer();
  lastUse_ = Time::FrameReal();
  return name_;
}

void Texture::TrimAll() {
  const double now = Time::FrameReal();
  std::erase_if(Prepared(), [now](Texture* texture) {
    const bool isWaiting = texture->coming_.valid();
    if (isWaiting && now - texture->lastUse_ < kMostIdleTime) return false;
    texture->coming_ = {};
    return true;
  });
  static int height = 0;
  const bool isResized = std::exchange(height, Screen::Height()) != Screen::Height();
  std::erase_if(spare, [isResized, now](Texture* texture) {
    if (!isResized && now - texture->lastUse_ < kMostIdleTime) return false;
    // What was written over the file's picture is nowhere else.
    if (!texture->source_) return true;
    Graphics::DeleteTexture(std::exchange(texture->name_, 0));
    texture->Upload();
    return true;
  });
}

void Texture::Transfer() {
  isUploadDue_ = false;
  if (name_ && changedLow_ == changedHigh_) return;
  if (Bytes().empty() && floats_.empty()) return;
  Graphics::Start();
  if (name_ && format_ != TextureFormat::Alpha8 && (need_ != Need::Colours || firstLevel_ > 0)) {
    // Somebody paints on it now, and may go on.
    Graphics::DeleteTexture(std::exchange(name_, 0));
    need_ = Need::Colours;
    firstLevel_ = 0;
    Build();
  } else if (name_) {
    Graphics::EditTexture(name_);
  } else {
    need_ = NeedOf();
    firstLevel_ = FirstLevel();
    Build();
  }
  if (need_ == Need::Pixel) {
    Send(0, 0, 1, 1, std::span(Bytes()).first(1));
  } else if (IsFloat()) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changedLow_, width_, changedHigh_ - changedLow_, GL_RGBA, GL_FLOAT,
                    &floats_[Count(width_, changedLow_)]);
  } else {
    const int rows = changedHigh_ - changedLow_;
    Send(0, changedLow_, width_, rows,
         std::span(Bytes()).subspan(Count(width_, changedLow_), Count(width_, rows)));
    if (hasMipLevels_) TransferMipLevels();
  }
  changedLow_ = changedHigh_ = 0;
  fadesOut_ = source_ && IsClearAround();
  plainRows_ = source_ && middleColumn_ >= 0 ? FindPlainRows() : Rows();
  if (!source_) return;
  DropBytes();
  if (isSpare_) spare.insert(this);
}

Texture::Need Texture::NeedOf() const {
  if (IsFloat()) return Need::Colours;
  if (format_ == TextureFormat::Alpha8) return Need::Alpha;
  const std::vector<Colour32>& pixels = Bytes();
  const auto isFirst = [first = pixels.front()](const Colour32& pixel) { return pixel == first; };
  if (std::ranges::all_of(pixels, isFirst)) return Need::Pixel;
  const auto isWhite = [](const Colour32& pixel) {
    return pixel.a == 0 || (pixel.r == 255 && pixel.g == 255 && pixel.b == 255);
  };
  return std::ranges::all_of(pixels, isWhite) ? Need::Alpha : Need::Colours;
}

bool Texture::IsClearAround() const {
  constexpr int kFaint = 64;  // the end of a shadow
  const std::vector<Colour32>& pixels = Bytes();
  const auto isFaint = [&](int x, int y) {
    return pixels[Count(width_, y) + static_cast<std::size_t>(x)].a <= kFaint;
  };
  // Two pixels, as a copy of half the size then still has one.
  bool isAll = width_ > 4 && height_ > 4;
  for (int y = 0; isAll && y < height_; ++y)
    isAll = isFaint(0, y) && isFaint(1, y) && isFaint(width_ - 2, y) && isFaint(width_ - 1, y);
  for (int x = 0; isAll && x < width_; ++x)
    isAll = isFaint(x, 0) && isFaint(x, 1) && isFaint(x, height_ - 2) && isFaint(x, height_ - 1);
  return isAll;
}

Texture::Rows Texture::FindPlainRows() const {
  const std::vector<Colour32>& pixels = Bytes();
  const auto pixel = [&](int row) {
    return pixels[Count(width_, row) + static_cast<std::size_t>(middleColumn_)];
  };
  const Colour32 colour = pixel(height_ / 2);
  int from = height_ / 2, to = from + 1;
  while (from > 0 && pixel(from - 1) == colour) --from;
  while (to < height_ && pixel(to) == colour) ++to;
  // Smaller copies mix the last rows with what lies beyond them.
  constexpr int kMixed = 4;
  if (to - from <= 4 * kMixed) return {};
  const auto height = static_cast<float>(height_);
  return {static_cast<float>(from + kMixed) / height, static_cast<float>(to - kMixed) / height};
}

// On a screen with half as many pixels as a picture, the device only draws its smaller copies.
int Texture::FirstLevel() const {
  if (!isSpare_ || !source_ || LevelCount() == 1) return 0;
  const float shown = std::max(static_cast<float>(Screen::Height()) / CanvasLayer::kHeight, 1.0f);
  return std::max(static_cast<int>(std::log2(density_ / shown)), 0);
}

void Texture::Send(int level, int y, int width, int rows, std::span<const Colour32> pixels) const {
  level -= firstLevel_;
  if (level < 0) return;
  if (need_ != Need::Alpha) {
    glTexSubImage2D(GL_TEXTURE_2D, level, 0, y, width, rows, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    return;
  }
  std::vector<std::uint8_t> alpha(pixels.size());
  std::ranges::transform(pixels, alpha.begin(), &Colour32::a);
  glTexSubImage2D(GL_TEXTURE_2D, level, 0, y, width, rows, GL_RED, GL_UNSIGNED_BYTE, alpha.data());
}

unsigned Texture::DeviceFormat() const {
  return format_ == TextureFormat::RgbaFloat  ? GL_RGBA32F
         : format_ == TextureFormat::RgbaHalf ? GL_RGBA16F
         : need_ == Need::Alpha               ? GL_R8
                                              : GL_RGBA8;
}

int Texture::LevelCount() const {
  const int most = std::bit_width(static_cast<unsigned>(std::max(width_, height_)));
  return hasMipLevels_ && need_ != Need::Pixel ? std::min(most, Graphics::kMostLevels) : 1;
}

void Texture::Build() {
  glGenTextures(1, &name_);
  Graphics::EditTexture(name_);
  const bool isPixel = need_ == Need::Pixel;
  Graphics::StoreTexture(LevelCount() - firstLevel_, DeviceFormat(),
                         isPixel ? 1 : std::max(width_ >> firstLevel_, 1),
                         isPixel ? 1 : std::max(height_ >> firstLevel_, 1));
  SetSampling();
  if (need_ == Need::Alpha) {
    // White, and the only number of each pixel is its alpha.
    for (const GLenum colour : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B})
      glTexParameteri(GL_TEXTURE_2D, colour, GL_ONE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
  }
  changedLow_ = 0;
  changedHigh_ = height_;
}

void Texture::Store() {
  Graphics::Start();
  need_ = NeedOf();
  Build();
}

int Texture::DeviceLevel(int level) const {
  const int count = LevelCount() - firstLevel_;
  return repeats_ || count <= 1 ? -1 : std::clamp(level - firstLevel_, 0, count - 1);
}

void Texture::TransferMipLevels() {
  // Whole groups of rows, of which each copy has one row at least.
  constexpr int group = 1 << (Graphics::kMostLevels - 1);
  int y = changedLow_ / group * group;
  int width = width_, rows = std::min((changedHigh_ + group - 1) / group * group, height_) - y;
  std::span<const Colour32> larger = std::span(Bytes()).subspan(Count(width, y), Count(width, rows));
  std::vector<Colour32> pixels;
  for (int level = 1; level < LevelCount(); ++level) {
    pixels = Halved(larger, width, rows);
    larger = pixels;
    y /= 2;
    // The last row of an odd number has no part in the next copy.
    if (y >= std::max(height_ >> level, 1)) return;
    Send(level, y, width, rows, pixels);
  }
}

void Texture::SetSampling() {
  const GLint wrap = repeats_ ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  // One level at a time: blending two of them costs twice as much and shows little.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasMipLevels_ ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
}

void Texture::SetRepeat(bool repeat) {
  if (repeats_ == repeat) return;
  repeats_ = repeat;
  if (!name_) return;
  Graphics::EditTexture(name_);
  SetSampling();
}

void Texture::SetMipLevels(bool mipLevels) {
  if (!name_) hasMipLevels_ = mipLevels && !IsFloat();
}

std::vector<Colour32>& Texture::Bytes() const {
  if (source_ && bytes_.empty()) bytes_ = ReadSource();
  return bytes_;
}

// The pixels of a PNG or WebP picture.
std::vector<Colour32> Texture::Source::Decode(std::span<const std::byte> bytes) const {
  Picture picture;
  if (!(IsPng(bytes) ? DecodePng(bytes, picture) : DecodeWebp(bytes, picture)))
    Log::Error(name + " is damaged");
  if (!missing) return std::move(picture.pixels);
  // Somebody may have put another file in its place.
  picture.pixels.resize(Count(missing->across.kept, missing->up.kept));
  return missing->Restore(picture.pixels);
}

std::vector<Colour32> Texture::ReadSource() const {
  std::vector<Colour32> pixels = source_->paint    ? source_->paint()
                                 : coming_.valid() ? coming_.get()
                                                   : source_->Decode(source_->file());
  // Somebody may have put another file in its place.
  pixels.resize(Count(width_, height_));
  return pixels;
}

void Texture::Become(int width, int height, TextureFormat format, std::vector<Colour32> pixels) {
  Graphics::DeleteTexture(name_);
  name_ = 0;
  width_ = width;
  height_ = height;
  format_ = format;
  source_.reset();
  DropBytes();
  bytes_ = std::move(pixels);
  isFreed_ = false;
  Upload();
}

bool Texture::Decode(std::span<const std::byte> file) {
  Picture picture;
  if (IsPng(file)) {
    if (!DecodePng(file, picture)) return false;
    Become(picture.width, picture.height, TextureFormat::Rgba32, std::move(picture.pixels));
  } else {
    if (!IsJpeg(file) || !DecodeJpeg(file, picture)) return false;
    Become(picture.width, picture.height, TextureFormat::Rgb24, std::move(picture.pixels));
  }
  return true;
}

bool Texture::DecodeLater(FileReader file, const std::string& name, std::optional<PictureTrim>* trim) {
  const std::vector<std::byte> bytes = file();
  auto [width, height] = IsPng(bytes) ? PngSize(bytes) : WebpSize(bytes);
  std::optional<PictureTrim> missing = PictureTrim::Of(bytes);
  if (trim) {
    *trim = std::exchange(missing, std::nullopt);
    if (*trim && (*trim)->across.gap > 0) middleColumn_ = (*trim)->across.cut - (*trim)->across.from;
  } else if (missing) {
    width = missing->across.size;
    height = missing->up.size;
  }
  if (!Fits(width, height)) return Decode(bytes);
  Become(width, height, TextureFormat::Rgba32, {});
  source_ = {std::move(file), name, missing, {}};
  return true;
}

void Texture::PaintLater(int width, int height, PixelPainter paint) {
  Become(width, height, TextureFormat::Rgba32, {});
  source_ = {{}, {}, {}, std::move(paint)};
}

void Texture::Prepare() {
  if (!source_ || source_->paint || name_ || coming_.valid() || !bytes_.empty()) return;
  // Where the system gives no more threads, whoever needs the pixels decodes them. Handed over as a copy:
  // a thread that fails to start takes along what was moved into it.
  const auto decode = [source = *source_, file = source_->file()] { return source.Decode(file); };
  coming_ = std::async(std::launch::async | std::launch::deferred, decode);
  lastUse_ = Time::FrameReal();
  Prepared().insert(this);
}

std::vector<std::byte> Texture::EncodePng() const {
  const std::vector<Colour32> pixels = Pixels();
  if (pixels.empty()) return {};
  const bool hasAlpha = format_ != TextureFormat::Rgb24;
  const std::size_t channels = hasAlpha ? 4 : 3;
  std::vector<std::uint8_t> bytes(pixels.size() * channels);
  for (std::size_t i = 0; i < pixels.size(); ++i) std::memcpy(&bytes[i * channels], &pixels[i], channels);

  png_image image = {};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(width_);
  image.height = static_cast<png_uint_32>(height_);
  image.format = hasAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
  image.flags = PNG_IMAGE_FLAG_FAST;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::vector<std::byte> file(size);
  const int step = -width_ * static_cast<int>(channels);
  if (!png_image_write_to_memory(&image, file.data(), &size, 0, bytes.data(), step, nullptr)) return {};
  file.resize(size);
  return file;
}

void Texture::ReadActive(const Rect& rectangle, int x, int y) {
  const int width = std::min(static_cast<int>(rectangle.width), width_ - x);
  const int height = std::min(static_cast<int>(rectangle.height), height_ - y);
  if (x < 0 || y < 0 || width <= 0 || height <= 0) return;
  const Graphics::FrameKeeper keeper;
  const std::shared_ptr<RenderTarget> active = RenderTarget::Active();
  RenderTarget& target = active ? *active : *Screen::Target();

  // The part of it that the target has.
  const int left = static_cast<int>(rectangle.x), low = static_cast<int>(rectangle.y);
  const int fromX = std::max(left, 0), fromY = std::max(low, 0);
  const int readWidth = std::min(left + width, target.Width()) - fromX,
            readHeight = std::min(low + height, target.Height()) - fromY;
  if (readWidth < width || readHeight < height) {
    SetPixels(x, y, width, height, std::vector<Colour32>(Count(width, height), Colour32{0, 0, 0, 0}));
  }
  if (readWidth <= 0 || readHeight <= 0) return;
  x += fromX - left;
  y += fromY - low;
  Graphics::UseFrame(target.ReadFrame(), {});
  if (target.IsFloat()) {
    std::vector<Vector4> pixels(Count(readWidth, readHeight));
    glReadPixels(fromX, fromY, readWidth, readHeight, GL_RGBA, GL_FLOAT, pixels.data());
    for (int i = 0; i < readWidth * readHeight; ++i) {
      const Vector4& c = pixels[static_cast<std::size_t>(i)];
      SetPixel(x + i % readWidth, y + i / readWidth, {c.r, c.g, c.b, c.a});
    }
    return;
  }
  std::vector<Colour32> pixels(Count(readWidth, readHeight));
  glReadPixels(fromX, fromY, readWidth, readHeight, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  if (!active) {
    for (Colour32& pixel : pixels) pixel.a = 255;
  } else if (active->IsPremultiplied() && format_ != TextureFormat::Rgb24) {
    std::for_each(pixels.begin(), pixels.end(), Divide);
  }
  SetPixels(x, y, readWidth, readHeight, pixels);
}

std::shared_ptr<Texture> Texture::Copy() const {
  const std::shared_ptr<Texture> copy(new Texture(width_, height_, format_, NoPixels()));
  copy->bytes_ = IsFloat() ? std::vector<Colour32>() : Pixels();
  copy->floats_ = floats_;
  copy->density_ = density_;
  copy->repeats_ = repeats_;
  copy->hasMipLevels_ = hasMipLevels_;
  return copy;
}

}  // namespace engine
