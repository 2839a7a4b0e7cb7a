// What a texture has on the graphics device.
#include <GLES3/gl3.h>
// Needs the line above.
#include <GLES2/gl2ext.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <unordered_set>
#include <utility>

#include "engine/scene/Time.h"
#include "engine/view/Graphics.h"
#include "engine/view/Painter.h"
#include "engine/view/PictureFile.h"
#include "engine/view/RenderTarget.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"

namespace engine {
namespace {

// Those on the graphics device that may leave it.
std::unordered_set<Texture*> spare;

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
  std::vector<Colour32> halved(CountPixels(newWidth, newHeight));
  const std::size_t right = width > 1 ? 1 : 0, up = height > 1 ? static_cast<std::size_t>(width) : 0;
  for (int y = 0; y < newHeight; ++y) {
    const Colour32* from = &pixels[CountPixels(width, std::min(2 * y, height - 1))];
    Colour32* to = &halved[CountPixels(newWidth, y)];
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

void Texture::LeaveDevice() {
  if (isSpare_ && Graphics::IsRunning()) spare.erase(this);
  Graphics::DeleteTexture(std::exchange(name_, 0));
}

unsigned Texture::DeviceName() {
  if (isUploadDue_ && !isFreed_) Transfer();
  lastUse_ = Time::FrameReal();
  return name_;
}

void Texture::TrimDevice() {
  const double now = Time::FrameReal();
  static int height = 0;
  const bool isResized = std::exchange(height, Screen::Height()) != Screen::Height();
  std::erase_if(spare, [isResized, now](Texture* texture) {
    // The new screen may show other copies of it.
    const bool hasFitting = !isResized || texture->FirstLevel() == texture->firstLevel_;
    if (hasFitting && now - texture->lastUse_ < kMostIdleTime) return false;
    // What was written over the file's picture is nowhere else.
    if (!texture->source_) return true;
    Graphics::DeleteTexture(std::exchange(texture->name_, 0));
    texture->Upload();
    return true;
  });
}

void Texture::Transfer() {
  isUploadDue_ = false;
  if (name_ && changed_.IsEmpty()) return;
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
    Send(0, {0, 0, 1, 1}, std::span(Bytes()).first(1));
  } else if (IsFloat()) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changed_.low, width_, changed_.Height(), GL_RGBA, GL_FLOAT,
                    &floats_[CountPixels(width_, changed_.low)]);
  } else {
    TransferColours();
  }
  changed_ = {};
  fadesOut_ = source_ && IsClearAround();
  plain_ = FindPlain();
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
    return pixels[CountPixels(width_, y) + static_cast<std::size_t>(x)].a <= kFaint;
  };
  // Two pixels, as a copy of half the size then still has one.
  bool isAll = width_ > 4 && height_ > 4;
  for (int y = 0; isAll && y < height_; ++y)
    isAll = isFaint(0, y) && isFaint(1, y) && isFaint(width_ - 2, y) && isFaint(width_ - 1, y);
  for (int x = 0; isAll && x < width_; ++x)
    isAll = isFaint(x, 0) && isFaint(x, 1) && isFaint(x, height_ - 2) && isFaint(x, height_ - 1);
  return isAll;
}

Texture::Plain Texture::FindPlain() const {
  if (need_ == Need::Pixel) return {{0, 0, 1, 1}, Bytes().front()};
  if (!source_ || middleColumn_ < 0) return {};
  const std::vector<Colour32>& pixels = Bytes();
  const auto pixel = [&](int x, int y) {
    return pixels[CountPixels(width_, y) + static_cast<std::size_t>(x)];
  };
  const int middle = height_ / 2;
  const Colour32 colour = pixel(middleColumn_, middle);
  // How far the colour reaches to both sides in all rows from the middle to this one.
  struct Reach {
    int row, left, right;
  };
  const auto reaches = [&](int step) {
    std::vector<Reach> found;
    int left = 0, right = width_ - 1;
    for (int y = middle; y >= 0 && y < height_ && pixel(middleColumn_, y) == colour; y += step) {
      int from = middleColumn_, to = middleColumn_;
      while (from > left && pixel(from - 1, y) == colour) --from;
      while (to < right && pixel(to + 1, y) == colour) ++to;
      found.push_back({y, left = from, right = to});
    }
    return found;
  };
  // Smaller copies mix the last pixels with what lies beyond them.
  constexpr int kMixed = 4;
  int most = 0, left = 0, right = 0, low = 0, high = 0;
  const std::vector<Reach> upwards = reaches(1);
  for (const Reach& down : reaches(-1)) {
    for (const Reach& up : upwards) {
      const int from = std::max(down.left, up.left), to = std::min(down.right, up.right);
      const int size = (to - from + columnsLeftOut_) * (up.row - down.row + rowsLeftOut_);
      const bool isWhole = down.row == 0 && up.row == height_ - 1;
      if ((up.row - down.row < 4 * kMixed && !isWhole) || size <= most) continue;
      most = size, left = from, right = to, low = down.row, high = up.row;
    }
  }
  if (most == 0) return {};
  // Beyond the picture's own edges there is nothing.
  const auto start = [](int first) { return first > 0 ? first + kMixed : 0; };
  const auto end = [](int last, int count) { return last + 1 < count ? last + 1 - kMixed : count; };
  left = std::min(start(left), middleColumn_), right = std::max(end(right, width_), middleColumn_);
  low = start(low), high = end(high, height_);
  const Vector2 unit(1 / static_cast<float>(width_), 1 / static_cast<float>(height_));
  return {{static_cast<float>(left) * unit.x, static_cast<float>(low) * unit.y,
           static_cast<float>(right - left) * unit.x, static_cast<float>(high - low) * unit.y},
          colour};
}

// On a screen with half as many pixels as a picture, the device only draws its smaller copies.
int Texture::FirstLevel() const {
  if (!isSpare_ || !source_ || LevelCount() == 1) return 0;
  const float shown = std::max(static_cast<float>(Screen::Height()) / CanvasLayer::kHeight, 1.0f);
  return std::max(static_cast<int>(std::log2(density_ / shown)), 0);
}

void Texture::Send(int level, const Part& part, std::span<const Colour32> pixels) const {
  level -= firstLevel_;
  if (level < 0) return;
  if (need_ != Need::Alpha) {
    const bool isBlueFirst = Graphics::IsBlueFirst();
    std::vector<Colour32> turned;
    if (isBlueFirst) {
      turned.assign(pixels.begin(), pixels.end());
      for (Colour32& pixel : turned) std::swap(pixel.r, pixel.b);
      pixels = turned;
    }
    glTexSubImage2D(GL_TEXTURE_2D, level, part.left, part.low, part.Width(), part.Height(),
                    isBlueFirst ? GL_BGRA_EXT : GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    return;
  }
  std::vector<std::uint8_t> alpha(pixels.size());
  std::ranges::transform(pixels, alpha.begin(), &Colour32::a);
  glTexSubImage2D(GL_TEXTURE_2D, level, part.left, part.low, part.Width(), part.Height(), GL_RED,
                  GL_UNSIGNED_BYTE, alpha.data());
}

unsigned Texture::DeviceFormat() const {
  return format_ == TextureFormat::RgbaFloat  ? GL_RGBA32F
         : format_ == TextureFormat::RgbaHalf ? GL_RGBA16F
         : need_ == Need::Alpha               ? GL_R8
         : Graphics::IsBlueFirst()            ? GL_BGRA_EXT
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
  changed_ = {0, 0, width_, height_};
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

void Texture::TransferColours() {
  // Whole squares, of which each smaller copy has one pixel at least.
  const int side = 1 << (LevelCount() - 1);
  const auto up = [side](int edge, int most) { return std::min((edge + side - 1) / side * side, most); };
  Part part{changed_.left / side * side, changed_.low / side * side, up(changed_.right, width_),
            up(changed_.high, height_)};
  const std::span<const Colour32> rows =
      std::span(Bytes()).subspan(CountPixels(width_, part.low), CountPixels(width_, part.Height()));
  std::vector<Colour32> pixels;
  if (part.Width() < width_) {
    pixels.reserve(CountPixels(part.Width(), part.Height()));
    for (int y = 0; y < part.Height(); ++y) {
      const Colour32* row = &rows[CountPixels(width_, y)];
      pixels.insert(pixels.end(), row + part.left, row + part.right);
    }
  }
  Send(0, part, pixels.empty() ? rows : pixels);
  for (int level = 1; level < LevelCount(); ++level) {
    int width = part.Width(), height = part.Height();
    pixels = Halved(pixels.empty() ? rows : pixels, width, height);
    // The last column or row of an odd number has no part in the next copy.
    const int left = part.left / 2, low = part.low / 2;
    if (left >= std::max(width_ >> level, 1) || low >= std::max(height_ >> level, 1)) return;
    part = {left, low, left + width, low + height};
    Send(level, part, pixels);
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
    SetPixels(x, y, width, height, std::vector<Colour32>(CountPixels(width, height), Colour32{0, 0, 0, 0}));
  }
  if (readWidth <= 0 || readHeight <= 0) return;
  x += fromX - left;
  y += fromY - low;
  Graphics::UseFrame(target.ReadFrame(), {});
  if (target.IsFloat()) {
    std::vector<Vector4> pixels(CountPixels(readWidth, readHeight));
    glReadPixels(fromX, fromY, readWidth, readHeight, GL_RGBA, GL_FLOAT, pixels.data());
    for (int i = 0; i < readWidth * readHeight; ++i) {
      const Vector4& c = pixels[static_cast<std::size_t>(i)];
      SetPixel(x + i % readWidth, y + i / readWidth, {c.r, c.g, c.b, c.a});
    }
    return;
  }
  std::vector<Colour32> pixels(CountPixels(readWidth, readHeight));
  glReadPixels(fromX, fromY, readWidth, readHeight, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  if (!active) {
    for (Colour32& pixel : pixels) pixel.a = 255;
  } else if (active->IsPremultiplied() && format_ != TextureFormat::Rgb24) {
    std::for_each(pixels.begin(), pixels.end(), Divide);
  }
  SetPixels(x, y, readWidth, readHeight, pixels);
}

}  // namespace engine
