/*
 * Holds a picture's pixels as bytes or floats, or just a source from which they are decoded or
 * painted when somebody first needs them. Bytes() fills the empty list from that source, and
 * Prepare may start the decoding earlier on another thread. Writing goes through Touch, which
 * gathers the changed part and lets go of the source. Become, SetSize and Free replace or drop
 * everything, while TrimAll gives up prepared pixels that nobody fetched.
 */
#include "engine/view/Texture.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <unordered_set>
#include <utility>

#include "engine/core/Log.h"
#include "engine/scene/Time.h"
#include "engine/view/PictureFile.h"

namespace engine {
namespace {

// Those whose pixels somebody has asked for in advance. It outlives every texture.
std::unordered_set<Texture*>& Prepared() {
  // Never deleted, because textures that die at the program's end, such as the one in White(),
  // still erase themselves from it.
  static auto* const prepared = new std::unordered_set<Texture*>;
  return *prepared;
}

}  // namespace

Texture::Texture(int width, int height, TextureFormat format) : Texture(width, height, format, NoPixels()) {
  SetSize(width, height);
}

Texture::Texture(int width, int height, TextureFormat format, NoPixels)
    : width_(std::max(width, 1)), height_(std::max(height, 1)), format_(format) {}

void Texture::SetSize(int width, int height) {
  LeaveDevice();
  width_ = std::max(width, 1);
  height_ = std::max(height, 1);
  source_.reset();
  DropBytes();
  if (IsFloat()) {
    floats_.assign(CountPixels(width_, height_), Vector4(0));
  } else {
    // An empty Rgb24 picture is opaque black and an empty Alpha8 one is white with no alpha, which
    // keeps the fixed channels as SetPixels leaves them.
    const std::uint8_t alpha = format_ == TextureFormat::Rgb24 ? 255 : 0;
    const std::uint8_t shade = format_ == TextureFormat::Alpha8 ? 255 : 0;
    bytes_.assign(CountPixels(width_, height_), Colour32{shade, shade, shade, alpha});
  }
  Upload();
}

Texture::~Texture() {
  // TrimAll would otherwise follow a pointer to a texture that is gone.
  Prepared().erase(this);
  LeaveDevice();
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
  const std::size_t index = CountPixels(width_, y) + static_cast<std::size_t>(x);
  if (index < Bytes().size()) return Bytes()[index];
  if (index < floats_.size()) return {floats_[index].r, floats_[index].g, floats_[index].b, floats_[index].a};
  return {0, 0, 0, 0};
}

void Texture::SetPixel(int x, int y, const Colour& colour) {
  if (x < 0 || y < 0 || x >= width_ || y >= height_) return;
  const std::size_t index = CountPixels(width_, y) + static_cast<std::size_t>(x);
  if (index < floats_.size()) {
    floats_[index] = {colour.r, colour.g, colour.b, colour.a};
    Touch({x, y, x + 1, y + 1});
  } else {
    const Colour32 bytes = colour.Bytes();
    // The long way round, so that the format's fixed channels and the comparison with the old
    // pixels apply here too.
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
  // Bytes() decodes a waiting source first: the new part may cover only some of the picture, and
  // Touch drops the source after the first changed row. Without any pixels to write into, nothing
  // happens.
  if (pixels.size() < CountPixels(width, height) || (Bytes().empty() && floats_.empty())) return;
  for (int row = 0; row < height; ++row) {
    const Colour32* from = &pixels[CountPixels(width, row)];
    const std::size_t start = CountPixels(width_, y + row) + static_cast<std::size_t>(x);
    // Columns of the row that changed, right one excluded. If only columns 3 and 5 of a row of 8
    // differ, they become 3 and 6. The searches need no bounds, since equal rows were skipped
    // before. Float rows count as changed from end to end.
    int left = 0, right = width;
    if (IsFloat()) {
      for (int i = 0; i < width; ++i) {
        const Colour colour(from[i]);
        floats_[start + static_cast<std::size_t>(i)] = {colour.r, colour.g, colour.b, colour.a};
      }
    } else {
      Colour32* to = &Bytes()[start];
      const std::size_t size = CountPixels(width, 1) * sizeof(Colour32);
      // Whoever paints hands over the whole picture after each stroke: only what differs needs a transfer.
      if (std::memcmp(to, from, size) == 0) continue;
      while (to[left] == from[left]) ++left;
      while (to[right - 1] == from[right - 1]) --right;
      std::memcpy(to, from, size);
      // The fixed channels are set after copying, so a row handed over with other values in them
      // counts as changed each time.
      if (format_ == TextureFormat::Rgb24) {
        for (int i = 0; i < width; ++i) to[i].a = 255;
      } else if (format_ == TextureFormat::Alpha8) {
        for (int i = 0; i < width; ++i) to[i].r = to[i].g = to[i].b = 255;
      }
    }
    Touch({x + left, y + row, x + right, y + row + 1});
  }
}

Colour Texture::Sample(float u, float v) const {
  // Pixel centres lie at halves: with a width of 4, u = 0.5 gives x = 1.5, an equal mix of columns
  // 1 and 2.
  const float x = u * static_cast<float>(width_) - 0.5f, y = v * static_cast<float>(height_) - 0.5f;
  const float left = std::floor(x), low = std::floor(y);
  const auto at = [&](float column, float row) {
    const int i = static_cast<int>(column), j = static_cast<int>(row);
    // The remainder of a negative number is negative, hence the second step: column -1 of 4
    // becomes 3.
    if (repeats_) return Pixel(((i % width_) + width_) % width_, ((j % height_) + height_) % height_);
    return Pixel(std::clamp(i, 0, width_ - 1), std::clamp(j, 0, height_ - 1));
  };
  const float right = x - left, up = y - low;
  const Colour below = at(left, low) * (1 - right) + at(left + 1, low) * right;
  const Colour above = at(left, low + 1) * (1 - right) + at(left + 1, low + 1) * right;
  return below * (1 - up) + above * up;
}

void Texture::Touch(const Part& part) {
  // From here on the source no longer shows what the texture holds, so it must not be read again.
  source_.reset();
  if (changed_.IsEmpty()) {
    changed_ = part;
  } else {
    // One box around both parts: {0, 0, 2, 1} and {5, 3, 6, 4} give {0, 0, 6, 4}.
    changed_ = {std::min(changed_.left, part.left), std::min(changed_.low, part.low),
                std::max(changed_.right, part.right), std::max(changed_.high, part.high)};
  }
}

void Texture::DropPixels() {
  // Both calls come while the pixels can still be had. Afterwards neither the lists nor the source
  // could supply them.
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
  LeaveDevice();
  source_.reset();
  DropBytes();
  isFreed_ = true;
}

void Texture::TrimAll() {
  const double now = Time::FrameReal();
  std::erase_if(Prepared(), [now](Texture* texture) {
    // ReadSource and DropBytes leave the future invalid, so such textures just fall off the list
    // here. Letting go of one that is still being decoded waits for its thread to end.
    const bool isWaiting = texture->coming_.valid();
    if (isWaiting && now - texture->lastUse_ < kMostIdleTime) return false;
    texture->coming_ = {};
    return true;
  });
  TrimDevice();
}

std::vector<Colour32>& Texture::Bytes() const {
  if (source_ && bytes_.empty()) bytes_ = ReadSource();
  return bytes_;
}

// The pixels of a PNG or WebP picture.
std::vector<Colour32> Texture::Source::Decode(std::span<const std::byte> bytes) const {
  Picture picture;
  if (!DecodePicture(bytes, picture)) Log::Error(name + " is damaged");
  if (!missing) return std::move(picture.pixels);
  // Somebody may have put another file in its place.
  picture.pixels.resize(CountPixels(missing->across.kept, missing->up.kept));
  // Restore gets exactly the kept columns times the kept rows, whatever the file held.
  return missing->Restore(picture.pixels);
}

std::vector<Colour32> Texture::ReadSource() const {
  // Fetching the prepared pixels uses up the future, so a second reading decodes the file again.
  // The resizing below keeps every index within the picture, even after a damaged file.
  std::vector<Colour32> pixels = source_->paint    ? source_->paint()
                                 : coming_.valid() ? coming_.get()
                                                   : source_->Decode(source_->file());
  // Somebody may have put another file in its place.
  pixels.resize(CountPixels(width_, height_));
  return pixels;
}

void Texture::Become(int width, int height, TextureFormat format, std::vector<Colour32> pixels) {
  LeaveDevice();
  width_ = width;
  height_ = height;
  format_ = format;
  // Whoever wants a source sets it after Become, as DecodeLater and PaintLater do.
  source_.reset();
  DropBytes();
  bytes_ = std::move(pixels);
  isFreed_ = false;
  Upload();
}

bool Texture::Decode(std::span<const std::byte> file) {
  Picture picture;
  const bool isPng = IsPng(file);
  if (!(isPng ? DecodePicture(file, picture) : DecodePhoto(file, picture))) return false;
  Become(picture.width, picture.height, isPng ? TextureFormat::Rgba32 : TextureFormat::Rgb24,
         std::move(picture.pixels));
  return true;
}

bool Texture::DecodeLater(FileReader file, const std::string& name, std::optional<PictureTrim>* trim) {
  const std::vector<std::byte> bytes = file();
  auto [width, height] = PictureSize(bytes);
  std::optional<PictureTrim> missing = PictureTrim::Of(bytes);
  // A caller who passes "trim" gets the description of what was cut away, and the texture stays at
  // the size that PictureSize found. Otherwise it takes on the full size, and Source::Decode puts
  // the missing part back.
  if (trim) {
    *trim = std::exchange(missing, std::nullopt);
    if (*trim && (*trim)->across.gap > 0) {
      const PictureTrim::Side& across = (*trim)->across;
      // Counted within the kept columns and held inside them: a cut at 40, kept from 10 with 30
      // columns, gives 29 instead of 30.
      middleColumn_ = std::min(across.cut - across.from, across.kept - 1);
      columnsLeftOut_ = across.gap;
      rowsLeftOut_ = (*trim)->up.gap;
    }
  } else if (missing) {
    width = missing->across.size;
    height = missing->up.size;
  }
  // What cannot wait is decoded at once, photos included.
  if (!IsPictureSize(width, height)) return Decode(bytes);
  Become(width, height, TextureFormat::Rgba32, {});
  source_ = {std::move(file), name, missing, {}};
  return true;
}

void Texture::PaintLater(int width, int height, PixelPainter paint) {
  Become(width, height, TextureFormat::Rgba32, {});
  source_ = {{}, {}, {}, std::move(paint)};
}

void Texture::Prepare() {
  // A painter is never run ahead of time. The file is read right here, and only the decoding goes
  // to the thread.
  if (!source_ || source_->paint || name_ || coming_.valid() || !bytes_.empty()) return;
  // Where the system gives no more threads, whoever needs the pixels decodes them. Handed over as a copy:
  // a thread that fails to start takes along what was moved into it.
  const auto decode = [source = *source_, file = source_->file()] { return source.Decode(file); };
  coming_ = std::async(std::launch::async | std::launch::deferred, decode);
  lastUse_ = Time::FrameReal();
  Prepared().insert(this);
}

std::vector<std::byte> Texture::EncodePng() const {
  const Picture picture{width_, height_, Pixels()};
  if (picture.pixels.empty()) return {};
  return engine::EncodePng(picture, format_ != TextureFormat::Rgb24);
}

std::shared_ptr<Texture> Texture::Copy() const {
  const std::shared_ptr<Texture> copy(new Texture(width_, height_, format_, NoPixels()));
  // The copy gets decoded pixels instead of the source, so it no longer depends on the file or the
  // painter.
  copy->bytes_ = IsFloat() ? std::vector<Colour32>() : Pixels();
  copy->floats_ = floats_;
  copy->density_ = density_;
  copy->repeats_ = repeats_;
  copy->hasMipLevels_ = hasMipLevels_;
  return copy;
}

}  // namespace engine
